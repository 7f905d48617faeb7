namespace Nerith.UI;

/// <summary>The list of the pictures of rarities.</summary>
public sealed class RarityManager : Component
{
    [Authored] readonly string[] rarityPath = [];

    /// <summary>
    /// The name of a rarity's picture, without folder and extension; null if the list has no path for it.
    /// </summary>
    public string? GetFileName(int rarity) =>
        rarityPath.ElementAtOrDefault(rarity - 1) is { Length: > 0 } path ? Path.GetFileName(path).Split('.')[0] : null;
}
