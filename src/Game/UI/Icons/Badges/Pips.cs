namespace Nerith.UI;

/// <summary>A row of small pictures that counts something.</summary>
[OnQuad]
public abstract class PipRow : Component
{
    [Authored] readonly Quadnode? rectTransform = null;

    Quadnode Row => rectTransform ?? (Quadnode)Transform;

    /// <summary>Pips are squares as high as the row.</summary>
    protected float PipSize => Row.Rect.Height;

    public void SetEnabled(bool active)
    {
        Enabled = active;
        Row.Node.ActiveSelf = active;
    }

    protected void Place(ImageEx pip, float x)
    {
        pip.Quad.AnchoredPosition = new Vector2(x, 0);
        pip.Quad.SizeDelta = new Vector2(PipSize);
    }
}

/// <summary>Shows a rarity by a number of gems, which overlap by a third.</summary>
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

/// <summary>Shows the number of limit breaks by filled and empty sockets.</summary>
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
