namespace Nerith.Home;

/// <summary>Turns the home's cameras by a drag of the mouse or a finger, and passes on which camera is wanted.</summary>
public sealed class HomeCameraManager : Component, IUpdate
{
    /// <summary>Degrees by which the overview turns while the pointer moves by one unit, before the smoothing.</summary>
    const float OverviewRatio = -0.1f;

    Routine? motionWait;
    DressRoomLocator? dressRoomLocator;
    Vector3 prevCameraAngle, prevDressRoomCameraAngle;
    bool isTouch;

    /// <summary>The drag as shares of the window, and the same smoothed; both stay where the pointer has left them.</summary>
    Vector2 pos, speed;

    float lastX;

    /// <summary>Degrees for a drag across the window's whole width and height.</summary>
    [Authored] public Vector2 Ratio { get; set; } = new(-150);

    /// <summary>The share of the way to the pointer that the camera makes in a frame.</summary>
    [Authored] public Vector2 Accel { get; set; } = new(0.125f);

    /// <summary>The degrees and the share that apply to the turntable.</summary>
    [Authored] public Vector2 DressRoomRatio { get; set; } = new(-150);
    [Authored] public Vector2 DressRoomAccel { get; set; } = new(0.125f);

    public MapLocator? MapLocator { get => field.Alive(); private set; }

    DressRoomLocator? Turntable => dressRoomLocator.Alive() is { IsShown: true } turntable ? turntable : null;

    static int? CharacterId => HomeManager.IsInstance ? HomeManager.Instance.CharacterData?.Character_ID : null;

    /// <summary>How far a pointer has come since it went down, as shares of the window.</summary>
    public static Vector2 DragOf(Pointer pointer) =>
        (pointer.Position - pointer.PressPosition) * UI.CanvasEx.Scale / new Vector2(UI.CanvasEx.width, UI.CanvasEx.height);

    public void OnAwake(MapLocator mapLocator, DressRoomLocator? turntable)
    {
        MapLocator = mapLocator;
        dressRoomLocator = turntable;
        Init();
        mapLocator.LetFloat(true);
    }

    public void SetHomeCamera(bool isInit)
    {
        if (isInit)
            Init();
        MapLocator?.SetBaseCamera();
    }

    public void SetHomeFocusedCamera(int charaID) => Init()?.SetFocusedCamera(charaID);

    public void SetHomeZoomCamera(int charaID) => Init()?.SetZoomCamera(charaID);

    public void SetHomeZoomUICamera(int charaID) => Init()?.SetZoomUICamera(charaID);

    /// <summary>Brings the close-up back before the heroine's face for a motion, and lets drags wait for its end.</summary>
    public void SetMotionCamera()
    {
        ForgetDrag();
        if (motionWait is not { IsDone: false } && MapLocator is { } locator && CharacterId is { } id)
            motionWait = Run(locator.RestForMotion(id));
    }

    public void Update()
    {
        if (MapLocator is not { } locator || CharacterId is not { } id || motionWait is { IsDone: false })
            return;
        var moved = UpdateTouch(locator, id);
        var turntable = Turntable;
        var ratio = turntable is null ? Ratio : DressRoomRatio;
        var turned = new Vector3(speed.Y * ratio.Y, -speed.X * ratio.X, 0);
        if (turned == Vector3.Zero)
            return;
        if (turntable is not null)
            turntable.SetCameraAngle(prevDressRoomCameraAngle + turned);
        else
            locator.SetCameraAngle(id, prevCameraAngle + turned, moved * Accel.X * OverviewRatio);
    }

    MapLocator? Init()
    {
        ForgetDrag();
        if (MapLocator is { } locator && CharacterId is { } id)
        {
            locator.IsCameraUp = false;
            locator.SetCameraAngle(id, Vector3.Zero, 0);
        }
        return MapLocator;
    }

    void ForgetDrag()
    {
        pos = speed = Vector2.Zero;
        isTouch = false;
    }

    /// <summary>Follows the pointer, and gives the units that it has been dragged to the right in this frame.</summary>
    float UpdateTouch(MapLocator locator, int id)
    {
        var pointer = Input.Primary;
        if (pointer is { WentDown: true, IsDown: true, Pressed: not { Transform: Quadnode } })
        {
            ForgetDrag();
            prevCameraAngle = locator.GetCameraAngle(id);
            prevDressRoomCameraAngle = dressRoomLocator.Alive()?.GetCameraAngle() ?? default;
            lastX = pointer.PressPosition.X;
            isTouch = true;
        }
        var moved = 0f;
        if (isTouch)
        {
            pos = DragOf(pointer);
            moved = (pointer.Position.X - lastX) * UI.CanvasEx.Scale;
            lastX = pointer.Position.X;
            isTouch = pointer.IsDown;
        }
        speed += (pos - speed) * (Turntable is null ? Accel : DressRoomAccel);
        return moved;
    }
}
