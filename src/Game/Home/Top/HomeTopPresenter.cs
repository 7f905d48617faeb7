using Nerith.Networking;
using Nerith.Tutorial;
using Nerith.UI;
using Nerith.UI.SHOP;
using static Nerith.General.TutorialDefine;
using static Nerith.Tutorial.TutorialFlag;

namespace Nerith.Home;

/// <summary>The screen over the 3D home: which of its buttons show, and where they lead.</summary>
public sealed class HomeTopPresenter : UIPresenter
{
    /// <summary>The id of the growth boost among the goods of the shop.</summary>
    const int BoostGoods = 2;

    const float SettleSeconds = 0.1f;
    const int MostOpeningFrames = 300;

    [Authored] readonly HomeTopView view = null!;

    /// <summary>The running event that has missions; 0 for none. Those of the raid are found on its own screen.</summary>
    static int MissionEvent => LocalUser.Instance.EventList
        .Where(static id => MasterData.GetMEvent(id)?.Type != (int)eEventTypes.Tarsk)
        .FirstOrDefault(static id => MasterData.GetMMissionAll().Any(mission => mission.EventId == id));

    static RankingArgument RankedEvent => new() { RankingType = RankingType.PvPEvent };

    public static void TransitionBattlePassView()
    {
        if (SeasonUtility.IsCurrentElseGoHome())
            API.BattlePassReward().Subscribe(static request => MainCanvas.AddBattlePassView(request.Response));
    }

    public override void ReturnUpdate(bool isOverlay)
    {
        SetFlag();
        if (!view.IsUIHidden)
            base.ReturnUpdate(isOverlay: false);
        Parameter.TargetFrameRateType = Parameter.FrameRateType.FPS30;
        view.ReturnUpdate();
    }

    public IEnumerator<Wait> WaitViewOpen()
    {
        yield return Wait.Seconds(SettleSeconds);
        for (var frame = 0; frame < MostOpeningFrames && view.IsAnimation; frame++)
            yield return Wait.Frame;
        yield return Wait.Seconds(SettleSeconds);
    }

    internal static void PlayMusic() => SoundUtility.PlayBGM(SoundDefine.eSoundIDs.bgm_0032_fm_school_sp01_a,
        SoundUtility.FADE);

    protected override void OnAwake()
    {
        view.OnAwake();
        view.BeginnerMissionButton.Node.ActiveSelf = Header.Instance.GetHomeResponse()?.is_disp_beginner_mission > 0;
        Header.Instance.MenuLock(false);
        SetFlag();
        InitRanking();
    }

    protected override void OnEnable() => PlayMusic();

    /// <summary>
    /// Deletes the device's notes on finished tutorials if the account is new. Only the welcome is not shown twice.
    /// </summary>
    static void ForgetTutorialsOfNewcomer()
    {
        var flags = TutorialFlag.Instance;
        if (flags.IsFlag(eTutorialIds.FIRST_SCENARIO_CLEAR_1))
            return;
        var isWelcomed = flags.IsFlag(Local_Flag.WELCOME_BOARD);
        flags.DeleteAllLocalFlags();
        if (isWelcomed)
            flags.SaveFlag(Local_Flag.WELCOME_BOARD);
    }

    void SetFlag()
    {
        ForgetTutorialsOfNewcomer();
        view.SetVisibleEventIcon(MissionEvent != 0
            && (TutorialFlag.Instance.IsFlag(eTutorialIds.FRIEND_ASSIST_12)
                || TutorialFlag.Instance.IsFlag(Local_Flag.QUEST_PORTAL_FIRST)));
    }

    void InitRanking()
    {
        var isRanked = TutorialFlag.Instance.IsFlag(eTutorialIds.DUNGEON_QUEST_PREPARATION_10)
            && QuestUtility.IsExistValidEvent(eEventTypes.PvP, TimeEx.NowDateTime);
        view.SetActiveRankingButton(isRanked);
        view.SetRankingOrder(0);
        if (!isRanked)
            return;
        RankingUtility.Init(RankedEvent);
        RankingUtility.ApiGet().Subscribe(ranking => view.SetRankingOrder(ranking.MyRanking?.Ranking_ ?? 0)).AddTo(this);
    }

    void OpenNews() => MainCanvas.AddNoticeView(new(Environment.WebNoticeServerURLRoot, UseDate: true, CheckEnable: false));

    void OpenMissions() =>
        MissionData.Fetch(eMissionType.Daily).Subscribe(static missions => MainCanvas.AddMissionView(missions)).AddTo(this);

    void OpenLimitedMissions() => MissionData.Fetch(eMissionType.low, MissionEvent)
        .Subscribe(static missions => MainCanvas.AddLimitedMissionView(missions)).AddTo(this);

    void OpenBeginnerMissions() => MissionData.Fetch(eMissionType.Beginer)
        .Subscribe(missions => MainCanvas.AddLimitedMissionView(missions)?.AfterClose += AskForReview).AddTo(this);

    void AskForReview() => InAppReviewCondition.ReviewAtHome().Subscribe().AddTo(this);

    void OpenPresents() =>
        API.PresentBoxGet(page: 1).Subscribe(static request => MainCanvas.AddPresentBoxView(request.Response)).AddTo(this);

    void OpenRanking() => MainCanvas.AddRankingView(RankedEvent);

    void OpenPass() => TransitionBattlePassView();

    void OpenLayout() => MainCanvas.AddHomeLayoutSettingTopView();

    /// <summary>Explains the growth boost. A player without one can go on to it in the shop.</summary>
    void ClickNurture()
    {
        var isRunning = view.IsNutureAvailable;
        Dialog.Instance.AddBoostGrowthDialog(new BoostGrowthDialogArgument())
            .Where(isYes => isYes && !isRunning)
            .SelectMany(static _ => API.ShopGet(0))
            .Subscribe(static request => OpenShop(request.Response.GoodsList)).AddTo(this);
    }

    static void OpenShop(IEnumerable<Api.Shop.Goods> goods)
    {
        Header.Instance.SetSection(Section.Shop, isCallOnValueChanged: false);
        var data = new ShopData(goods, ShopCategoryType.PaidCrystal, QuestUtility.Match);
        MainCanvas.AddShopView(new(data, BoostGoods, TransitionType.BackButtonOnly))?.BeforeClose += static () =>
        {
            Header.Instance.SetSection(Section.Home, isCallOnValueChanged: false);
            PlayMusic();
        };
    }

    /// <summary>Data from the server that the header keeps for the next top screen.</summary>
    public sealed record AwakeData(int is_disp_beginner_mission);
}
