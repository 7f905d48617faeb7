using Nerith.Tutorial;
using static Nerith.Tutorial.TutorialFlag;
using static Nerith.UI.ListManager;
using static Nerith.UI.StrengthenListPresenter;

namespace Nerith.UI;

/// <summary>The first screen of enhancement. Opened with a target, it leads on by itself.</summary>
public sealed class StrengthenPortalPresenter : UIPresenter<StrengthenPortalPresenter.Context>
{
    public sealed record Context(StrengthenState State, StrengthenListCategory Category);

    const int WeaponsLockedMessage = 196;
    const string NoWeapons = "武器を所持していません", NoCards = "サポートカードを所持していません";

    [Authored] readonly StrengthenPortalView view = null!;

    BackButtonManager.Handle? handle;
    bool isInTutorial;

    static bool AreWeaponsLocked => TutorialFlag.Instance.IsFlag(CustomFlag.Lock_Weapon);

    static bool HasWeapons => LocalUser.Instance.GetTUserWeaponInventoryAll().Any();

    public override void ReturnUpdated()
    {
        view.Show(AreWeaponsLocked);
        SetTutorial();
    }

    protected override void OnAwake(Context context)
    {
        FormationSceneManager.PlayMusic();
        view.Show(AreWeaponsLocked);
        if (context.State is >= StrengthenState.Character and <= StrengthenState.List)
            view.AfterOpen += () => DirectMoveState(context);
        else
            SetTutorial();
    }

    protected override void OnEnable() => handle = BackButtonManager.RegisterBackAction(BackButton);

    protected override void OnDisable() => handle?.Dispose();

    static void BackButton() => Header.Instance.SetSection(Section.Home, isCallOnValueChanged: true);

    static void LoadingHide() => Loading.Instance.Hide(LoadingType.Tips);

    static void DirectMoveState(Context context)
    {
        if (context.State == StrengthenState.Weapon && !HasWeapons)
        {
            LoadingHide();
            UIManager.CreateToast(NoWeapons);
            return;
        }
        var opened = context.State == StrengthenState.WeaponCreate
            ? MainCanvas.AddWeaponCreateView()
            : OpenStrengthenList(context.Category);
        opened?.AfterOpen += LoadingHide;
    }

    static UIView? OpenStrengthenList(StrengthenListCategory category) => MainCanvas.AddStrengthenUnitListView(category switch
    {
        StrengthenListCategory.Card => new(ListMode.Grow, DisplayType.Card, IsFromBunner: true),
        StrengthenListCategory.Weapon => new(ListMode.Grow, DisplayType.Weapon, IsFromBunner: true),
        StrengthenListCategory.WeaponSell => new(ListMode.Sell, DisplayType.Weapon, IsFromBunner: true),
        _ => new(ListMode.Grow, DisplayType.Character, IsFromBunner: true)
    });

    /// <summary>Whether weapons are unlocked. If not, a message tells the player.</summary>
    static bool AreWeaponsOpen()
    {
        if (AreWeaponsLocked)
            UIManager.CreateToast(MasterData.GetMMessage(WeaponsLockedMessage)?.Message ?? "バトル〇-〇クリアで解放");
        return !AreWeaponsLocked;
    }

    static void OpenUnlessEmpty(DisplayType type, bool hasAny, string otherwise)
    {
        if (hasAny)
            MainCanvas.AddStrengthenUnitListView(new(ListMode.Grow, type));
        else
            UIManager.CreateToast(otherwise);
    }

    void OpenCharacters() => MainCanvas.AddStrengthenUnitListView(new(ListMode.Grow, DisplayType.Character));

    void OpenCards() => OpenUnlessEmpty(DisplayType.Card, LocalUser.Instance.GetTUserCardInventoryAll().Any(), NoCards);

    void OpenList() => MainCanvas.AddStrengthenUnitListView(new(ListMode.List, DisplayType.Character));

    void OpenWeapons()
    {
        if (AreWeaponsOpen())
            OpenUnlessEmpty(DisplayType.Weapon, HasWeapons, NoWeapons);
    }

    void OpenWeaponCreation()
    {
        if (AreWeaponsOpen())
            MainCanvas.AddWeaponCreateView();
    }

    void OpenHeartScope()
    {
        if (TutorialDefine.eTutorialIds.IVREL_15.IsDoneElseTell())
            MainCanvas.AddHeartScopeSelectView(new());
    }

    void SetTutorial()
    {
        if (!isInTutorial && DueTutorial() is var (tutorial, target))
            Run(ShowTutorial(tutorial, target));
    }

    /// <summary>The tutorial that is due, and the button to which it leads; null if there is none.</summary>
    (CustomFlag Tutorial, ButtonEx Target)? DueTutorial()
    {
        if (ButtonTutorial.IsDue(CustomFlag.Forced_Strengthen))
            return (CustomFlag.Forced_Strengthen, view.CharaButton);
        if (ButtonTutorial.IsDue(CustomFlag.NonForced_WeaponCreate))
            return (CustomFlag.NonForced_WeaponCreate, view.WeaponCreateButton);
        return ButtonTutorial.IsDue(CustomFlag.NonForced_WeaponStrengthen)
            ? (CustomFlag.NonForced_WeaponStrengthen, view.WeaponStrengthenButton)
            : null;
    }

    IEnumerator<Wait> ShowTutorial(CustomFlag tutorial, Button target)
    {
        isInTutorial = true;
        yield return Wait.For(Pointing.GuardOpening(view));
        yield return Wait.For(Pointing.Guard(Wait.Seconds(target.Node.Get<TweenFirst>()!.GetAnimationTime())));
        // The list and the forge lead to each other by way of this screen.
        isInTutorial = MainCanvas.Instance.CurrentView == view;
        if (!isInTutorial)
            yield break;
        if (tutorial == CustomFlag.Forced_Strengthen)
            yield return Wait.For(
                General.Dialog.Instance.AddTutorialGuideCharaDialogsWithWait(Tutorial.Utility.TUTORIAL_GCSET_004_0));
        yield return Wait.For(ButtonTutorial.PointAt(target, tutorial, () => isInTutorial = false));
    }
}

/// <summary>Each entry shows the best that the player has of its kind.</summary>
public sealed class StrengthenPortalView : UIView
{
    [Authored] readonly ItemIcon charaPicture = null!, cardPicture = null!, weaponPicture = null!, orePicture = null!;
    [Authored] readonly UISwitch heartScopeButton = null!;

    /// <summary>Marks for campaigns, of which enhancement has none.</summary>
    [Authored] readonly List<Scenode> eventAnnounce = [];

    [Authored] public ButtonEx CharaButton { get; } = null!;

    [Authored] public ButtonEx WeaponStrengthenButton { get; } = null!;

    [Authored] public ButtonEx WeaponCreateButton { get; } = null!;

    public void Show(bool isLockedWeapon)
    {
        var character = OwnedUnitLists.Characters().MaxBy(static unit => unit.Power);
        var card = OwnedUnitLists.Cards().MaxBy(static unit => (unit.Rare, unit.Level));
        var weapon = OwnedUnitLists.Weapons().MaxBy(static unit => (unit.Rare, unit.Level));
        var ore = MasterData.GetMItemAll().Last(static item => item.Type == (int)eItemType.ExchangeMaterialWeapon);
        charaPicture.ShowAlone(ItemIconType.CharacterIllust, character?.Character_ID ?? MasterData.GetMCharacterAll()[0].Id);
        cardPicture.ShowAlone(ItemIconType.CardFull, card?.Card_ID ?? MasterData.GetMCardAll()[0].Id);
        weaponPicture.ShowAlone(ItemIconType.Weapon, weapon?.Weapon_ID ?? MasterData.GetMWeaponAll()[0].Id);
        orePicture.ShowAlone(ItemIconType.Item, ore.Id);
        eventAnnounce.ForEach(static mark => mark.ActiveSelf = false);
        foreach (var button in (ButtonEx[])[WeaponStrengthenButton, WeaponCreateButton])
            button.Node.Get<UISwitch>()!.SetMode(isLockedWeapon ? SwitchMode.PatternB : SwitchMode.PatternA);
        heartScopeButton.SetMode(
            TutorialFlag.Instance.IsFlag(TutorialDefine.eTutorialIds.IVREL_15) ? SwitchMode.PatternA : SwitchMode.PatternB);
    }
}
