/*
 * Shows a ranking's rewards in one list with two tabs, by place or by points. The presenter hands
 * its argument to the view, which keeps it; SetList picks the lines for the chosen tab, and each
 * column writes its own range text and icons.
 */
namespace Nerith.UI;

/// <summary>The rewards of a ranking, by places or by points.</summary>
public sealed class RankingRewardPresenter : UIPresenter<RankingRewardArgument>
{
    [Authored] readonly RankingRewardView view = null!;

    protected override void OnAwake(RankingRewardArgument argument) => view.OnAwake(argument);
}

public sealed record RankingRewardArgument(RankingRewardData RewardList);

public enum DisplayRankingRewardType { Invalid, Ranking, Point }

public sealed class RankingRewardView : UIView
{
    [Authored] readonly ToggleGroupEx tabs = null!;
    [Authored] readonly Toggle pointTab = null!;
    [Authored] readonly CellList list = null!;

    RankingRewardArgument argument = null!;
    /// <summary>
    /// Starts as Invalid, the enum's zero value, so that the SetList call in OnAwake differs from
    /// it and fills the list. Later, choosing the tab already shown does nothing.
    /// </summary>
    DisplayRankingRewardType shown;

    public void OnAwake(RankingRewardArgument argument)
    {
        this.argument = argument;
        tabs.OnChange += toggle =>
            SetList(toggle == pointTab ? DisplayRankingRewardType.Point : DisplayRankingRewardType.Ranking);
        SetList(DisplayRankingRewardType.Ranking);
    }

    void SetList(DisplayRankingRewardType type)
    {
        if (type == shown)
            return;
        shown = type;
        var rewards = argument.RewardList;
        var lines = type == DisplayRankingRewardType.Point ? rewards.PointRewardList : rewards.RankingRewardList;
        list.Show<RankingRewardColumn>(lines.Count, (column, index) => column.Set(lines[index], type));
    }
}

public sealed class RankingRewardColumn : Component
{
    [Authored] readonly Text rangeText = null!;
    [Authored] readonly IconRow rewards = null!;

    public void Set(RankingRewardOneData line, DisplayRankingRewardType type)
    {
        // Point lines have the same number in Upper and Lower, so one is enough. For places, 1 and
        // 1 give the text for a single place, 2 and 10 the one for a span.
        rangeText.Value = type == DisplayRankingRewardType.Point ? string.Format(Word.RANKING_POINT, line.Upper)
            : line.Upper == line.Lower ? string.Format(Word.RANKING_PLACE, line.Upper)
            : string.Format(Word.RANKING_ORDER, line.Upper, line.Lower);
        // Drops empty slots and types that eRewardTypes does not define, so SetItem gets only
        // defined types.
        rewards.Show(line.Rewards.Where(static reward =>
            reward.RewardType != 0 && Enum.IsDefined((eRewardTypes)reward.RewardType)),
            static (icon, reward) => icon.SetItem(reward));
    }
}
