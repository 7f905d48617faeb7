using Nerith.UI;

namespace Nerith.Battle;

/// <summary>The panel after a match of an event, with the player's rank and points.</summary>
public sealed class EventPvPResultView : MatchResultPanel
{
    [Authored] readonly Text rankingNumText = null!, getPointNumText = null!, totalPointNumText = null!;

    /// <param name="TotalPoint">All points after the match.</param>
    public sealed record Context(int Ranking, int GetPoint, int TotalPoint);

    /// <summary>Shows the panel. The routine ends when the numbers have been counted up.</summary>
    public IEnumerator<Wait> ViewOpen(BattleEndType endType, Context context) => ValueAnimation(endType, share =>
    {
        var gained = (int)(share * (double)context.GetPoint);
        var total = context.TotalPoint - context.GetPoint + gained;
        rankingNumText.Value = string.Format(Word.EVENT_PVP_RANKING_TEXT_FORMAT, (int)(share * (double)context.Ranking));
        getPointNumText.Value = string.Format(Word.EVENT_PVP_POINT_TEXT_FORMAT, gained);
        totalPointNumText.Value = string.Format(Word.EVENT_PVP_POINT_TEXT_FORMAT, total);
    });
}
