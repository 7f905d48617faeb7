/*
 * Builds the sprite's name from the rarity, such as "iconrare3" for 3, and turns the image off at
 * 0.
 */
namespace Nerith.UI;

/// <summary>A rarity as one picture.</summary>
public sealed class RareIcon : Component
{
    static readonly Color evolvedColor = new(0, 1, 0);

    [Authored] readonly ImageEx rareImage = null!;

    /// <summary>Only tests call this.</summary>
    public void SetRareImage(int rareRate, bool evolved = false)
    {
        rareImage.Enabled = rareRate != 0;
        rareImage.ChangeSprite($"iconrare{rareRate}");
        rareImage.Color = evolved ? evolvedColor : Color.White;
        // Comes after the sprite change, because the size is taken from the sprite.
        rareImage.SetNativeSize();
    }
}
