using static Nerith.Gacha.GachaData;
using Received = System.Collections.Generic.IReadOnlyDictionary<string, object?>;

namespace Nerith.UI;

// Which gacha the scene is to show first.
public static partial class SendParameter
{
    public static void AddGachaID(this Arguments data, int id) => Put(data, DATA_KEY_GACHA_ID, id);

    /// <summary>Lets the gacha's scene open normally if the requested gacha has closed.</summary>
    public static void AddNotFoundPermission(this Arguments data) => Put(data, DATA_KEY_NOT_FIND_PERMISSION);

    /// <summary>The id of the requested gacha; 0 if there is none or if it is not a number.</summary>
    public static int GetGachaID(this Received? data) => data?.GetValueOrDefault(DATA_KEY_GACHA_ID) as int? ?? 0;
}
