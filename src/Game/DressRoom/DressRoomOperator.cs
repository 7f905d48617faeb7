namespace Nerith.DressRoom;

/// <summary>
/// Lies behind the screen and takes what touches the room: a drag turns the heroine and moves the picture up and down, the
/// wheel or a pinch zooms. She stands at the origin; sizes and heights are metres, measured there.
/// </summary>
[OnQuad]
public sealed class DressRoomOperator : Component, IUpdate, IDrag
{
    public const float MinSize = 0.3f, MaxSize = 1, MinHeight = 0.05f, MaxHeight = 1.55f;

    /// <summary>The most degrees that one move of the pointer turns the heroine.</summary>
    const float MaxTurn = 15;

    const float ZoomRatio = -0.1f, GlideSeconds = 0.08f;

    /// <summary>
    /// The height at which the picture holds the whole heroine, and how far above her neck it ends when it is nearest.
    /// </summary>
    const float RestHeight = 0.9f, AboveNeck = 0.1f;

    /// <summary>The camera never sinks below this height. It looks down instead.</summary>
    const float LowestEye = 1.15f;

    [Authored] readonly Camera charaCamera = null!;
    [Authored] readonly Pinch pinch = null!;
    [Authored] readonly DressRoomCharacterManager rotateObject = null!;

    /// <summary>Degrees for a drag across the whole width.</summary>
    [Authored] readonly float rotateCoefficient = 270;

    /// <summary>The size and the height that are shown now, which glide to <see cref="Size"/> and <see cref="Height"/>.</summary>
    Vector2 shown = new(MaxSize, RestHeight);

    /// <summary>The room that the screen leaves free, from its left edge on; the heroine stands in the middle of it.</summary>
    public Quadnode? TextBoxSpacer { get => field.Alive(); set; }

    /// <summary>Half of the height that the picture shows, in metres.</summary>
    public float Size { get; private set; } = MaxSize;

    /// <summary>The height of the picture's middle, in metres.</summary>
    public float Height { get; private set; } = RestHeight;

    Vector2 CanvasSize => ((Quadnode)Transform).Rect.Size;

    /// <summary>The nearer the camera comes, the higher it looks, so that it arrives at the heroine's face.</summary>
    public void Zoom(float change)
    {
        var size = Math.Clamp(Size + change, MinSize, MaxSize);
        var rise = rotateObject.GetNeckPosition() + AboveNeck - RestHeight;
        SetCameraPosition(Height + rise * (Size - size) / (MaxSize - MinSize));
        Size = size;
    }

    public void SetCameraPosition(float height) => Height = Math.Clamp(height, MinHeight, MaxHeight);

    /// <param name="share">Of the screen's width, to the right.</param>
    public void OnHorizontalSwipe(float share) =>
        rotateObject.Transform.LocalAngles -= new Vector3(0, Math.Clamp(share * rotateCoefficient, -MaxTurn, MaxTurn), 0);

    /// <param name="share">Of the screen's height, upwards.</param>
    public void OnVerticalSwipe(float share) => SetCameraPosition(Height - Size * 0.5f * share);

    public void OnDrag(Pointer pointer)
    {
        if (Input.Touches.Count > 1)
            return;
        var share = pointer.Delta / Canvas.PixelsPerUnit / CanvasSize;
        OnHorizontalSwipe(share.X);
        OnVerticalSwipe(share.Y);
    }

    public void Update()
    {
        if (pinch.Delta != 0 && Targets.InInterface(Input.Primary.Position) == Node)
            Zoom(pinch.Delta * ZoomRatio);
        shown = Vector2.Lerp(new(Size, Height), shown, MathF.Exp(-Time.UnscaledDelta / GlideSeconds));
        Frame(shown.X, shown.Y);
    }

    /// <summary>The camera keeps its distance and changes its lens, so that no zoom distorts the heroine.</summary>
    void Frame(float size, float height)
    {
        var eye = charaCamera.Transform;
        eye.Position = eye.Position with { Y = Math.Max(height, LowestEye) };
        eye.LookAt(new Vector3(CameraXPositionCalc(size), height, 0));
        charaCamera.FieldOfView = 2 * float.RadiansToDegrees(MathF.Atan(size / -eye.Position.Z));
    }

    float CameraXPositionCalc(float size) =>
        TextBoxSpacer is { } spacer && CanvasSize.Y > 0 ? size * (CanvasSize.X - spacer.Rect.Width) / CanvasSize.Y : 0;
}
