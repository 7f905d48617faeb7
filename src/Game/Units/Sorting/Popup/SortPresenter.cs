namespace Nerith.UI;

/// <summary>
/// A popup in which the player edits a copy of a setting. When it closes, it fills its opener's list. In its
/// <see cref="UIPanel.BeforeClose"/>, <see cref="GetSortParam"/> gives the copy if the player has decided, or
/// else the opener's own setting.
/// </summary>
public abstract class SortPresenter<TContext, TSetting> : UIPresenter<TContext>, ISortPopup<TSetting>
    where TSetting : SortSetting
{
    [Authored] readonly UnitElementSortView view = null!;

    TSetting result = null!, edited = null!;
    Action<TSetting> publish = null!;
    Action? publishOnly;
    bool isAnswered;

    /// <summary>The copy that the player edits.</summary>
    protected TSetting Edited => edited;

    public TSetting GetSortParam() => result;

    /// <param name="own">The opener's setting.</param>
    /// <param name="blank">A new setting, which becomes the edited copy.</param>
    /// <param name="fill">Fills the opener's list, sorted by a setting.</param>
    protected void Edit(TSetting own, TSetting blank, Action<TSetting> fill, Action backKey)
    {
        result = own;
        edited = blank;
        edited.DeepCopy(own);
        publish = fill;
        view.BackAction(backKey);
    }

    protected void Offer(IEnumerable<Choices> keys, IEnumerable<RefineGroup> groups, bool isFromSortButton) =>
        view.Initialize(edited, keys, groups, isFromSortButton);

    /// <summary>
    /// Makes a decision only fill the opener's list, by this action. The opener keeps its own setting.
    /// </summary>
    protected void PublishOnly(Action fill) => publishOnly = fill;

    protected void Publish(TSetting setting) => publish(setting);

    protected void DecisionEvent() => Answer(publishOnly ?? TakeEdited);

    protected void Cancel() => Answer(() => Publish(result));

    void TakeEdited()
    {
        result = edited;
        Publish(result);
    }

    void Answer(Action answer)
    {
        if (isAnswered)
            return;
        isAnswered = true;
        answer();
        view.Close();
    }
}
