namespace Nerith.General;

public static partial class UnusedDialogs
{
    public const string PATH_DIALOG_ITEM_REWARD = "Prefabs/SubView/WorldMapAndQuest/UI_TCB_QuestReward";

    extension(Dialog dialogs)
    {
        /// <summary>Shows one reward. The title and the text of the button are in the template.</summary>
        public Observable<Unit> OpenDialogRewardItem(eRewardTypes rewardType, int rewardId, int itemQuantity,
            Action? closed = null) =>
            dialogs.Ask<ItemRewardDialogView>(PATH_DIALOG_ITEM_REWARD, view => view.Reward.Set(rewardType, rewardId, itemQuantity),
                closed: closed)
                .AsUnitObservable();
    }
}

public sealed class ItemRewardDialogView : DialogView
{
    [Authored] public RewardCell Reward { get; } = null!;
}
