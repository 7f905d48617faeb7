using Nerith.Api.DataRaid;
using Nerith.Api.Raid;
using Nerith.Networking;
using static Nerith.General.ResumeSettings;

namespace Nerith.UI;

/// <summary>The bosses that the player can look for, or those that have been found; one of them in detail.</summary>
public sealed class TarskTargetsPresenter : UIPresenter<TarskTargetsPresenter.Context>
{
    public sealed class Context
    {
        /// <summary>Bosses to look for.</summary>
        /// <param name="isInProgress">Whether she has found one that is still listed.</param>
        public Context(IReadOnlyList<MRaidBattle> battles, int maxDifficulty, bool isInProgress)
        {
            IsNew = true;
            (MRaidBattleList, MaxDifficulty, IsInProgress) = (battles, maxDifficulty, isInProgress);
        }

        /// <summary>Bosses that have been found.</summary>
        public Context(IReadOnlyList<RaidData> raids, int maxDifficulty) =>
            (RaidDataList, MaxDifficulty) = (raids, maxDifficulty);

        public bool IsNew { get; }
        public IReadOnlyList<MRaidBattle> MRaidBattleList { get; } = [];
        public IReadOnlyList<RaidData> RaidDataList { get; } = [];
        public int MaxDifficulty { get; }
        public bool IsInProgress { get; }
    }

    [Authored] readonly TarskTargetsView view = null!;

    Context context = null!;
    bool isReceiving;

    /// <summary>The list and the highest difficulty as the server has told them last, for the screen below.</summary>
    public IReadOnlyList<RaidData> UpdatedRaidDataList { get; private set; } = [];

    public int UpdatedMaxDifficulty { get; private set; }

    static ResumeSettings Resume => ResumeSettings.Instance;

    /// <summary>The party and the stamina may have changed on the way to a battle.</summary>
    public override void ReturnUpdate(bool isOverlay)
    {
        base.ReturnUpdate(isOverlay);
        view.Detail.Refresh();
    }

    protected override void OnAwake(Context data)
    {
        context = data;
        UpdatedMaxDifficulty = data.MaxDifficulty;
        if (data.IsNew)
            view.Show([.. data.MRaidBattleList.Select(static row => new TarskTarget(row))], data.MaxDifficulty,
                data.MRaidBattleList.Index().FirstOrDefault(row => row.Item.Difficulty == data.MaxDifficulty).Index);
        else
            UpdateRaidDataList(data.RaidDataList);
    }

    void UpdateRaidDataList(IReadOnlyList<RaidData> raids)
    {
        UpdatedRaidDataList = raids;
        view.Show([.. raids.Select(static raid => new TarskTarget(raid))], maxDifficulty: int.MaxValue, chosen: 0);
    }

    static void Tell(string text) => Dialog.Instance.AddConfirmDialog(Word.DIALOG_TILE_CONFIRM, text).Subscribe();

    void ClickBattle()
    {
        if (view.Chosen is not { Battle: { } battle } target)
            return;
        if (target.HasReward)
            Run(ReceiveReward(target.Raid!));
        else if (target.HasEnded)
            TellEnd();
        else if (context.IsInProgress)
            Tell("挑戦中のバトルがあります");
        else if (UpdatedRaidDataList.Any(QuestUtility.IsEnableReceiveTarskGrellReward))
            Tell("報酬受取可能なバトルがあります");
        else
        {
            Resume.questType.Value = QuestType.Tarsk;
            Resume.RaidBattleDifficulty.Value = battle.Difficulty;
            Resume.UserRaidBattleID.Value = target.Raid?.UserRaidBattleId ?? 0;
            Resume.DiscovererFollowCode.Value = target.Raid?.FollowCode ?? "";
            MainCanvas.AddQuestEnemyView(new(battle, target.Stamina, Resume.EventID.Value));
        }
    }

    /// <summary>The list has been there for longer than the battle.</summary>
    void TellEnd()
    {
        Tell("既に戦闘が終了しています");
        FetchList();
    }

    void ClickHelp()
    {
        if (view.Chosen is { HasEnded: true })
            TellEnd();
        else if (view.Chosen?.Raid is { } raid)
            Dialog.Instance.AddTarskHelpDialog(raid.UserRaidBattleId, (eRaidState)raid.State)
                .Subscribe(_ => FetchList()).AddTo(this);
    }

    void ClickParticipants()
    {
        if (view.Chosen?.Raid is { } raid)
            API.RaidGetDetail(raid.UserRaidBattleId).Failed(TellWithheld)
                .Subscribe(request => ShowParticipants(raid, request.Response, isResult: false)).AddTo(this);
    }

    /// <summary>A call to friends ends with the tie to the one who sent it. The list is older than that.</summary>
    void TellWithheld(ResponseHeader header)
    {
        if (header.ErrorCode != (int)ErrorCode.BattleDataNotFound)
        {
            ResStatusHandler.SimpleFailed(header);
            return;
        }
        Tell(header.ErrorMsg);
        FetchList();
    }

    static UIView? ShowParticipants(RaidData raid, ResponseGetDetail detail, bool isResult) =>
        MainCanvas.AddTarskParticipantsView(
            new([.. detail.UserRaidParticipantDataList], detail.FriendData ?? new(), isResult, raid.FollowCode));

    void FetchList() =>
        API.UpdateList().Subscribe(request => UpdateRaidDataList([.. request.Response.RaidDataList])).AddTo(this);

    /// <summary>Shows who has fought and how well, and then what that has brought.</summary>
    IEnumerator<Wait> ReceiveReward(RaidData raid)
    {
        if (isReceiving)
            yield break;
        isReceiving = true;
        ResponseGetDetail? detail = null;
        yield return Wait.For(API.RaidGetDetail(raid.UserRaidBattleId).Answered(answer => detail = answer));
        if (detail is not null)
        {
            yield return ShowParticipants(raid, detail, isResult: true).ToYieldInstruction();
            Header.Instance.SetActiveTouchGuard(true);
            ResponseReceiveReward? reward = null;
            yield return Wait.For(API.RaidReceiveReward(raid.UserRaidBattleId).Answered(answer => reward = answer)
                .Do(onDispose: ReleaseHeader));
            if (reward is not null)
                ShowRewards(reward);
        }
        isReceiving = false;
    }

    /// <summary>A refusal may have led to the title by now.</summary>
    static void ReleaseHeader()
    {
        if (Header.IsInstance)
            Header.Instance.SetActiveTouchGuard(false);
    }

    void ShowRewards(ResponseReceiveReward reward)
    {
        LocalUser.Instance.Merge(reward);
        UpdatedMaxDifficulty = reward.MaxDifficulty;
        MainCanvas.AddTarskResultView(new(reward)).WhenOpen(FetchList);
    }
}
