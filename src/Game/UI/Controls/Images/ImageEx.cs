namespace Nerith.UI;

/// <summary>The game's image: it shows a sprite of its atlas by name, or a loose texture.</summary>
[StandsIn]
public class ImageEx : Image
{
    bool createdSprite;

    [Authored] public SpriteAtlas? Atlas { get; set; }

    /// <summary>
    /// The name of an atlas that is loaded as long as the image exists. It replaces <see cref="Atlas"/>.
    /// </summary>
    [Authored] readonly string atlasName = "";

    /// <summary>The name of the sprite that was found last. In a template it names the first sprite.</summary>
    [Authored] public string SpriteName { get; private set; } = "";

    /// <summary>
    /// Shows a sprite of the atlas by its name; nothing if there is none. A sprite with a border is sliced.
    /// </summary>
    public void ChangeSprite(string spriteName)
    {
        if (Atlas is null && atlasName.Length > 0)
            SpriteName = spriteName;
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

    /// <summary>Shows a whole texture. The caller still has to release it.</summary>
    public void SetTextureAsSprite(Texture? texture)
    {
        if (texture is null)
            Sprite = null;
        else
            SetTextureAsSprite(texture, texture.Width, texture.Height);
    }

    /// <summary>Shows the lower left part of a texture, as large as given in pixels.</summary>
    public void SetTextureAsSprite(Texture texture, float width, float height)
    {
        Sprite = new Sprite(texture, new Rect(0, 0, width, height));
        createdSprite = true;
    }

    /// <summary>Removes a texture that was set by <see cref="SetTextureAsSprite(Texture?)"/>.</summary>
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
        if (atlasName.Length > 0)
            SpriteAtlasLoader.Register(atlasName, Use).AddTo(this);
        else if (Sprite is null)
            Use(Atlas);
    }

    protected override void OnDestroy()
    {
        Sprite = null;
        base.OnDestroy();
    }

    void Use(SpriteAtlas? atlas)
    {
        Atlas = atlas;
        if (SpriteName.Length > 0)
            ChangeSprite(SpriteName);
    }
}

/// <summary>The game's raw image, with setters as methods so that they can be passed as actions.</summary>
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
