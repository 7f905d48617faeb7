using Nerith.Home;

namespace Nerith.UI;

/// <summary>Frames the heroine, and turns a little around her when the player drags.</summary>
public sealed class CommunicateCameraManager : Component, IUpdate
{
    const float CAMERA_ROTATE_LIMIT_X = 5, CAMERA_ROTATE_LIMIT_Y = 15;

    /// <summary>The frames over which a drag is measured, which makes it glide.</summary>
    const int HISTORY_NUM = 10;

    /// <summary>Degrees for a unit of speed, and the speed that a frame of dragging across the whole window adds.</summary>
    [Authored] readonly float ratio = 150, accel = 0.125f;

    readonly Queue<Vector2> touchPosHistory = [];
    Routine? motionWait;
    Vector3 prevCameraAngle;
    float speed;
    bool isTouch;

    MapLocator? mapLocator { get => field.Alive(); set; }

    Camera? stageCamera { get => field.Alive(); set; }

    static int HeroineId => CommunicateManager.HeroineId;

    public void OnAwake(MapLocator locator, Camera? camera)
    {
        mapLocator = locator;
        stageCamera = camera;
        var data = locator.ListCharacterData[0];
        data.RotateXDiffMax = CAMERA_ROTATE_LIMIT_X;
        data.RotateYDiffMax = CAMERA_ROTATE_LIMIT_Y;
        ForgetDrag();
        locator.LetFloat(true);
    }

    /// <summary>Switches the stage's camera on or off. While it is off, only the interface is drawn.</summary>
    public void ChangeCamera(bool useStageCamera) => stageCamera?.Node.ActiveSelf = useStageCamera;

    public void SetHomeZoomCamera(int characterId)
    {
        ForgetDrag();
        mapLocator?.SetZoomCamera(characterId);
    }

    public void SetHomeZoomUICamera(int characterId)
    {
        ForgetDrag();
        mapLocator?.SetZoomUICamera(characterId);
    }

    /// <summary>Brings the close-up back before the heroine's face for a motion, and lets drags wait for its end.</summary>
    public void SetMotionCamera(int characterId)
    {
        ForgetDrag();
        if (mapLocator is { } locator && motionWait is not { IsDone: false })
            motionWait = Run(locator.RestForMotion(characterId));
    }

    public void Update()
    {
        if (mapLocator is not { } locator || motionWait is { IsDone: false })
            return;
        var pointer = Input.Primary;
        if (!isTouch && pointer is { WentDown: true, IsDown: true, Pressed: not { Transform: Quadnode } })
        {
            ForgetDrag();
            prevCameraAngle = locator.GetCameraAngle(HeroineId);
            isTouch = true;
        }
        if (!isTouch)
            return;
        if (pointer.IsDown)
            Turn(locator, pointer.Position);
        else
            ForgetDrag();
    }

    /// <summary>
    /// Turns the camera with the drag. What leads past the limit is not added up, so that dragging back works at once.
    /// </summary>
    void Turn(MapLocator locator, Vector2 position)
    {
        touchPosHistory.Enqueue(position);
        if (touchPosHistory.Count > HISTORY_NUM)
            touchPosHistory.Dequeue();
        var moved = (position.X - touchPosHistory.Peek().X) * CanvasEx.Scale / CanvasEx.width;
        var turned = MapLocator.Calibration(prevCameraAngle + new Vector3(0, (speed + moved * accel) * ratio, 0), 180, 360);
        if (MathF.Abs(turned.Y) <= CAMERA_ROTATE_LIMIT_Y)
            speed += moved * accel;
        locator.SetCameraAngle(HeroineId, turned, 0);
    }

    void ForgetDrag()
    {
        touchPosHistory.Clear();
        speed = 0;
        isTouch = false;
    }
}
