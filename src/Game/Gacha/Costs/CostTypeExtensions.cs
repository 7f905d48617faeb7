/*
 * Answers what a draw's price is called, looks like and leaves the player short of, by switching
 * on the cost type of the entry. Balances are read from LocalUser at each call and not kept, so a
 * caller has to ask again after they change.
 */
using Nerith.UI;
using static Nerith.Gacha.GachaData;

namespace Nerith.Gacha;

/// <summary>The name, the unit and the icon of a draw's currency, and how much of it the player has.</summary>
public static class CostTypeExtensions
{
    static LocalUser User => LocalUser.Instance;

    public static string CostName(this ApiGacha entry) => entry.CostType switch
    {
        CostType.Crystal => entry.IsPaid ? "Varcite（有償）" : Word.CRYSTAL_LABEL,
        CostType.Ticket => "チケット",
        CostType.EventPoint => Word.EVENT_MEDAL,
        _ => ""
    };

    /// <summary>The name of the currency, for tickets that of the ticket itself.</summary>
    public static string ShownName(this ApiGacha entry) =>
        (entry.CostType == CostType.Ticket ? MasterData.GetMGachaTicket(entry.GachaTicketId)?.Name : null)
            ?? entry.CostName();

    public static string UnitName(this CostType type) =>
        type switch { CostType.Crystal => "個", CostType.Ticket or CostType.EventPoint => "枚", _ => "" };

    /// <summary>
    /// A paid draw counts paid crystals only, any other crystal draw the total. A ticket without an
    /// inventory row counts as 0, and so does an event without a status. An event draw without a
    /// master row falls through to -1, which makes IsShort true even at a cost of 0.
    /// </summary>
    public static int CostValue(this ApiGacha entry) => entry.CostType switch
    {
        CostType.Crystal => entry.IsPaid ? User.PaidCrystal.CurrentValue : User.TotalCrystal,
        CostType.Ticket => User.GetTUserGachaTicketInventory(entry.GachaTicketId)?.Quantity ?? 0,
        CostType.EventPoint when MasterData.GetMGacha(entry.GachaId) is { } gacha =>
            User.EventStatusList.LastOrDefault(status => status.EventId == gacha.EventId)?.EventCurrency ?? 0,
        _ => -1
    };

    public static bool IsShort(this ApiGacha entry) => entry.CostValue() < entry.Cost;

    public static string TexturePath(this ApiGacha entry) => entry.CostType switch
    {
        CostType.Ticket => AssetPath.ToGachaTicketPath(entry.GachaTicketId),
        CostType.EventPoint => "Assets/AssetBundle/UI/Icons/Commons/event.png",
        _ => AssetPath.ToCrystalIconTexturePath()
    };
}
