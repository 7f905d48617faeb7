using Nerith.Tutorial;
using static Nerith.General.TutorialDefine;
using static Nerith.Tutorial.TutorialFlag;
using static Nerith.Tutorial.Utility;
using static Nerith.UI.ListManager;
using static Nerith.UI.SortUtility;

namespace Nerith.UI;

/// <summary>All the player's characters, cards and weapons, to be looked at, strengthened or sold.</summary>
public sealed class StrengthenListPresenter : UIPresenter<StrengthenListPresenter.Context>
{
    public enum ListMode { List, Grow, Sell }

    /// <param name="IsFromBunner">The portal has opened the list by itself.</param>
    public sealed record Context(ListMode ListMode, DisplayType DisplayType, bool IsFromBunner = false);

    [Authored] readonly StrengthenListView view = null!;
    [Authored] readonly SellWeapon sellWeapon = null!;

    ListMode openedAs;
    bool isInTutorial;

    /// <summary>
    /// What the list is used for now. Selling begins and ends within the screen; otherwise taps do what the screen was
    /// opened for.
    /// </summary>
    public ListMode Mode { get; private set; }

    static TutorialFlag Flags => TutorialFlag.Instance;

    static General.Dialog Dialogs => General.Dialog.Instance;

    public void SetWeaponSellMode(bool isSelling) => Mode = isSelling ? ListMode.Sell : ListMode.Grow;

    protected override void OnAwake(Context context)
    {
        Mode = openedAs = context.ListMode;
        var isForced = Flags.IsFlag(CustomFlag.Forced_Strengthen);
        var rarestFirst = new SortParam { basicSortCategory = SortCategory.Rarity, orderCategory = OrderCategory.Descending };
        view.Initialize(context, ClickElement, isForced ? rarestFirst : null);
        view.TabChosen.Subscribe(SetTutorial).AddTo(this);
        view.AfterOpen += static () => Loading.Instance.Hide(LoadingType.Tips);
        if (isForced)
            Run(TeachFirstCell(DisplayType.Character, TUTORIAL_GCSET_004_1, CustomFlag.Forced_Strengthen));
        else
            SetTutorial(context.DisplayType);
        if (Mode == ListMode.Sell)
            sellWeapon.ListOpenOnSellMode(returnsToList: context.IsFromBunner);
    }

    void ClickElement(ListElementInfo cell)
    {
        if (cell.Data is not { } unit)
            return;
        var list = view.CurrentListManager;
        if (openedAs != ListMode.Grow || Mode == ListMode.Sell)
        {
            var detail = StrengthenUtility.ShowDetail(unit, isStrengthenList: true);
            // Its lock may change there.
            if (unit is WeaponData)
                detail?.BeforeClose += list.RefleshList;
            return;
        }
        var lastShown = unit;
        Strengthening.OpenAny(unit, list.SortList, index => lastShown = list.SortList[index])?.BeforeClose += () =>
        {
            list.RefleshList();
            list.RefreshPageInfo(GetPageNum(lastShown.InventoryID));
        };
    }

    int GetPageNum(int inventoryId)
    {
        var list = view.CurrentListManager;
        return list.SortList.TakeWhile(unit => unit.InventoryID != inventoryId).Count() / list.DisplayElementNum + 1;
    }

    void ClickCreateWeapon()
    {
        Loading.Instance.Show(LoadingType.Tips);
        view.BeforeDestroy += static () => MainCanvas.AddWeaponCreateView();
        view.Close();
    }

    void SetTutorial(DisplayType tab)
    {
        if (isInTutorial || Mode != ListMode.Grow)
            return;
        var tutorial = tab switch
        {
            DisplayType.Weapon when ButtonTutorial.IsDue(CustomFlag.NonForced_WeaponStrengthen) =>
                TeachFirstCell(tab, TUTORIAL_GCSET_015_3, CustomFlag.NonForced_WeaponStrengthen),
            DisplayType.Card when Flags.IsFlag(CustomFlag.NonForced_CardStrengthen) => SetCardTutorial(),
            _ => null
        };
        isInTutorial = tutorial is not null;
        if (tutorial is not null)
            Run(tutorial);
    }

    IEnumerator<Wait> TeachFirstCell(
        DisplayType tab, IReadOnlyList<TutorialGuideCharaDialogPresenter.Context> lines, CustomFlag tutorial)
    {
        view.SetActiveToggle(tab);
        yield return Wait.For(Pointing.GuardOpening(view));
        yield return Wait.For(Dialogs.AddTutorialGuideCharaDialogsWithWait(lines));
        if (view.CurrentListManager is { SortList.Count: > 0, ElementList: [var first, ..] })
            yield return Wait.For(ButtonTutorial.PointAt(first.Icon.Button!, tutorial));
    }

    static IEnumerator<Wait> SetCardTutorial()
    {
        yield return Wait.For(Dialogs.AddTutorialGuideCharaDialogs(TUTORIAL_GCSET_068_0));
        yield return Wait.For(Dialogs.AddTutorialDialogs(TUTORIAL_IPU_CARD_000));
        yield return Wait.For(Dialogs.AddTutorialGuideCharaDialogs(TUTORIAL_GCSET_068_1));
        yield return Wait.For(Dialogs.AddTutorialDialogs(TUTORIAL_IPU_CARD_001));
        LocalUser.Instance.SetTutorialFlag((int)eTutorialIds.CARD_GROWTH_34, succeeded: null);
    }
}

public sealed class StrengthenListView : UIView
{
    const string charaKey = "CharaListSettings{0}", cardKey = "CardListSettings{0}", weaponKey = "WeaponListSettings{0}";

    [Authored] readonly ListManager charaListManager = null!, cardListManager = null!;
    [Authored] readonly Toggle charaToggle = null!, cardToggle = null!;
    [Authored] readonly Scenode weaponActions = null!;
    [Authored] readonly Text maxPossesionNum = null!, hint = null!;
    [Authored] readonly Button createWeapon = null!;

    readonly Subject<DisplayType> tabChosen = new();

    [Authored] public ListManager WeaponListManager { get; } = null!;

    [Authored] public Toggle WeaponToggle { get; } = null!;

    [Authored] public Scenode CategoryTab { get; } = null!;

    [Authored] public Text Title { get; } = null!;

    public ListManager CurrentListManager { get; private set; } = null!;

    public Observable<DisplayType> TabChosen => tabChosen;

    (DisplayType Type, ListManager List, Toggle Toggle, string Key)[] Tabs =>
    [
        (DisplayType.Character, charaListManager, charaToggle, charaKey),
        (DisplayType.Card, cardListManager, cardToggle, cardKey),
        (DisplayType.Weapon, WeaponListManager, WeaponToggle, weaponKey)
    ];

    /// <param name="charaPreset">
    /// The order of the characters, unless the player has chosen one. It stays, so that a tutorial's heroine is found again where she
    /// was.
    /// </param>
    public void Initialize(StrengthenListPresenter.Context context, Action<ListElementInfo> click, SortParam? charaPreset)
    {
        foreach (var (type, list, toggle, key) in Tabs)
        {
            list.OnClickElement = list.OnLongClickElement = click;
            list.Open(type, key, type == DisplayType.Character ? charaPreset : null);
            toggle.Changed.Where(static isOn => isOn).Subscribe(_ =>
            {
                ChangeDisplayType(type);
                tabChosen.OnNext(type);
            }).AddTo(this);
        }
        charaPreset?.LocalSave(charaKey);
        maxPossesionNum.Value = $"/ {GameDefine.MAX_WEAPON_POSSESSION_NUM}";
        var isGrowing = context.ListMode == StrengthenListPresenter.ListMode.Grow;
        hint.Value = isGrowing ? "強化する対象を選んでください" : "選ぶと詳細を表示します";
        createWeapon.Interactable = TutorialFlag.Instance.IsFlag(eTutorialIds.WEAPON_CREATE_24);
        SetActiveToggle(context.DisplayType);
    }

    public void SetActiveToggle(DisplayType type)
    {
        Tabs.First(tab => tab.Type == type).Toggle.IsOn = true;
        ChangeDisplayType(type);
    }

    void ChangeDisplayType(DisplayType type)
    {
        foreach (var tab in Tabs)
            tab.List.Node.ActiveSelf = tab.Type == type;
        CurrentListManager = Tabs.First(tab => tab.Type == type).List;
        CurrentListManager.RefreshPageInfo(PageInfo.MinPage);
        weaponActions.ActiveSelf = maxPossesionNum.Node.ActiveSelf = type == DisplayType.Weapon;
    }
}
