using Nerith.Date;
using Nerith.Tutorial;
using static Nerith.Tutorial.Utility;

namespace Nerith.UI.Date;

/// <summary>
/// The list of presents, and what the chosen ones will earn. The state of the outing decides what a tap does.
/// </summary>
public sealed class PresentSelect : PageBase
{
    /// <summary>The satisfaction from five loved presents, which fills the gauge.</summary>
    const float FullSatisfaction = 75;

    [Authored] readonly PresentSelectItem element = null!;
    [Authored] readonly ButtonEx presentButton = null!, allClear = null!;
    [Authored] readonly Text selecting = null!;
    [Authored] readonly SliderEx satisfactionSlider = null!;
    [Authored] readonly UISwitch satisfaction = null!;
    [Authored] readonly PresentReward presentReward = null!;

    readonly List<PresentSelectItem> cells = [];

    public IEnumerable<ItemIcon> Elements => cells.Select(static cell => cell.Icon);

    public Action<ItemIcon>? OnClickItem { get; set; }

    /// <summary>Called by the button that adds one more of a present without opening the dialog.</summary>
    public Action<ItemIcon>? OnClickAdd { get; set; }

    public Action? OnClickShop { get; set; }

    public Action? OnClickPresentButton { get; set; }

    public Action? OnClickAllClear { get; set; }

    static bool IsTutorial => TutorialFlag.Instance.IsFlag(TutorialFlag.CustomFlag.NonForced_DateEnd);

    public void SetSelectedNum(int count)
    {
        allClear.Interactable = count > 0;
        presentButton.Interactable = count > 0;
        selecting.Value = $"{count}";
    }

    public void SetSatisfaction(int forecast)
    {
        var ratio = forecast / FullSatisfaction;
        satisfactionSlider.Value = ratio;
        satisfaction.SetMode(ratio switch
        {
            < 0.2f => SwitchMode.PatternA,
            < 0.4f => SwitchMode.PatternB,
            < 0.6f => SwitchMode.PatternC,
            < 0.8f => SwitchMode.PatternD,
            _ => SwitchMode.PatternE
        });
    }

    public void SetReward(DateShare share) => presentReward.SetPresentReward(share);

    /// <summary>Marks the presents that a heroine is known to love.</summary>
    public void MarkLoved(int heroineId) =>
        cells.ForEach(cell => cell.IsLoved = Nerith.Date.LovedPresents.IsKnown(heroineId, cell.Icon.ItemID));

    /// <summary>Updates the stock of every present. Presents that have run out can no longer be tapped.</summary>
    public void ChangeValue() => cells.ForEach(static cell => cell.UpdateStock());

    /// <summary>Guides the player to the button that gives the presents; nothing else can be tapped.</summary>
    public void EmphasisDecideButton() =>
        presentButton.Node.Below<TutorialEmphasisButton>()?.LeadTo(Header.Instance.EmphasisButton);

    /// <summary>Lists presents in stock first, then those that the player once had.</summary>
    protected override void Initialize()
    {
        var presents = MasterData.GetMDatingItemAll()
            .OrderByDescending(static row => IsTutorial && row.ItemId == GameDefine.DATE_TUTORIAL_PRESENT_ID)
            .ThenByDescending(static row => PresentSelectItem.StockOf(row.ItemId) > 0)
            .ThenByDescending(static row => LocalUser.Instance.GetTUserItemInventoryFromItemID(row.ItemId) is not null)
            .ThenBy(static row => row.Id);
        foreach (var present in presents)
        {
            var cell = element.Another();
            cell.SetUp(present.ItemId);
            cell.Icon.Button!.Clicked.Subscribe(_ => OnClickItem?.Invoke(cell.Icon)).AddTo(cell);
            cell.AddButton.Clicked.Subscribe(_ => OnClickAdd?.Invoke(cell.Icon)).AddTo(cell);
            cells.Add(cell);
        }
        SetSelectedNum(0);
        SetSatisfaction(0);
        if (IsTutorial)
            TutorialDialogsWithWait(TUTORIAL_IPU_PRESENT_000, EmphasisIcon);
    }

    protected override void Clear()
    {
        cells.ForEach(static cell => cell.Node.DestroyNow());
        cells.Clear();
    }

    void EmphasisIcon() => cells.Find(static cell => cell.Icon.ItemID == GameDefine.DATE_TUTORIAL_PRESENT_ID)?
        .Node.Below<TutorialEmphasisButton>()?.LeadTo(Header.Instance.EmphasisButton,
            tapped: static () => TutorialFlag.Instance.SetForceNumSelectPlus(isEnabled: true, num: 1));

    void ClickShop() => OnClickShop?.Invoke();

    void ClickPresent() => OnClickPresentButton?.Invoke();

    void ClickAllClear() => OnClickAllClear?.Invoke();
}
