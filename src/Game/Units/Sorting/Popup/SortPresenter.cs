namespace Nerith.UI;

/// <summary>
/// Lets the player edit a copy of a setting. However the popup ends, its opener's list is filled, and in its
/// <see cref="UIPanel.AddCloseBeforCallback"/> the opener finds the copy if the player has decided, else its own setting.
/// </summary>
public abstract class SortPresenter<TContext, TSetting> : UIPresenter<TContext> where TSetting : SortSetting
{
    [Authored] readonly UnitElementSortView view = null!;

    TSetting result = null!, edited = null!;
    Action<TSetting> publish = null!;
    bool isAnswered;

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

    protected void DecisionEvent() => Answer(edited);

    protected void Cancel() => Answer(result);

    void Answer(TSetting setting)
    {
        if (isAnswered)
            return;
        isAnswered = true;
        result = setting;
        publish(setting);
        view.Close();
    }
}
