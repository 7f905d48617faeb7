using Nerith.Api.Weapon;
using Nerith.Networking;
using Nerith.Tutorial;
using static Nerith.General.TutorialDefine;
using static Nerith.Tutorial.TutorialFlag;
using static Nerith.Tutorial.Utility;

namespace Nerith.UI;

/// <summary>A weapon's level, which also opens and raises its options.</summary>
public sealed class StrengthenWeaponPresenter : StrengthenPresenter<StrengthenWeaponPresenter.Argument, WeaponData>
{
    public sealed record Argument(WeaponData Data, IReadOnlyList<WeaponData> List, Action<int>? Increment = null)
        : StrengthenArgument<WeaponData>(Data, List, Increment);

    [Authored] readonly StrengthenWeaponView view = null!;

    readonly SerialDisposable lockWatch = new();

    protected override GrowthTarget Target =>
        GrowthTarget.Of(MasterData.Tables, User.GetTUserWeaponInventory(Selected.InventoryID)!);

    static bool IsTutorial => ButtonTutorial.IsDue(CustomFlag.NonForced_WeaponStrengthen);

    protected override void OnAwake(Argument data)
    {
        base.OnAwake(data);
        lockWatch.AddTo(this);
        // The call outlives the screen, so that a failure is still taken back.
        view.WeaponLock.Changed.Subscribe(isLock => Selected.SetLock(isLock)).AddTo(this);
        if (IsTutorial)
            Run(SetTutorial());
    }

    protected override WeaponData Reload(int inventoryId) => new(User.GetTUserWeaponInventory(inventoryId));

    protected override void SetCurrentData()
    {
        view.Show(Selected);
        lockWatch.Disposable = Selected.LockChanged.Subscribe(view.ShowLock);
    }

    protected override void Preview(int exp)
    {
        if (exp == 0)
            view.StatusInfo.Revert(Selected);
        view.LevelInfo.UpdateGrowExpInfo(exp, view.StatusInfo);
    }

    void ClickGrowButton()
    {
        var before = Selected;
        var exp = Choice.Exp;
        var isTutorial = IsTutorial;
        // Also for a player who has left the tutorial and now does the same alone.
        var noted = TutorialFlag.Instance.IsFlag(CustomFlag.NonForced_WeaponStrengthen)
            ? User.SetTutorialFlag((int)eTutorialIds.WEAPON_GROW_26)
            : Observable.ReturnUnit();
        Flow.Start(this, Growing<ResponseGrow>(MainCanvas.AddStrengthenWeaponConfirm,
            () => noted.SelectMany(_ => API.WeaponGrow(before.InventoryID, Choice.Money, ChosenRecordIds, ChosenCounts)
                .Failed(static _ => { })),
            PyrelleUtilities.WeaponGrow, isTutorial) with
        {
            Failed = ReturnToTitle,
            Animation = _ => Selected.Level > before.Level
                ? MainCanvas.AddStrengthenWeaponAnim(new(before, before.Level, Selected.Level))
                : null,
            Result = _ => MainCanvas.AddStrengthenWeaponResult(new(before, Selected, exp)),
            Finished = isTutorial ? EndTutorial : null
        });
    }

    /// <summary>
    /// Leads to the title after a lost answer. The server may or may not have strengthened the weapon; the new login
    /// tells.
    /// </summary>
    static void ReturnToTitle() => General.Dialog.Instance.AddConfirmDialog(Word.ERROR_TITLE_API, Word.ERROR_RETURN_TITLE_SCENE)
        .Subscribe(static _ => LevelManager.Instance.ResetToFirstScene());

    void OpenGuide() => TutorialDialogs(TUTORIAL_TIPS_WEAPON_BUILD_TOP);

    IEnumerator<Wait> SetTutorial()
    {
        yield return Wait.For(Pointing.GuardOpening(view));
        yield return Wait.For(TeachChoosing(CustomFlag.NonForced_WeaponStrengthen));
    }

    static void EndTutorial() => TutorialGuideCharaDialogs(TUTORIAL_GCSET_015_4,
        static () => TutorialDialogs(TUTORIAL_IPU_WEAPON2_000, TutorialReturnToQuestDialog));
}

public sealed class StrengthenWeaponView : StrengthenView
{
    [Authored] readonly ItemIcon picture = null!;
    [Authored] readonly WearerList wearers = null!;

    [Authored] public WeaponStatusInfo StatusInfo { get; } = null!;

    [Authored] public Toggle WeaponLock { get; } = null!;

    /// <summary>In the next dialog that asks for an amount, the tutorial has the player add one.</summary>
    public static void SetTutorialForcedPlus() => TutorialFlag.Instance.SetForceNumSelectPlus(isEnabled: true, 1);

    public void Show(WeaponData weapon)
    {
        picture.ShowAlone(ItemIconType.Weapon, weapon.Weapon_ID);
        wearers.Show(weapon.WeaponType);
        StatusInfo.Revert(weapon);
        StatusInfo.Set(weapon);
        ShowLock(weapon.Is_Lock);
    }

    public void ShowLock(bool isLock)
    {
        WeaponLock.SetQuietly(isLock);
        LevelInfo.Icon!.SetLockMark(isLock, immediate: true);
    }
}
