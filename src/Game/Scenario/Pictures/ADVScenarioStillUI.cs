using Nerith.Ebbet;
using Nerith.EventMacro;
using Nerith.Scenario;

namespace Nerith.ADV;

/// <summary>
/// A layer with one picture, which scripts can place, move, turn and scroll. Its node is off while there is no picture.
/// </summary>
public sealed class ADVScenarioStillUI : Component
{
    static readonly Vector2 Middle = new(0.5f);

    /// <summary>The node that quakes move, so that the picture's own position is not affected.</summary>
    [Authored] readonly Quadnode holder = null!;

    [Authored] readonly RawImage picture = null!;

    readonly EasingSlot moveAnimation = new();
    readonly AssetSlot<Texture> still = new();
    Vector2 moveLocation, scrollSpeed;

    /// <summary>Called once the picture that is being loaded has come, or has been given up for another or for none.</summary>
    Action? loaded;

    /// <summary>Raised with true when a picture is shown, and with false when it is removed.</summary>
    public event Action<bool>? OnShown;

    public bool IsShown => Node.ActiveSelf;

    public Quadnode Quad => (Quadnode)picture.Transform;

    StillAnimation Vibration => field ??= new(holder);

    /// <summary>
    /// Loads and shows a picture. The old one stays until then. <paramref name="onEnd"/> is also called after a load that has failed or
    /// was given up.
    /// </summary>
    public void SetStill(string address, Vector2 location, float percent, Action? onEnd = null)
    {
        EndLoading();
        loaded = onEnd;
        var hasCome = false;
        still.Load(address, texture =>
        {
            hasCome = true;
            Show(texture, location, percent);
        }, () =>
        {
            if (!hasCome)
                Log.Error($"SetStill :: [ {address}] file not found!!");
            EndLoading();
        });
    }

    /// <summary>Starts a move, which replaces a running one. Angles are clockwise.</summary>
    public void SetMove(PictureMove move, int frames, EasingPattern easing, Action? onEnd = null)
    {
        if (!Exists(nameof(SetMove)))
        {
            onEnd?.Invoke();
            return;
        }
        var quad = Quad;
        var position = quad.AnchoredPosition;
        var scale = quad.LocalScale.X;
        var pivot = quad.Pivot;
        var angle = MathF.IEEERemainder(quad.LocalAngles.Z, 360);
        moveLocation = move.Location ?? moveLocation;
        moveAnimation.Start(easing, Utility.ConvertFrameToSec(frames), rate =>
        {
            if (move.Location is not null)
                quad.AnchoredPosition = Vector2.Lerp(position, PivotPosition(), rate);
            if (move.Scale is { } size)
                quad.LocalScale = new(new Vector2(float.Lerp(scale, size, rate)), 1);
            if (move.Angle is { } turn)
                quad.LocalAngles = new(0, 0, float.Lerp(angle, -turn, rate));
            if (move.Pivot is { } anchor)
            {
                quad.Pivot = Vector2.Lerp(pivot, anchor, rate);
                quad.AnchoredPosition = PivotPosition();
            }
        }, onEnd);
    }

    /// <summary>Moves to the section of the picture that belongs to a camera's view.</summary>
    public void SetMove(CameraFixedPoint point, int frames, EasingPattern easing, Action? onEnd = null) =>
        SetMove(new PictureMove(Utility.BackgroundPosition(Quad, point).AsVector2(), point.BackgroundScale * 100),
            frames, easing, onEnd);

    public void SetPoint(CameraFixedPoint point, Action? onEnd = null) => SetMove(point, 0, EasingPattern.Linear, onEnd);

    /// <summary>
    /// Scrolls the picture endlessly, in canvas units per second. A speed of zero stops it where it is.
    /// </summary>
    public void SetScroll(Vector2 speed)
    {
        if (Exists(nameof(SetScroll)))
            scrollSpeed = speed / Canvas.Reference;
    }

    /// <summary>Applies one frame of a quake.</summary>
    public void SetQuake(float progress, Vector2 range, float speed) =>
        Vibration.VibrationAnimation(new() { duration = progress, range = range, speed = speed });

    public void DelStill()
    {
        picture.Texture = null;
        still.Clear();
        EndLoading();
        if (!Exists(nameof(DelStill)))
            return;
        Reset();
        Node.ActiveSelf = false;
        OnShown?.Invoke(false);
    }

    internal void Step()
    {
        moveAnimation.Update(Time.Delta);
        if (scrollSpeed == Vector2.Zero)
            return;
        var area = picture.TextureArea;
        var distance = scrollSpeed * Time.Delta;
        // The picture repeats mirrored, so the pattern has twice its size.
        picture.TextureArea = new((area.X + distance.X) % 2, (area.Y + distance.Y) % 2, area.Width, area.Height);
    }

    protected override void OnDestroy() => still.Dispose();

    void Show(Texture texture, Vector2 location, float percent)
    {
        Reset();
        Node.ActiveSelf = true;
        OnShown?.Invoke(true);
        picture.Texture = texture;
        // Enlarge pictures on wider or higher screens, so that those that fill the reference screen fill these too.
        var room = Quad.Root.Rect.Size / Canvas.Reference;
        Quad.SizeDelta = new Vector2(texture.Width, texture.Height) * MathF.Max(1, MathF.Max(room.X, room.Y));
        Quad.Pivot = Middle;
        Quad.LocalRotation = Quaternion.Identity;
        SetMove(new PictureMove(location, percent), 0, EasingPattern.Linear);
    }

    void EndLoading()
    {
        var waiting = loaded;
        loaded = null;
        waiting?.Invoke();
    }

    void Reset()
    {
        moveAnimation.Clear();
        scrollSpeed = Vector2.Zero;
        picture.TextureArea = new(0, 0, 1, 1);
    }

    /// <summary>The pivot's position at which the middle of the picture is at its location.</summary>
    Vector2 PivotPosition() => moveLocation + (Quad.Pivot - Middle) * Quad.SizeDelta;

    bool Exists(string operation)
    {
        if (!IsShown)
            Log.Warn($"{operation} :: still not created!!");
        return IsShown;
    }
}
