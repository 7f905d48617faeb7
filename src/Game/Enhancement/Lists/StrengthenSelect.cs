using Nerith.Tutorial;
using static Nerith.Tutorial.TutorialFlag;
using static Nerith.UI.ListManager;
using static Nerith.UI.SortUtility;

namespace Nerith.UI;

/// <summary>A list of one kind beside the details of the chosen unit, with a button that leads to its enhancement.</summary>
public abstract class StrengthenSelectPresenter<TUnit>(DisplayType type, string baseKey, string nothingChosen) : UIPresenter
    where TUnit : InventoryData
{
    [Authored] readonly FormationCommonItemInfo levelInfo = null!;
    [Authored] readonly Button decisionButton = null!;

    int selectedId;

    /// <summary>The chosen unit; null only while the list is empty.</summary>
    public TUnit? SelectedData => (TUnit?)(ListManager.BaseList.FirstOrDefault(unit => unit.InventoryID == selectedId)
        ?? ListManager.SortList.FirstOrDefault());

    [Authored] protected ListManager ListManager { get; } = null!;

    protected override void OnAwake()
    {
        ListManager.OnClickElement = UpdateSelectedData;
        ListManager.OnLongClickElement = cell => ShowDetail(cell.Data);
        ListManager.Drawn = ShowSelectedData;
        ListManager.Open(type, baseKey);
    }

    protected abstract void Show(TUnit? unit);

    /// <summary>The chosen unit. If there is none, a message tells the player.</summary>
    protected TUnit? RequireSelected()
    {
        if (SelectedData is null)
            UIManager.CreateToast(nothingChosen);
        return SelectedData;
    }

    protected void ClickDecisionButton() =>
        Strengthening
            .OpenAny(RequireSelected(), ListManager.SortList, index => selectedId = ListManager.SortList[index].InventoryID)
            ?.BeforeClose += ListManager.RefleshList;

    /// <summary>Has a newcomer choose the first unit, and then decide.</summary>
    protected IEnumerator<Wait> Teach(Observable<Unit> introduction, CustomFlag tutorial)
    {
        yield return Wait.For(Pointing.GuardOpening(baseView));
        yield return Wait.For(introduction);
        if (ListManager.SortList.Count == 0)
            yield break;
        yield return Wait.For(ButtonTutorial.PointAt(ListManager.ElementList[0].Icon.Button!, tutorial));
        yield return Wait.For(ButtonTutorial.PointAt(decisionButton, tutorial));
    }

    void UpdateSelectedData(ListElementInfo cell)
    {
        selectedId = cell.Data!.InventoryID;
        ShowSelectedData();
    }

    void ShowSelectedData()
    {
        var unit = SelectedData;
        selectedId = unit?.InventoryID ?? 0;
        foreach (var cell in ListManager.ElementList)
            cell.SetSelectedGlow(cell.Data?.InventoryID == selectedId);
        levelInfo.SetItemInfo(unit);
        levelInfo.SetHoldAction(() => ShowDetail(unit));
        Show(unit);
    }

    void ShowDetail(InventoryData? unit) => StrengthenUtility.ShowDetail(unit)?.BeforeClose += ListManager.RefleshList;
}

public sealed class StrengthenCharaSelectPresenter() : StrengthenSelectPresenter<CharacterData>(DisplayType.Character,
    "StrengthenCharaSelectSettings{0}", Word.NOT_SELECT_CHARA_MESSAGE)
{
    [Authored] readonly StatusInfo statusInfo = null!;
    [Authored] readonly SkillInfo skillInfo = null!;
    [Authored] readonly Toggle assistToggle = null!;

    protected override void OnAwake()
    {
        base.OnAwake();
        assistToggle.Changed.Subscribe(isAssist => statusInfo.Set(SelectedData, isAssist)).AddTo(this);
        if (TutorialFlag.Instance.IsFlag(TutorialDefine.eTutorialIds.CHARACTER_GROWTH_4))
            return;
        ListManager.Impose(SortCategory.Rarity, OrderCategory.Descending);
        Run(Teach(General.Dialog.Instance.AddTutorialGuideCharaDialogsWithWait(Tutorial.Utility.TUTORIAL_GCSET_004_1)
            .AsUnitObservable(), CustomFlag.Forced_Strengthen));
    }

    protected override void Show(CharacterData? character)
    {
        assistToggle.SetQuietly(false);
        statusInfo.Set(character);
        skillInfo.SetSkillInfo(character?.MainSkill);
    }
}

public sealed class StrengthenCardSelectPresenter() : StrengthenSelectPresenter<CardData>(DisplayType.Card,
    "StrengthenCardSelectSettings{0}", Word.NOT_SELECT_CARD_MESSAGE)
{
    [Authored] readonly StatusInfo statusInfo = null!;
    [Authored] readonly SkillInfo skillInfo = null!;

    protected override void Show(CardData? card)
    {
        statusInfo.Set(card);
        skillInfo.SetSkillInfo(card?.Ability);
    }

    void ClickSupportDetailButton()
    {
        if (RequireSelected() is { } card)
            MainCanvas.AddSupportEffectDetail(card);
    }
}

public sealed class StrengthenWeaponSelectPresenter() : StrengthenSelectPresenter<WeaponData>(DisplayType.Weapon,
    "StrengthenWeaponSelectSettings{0}", Word.NOT_SELECT_WEAPON_MESSAGE)
{
    [Authored] readonly WeaponStatusInfo statusInfo = null!;
    [Authored] readonly Text description = null!;
    [Authored] readonly Toggle weaponLock = null!;

    readonly SerialDisposable lockWatch = new();

    protected override void OnAwake()
    {
        base.OnAwake();
        lockWatch.AddTo(this);
        weaponLock.Changed.Subscribe(ClickLockToggle).AddTo(this);
        if (ButtonTutorial.IsDue(CustomFlag.NonForced_WeaponStrengthen))
            Run(Teach(Observable.ReturnUnit(), CustomFlag.NonForced_WeaponStrengthen));
    }

    protected override void Show(WeaponData? weapon)
    {
        statusInfo.Set(weapon);
        description.Value = weapon?.Description ?? "　-　";
        weaponLock.SetQuietly(weapon is { Is_Lock: true });
        lockWatch.Disposable = weapon?.LockChanged.Subscribe(_ => ListManager.UpdateList());
    }

    void ClickLockToggle(bool isLock)
    {
        if (RequireSelected() is { } weapon)
            weapon.SetLock(isLock);
        else
            weaponLock.SetQuietly(false);
    }
}
