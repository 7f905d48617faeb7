using Nerith.Api.DataRaid;
using Nerith.Networking;
using Nerith.Quests;
using Nerith.Tutorial;
using Nerith.UI.SHOP;

namespace Nerith.UI;

/// <summary>
/// The raid event's main screen. It leads to new bosses, to those that are being fought, and to the event's rewards.
/// </summary>
public sealed class TarskTopPresenter : UIPresenter<TarskTopPresenter.Context>
{
    /// <param name="IsFromBattle">Whether the player comes from a raid, whose result is still to be shown.</param>
    public sealed record Context(Api.Raid.ResponseGet Response, bool IsFromBattle = false);

    [Authored] readonly TarskTopView view = null!;

    MEvent mEvent = null!;
    IReadOnlyList<MRaidPointReward> rewards = [];
    IReadOnlyList<RaidData> raidDataList = [];
    int maxDifficulty;

    /// <summary>The id of the event's opening story; 0 if it has none.</summary>
    int ScenarioId => Battles.FirstOrDefault(static row => row.Difficulty == 1)?.ScenarioId1 ?? 0;

    IEnumerable<MRaidBattle> Battles => MasterData.GetMRaidBattleAll().Where(row => row.EventId == mEvent.Id);

    /// <summary>Whether the player has found one of the listed bosses.</summary>
    bool IsInProgress => raidDataList.Any(static raid => LocalUser.Instance.IsMe(raid.FollowCode));

    protected override void OnAwake(Context data)
    {
        mEvent = MasterData.GetMEvent(QuestKind.EventId)
            ?? throw new InvalidOperationException("The raid event's screen needs the event's id in QuestKind.EventId.");
        rewards = [.. MasterData.Tables.RaidPointRewardsOf(mEvent.Id)];
        raidDataList = [.. data.Response.RaidDataList];
        maxDifficulty = data.Response.MaxDifficulty;
        var isHolding = QuestUtility.IsEventHolding(mEvent.StartAt, mEvent.EndAt);
        view.SetEventInfo(mEvent, isHolding);
        UpdateView();
        QuestUtility.PlayBGM(ResumeSettings.QuestType.Tarsk);
        Run(ShowTutorial());
        if (data.IsFromBattle && raidDataList.FirstOrDefault(IsJustFought) is { } fought
            && QuestUtility.IsEnableReceiveTarskGrellReward(fought))
            view.WhenOpen(() => Run(RaidSpoils.Receive(fought, TakeOver)));
    }

    /// <summary>Whether the player comes from this raid. One that began with a new boss has no id yet.</summary>
    static bool IsJustFought(RaidData raid) => QuestKind.Raid.QuestId switch
    {
        0 => LocalUser.Instance.IsMe(raid.FollowCode),
        var id => raid.UserRaidBattleId == id
    };

    /// <summary>Takes over what the reward of a boss has changed.</summary>
    void TakeOver(int newMaxDifficulty)
    {
        maxDifficulty = newMaxDifficulty;
        API.UpdateList().Subscribe(request =>
        {
            raidDataList = [.. request.Response.RaidDataList];
            UpdateView();
        }).AddTo(this);
    }

    void UpdateView()
    {
        view.Purse.Show(mEvent.Id, rewards.Select(static row => new PointReward(row)));
        view.SetRaids(raidDataList, new(Battles.LastOrDefault(row => row.Difficulty <= maxDifficulty)));
    }

    /// <summary>
    /// Explains the event once for each event id. If the player leaves before the end, it is explained again.
    /// </summary>
    IEnumerator<Wait> ShowTutorial()
    {
        const TutorialFlag.Local_Flag explained = TutorialFlag.Local_Flag.TARSK_GRELL_FIRST;
        if (TutorialFlag.Instance.GetFlagValue(explained) == mEvent.Id)
            yield break;
        yield return Wait.For(Pointing.GuardOpening(view));
        Explain(() => TutorialFlag.Instance.SaveFlag(explained, mEvent.Id));
    }

    static void Explain(Action? closed) => Tutorial.Utility.TutorialDialogs(Tutorial.Utility.TUTORIAL_IPU_TARSK_000, closed);

    void OpenGuide() => Explain(closed: null);

    void OpenNewTargets() => MainCanvas.AddTarskTargetsView(new([.. Battles], maxDifficulty, IsInProgress));

    void OpenTargetsInProgress()
    {
        var screen = MainCanvas.AddTarskTargetsView(new(raidDataList, maxDifficulty));
        screen?.BeforeClose += () =>
        {
            var targets = screen.Node.Get<TarskTargetsPresenter>()!;
            raidDataList = targets.UpdatedRaidDataList;
            maxDifficulty = targets.UpdatedMaxDifficulty;
            UpdateView();
        };
    }

    void OpenRewards() => MainCanvas.AddLimitedQuestRewardView(new(rewards, view.Purse.Points));

    void OpenBonusCards() => MainCanvas.AddBonusCardView(new(mEvent.Id, IsShowFormed: false));

    void OpenMissions() => MissionData.Fetch(eMissionType.low, mEvent.Id)
        .Subscribe(missions => Visit(MainCanvas.AddLimitedMissionView(missions))).AddTo(this);

    void OpenShop() => API.ShopGet(mEvent.Id).Subscribe(request => Visit(MainCanvas.AddEventPointShopView(
        new(mEvent.Id, new ShopData(request.Response.GoodsList, ShopCategoryType.EventPointShop))))).AddTo(this);

    /// <summary>
    /// Updates this screen when another one closes that may have changed the player's points or medals.
    /// </summary>
    void Visit(UIView? screen) => screen?.BeforeClose += () => this.Alive()?.UpdateView();

    void PlayScenario() => QuestUtility
        .StartRaid(userRaidBattleId: 0, discoverer: "", ScenarioId, LevelManager.SceneType.Quest).Subscribe().AddTo(this);
}
