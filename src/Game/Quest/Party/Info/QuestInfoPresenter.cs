namespace Nerith.UI;

/// <summary>The window of a battle quest that is tapped on a map. It leads on to the party, or first to more tries.</summary>
public sealed partial class QuestInfoPresenter : UIPresenter<QuestInfoPresenter.Context>
{
    [Authored] readonly QuestInfoView view = null!;

    Context context = null!;

    /// <summary>Opens the screen anew after a side trip.</summary>
    public static void RestoreView(Context context) => MainCanvas.AddQuestInfoView(context);

    /// <summary>
    /// Shows the deck's power anew, because the screen that was open before may have changed the deck.
    /// </summary>
    public override void ReturnUpdate(bool isOverlay) => view.UpdateCurrentDeckPower();

    protected override void OnAwake(Context data)
    {
        context = data;
        view.SetQuestInfo(data);
        view.FirstTimeClearBonusIcon.Clicked
            .Subscribe(_ => QuestFirstRewardPresenter.Open(data.RewardId, data.IsClear)).AddTo(this);
        view.MissionRewardIcon.Clicked.Subscribe(_ => OpenMissionRewards()).AddTo(this);
        view.AfterOpen += OpenComplateRestore;
        data.Actions.UpdatePartyInfo += view.UpdateCurrentDeckPower;
    }

    protected override void Dispose() => context?.Actions.UpdatePartyInfo -= view.UpdateCurrentDeckPower;

    void OpenComplateRestore()
    {
        var restore = context.Restore;
        var isRecovering = restore.IsOpenDungeonRecoverDialog;
        if (restore.IsOpenQuestEnemyView)
            OpenQuestEnemyView();
        else
            Loading.Instance.Hide(LoadingType.Tips);
        restore.Init();
        if (isRecovering)
            OpenDungeonRecoverDialog();
    }

    void OpenMissionRewards() =>
        MainCanvas.AddQuestMissionRewardView(new(QuestUtility.GetMissionCompleteReward(context.BattleId), context.Missions));

    void ClickBattleButton()
    {
        if (context.RemainChallengeNum == 0)
            OpenDungeonRecoverDialog();
        else
            OpenQuestEnemyView();
    }

    void OpenQuestEnemyView() => MainCanvas.AddQuestEnemyView(new(context));

    void OpenDungeonRecoverDialog() => context.DungeonParam!.Recover().Subscribe(response =>
    {
        context.Restore.IsOpenDungeonRecoverDialog = response.IsGotoShop;
        new SideTrip(() => RestoreView(context), failed: context.Restore.Init, SHOP.TransitionType.BackButtonOnly)
            .Follow(response);
    }).AddTo(this);
}
