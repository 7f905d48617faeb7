using Nerith.Figures;
using Nerith.Motion;
using Nerith.OvraEx;

namespace Nerith.UI;

/// <summary>
/// A heroine who stands in a picture of the interface, without a ground. She has a place, a camera and a
/// light of her own, far from anything else in the world.
/// </summary>
public sealed class LivePortrait : Component
{
    /// <summary>Field of view in degrees. It is narrow, because a wide one would distort the face.</summary>
    const float Lens = 20;

    /// <summary>Pixels for a unit of the interface.</summary>
    const float Sharpness = 1.5f;

    const float FadeSeconds = 0.24f;

    /// <summary>Metres: how much of the heroine's height the picture spans, and how much air it leaves above her.</summary>
    [Authored] readonly float span = 0.95f, headroom = 0.14f;

    /// <summary>Where the heroine stands; two portraits that show at once need two places.</summary>
    [Authored] readonly Vector3 place = new(0, -200, 0);

    readonly SerialDisposable load = new();
    Scenode? studio;
    Camera camera = null!;
    LiveFigure? figure;
    int shownId;
    bool isExpecting;

    /// <summary>Whether the heroine is still being loaded.</summary>
    public bool IsLoading { get; private set; }

    /// <param name="clip">A movement that the heroine makes with a joyful face as soon as she is there.</param>
    public void Show(int characterId, string? clip = null)
    {
        Expect(false);
        if (characterId == shownId)
            return;
        shownId = characterId;
        IsLoading = true;
        studio ??= BuildStudio();
        load.Disposable = LiveFigure.Load(characterId, studio).Subscribe(loaded => Receive(loaded, clip));
    }

    /// <summary>The heroine brightens while something good is about to happen to her.</summary>
    public void Expect(bool isGood)
    {
        if (isGood == isExpecting)
            return;
        isExpecting = isGood;
        ShowJoy(isGood);
        if (isGood)
            figure?.Play("nod");
    }

    protected override void OnEnable() => studio.Alive()?.ActiveSelf = true;

    protected override void OnDisable() => studio.Alive()?.ActiveSelf = false;

    protected override void OnDestroy()
    {
        load.Dispose();
        studio.Alive()?.Destroy();
        camera?.Target?.Dispose();
    }

    /// <summary>
    /// Shows a joyful or a calm face. The figure's motion sets it, because its facial controller overrides all others.
    /// </summary>
    void ShowJoy(bool isJoyful)
    {
        var face = FaceClips.Find(isJoyful ? "Face_Expression_joy" : "Face_Expression_default");
        figure?.Motion.SetFace(face, face);
    }

    Scenode BuildStudio()
    {
        var root = new Scenode("LivePortrait");
        root.Transform.Position = place;
        var size = ((Quadnode)Transform).Rect.Size * Sharpness;
        camera = (Camera)new Scenode("Camera", root).Add(new Camera
        {
            Target = new RenderTexture((int)size.X, (int)size.Y),
            FieldOfView = Lens,
            Far = 8,
            CullingMask = Layers.Mask((int)LayerType.SkeletalLayer_Chara),
            Clear = ClearMode.Color,
            Background = new Color(0, 0, 0, 0),
            DrawsShadows = false
        });
        Node.Get<RawImage>()!.Texture = camera.Target;
        new Scenode("Sun", root).Add<Light>().Transform.LookAt(place + new Vector3(-0.6f, -0.5f, -1));
        return root;
    }

    void Receive(LiveFigure loaded, string? clip)
    {
        figure.Alive()?.Node.DestroyNow();
        figure = loaded;
        IsLoading = false;
        Node.GetOrAdd<CanvasGroup>().Alpha = 0;
        Node.Get<CanvasGroup>()!.FadeTo(1, FadeSeconds);
        figure.Node.SetLayer((int)LayerType.SkeletalLayer_Chara);
        figure.LooksAt = camera.Transform;
        figure.Motion.SetBodyBaseAnim(figure.IdleClip(IdlePlace.Growth));
        var middle = place + Vector3.UnitY * (figure.Height + headroom - span / 2);
        var distance = span / 2 / MathF.Tan(float.DegreesToRadians(Lens / 2));
        camera.Transform.Position = middle + Vector3.Normalize(new(0.16f, 0.06f, 1)) * distance;
        camera.Transform.LookAt(middle);
        if (clip is null)
            return;
        ShowJoy(true);
        figure.Play(clip);
    }
}
