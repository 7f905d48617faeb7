namespace Nerith.UI;

/// <summary>
/// Lets the player edit a copy of a setting. However the popup ends, its opener's list is filled, and in its
/// <see cref="UIPanel.AddCloseBeforCallback"/> the opener finds the copy if the player has decided, else its own setting.
/// </summary>
public abstract class SortPresenter<TContext, TSetting> : UIPresenter<TContext>, ISortPopup<TSetting>
    where TSetting : SortSetting
{
    [Authored] readonly UnitElementSortView view = null!;

    TSetting result = null!, edited = null!;
    Action<TSetting> publish = null!;
    Action? publishOnly;
    bool isAnswered;

    /// <summary>The copy, as the toggles stand now.</summary>
    protected TSetting Edited => edited;

    public TSetting GetSortParam() => result;

    /// <param name="blank">A new setting, which becomes the copy.</param>
    /// <param name="fill">Fills the opener's list by a setting.</param>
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

    /// <summary>From now on a decision only fills the opener's list, in this way, and leaves the opener its own setting.</summary>
    protected void PublishOnly(Action fill) => publishOnly = fill;

    protected void Publish(TSetting setting) => publish(setting);

    protected void DecisionEvent() => Answer(publishOnly ?? (() => Publish(result = edited)));

    protected void Cancel() => Answer(() => Publish(result));

    void Answer(Action answer)
    {
        if (isAnswered)
            return;
        isAnswered = true;
        answer();
        view.Close();
    }
}
