using Nerith.Ebbet;
using Nerith.EventMacro;
using Nerith.Scenario;

namespace Nerith.ADV;

/// <summary>
/// A layer with one picture that a script places, moves, turns and scrolls. Its node is off while it shows none.
/// </summary>
public sealed class ADVScenarioStillUI : Component
{
    static readonly Vector2 Middle = new(0.5f);

    /// <summary>What quakes move, so that the picture within keeps its place.</summary>
    [Authored] readonly Quadnode holder = null!;

    [Authored] readonly RawImage picture = null!;

    readonly EasingSlot moveAnimation = new();
    readonly AssetSlot<Texture> still = new();
    Vector2 moveLocation, scrollSpeed;

    /// <summary>A picture has come, or is gone.</summary>
    public event Action<bool>? OnShown;

    public bool IsShown => Node.ActiveSelf;

    public Quadnode Quad => (Quadnode)picture.Transform;

    StillAnimation Vibration => field ??= new(holder);

    /// <summary>The last picture stays until this one has come. The end is told also when it cannot be had.</summary>
    public void SetStill(string address, Vector2 location, float percent, Action? onEnd = null)
    {
        var hasCome = false;
        still.Load(address, texture =>
        {
            hasCome = true;
            Show(texture, location, percent);
        }, () =>
        {
            if (!hasCome)
                Log.Error($"SetStill :: [ {address}] file not found!!");
            onEnd?.Invoke();
        });
    }

    /// <summary>A move that is under way stops where it is. Angles go with the clock.</summary>
    public void SetMove(PictureMove move, int frames, EasingPattern easing, Action? onEnd = null)
    {
        if (!Exists(nameof(SetMove)))
        {
            onEnd?.Invoke();
            return;
        }
        var quad = Quad;
        var (place, scale, pivot) = (quad.AnchoredPosition, quad.LocalScale.X, quad.Pivot);
        var angle = MathF.IEEERemainder(quad.LocalAngles.Z, 360);
        moveLocation = move.Location ?? moveLocation;
        moveAnimation.Start(easing, Utility.ConvertFrameToSec(frames), rate =>
        {
            if (move.Location is not null)
                quad.AnchoredPosition = Vector2.Lerp(place, PlaceOfPivot(), rate);
            if (move.Scale is { } size)
                quad.LocalScale = new(new Vector2(float.Lerp(scale, size, rate)), 1);
            if (move.Angle is { } turn)
                quad.LocalAngles = new(0, 0, float.Lerp(angle, -turn, rate));
            if (move.Pivot is { } anchor)
            {
                quad.Pivot = Vector2.Lerp(pivot, anchor, rate);
                quad.AnchoredPosition = PlaceOfPivot();
            }
        }, onEnd);
    }

    /// <summary>To the part of the picture that belongs to a camera.</summary>
    public void SetMove(CameraFixedPoint point, int frames, EasingPattern easing, Action? onEnd = null) =>
        SetMove(new PictureMove(Utility.BackgroundPosition(Quad, point).AsVector2(), point.BackgroundScale * 100),
            frames, easing, onEnd);

    public void SetPoint(CameraFixedPoint point, Action? onEnd = null) => SetMove(point, 0, EasingPattern.Linear, onEnd);

    /// <summary>Endlessly, by units of the canvas a second; no speed stops it where it is.</summary>
    public void SetScroll(Vector2 speed)
    {
        if (Exists(nameof(SetScroll)))
            scrollSpeed = speed / Canvas.Reference;
    }

    /// <summary>One frame of a quake.</summary>
    public void SetQuake(float progress, Vector2 range, float speed) =>
        Vibration.VibrationAnimation(new() { duration = progress, range = range, speed = speed });

    public void DelStill()
    {
        picture.Texture = null;
        still.Clear();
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
        var (area, way) = (picture.TextureArea, scrollSpeed * Time.Delta);
        // The picture and its mirror image make one round.
        picture.TextureArea = new((area.X + way.X) % 2, (area.Y + way.Y) % 2, area.Width, area.Height);
    }

    protected override void OnDestroy() => still.Dispose();

    void Show(Texture texture, Vector2 location, float percent)
    {
        Reset();
        Node.ActiveSelf = true;
        OnShown?.Invoke(true);
        picture.Texture = texture;
        // What fills the screen for which it was made fills a wider or higher one too.
        var room = Quad.Root.Rect.Size / Canvas.Reference;
        Quad.SizeDelta = new Vector2(texture.Width, texture.Height) * MathF.Max(1, MathF.Max(room.X, room.Y));
        Quad.Pivot = Middle;
        Quad.LocalRotation = Quaternion.Identity;
        SetMove(new PictureMove(location, percent), 0, EasingPattern.Linear);
    }

    void Reset()
    {
        moveAnimation.Clear();
        scrollSpeed = Vector2.Zero;
        picture.TextureArea = new(0, 0, 1, 1);
    }

    /// <summary>Where the pivot has to be for the picture's middle to lie at its location.</summary>
    Vector2 PlaceOfPivot() => moveLocation + (Quad.Pivot - Middle) * Quad.SizeDelta;

    bool Exists(string operation)
    {
        if (!IsShown)
            Log.Warn($"{operation} :: still not created!!");
        return IsShown;
    }
}
