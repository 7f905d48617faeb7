namespace Nerith.UI;

/// <summary>A rarity as one picture.</summary>
public sealed class RareIcon : Component
{
    static readonly Color evolvedColor = new(0, 1, 0);

    [Authored] readonly ImageEx rareImage = null!;

    public void SetRareImage(int rareRate, bool evolved = false)
    {
        rareImage.Enabled = rareRate != 0;
        rareImage.ChangeSprite($"iconrare{rareRate}");
        rareImage.Color = evolved ? evolvedColor : Color.White;
        rareImage.SetNativeSize();
    }
}

/// <summary>Names the picture of each rarity.</summary>
public sealed class RarityManager : Component
{
    [Authored] readonly string[] rarityPath = [];

    /// <summary>Without folders and endings; none where the table has no path.</summary>
    public string? GetFileName(int rarity) =>
        rarityPath.ElementAtOrDefault(rarity - 1) is { Length: > 0 } path ? Path.GetFileName(path).Split('.')[0] : null;
}
