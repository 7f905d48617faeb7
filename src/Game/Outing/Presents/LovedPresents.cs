namespace Nerith.Date;

/// <summary>
/// The presents that a heroine is known to love, because the player has given them to her. They are stored on the device.
/// </summary>
public static class LovedPresents
{
    public static bool IsKnown(int heroineId, int itemId) => Of(heroineId).Contains(itemId);

    /// <summary>Remembers those of the given items that the heroine loves.</summary>
    public static void Learn(int heroineId, IEnumerable<int> itemIds)
    {
        var known = Of(heroineId);
        known.UnionWith(itemIds.Where(id => DateDataUtility.IsFavorite(DateDataUtility.ConsumeDatingItem(id), heroineId)));
        GamePlayerPrefs.Instance.SetString(KeyOf(heroineId), string.Join(',', known.Order()));
    }

    static HashSet<int> Of(int heroineId) =>
        [.. MasterDataUtil.CommaSeparatedStringToIntArray(GamePlayerPrefs.Instance.GetString(KeyOf(heroineId)))];

    static string KeyOf(int heroineId) => $"LovedPresents{heroineId}";
}
