using Nerith.Api.DataRaid;
using Nerith.Networking;
using Nerith.Quests;

namespace Nerith.UI;

/// <summary>
/// Lists the bosses that the player can look for, or those that have been found, and shows the chosen one in detail.
/// </summary>
public sealed class TarskTargetsPresenter : UIPresenter<TarskTargetsPresenter.Context>
{
    public sealed class Context
    {
        /// <summary>Opens the screen with the bosses that the player can look for.</summary>
        /// <param name="isInProgress">Whether a boss that the player has found is still being fought.</param>
        public Context(IReadOnlyList<MRaidBattle> battles, int maxDifficulty, bool isInProgress)
        {
            IsNew = true;
            MRaidBattleList = battles;
            MaxDifficulty = maxDifficulty;
            IsInProgress = isInProgress;
        }

        /// <summary>Opens the screen with the bosses that have been found.</summary>
        public Context(IReadOnlyList<RaidData> raids, int maxDifficulty)
        {
            RaidDataList = raids;
            MaxDifficulty = maxDifficulty;
        }

        public bool IsNew { get; }
        public IReadOnlyList<MRaidBattle> MRaidBattleList { get; } = [];
        public IReadOnlyList<RaidData> RaidDataList { get; } = [];
        public int MaxDifficulty { get; }
        public bool IsInProgress { get; }
    }

    [Authored] readonly TarskTargetsView view = null!;

    Context context = null!;
    bool isReceiving;

    /// <summary>The server's latest list of raids, which the screen below reads when this one closes.</summary>
    public IReadOnlyList<RaidData> UpdatedRaidDataList { get; private set; } = [];

    /// <summary>The highest difficulty that is open now, which the screen below reads as well.</summary>
    public int UpdatedMaxDifficulty { get; private set; }

    /// <summary>Updates the details, since the party and the stamina may have changed on the screens above.</summary>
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

    void ClickBattle()
    {
        if (view.Chosen is not { Battle: { } battle } target)
            return;
        if (target.HasReward)
            Run(ReceiveReward(target.Raid!));
        else if (target.HasEnded)
            TellEnd();
        else if (context.IsInProgress)
            Dialog.ShowNotice(Word.DIALOG_TILE_CONFIRM, Refusals.BattleUnderWay);
        else if (UpdatedRaidDataList.Any(QuestUtility.IsEnableReceiveTarskGrellReward))
            Dialog.ShowNotice(Word.DIALOG_TILE_CONFIRM, "報酬受取可能なバトルがあります");
        else
        {
            QuestKind.Raid.Choose(battle, target.Raid);
            MainCanvas.AddQuestEnemyView(new(battle, target.Stamina, QuestKind.EventId));
        }
    }

    /// <summary>Says that a listed battle has ended, and fetches the list again.</summary>
    void TellEnd()
    {
        Dialog.ShowNotice(Word.DIALOG_TILE_CONFIRM, Refusals.BattleOver);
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
                .Subscribe(request => RaidSpoils.ShowParticipants(raid, request.Response, isResult: false)).AddTo(this);
    }

    /// <summary>
    /// Handles a refused request for details. The player may see a raid only by its finder's call to friends, and loses
    /// it when they are no longer friends; then the list is fetched again.
    /// </summary>
    void TellWithheld(ResponseHeader header)
    {
        if (header.ErrorCode != (int)ErrorCode.BattleDataNotFound)
        {
            ResStatusHandler.SimpleFailed(header);
            return;
        }
        Dialog.ShowNotice(Word.DIALOG_TILE_CONFIRM, header.ErrorMsg);
        FetchList();
    }

    void FetchList() =>
        API.UpdateList().Subscribe(request => UpdateRaidDataList([.. request.Response.RaidDataList])).AddTo(this);

    IEnumerator<Wait> ReceiveReward(RaidData raid)
    {
        if (isReceiving)
            yield break;
        isReceiving = true;
        yield return Wait.For(RaidSpoils.Receive(raid, maxDifficulty =>
        {
            UpdatedMaxDifficulty = maxDifficulty;
            FetchList();
        }));
        isReceiving = false;
    }
}
