using Nerith.Api.DataReward;

namespace Nerith.Game.Tests.Dialogs;

public sealed class RewardDialogSheet() : DialogSheet("rewards")
{
    public static Reward[] Finds => [Of(eRewardTypes.Weeapon, 305, 1), Of(eRewardTypes.Item, 503, 2), Of(eRewardTypes.Card, 171, 1)];

    protected override IEnumerable<Row> Table =>
    [
        Show("reward", dialog => dialog.OpenDialogRewardItem(eRewardTypes.Crystal, 0, 300)),
        Show("rare", dialog => dialog.OpenDialogRareItem("RARE DROP", "めずらしいアイテムを見つけました！", Finds, "受け取る")),
        Show("bought", dialog => dialog.AddItemBuyDialog([new(eRewardTypes.Item, 2, 5), new(eRewardTypes.GachaTicket, 1, 10)])),
        Show("bought-set", dialog => dialog.AddItemBuyDialog(
        [
            new(eRewardTypes.Item, 132, 3), new(eRewardTypes.Item, 142, 3), new(eRewardTypes.Fragment, 51, 20),
            new(eRewardTypes.Money, 0, 1000000), new(eRewardTypes.Character, 52, 1), new(eRewardTypes.Title, 14, 1)
        ])),
    ];

    static Reward Of(eRewardTypes type, int id, int quantity) => new() { RewardType = (int)type, RewardId = id, Quantity = quantity };
}
