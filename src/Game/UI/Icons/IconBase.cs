namespace Nerith.UI;

/// <summary>The base of icons: shows a picture, or a placeholder while there is none or it is being loaded.</summary>
[OnQuad]
public class IconBase : Component
{
    const int retryCount = 5;
    const float retryTime = 5;

    public enum State { None, Loading, Set }

    /// <summary>A placeholder. Without a texture, nothing is shown.</summary>
    [AuthoredRecord]
    public sealed class Setting : IDisposable
    {
        Sprite? sprite;

        [Authored] public Color Color { get; set; } = Color.White;
        [Authored] public Texture? Texture { get; set; }

        public Sprite? Sprite => sprite ??= OvraEx.Expand.ToSprite(Texture);

        public void Dispose() => sprite = null;
    }

    [Authored] protected readonly Setting notSetting = new(), loadingSetting = new();

    [Authored] public Image Image { get; set; } = null!;

    [Authored] public Color IconColor { get; set; } = Color.White;

    /// <summary>Runs when a requested picture is shown.</summary>
    public Action? OnLoaded { get; set; }

    public State NowState { get; protected set; }

    public virtual void Clear()
    {
        NowState = State.None;
        SetSetting(notSetting);
    }

    public void SetSetting(Setting setting) => Show(setting.Sprite, setting.Color);

    public void SetReferencedTexture(ReferenceResource<Texture>.Referenced? texture) => SetTexture(texture?.Resource);

    /// <summary>Shows a texture; with null, the placeholder for no picture.</summary>
    public void SetTexture(Texture? texture) => SetSprite(OvraEx.Expand.ToSprite(texture));

    /// <summary>Takes a picture that has been loaded. It is ignored after <see cref="Clear"/>.</summary>
    public void Loaded(Texture? texture) => Loaded(OvraEx.Expand.ToSprite(texture), null);

    public void Loaded(Sprite? sprite, ItemIcon? itemIcon)
    {
        if (NowState == State.None)
            return;
        SetSprite(sprite);
        NowState = State.Set;
        OnLoaded?.Invoke();
        if (itemIcon is not null && itemIcon.Type != ItemIconType.EventBG && Image.Node.Get<AspectFitter>() is { } fitter)
            fitter.Enabled = itemIcon.Type == ItemIconType.Character;
    }

    /// <summary>Shows a shared texture that is still missing, and tries again a few times until it is there.</summary>
    public IEnumerator<Wait> Retry(ReferenceResource<Texture>.Referenced texture)
    {
        for (var attempt = 0; attempt < retryCount; attempt++)
        {
            yield return Wait.Seconds(retryTime);
            SetReferencedTexture(texture);
            if (texture.Resource is not null)
                yield break;
        }
    }

    protected override void OnCreate()
    {
        if (NowState == State.None)
            SetSetting(notSetting);
    }

    protected override void OnDestroy() => OnLoaded = null;

    void SetSprite(Sprite? sprite)
    {
        if (sprite is null)
            SetSetting(notSetting);
        else
            Show(sprite, IconColor);
    }

    // An image without a sprite would be a plain rectangle.
    void Show(Sprite? sprite, Color color)
    {
        Image.Sprite = sprite;
        Image.Color = color;
        Image.Enabled = sprite is not null;
    }
}
