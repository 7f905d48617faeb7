using Nerith.Networking;
using Nerith.UI.SHOP;
using static Nerith.General.TutorialDefine;
using Contents = Nerith.UI.HeroineProfileUtility.ContentsType;
using HeroineView = Nerith.UI.CommunicateUIManager.SubView;

namespace Nerith.UI;

/// <summary>
/// Leads from a mission or a banner to the screen that it is about. If that is still locked, the player is told what
/// unlocks it.
/// </summary>
public static partial class MissionUtility
{
    public static bool IsAvailableHeartScope() => eTutorialIds.IVREL_15.IsDoneElseTell();

    public static bool IsAvailableLesson() => eTutorialIds.LESSON_PREPARATION_14.IsDoneElseTell();

    public static bool IsExistHeroine(int heroineId) =>
        LocalUser.Instance.GetTUserHeroineInventoryAll().Any(heroine => heroine.HeroineId == heroineId);

    public static void GoToGacha(int gachaId = 0, bool isNotFoundPermitted = false)
    {
        Arguments arguments = [];
        arguments.AddGachaID(gachaId);
        if (isNotFoundPermitted)
            arguments.AddNotFoundPermission();
        GoTo(Section.Gacha, gachaId < 1 ? null : arguments);
    }

    public static void GoToShop(ShopCategoryType category, int purchaseId = -1)
    {
        Header.Instance.SetShopOpenCondition(new(category, QuestUtility.Match, purchaseId));
        GoTo(Section.Shop);
    }

    /// <summary>Opens an event's shop. The window with the link closes first.</summary>
    public static void GoToEventShop(int eventId)
    {
        API.ShopGet(eventId).Subscribe(request =>
        {
            var goods = new ShopData(request.Response.GoodsList, ShopCategoryType.EventPointShop);
            var window = MainCanvas.Instance.GetOverlayCanvas()?.GetTopView();
            window?.BeforeDestroy += Open;
            window?.Close();
            if (window is null)
                Open();

            void Open() => MainCanvas.AddEventPointShopView(new(eventId, goods));
        });
    }

    public static void GoToFormation() => GoTo(Section.Formation);

    public static void GoToGrowUpView(StrengthenState state,
        StrengthenListCategory category = StrengthenListCategory.Character)
    {
        Arguments arguments = [];
        arguments.AddStrengthenState(state);
        if (state != StrengthenState.WeaponCreate)
            arguments.AddListDispType(GetStrengthenListCategory(state, category));
        arguments.AddIsExistFromCampaignTransit(true);
        GoTo(Section.GrowUp, state == StrengthenState.None ? null : arguments);
    }

    public static StrengthenListCategory GetStrengthenListCategory(StrengthenState state,
        StrengthenListCategory category) => state switch
    {
        StrengthenState.Character => StrengthenListCategory.Character,
        StrengthenState.Card => StrengthenListCategory.Card,
        StrengthenState.Weapon => StrengthenListCategory.Weapon,
        _ => category
    };

    public static void GoToWeaponCreateView() => GoToWeapons(StrengthenState.WeaponCreate);

    public static void GoToWeaponStrengthenView() => GoToWeapons(StrengthenState.Weapon);

    public static void GoToEquipListView(StrengthenListCategory category) =>
        GoToGrowUpView(StrengthenState.List, category);

    public static void GoToCommunicate(HeroineView view, int heroineId, Contents tab = Contents.Profile)
    {
        Arguments arguments = [];
        if (IsExistHeroine(heroineId))
            arguments.AddCommunicateHeroineID(heroineId);
        if (view != HeroineView.None)
            arguments.AddCommunicateSubView(view);
        if (view is HeroineView.HeartScope or HeroineView.Lesson)
            arguments[SendParameter.SKIP_PLAY_BGM_KEY] = null;
        if (tab != Contents.Profile)
        {
            if (arguments.Count == 0)
                arguments.AddCommunicateSubView(HeroineView.Profile);
            arguments.AddProfileTab(tab);
        }
        GoTo(Section.Heroine, arguments.Count == 0 ? null : arguments);
    }

    public static void GoToHeroineProfileView(int heroineId, Contents tab)
    {
        if (IsAvailableCommunicate())
            GoToCommunicate(HeroineView.Profile, heroineId, tab);
    }

    public static void GoToScenarioView(int heroineId) => GoToHeroineProfileView(heroineId, Contents.HeroineScenario);

    public static void GoToLessonView(int heroineId)
    {
        if (IsAvailableLesson())
            GoToCommunicate(HeroineView.Lesson, heroineId);
    }

    public static void GoToDateView(int heroineId)
    {
        if (IsAvailableCommunicate())
            GoToCommunicate(HeroineView.Dating, heroineId);
    }

    public static void GoToHeartScopeView(int heroineId)
    {
        if (IsAvailableHeartScope())
            GoToCommunicate(HeroineView.HeartScope, heroineId);
    }

    static void GoToWeapons(StrengthenState state)
    {
        if (eTutorialIds.WEAPON_CREATE_24.IsDoneElseTell())
            GoToGrowUpView(state);
    }

    static void GoTo(Section section, Arguments? arguments = null) =>
        Header.Instance.SetSection(section, isCallOnValueChanged: true, arguments);
}
