namespace Nerith.Date;

/// <summary>The presents that a heroine has been seen to love. The device remembers them, so that the player need not.</summary>
public static class LovedPresents
{
    public static bool IsKnown(int heroineId, int itemId) => Of(heroineId).Contains(itemId);

    /// <summary>She has taken these; of those that she loves, the player now knows.</summary>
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
