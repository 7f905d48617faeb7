using System.Diagnostics.CodeAnalysis;

namespace Nerith.UI;

/// <summary>
/// Compares entries by what they stand for. A missing entry and the place for taking one off count alike, as nothing.
/// </summary>
public static class InventoryDataUtil
{
    public static bool IsNull([NotNullWhen(false)] this IInventoryData? source) =>
        source is null || source.IsInventory && IsNull(source.InventoryID);

    public static bool IsNull(int id) => id == Parameter.REMOVAL_INVENTORY_ID;

    public static bool EqualsByInventoryId(this IInventoryData? source, int? inventoryId) =>
        !source.IsNull() && source.InventoryID == inventoryId;

    public static bool EqualsByInventoryId(this IInventoryData? source, IInventoryData? other) =>
        !other.IsNull() && source.EqualsByInventoryId(other.InventoryID);

    public static bool EqualsByInventoryId(int id, int inventoryId) => id == inventoryId && !IsNull(id);

    public static IEnumerable<T> ExistsByInventoryId<T>(this IEnumerable<T?> source) where T : class, IInventoryData =>
        source.Where(static entry => !entry.IsNull())!;
}
