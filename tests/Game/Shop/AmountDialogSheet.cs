using Nerith.Api.Exchange;
using Nerith.Api.Shop;
using Nerith.UI;
using Nerith.UI.SHOP;

namespace Nerith.Game.Tests.Dialogs;

public sealed class AmountDialogSheet() : DialogSheet("amounts")
{
    protected override IEnumerable<Row> Table =>
    [
        Show("stamina", dialog => dialog.AddRecoverStaminaDialog(Parameter.ItemType.RecoverStamina,
            context: new() { AddCrystal = true })),
        Show("stamina-item", dialog => dialog.AddRecoverStaminaDialog(Parameter.ItemType.RecoverStamina),
            player => player.Tap("item-2/use")),
        Show("stamina-crystal",
            dialog => dialog.AddRecoverStaminaDialog(Parameter.ItemType.RecoverStamina, 999, null,
                new() { AddCrystal = true }),
            player => player.Tap("crystal/use")),
        Show("dungeon", dialog =>
        {
            ResumeSettings.Instance.dungeonType.Value = ResumeSettings.DungeonType.Weapon;
            return dialog.AddRecoverStaminaDialog(Parameter.ItemType.RecoverDungeonChallenge, 4);
        }),
        Show("item", dialog => dialog.AddAmountDialog("アイテム個数選択", MasterData.GetMItem(21)!, 3, 9999, null)),
        Show("goods-crystal", dialog => dialog.AddAmountDialog("購入確認", GoodsOf(201), 5, 10, 2400, 10450, false, null)),
        Show("goods-bundle", dialog => dialog.AddAmountDialog("購入確認", GoodsOf(102), 1, 0, 120, 3000, true, null)),
        Show("goods-gold", dialog => dialog.AddAmountDialog("購入確認", GoodsOf(304), 2, 5, 10000, null)),
        Show("goods-info", dialog => dialog.AddShopGoodsInfoDialog("商品詳細", GoodsOf(101))),
        Show("tier", dialog => dialog.AddTierPurchaseDialog(null), player => player.Tap("btnPluses")),
        Show("exchange", dialog => dialog.AddExchangeAmountDialog(Hearts, 2, ExchangeItemSheet.GetLimitAmount(Hearts))),
        Show("exchange-steps", dialog => dialog.AddExchangeStepDialog(Hearts, null)),
        Show("piece", dialog => dialog.AddPieceAmountDialog("ピース交換", new() { CharacterId = 49, Rate = 5, Stock = 20 },
            $"{MasterData.GetMCharacter(49)!.Name}のピース", "無垢のピースと交換します。\n交換した数に応じて必要数が増えていきます。", 3, 20, null)),
        Show("exchanged", dialog =>
            dialog.AddItemExchangeDialog([new(eRewardTypes.Item, 501, 2)], MasterData.GetMItem(501)!.Name)),
        Show("shortage", dialog => dialog.AddCrystalInsufficiencyDialog(new(4500))),
        Show("shortage-paid", dialog =>
            dialog.AddCrystalInsufficiencyDialog(new(1500, DispCrystalInfoType.PaidCrystalOnly))),
    ];

    internal static Exchange Hearts => new()
    {
        Name = "銀のハート",
        LimitCount = 10,
        RewardList = { new Reward { RewardType = (int)eRewardTypes.Item, RewardId = 501, RewardQuantity = 1 } },
        ConsumeList =
        {
            new Consume { ConsumeType = (int)eRewardTypes.Item, ConsumeId = 500, ConsumeQuantity = 5 },
            new Consume { ConsumeType = (int)eRewardTypes.Money, ConsumeId = 1, ConsumeQuantity = 500 }
        }
    };

    /// <summary>Goods have the fields of their master row, under the same names.</summary>
    internal static Goods GoodsOf(int shopId) =>
        new Google.Protobuf.JsonParser(Google.Protobuf.JsonParser.Settings.Default.WithIgnoreUnknownFields(true))
            .Parse<Goods>(MasterData.GetMShop(shopId)!.ToString());
}
