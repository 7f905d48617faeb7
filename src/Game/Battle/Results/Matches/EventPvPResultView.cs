namespace Nerith.Battle;

/// <summary>After a match of an event: the player's place and her points.</summary>
public sealed class EventPvPResultView : MatchResultPanel
{
    [Authored] readonly Text rankingNumText = null!, getPointNumText = null!, totalPointNumText = null!;

    /// <param name="TotalPoint">After the match.</param>
    public sealed record Context(int Ranking, int GetPoint, int TotalPoint);

    /// <summary>Ends when the numbers stand.</summary>
    public IEnumerator<Wait> ViewOpen(BattleEndType endType, Context context) => ValueAnimation(endType, share =>
    {
        var gained = (int)(share * (double)context.GetPoint);
        rankingNumText.Value = $"{(int)(share * (double)context.Ranking):#,0} 位";
        getPointNumText.Value = $"{gained:#,0} pt";
        totalPointNumText.Value = $"{context.TotalPoint - context.GetPoint + gained:#,0} pt";
    });
}
