using UserMission = Nerith.Api.DataUserMission.MissionData;

namespace Nerith.UI;

/// <summary>
/// The missions for beginners or those of an event, in panels of nine. Completing all nine brings the panel's prize.
/// </summary>
public sealed class LimitedMissionView : MissionListView, IUpdate
{
    /// <summary>
    /// The titles of the beginners' two panels. The second is unlocked by receiving the prize of the first.
    /// </summary>
    static readonly (string Name, string Meaning)[] beginnerPanels = [("BEGINNER", "入門編"), ("EXPERT", "上級編")];

    [Authored] readonly Text info = null!, recievedNum = null!, maxReceivedNum = null!, prizeName = null!;
    [Authored] readonly SliderEx slider = null!;
    [Authored] readonly ItemIcon allClearReward = null!;
    [Authored] readonly Scenode prizePanel = null!, receivableObject = null!, completeObject = null!, missionNone = null!;
    [Authored] readonly ButtonEx allClearReceiveButton = null!, allReceive = null!;

    eMissionType mission_type;
    int event_id;

    bool IsBeginner => mission_type == eMissionType.Beginer;

    public override void setMissionData(MissionData data)
    {
        mission_type = data.Type;
        event_id = data.EventId;
        base.setMissionData(data);
    }

    public override void OnAwake()
    {
        if (IsBeginner)
        {
            foreach (var (tab, (name, meaning)) in tabs.Zip(beginnerPanels))
                tab.Rename(name, meaning);
            tabs[^1].Node.ActiveSelf = false;
            tabs[1].Toggle.DisableAction.Subscribe(static _ =>
                UIManager.CreateToast(string.Format(Word.BEGINER_MISSION_EXPART_LOCK, beginnerPanels[0].Meaning)));
            CurrentTabType = IsPrizeReceived(0) ? 1 : 0;
        }
        base.OnAwake();
    }

    public void Update()
    {
        var isInFront = MainCanvas.Instance.CurrentView == this && !IsAnimation;
        foreach (var row in detailList)
            row.Get<MissionPiece>()!.ClearEffect(isInFront
                && Contains((Quadnode)scrollRect.Transform, (Quadnode)row.Transform));
    }

    protected override IEnumerable<MMission> MastersOf(int tab) =>
        MasterData.GetMMissionAll()
            .Where(mission => (mission.EventId, mission.Set, mission.PanelNo) == (event_id, mission_type, tab + 1));

    protected override void UpdateHomeBadge(int count)
    {
        if (IsBeginner)
            LocalUser.Instance.UpdateBeginnerMissionBadge(count);
        // The home leads to the missions of the story event; those of the raid are on its own screen.
        else if (MasterData.GetMEvent(event_id)?.Type != (int)eEventTypes.Tarsk)
            LocalUser.Instance.UpdateLimitedMissionBadge(count);
    }

    protected override void Preparation(int tabType)
    {
        base.Preparation(tabType);
        info.Value = MessageUtility.DescriptionReplace(
            MasterData.GetMMessage((int)MessageDefine.eMessageIds.LOW_PLAN_EXPLANATION + tabType)?.Message);
        allReceive.Interactable = ReceivableIn(tabType) > 0;
        tabs[1].IsLocked = IsBeginner && !IsPrizeReceived(0);
        missionNone.ActiveSelf = IsEmpty();
        prizePanel.ActiveSelf = PrizeOf(tabType) is not null;
        if (PrizeOf(tabType) is { } prize)
            ShowPrize(prize, RecordOf(prize) ?? new());
    }

    protected override void CreateDetail(int aIndex, Transform transform)
    {
        var mission = mission_list_without_group[aIndex];
        AddRow<MissionPiece>(transform).Set(aIndex + 1, mission, RecordOf(mission), record => Receive(record));
    }

    /// <summary>Adds a popup for the panel's prize after that for all other rewards.</summary>
    protected override Func<UIView?>[] PopupsOf(Handover handover, IReadOnlyList<UserMission> missions)
    {
        if (PrizeOf(CurrentTabType) is not { } prize || !IsMissionAllClear(prize, missions))
            return base.PopupsOf(handover, missions);
        var completion = new GeneralViewRewards.AwakeData((eRewardTypes)prize.RewardType, prize.RewardId,
            prize.RewardQuantity);
        if (!handover.Gains.Subtract((eRewardTypes)prize.RewardType, prize.RewardId, prize.RewardQuantity))
            completion.InPresentBox = handover.Gains.InPresentBox;
        // If nothing but the prize was received, and it went to the present box, there is no other popup.
        var isAlone = completion.InPresentBox && handover.Gains.AwakeElements.Count == 0;
        return [() => isAlone ? null : handover.OpenGains(), () => MainCanvas.AddMissionAllClear(completion)];
    }

    MMission? PrizeOf(int tab) =>
        MastersOf(tab).FirstOrDefault(static mission => mission.Task == eMissionCategory.PanelComplete);

    bool IsPrizeReceived(int tab) => PrizeOf(tab) is { } prize && RecordOf(prize)?.IsReceipt == 1;

    bool IsMissionAllClear(MMission prize, IEnumerable<UserMission> missions) =>
        RecordOf(prize)?.IsReceipt != 1 && missions.Any(record => record.MissionId == prize.Id && record.IsReceipt == 1);

    void ShowPrize(MMission prize, UserMission record)
    {
        slider.Value = (float)record.Value / MissionRules.MissionsInPanel;
        recievedNum.Value = $"{record.Value}";
        maxReceivedNum.Value = $"{MissionRules.MissionsInPanel}";
        allClearReward.SetItem(prize.Reward);
        prizeName.Value = MasterData.GetRewardName((eRewardTypes)prize.RewardType, prize.RewardId) ?? "";
        receivableObject.ActiveSelf = allClearReceiveButton.Interactable = record.IsReceivable;
        completeObject.ActiveSelf = record.IsReceipt == 1;
    }

    void ReceivePrize() => Receive(RecordOf(PrizeOf(CurrentTabType)!)!);

    void ReceivePanel() => ReceiveAll(mission_type, CurrentTabType + 1);
}

public sealed class LimitedMissionPresenter : MissionPresenter
{
    const string LIMITED_MISSION_TITLE = "期間限定ミッション", BEGINER_MISSION_TITLE = "ビギナーミッション";

    [Authored] readonly Text title = null!;
    [Authored] readonly UISwitch shade = null!;

    protected override void OnAwake(MissionData data)
    {
        base.OnAwake(data);
        var isBeginner = data.Type == eMissionType.Beginer;
        title.Value = isBeginner ? BEGINER_MISSION_TITLE : LIMITED_MISSION_TITLE;
        shade.SetMode(isBeginner ? SwitchMode.PatternB : SwitchMode.PatternA);
    }
}
