using Nerith.Tutorial;

namespace Nerith.UI;

/// <summary>
/// The screen on which a character, a card or a weapon is picked for a slot. Deciding changes the deck and saves it; the
/// player is told when the server has it.
/// </summary>
public abstract class FormationChangePresenter<TContext, TModel> : UIPresenter<TContext> where TModel : FormationChangeModel
{
    int eventId;
    List<FormationChangeModel.Entry> entries = [];

    [Authored] protected FormationChangeView View { get; } = null!;

    protected TModel Model { get; private set; } = null!;

    protected SavedUnitSort Sort { get; private set; } = null!;

    protected void Open(TModel model, int selectedEventId)
    {
        Model = model;
        eventId = selectedEventId;
        Sort = new SavedUnitSort(View.SortBar, model.Type, model.BaseKey, model.BaseList, model.SortList, _ => OnSorted());
        if (FormationTutorial.IsRunning && model.Type != ListManager.DisplayType.Weapon)
            Sort.Impose(SortUtility.SortCategory.Rarity, SortUtility.OrderCategory.Descending);

        var main = View.DeckCharacterStausInfo.CharaInfo;
        main.SetHoldAction(() => Strengthen(HeldCharacter, list: null));
        View.List.SetActions(Select, Hold);
        View.PageInfo.SetUpdatePageAction(Draw);
        View.CompareButton.Clicked.Subscribe(_ => model.Compare()).AddTo(this);
        View.DecisionButton.Clicked.Subscribe(_ => Decide()).AddTo(this);
        ShowList(PageInfo.MinPage);
    }

    /// <summary>The character whose enhancement a long press on the status panel opens.</summary>
    protected virtual InventoryData? HeldCharacter => View.DeckCharacterStausInfo.CharaInfo.InventoryData;

    protected virtual void OnSorted() => ShowList(View.PageInfo.PageNum);

    protected void ShowList(int page)
    {
        entries = Model.GetLabeledList();
        View.PageInfo.RefreshPageInfo(View.List.PageOf(entries.Count - 1), page);
    }

    protected void Select(InventoryData? unit)
    {
        Model.Pick(unit);
        Draw();
    }

    /// <summary>Has the player pick the first unit of the list and decide on it.</summary>
    protected IEnumerator<Wait> ShowTutorial(TutorialFlag.Local_Flag step)
    {
        yield return Wait.For(Pointing.GuardOpening(View));
        var first = entries.FindIndex(static entry => entry.Unit is not null);
        if (first >= 0)
            yield return Wait.For(Pointing.PointAt(View.List.GetButton(first)));
        yield return Wait.For(Pointing.PointAt(View.DecisionButton, () => FormationTutorial.Finish(step)));
    }

    void Draw()
    {
        View.List.Show(Model, entries, View.PageInfo.PageNum, Sort.Setting.basicSortCategory, eventId);
        View.DeckCharacterStausInfo.Preview(Model.Row, Model.Preview(), eventId);
    }

    void Hold(InventoryData unit)
    {
        Select(unit);
        Strengthen(unit, [.. entries.Select(static entry => entry.Unit).OfType<InventoryData>()]);
    }

    /// <summary>
    /// Opens the enhancement of a unit. Units may have grown or been used up when it closes, so the list is then read
    /// again and turned to the page of the pressed unit.
    /// </summary>
    void Strengthen(InventoryData? unit, List<InventoryData>? list) =>
        Strengthening.OpenAny(unit, list)?.BeforeClose += () =>
        {
            Model.SetBaseList();
            Sort.Arrange();
            ShowList(list is null
                ? View.PageInfo.PageNum
                : View.List.PageOf(Model.GetLabeledList().FindIndex(entry => entry.Unit?.InventoryID == unit!.InventoryID)));
        };

    void Decide()
    {
        if (Model.Refusal is { } reason)
        {
            Dialog.ShowNotice(Word.DIALOG_TILE_CONFIRM, reason);
            return;
        }
        if (Model.IsChange)
        {
            Model.ApplyChange();
            DeckSaver.Instance.Save(Model.Row.DeckNo, () => UIManager.CreateToast(Model.DoneText));
        }
        View.Close();
    }
}
