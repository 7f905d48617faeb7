using Google.Protobuf;
using Nerith.Tutorial;
using static Nerith.Tutorial.TutorialFlag;

namespace Nerith.UI;

/// <summary>A screen on which one unit grows: it pages, prices the choice, and starts the flow.</summary>
public abstract class StrengthenPresenter<TArgument, TUnit> : UIPresenter<TArgument>
    where TArgument : StrengthenArgument<TUnit> where TUnit : InventoryData
{
    TArgument argument = null!;
    int index;

    /// <summary>The unit that grows. Every change replaces this object, so an earlier one keeps the values from before.</summary>
    public TUnit Selected { get; private set; } = null!;

    protected static LocalUser User => LocalUser.Instance;

    protected StrengthenFlow Flow { get; } = new();

    protected MaterialChoice Choice => View.SelectList.Choice;

    /// <summary>The chosen materials as most requests name them: by the player's records.</summary>
    protected IEnumerable<int> ChosenRecordIds =>
        Choice.SelectedItems.Select(static portion => User.GetTUserItemInventoryFromItemID(portion.Item.Id)!.Id);

    protected IEnumerable<int> ChosenCounts => Choice.SelectedItems.Select(static portion => portion.Count);

    /// <summary>What the materials feed on the present tab.</summary>
    protected abstract GrowthTarget Target { get; }

    StrengthenView View => (StrengthenView)baseView;

    protected override void OnAwake(TArgument data)
    {
        argument = data;
        Selected = data.Data;
        index = Math.Max(0, data.List.ToList().FindIndex(unit => unit.InventoryID == data.Data.InventoryID));
        View.Arrows.ActiveSelf = data.List.Count > 1;
        View.SelectList.OnElementClick = UpdateGrownData;
        Reflesh();
    }

    /// <summary>A new model from the player's record.</summary>
    protected abstract TUnit Reload(int inventoryId);

    /// <summary>Shows the unit as it is.</summary>
    protected abstract void SetCurrentData();

    /// <summary>Shows the unit as it would be with so much more experience.</summary>
    protected abstract void Preview(int exp);

    /// <summary>Shows the unit as the player has it now, with nothing chosen.</summary>
    protected void Reflesh()
    {
        Selected = Reload(Selected.InventoryID);
        View.LevelInfo.SetItemInfo(Selected);
        View.LevelInfo.SetHoldAction(() => StrengthenUtility.ShowDetail(Selected));
        View.SelectList.Initialize(Target);
        SetCurrentData();
        ShowPrice();
    }

    /// <summary>The steps that are the same for all growth by materials; the caller adds its own with <c>with</c>.</summary>
    /// <param name="confirm">Opens the confirmation of this kind.</param>
    /// <param name="report">
    /// Reports to the analytics. It runs before the answer is merged, because they also read the old values.
    /// </param>
    protected StrengthenFlow.Steps<T> Growing<T>(Func<StrengthenConfirmPresenter.Context, UIView?> confirm,
        Func<Observable<Networking.RequestObject<T>>> request, Action<T> report, bool isTutorial = false) where T : IMessage<T>
    {
        var before = Choice.Target.Level;
        var after = Choice.Target.After(Choice.Exp).Level;
        var context = new StrengthenConfirmPresenter.Context(
            Selected, before, after, Choice.Money, Choice.SelectedItems, Choice.Surplus, isTutorial);
        return new()
        {
            Price = Choice.Money,
            Confirm = () => confirm(context),
            IsConfirmed = () => context.IsGrow,
            Request = request,
            Apply = answer =>
            {
                report(answer);
                Take(answer);
                // The button that was pressed takes no input now. Keys go on beside it rather than at the screen's upper left.
                Selection.Select(View.AutoButton);
            }
        };
    }

    protected void Take(IMessage answer)
    {
        User.Merge(answer);
        Reflesh();
        Run(TellMissions(answer));
    }

    /// <summary>Has a newcomer choose one material, and then start.</summary>
    protected IEnumerator<Wait> TeachChoosing(CustomFlag tutorial, Observable<Unit>? between = null)
    {
        if (View.SelectList.DisplayElementList.FirstOrDefault(cell => Choice.CanAdd(cell.Stack)) is not { } first)
            yield break;
        yield return Wait.For(ButtonTutorial.PointAt(first.Increment, tutorial));
        if (between is not null)
            yield return Wait.For(between);
        yield return Wait.For(ButtonTutorial.PointAt(View.GrowButton, tutorial));
    }

    protected void PreviewPageClick() => TurnPage(-1);

    protected void NextPageClick() => TurnPage(1);

    protected void ClickAutoSelectButton()
    {
        View.SelectList.AutoSelect();
        if (Selection.Current == View.AutoButton && View.GrowButton.TakesInput)
            Selection.Select(View.GrowButton);
    }

    protected void ClickReleaseButton() => View.SelectList.ReleaseDictionary();

    /// <summary>Announces cleared missions at the end of the flow. Earlier, the messages would cover the celebration.</summary>
    IEnumerator<Wait> TellMissions(IMessage answer)
    {
        yield return Wait.Until(() => !Flow.IsRunning);
        Achievement.Instance.AddMission(answer.Records<Api.DataUserMission.MissionData>());
    }

    void TurnPage(int step)
    {
        if (argument.List.Count == 0 || Flow.IsRunning)
            return;
        index = (index + step + argument.List.Count) % argument.List.Count;
        Selected = argument.List[index];
        Reflesh();
        argument.Increment?.Invoke(index);
    }

    void UpdateGrownData()
    {
        Preview(Choice.Exp);
        ShowPrice();
    }

    void ShowPrice()
    {
        View.Money.Value = Choice.Money;
        View.GrowButton.Interactable = View.ReleaseButton.Interactable = !Choice.IsEmpty;
    }
}

/// <summary>What a screen of enhancement is opened with.</summary>
/// <param name="List">What its arrows page through.</param>
/// <param name="Increment">Called with the index of the unit after each step through the list.</param>
public abstract record StrengthenArgument<TUnit>(TUnit Data, IReadOnlyList<TUnit> List, Action<int>? Increment);

/// <summary>The controls that the screens of characters, cards and weapons all have.</summary>
public abstract class StrengthenView : UIView
{
    [Authored] public StrengthenItemSelect SelectList { get; } = null!;

    [Authored] public FormationCommonItemInfo LevelInfo { get; } = null!;

    [Authored] public PriceTag Money { get; } = null!;

    [Authored] public Button GrowButton { get; } = null!;

    [Authored] public Button ReleaseButton { get; } = null!;

    [Authored] public Button AutoButton { get; } = null!;

    [Authored] public Scenode Arrows { get; } = null!;

    public override Control FirstControl => GrowButton.State == ShapeState.Disabled ? AutoButton : GrowButton;
}
