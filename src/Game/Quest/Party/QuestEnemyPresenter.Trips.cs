namespace Nerith.UI;

// Recoveries, and the return to them after a side trip.
public sealed partial class QuestEnemyPresenter
{
    SideTrip Trip => new(() => RestoreView(context), failed: context.Restore.Init, SHOP.TransitionType.FromNormalShop);

    /// <summary>Opens the screen anew, with the information screen below if that was there before.</summary>
    public static void RestoreView(Context context)
    {
        if (context.InfoContext is not { } info)
        {
            MainCanvas.AddQuestEnemyView(context);
            return;
        }
        info.Restore.IsOpenQuestEnemyView = true;
        info.Restore.EnemyRestore = context.Restore;
        QuestInfoPresenter.RestoreView(info);
    }

    void OpenComplateRestore()
    {
        Loading.Instance.Hide(LoadingType.Tips);
        var restore = context.Restore;
        if (restore.IsOpenRecoverStaminaDialog)
            OpenStaminaRecoverDialog();
        else if (restore.IsOpenRecoverDungeonDialog)
            OpenRecoverDungeonDialog();
        else if (restore.IsOpenSkipDialog && HasSkipTicket)
            OpenSkipTicketDialog();
        restore.Init();
    }

    void OpenStaminaRecoverDialog() => Dialog.Instance
        .AddRecoverStaminaDialog(Parameter.ItemType.RecoverStamina, context: new() { QuestId = context.QuestNum, AddCrystal = true })
        .Subscribe(response =>
        {
            context.Restore.IsOpenRecoverStaminaDialog = response.IsGotoShop;
            Trip.Follow(response);
        }).AddTo(this);

    void OpenRecoverDungeonDialog() => context.DungeonParam!.Recover().Subscribe(response =>
    {
        context.Restore.IsOpenRecoverDungeonDialog = response.IsGotoShop;
        ShowCosts();
        Trip.Follow(response);
    }).AddTo(this);
}
