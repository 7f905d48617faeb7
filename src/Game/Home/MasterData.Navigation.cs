using Nerith.Home;
using Nerith.UI;
using Nerith.UI.SHOP;
using static Nerith.General.eMissionCategory;
using static Nerith.UI.MissionUtility;
using QuestType = Nerith.General.ResumeSettings.QuestType;

namespace Nerith.General;

// Where the buttons of missions and banners lead.
public sealed partial class MasterData
{
    /// <summary>The top of a mission's gauge.</summary>
    public static int GetConditionValue(MMission mission) => mission.Aim;

    public static bool IsMissionTransition(eMissionCategory category) => category is not (Login or HaveCard or ClearMission);

    public static void MissionTransition(eMissionCategory category, int eventId = 0) => DestinationOf(category, eventId)?.Invoke();

    public static void CampaignTransition(CampaignType type, int eventId, int value, string url) =>
        DestinationOf(type, eventId, value, url)?.Invoke();

    public static bool IsProgressEvent(MEvent? row) => row is not null && TimeEx.IsWithInPeriod(
        MasterDataUtil.StringToDateTime(row.StartAt), MasterDataUtil.StringToDateTime(row.EndAt)?.AddSeconds(1));

    public static bool IsSeasonEvent(MEvent? row) => row?.Type == (int)eEventTypes.Season;

    /// <summary>No card opens a quest.</summary>
    public static string GetNextOpenCharacterQuestTitle(int cardId) => "";

    static Action? DestinationOf(eMissionCategory category, int eventId) => category switch
    {
        DrawGacha or ArrivalCountCard => static () => GoToGacha(),
        OrderClearQuest or ArrivalPlayerLevel => static () => GoToWorldMap(QuestType.MainQuest),
        OrderClearDungeon => static () => GoToWorldMap(QuestType.Dungeon),
        OrderClearEventQuest or ArrivalEventPoint => () => GoToWorldMap(
            GetMEvent(eventId)?.Type == (int)eEventTypes.Tarsk ? QuestType.Tarsk : QuestType.EventQuest, eventId),
        OrderFormation => GoToFormation,
        GrowCard or ArrivalLevelCard or BreakthroughCard or ArrivalCardSkill => static () => GoToGrowUpView(StrengthenState.Card),
        BuyShop => eventId != 0 ? () => GoToEventShop(eventId) : static () => GoToShop(ShopCategoryType.PaidCrystal),
        UnlockSphere => static () => GoToHeartScopeView(0),
        GenerateWeapon => GoToWeaponCreateView,
        CompleteLesson => static () => GoToLessonView(0),
        DoDate => static () => GoToDateView(0),
        ArrivalRankPvP or DoPvP => static () => GoToPvPTopView(QuestType.PvP),
        GrowWeapon => GoToWeaponStrengthenView,
        CharacterGrow or ArrivalLevelChara or BreakthroughChara => static () => GoToGrowUpView(StrengthenState.Character),
        OrvexLogin => static () => MainCanvas.AddAccountCoop(),
        _ => null
    };

    static Action? DestinationOf(CampaignType type, int eventId, int value, string url) => (type, value) switch
    {
        (CampaignType.TierSeason, _) => HomeTopPresenter.TransitionBattlePassView,
        (CampaignType.Marathon_A or CampaignType.Marathon_B, _) or (CampaignType.Quest, 2) =>
            () => GoToWorldMap(QuestType.EventQuest, eventId),
        (CampaignType.TarskGrell, _) => () => GoToWorldMap(QuestType.Tarsk, eventId),
        (CampaignType.PvP, 3) => static () => GoToPvPTopView(QuestType.PvPMock),
        (CampaignType.PvP, 2) => static () => GoToPvPTopView(QuestType.EventPvP),
        (CampaignType.PvP, _) => static () => GoToPvPTopView(QuestType.PvP),
        (CampaignType.Drop_Main or CampaignType.Drop_Dungeon, _) => static () => GoToWorldMap(QuestType.None),
        (CampaignType.Gacha, _) => () => GoToGacha(value, isNotFoundPermitted: true),
        (CampaignType.Shop, >= 1) => () => GoToShop(ShopCategoryType.PaidCrystal, value),
        (CampaignType.Shop, _) => () => GoToShop((ShopCategoryType)(-value)),
        (CampaignType.Date, _) => () => GoToDateView(value),
        (CampaignType.Lesson, _) => () => GoToLessonView(value),
        (CampaignType.Quest, _) => () => GoToWorldMap(value == 3 ? QuestType.Dungeon : QuestType.MainQuest),
        (CampaignType.CharacterList, _) => () => GoToEquipListView((StrengthenListCategory)(value is 1 or 2 ? value : 0)),
        (CampaignType.Formation, _) => GoToFormation,
        (CampaignType.Webview, _) => () => MainCanvas.AddNoticeView(new(url, UseDate: true, CheckEnable: false)),
        (CampaignType.Browser, _) => () => OpenOutside(url, beforeToken: ""),
        (CampaignType.Kilnet, _) => () => OpenOutside(url, beforeToken: "?associate_token="),
        _ => null
    };

    /// <summary>
    /// Addresses come from the server. Beside our own news, only the hosts that the deployment names are opened; they
    /// learn who the player is from a token that soon runs out.
    /// </summary>
    static void OpenOutside(string url, string beforeToken)
    {
        var partners = Deployment.Current.Setting("campaign_hosts")?.Split(' ') ?? [];
        if (url == Environment.WebNoticeServerURLRoot)
            OutsidePage.Open(url);
        else if (Uri.TryCreate(url, UriKind.Absolute, out var page) && page.Scheme == Uri.UriSchemeHttps
            && partners.Contains(page.Host))
            Networking.API.GetKilnetInfo().Subscribe(request =>
                OutsidePage.Open(page.AbsoluteUri + beforeToken + Uri.EscapeDataString(request.Response.AssociateToken)));
        else
            UIManager.CreateToast("このページは開くことができません");
    }
}

/// <summary>What a banner leads to.</summary>
public enum CampaignType
{
    None, TierSeason, Marathon_A, TarskGrell, PvP, Marathon_B, Drop_Main, Drop_Dungeon, Gacha, Shop, Date, Lesson, Quest,
    CharacterList = 15, Formation, Webview, Browser, Kilnet, MAX
}
