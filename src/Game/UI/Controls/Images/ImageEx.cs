namespace Nerith.UI;

/// <summary>The game's image: it shows a sprite of its atlas by name, or a loose texture.</summary>
[StandsIn]
public class ImageEx : Image
{
    bool createdSprite;

    [Authored] public SpriteAtlas? Atlas { get; set; }

    /// <summary>In place of an atlas, the name of one that is loaded while the image lives.</summary>
    [Authored] readonly string atlasName = "";

    /// <summary>The last sprite that was found by name. In a template it is the first one to show.</summary>
    [Authored] public string SpriteName { get; private set; } = "";

    /// <summary>Shows a sprite of the atlas, or none when it has no such name. One with a border is stretched in the middle only.</summary>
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
