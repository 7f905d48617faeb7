using Nerith.UI;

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
        var total = context.TotalPoint - context.GetPoint + gained;
        rankingNumText.Value = string.Format(Word.EVENT_PVP_RANKING_TEXT_FORMAT, (int)(share * (double)context.Ranking));
        getPointNumText.Value = string.Format(Word.EVENT_PVP_POINT_TEXT_FORMAT, gained);
        totalPointNumText.Value = string.Format(Word.EVENT_PVP_POINT_TEXT_FORMAT, total);
    });
}
