namespace Nerith.UI;

/// <summary>The game's image: it shows a sprite of its atlas by name, or a loose texture.</summary>
[StandsIn]
public class ImageEx : Image
{
    bool createdSprite;

    [Authored] public SpriteAtlas? Atlas { get; set; }

    /// <summary>The last sprite that was found by name. In a template it is the first one to show.</summary>
    [Authored] public string SpriteName { get; private set; } = "";

    /// <summary>Shows a sprite of the atlas, or none when it has no such name. One with a border is stretched in the middle only.</summary>
    public void ChangeSprite(string spriteName)
    {
        if (Atlas is null || Sprite?.Name == spriteName)
            return;
        Sprite = Atlas[spriteName];
        if (Sprite is null)
            return;
        SpriteName = spriteName;
        if (Sprite.HasBorder)
            Type = ImageType.Sliced;
        else if (Type == ImageType.Sliced)
            Type = ImageType.Simple;
    }

    /// <summary>Shows a whole texture, which stays its giver's.</summary>
    public void SetTextureAsSprite(Texture? texture)
    {
        if (texture is null)
            Sprite = null;
        else
            SetTextureAsSprite(texture, texture.Width, texture.Height);
    }

    /// <summary>Shows the lower left pixels of a texture.</summary>
    public void SetTextureAsSprite(Texture texture, float width, float height)
    {
        Sprite = new Sprite(texture, new Rect(0, 0, width, height));
        createdSprite = true;
    }

    /// <summary>Lets go of a loose texture.</summary>
    public void ReleaseTexture()
    {
        if (createdSprite)
            Sprite = null;
    }

    public void ChangeColor(Color color) => Color = color;

    public void SetEnabled(bool active) => Enabled = active;

    public void ClearMaterial() => Material = null;

    protected override void OnCreate()
    {
        if (Sprite is null && SpriteName.Length > 0)
            ChangeSprite(SpriteName);
    }

    protected override void OnDestroy()
    {
        Sprite = null;
        base.OnDestroy();
    }
}

/// <summary>The game's raw image.</summary>
[StandsIn]
public class RawImageEx : RawImage
{
    public void SetTexture(Texture? texture) => Texture = texture;

    public void SetEnabled(bool active) => Enabled = active;
}

/// <summary>The game's invisible touch area.</summary>
[StandsIn]
public sealed class RayTargetEx : HitArea
{
    public void SetEnabled(bool active) => Enabled = active;
}
