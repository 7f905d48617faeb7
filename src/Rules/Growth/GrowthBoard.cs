using Nerith.Api.DataUserInventory;

namespace Nerith.Rules;

/// <summary>
/// What a node of a growth board costs: hearts of four grades, the heroine's key, or the character's own pieces.
/// </summary>
public enum RequireType { None, Bronze, Silver, Gold, Rainbow, Key, Fragment = 9991, Count }

/// <summary>
/// A character's growth board. The character's record holds the released nodes as a binary numeral, whose last digit is
/// node 1; an empty one means that node alone.
/// </summary>
public static class GrowthBoard
{
    public const int MostNodes = 128;

    const int BronzeHeart = 500, KeyBeforeFirstHeroine = 599;

    /// <summary>'1' for each released node, from node 1 on.</summary>
    public static char[] Flags(string numeral) =>
        [.. (numeral.Length > 0 ? numeral : "1").PadLeft(MostNodes, '0').Reverse().Take(MostNodes)];

    public static bool IsReleased(char[]? flags, int node) => flags?.ElementAtOrDefault(node - 1) == '1';

    /// <summary>Whether a neighbour is released; the node's own flag is not asked.</summary>
    public static bool IsReachable(char[]? flags, MHeartScope node) =>
        node.RelationSphereBoardIdArray.Any(neighbour => IsReleased(flags, neighbour));

    /// <summary>The neighbours of a released node that nothing but this node brings within reach.</summary>
    public static List<int> NewlyReachable(char[] flags, MHeartScope released, Func<int, MHeartScope?> nodeAt) =>
    [
        .. released.RelationSphereBoardIdArray.Where(number => !IsReleased(flags, number) && nodeAt(number) is { } node
            && !node.RelationSphereBoardIdArray.Any(other => other != released.NodeId && IsReleased(flags, other)))
    ];

    public static int KeyOf(int heroineId) => heroineId + KeyBeforeFirstHeroine;

    /// <summary>The item that a kind of cost counts; 0 for pieces and for no cost.</summary>
    public static int ItemOf(RequireType cost, int heroineId) => cost switch
    {
        >= RequireType.Bronze and <= RequireType.Rainbow => BronzeHeart + (cost - RequireType.Bronze),
        RequireType.Key => KeyOf(heroineId),
        _ => 0
    };

    /// <summary>Releases a node in the character's record, and adds the status that the node raises, if any.</summary>
    public static void Release(TUserCharacterInventory character, MHeartScope node)
    {
        var flags = Flags(character.ReleaseNodeFlags);
        flags[node.NodeId - 1] = '1';
        character.ReleaseNodeFlags = string.Concat(flags.Reverse()).TrimStart('0');
        if (node.RewardType != (int)eRewardTypes.Parameter)
            return;
        var gain = node.RewardQuantity;
        switch ((eStatusType)node.RewardValue)
        {
            case eStatusType.MaxHP:
                character.Hp += gain;
                break;
            case eStatusType.PATK:
                character.Atk += gain;
                break;
            case eStatusType.MATK:
                character.Int += gain;
                break;
            case eStatusType.PDEF:
                character.Def += gain;
                break;
            case eStatusType.MDEF:
                character.Mgr += gain;
                break;
            case eStatusType.SPD:
                character.Agi += gain;
                break;
            case eStatusType.CTR:
                character.CriticalRate += gain;
                break;
            case eStatusType.CDAM:
                character.CriticalDamageRate += gain;
                break;
            case var other:
                throw new InvalidDataException($"Node {node.Id} raises {other}, which no board can.");
        }
    }
}
