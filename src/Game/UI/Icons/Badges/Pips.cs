namespace Nerith.UI;

/// <summary>A row of small pictures that counts something.</summary>
[OnQuad]
public abstract class PipRow : Component
{
    [Authored] readonly Quadnode? rectTransform = null;

    Quadnode Row => rectTransform ?? (Quadnode)Transform;

    /// <summary>Pips are squares as high as the row.</summary>
    protected float PipSize => Row.Rect.Height;

    public void SetEnabled(bool active) => (Enabled, Row.Node.ActiveSelf) = (active, active);

    protected void Place(ImageEx pip, float x)
    {
        pip.Quad.AnchoredPosition = new Vector2(x, 0);
        pip.Quad.SizeDelta = new Vector2(PipSize);
    }
}

/// <summary>As many gems as the rarity, each lying a third over the one before.</summary>
public sealed class RarityIcon : PipRow
{
    [Authored] readonly ImageEx[] rareImages = [];

    public void SetRarityImage(int rarityRate, bool evolved = false)
    {
        for (var i = 0; i < rareImages.Length; i++)
        {
            rareImages[i].Node.ActiveSelf = i < rarityRate;
            rareImages[i].ChangeSprite(evolved ? AssetPath.ICON_REALITY_PINK_SPRITE : AssetPath.ICON_REALITY_YELLOW_SPRITE);
            Place(rareImages[i], PipSize * 2 / 3 * i);
        }
    }
}

/// <summary>A socket for every limit break, filled for those that are done.</summary>
public sealed class LimitBreakIcon : PipRow
{
    [Authored] readonly ImageEx[] onIconImages = [];
    [Authored] readonly float spacing = 0;

    public void SetLimitBreak(int limitBreakCount, bool isReposition = false)
    {
        for (var i = 0; i < onIconImages.Length; i++)
        {
            onIconImages[i].ChangeSprite(i < limitBreakCount
                ? AssetPath.ICONSMALL_EVOLUTION_SPRITE : AssetPath.ICONSMALL_EVOLUTIONBLANK_SPRITE);
            onIconImages[i].Enabled = true;
            if (isReposition)
                Place(onIconImages[i], spacing * i);
        }
    }
}

/// <summary>Shows the first so many of its pictures.</summary>
public sealed class LimitOverIcon : Component
{
    [Authored] readonly List<ImageEx> listOnIconImage = [];

    public void SetLimitOver(int limitOverCount)
    {
        for (var i = 0; i < listOnIconImage.Count; i++)
            listOnIconImage[i].Enabled = i < limitOverCount;
    }
}
