namespace Nerith.UI.SHOP;

/// <summary>Shows the player's balance in one currency. It is always up to date.</summary>
public sealed class ShopPurse : Component, IUpdate
{
    public enum Currency { PaidCrystal, FreeCrystal, Money, FriendPoint, GeneralPiece, RankMedal, EventCurrency }

    [Authored] readonly Currency currency = Currency.Money;
    [Authored] readonly Text amount = null!;

    int? shown;

    public int EventId { get; set; }

    public void Update()
    {
        var user = LocalUser.Instance;
        var held = currency switch
        {
            Currency.PaidCrystal => user.PaidCrystal.CurrentValue,
            Currency.FreeCrystal => user.FreeCrystal.CurrentValue,
            Currency.FriendPoint => user.FriendPoint.CurrentValue,
            Currency.GeneralPiece => PieceShopItem.GeneralPieces,
            Currency.RankMedal => user.Medal.CurrentValue,
            Currency.EventCurrency => ShopCommon.GetEventCurrency(EventId),
            _ => user.Gold.CurrentValue
        };
        if (held == shown)
            return;
        shown = held;
        amount.Value = $"{held:#,0}";
    }
}
