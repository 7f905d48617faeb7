namespace Nerith.Gacha;

/// <summary>What a draw can bring.</summary>
public enum GachaItemType { Card = 1, Character, Titem }

/// <summary>What a draw is paid with.</summary>
public enum CostType { Crystal = 1, Ticket, EventPoint }

/// <summary>What the player calls the kinds of prizes.</summary>
public static class TypeExtensions
{
    public static string Name(this GachaItemType type) => type switch
    {
        GachaItemType.Card => "カード",
        GachaItemType.Character => "キャラクター",
        GachaItemType.Titem => "アイテム",
        _ => ""
    };

    /// <summary>The gacha's own type for a kind of reward; null if no gacha holds that kind.</summary>
    public static GachaItemType? ToGachaItemType(this eRewardTypes type) => type switch
    {
        eRewardTypes.Card => GachaItemType.Card,
        eRewardTypes.Character => GachaItemType.Character,
        eRewardTypes.Item => GachaItemType.Titem,
        _ => null
    };
}
