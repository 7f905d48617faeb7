using Nerith.Ebbet;
using Nerith.EventMacro;
using static Nerith.ADV.Utility;

namespace Nerith.ADV;

// The camera, and the flat background, which moves with it.
public sealed partial class ADVCmds
{
    [Authored] readonly Camera currentCamera = null!;
    readonly EasingSlot backgroundColor = new();

    /// <summary>The field of view of the last zoom.</summary>
    float defaultFOV = 60;

    public CameraSettings CameraSettings { get; } = new();

    [Authored] public PostProcessManage PostProcess { get; } = null!;

    QuakeCommand QuakeCommand => field ??= new(this);

    public void ActZoomCamera(float fieldOfView, int frames, EasingPattern easing)
    {
        CameraSettings.ZoomCamera(fieldOfView, easing, ConvertFrameToSec(frames));
        defaultFOV = fieldOfView;
    }

    public void ActCameraDefault()
    {
        ActZoomCamera(defaultFOV, 0, EasingPattern.Linear);
        ActMoveCamera(Locator.GetDefaultPoint(), "", 0, EasingPattern.SineInOut, waits: false);
    }

    /// <summary>
    /// Moves the camera between two places, each a name or coordinates. Without a start it moves from where it is.
    /// </summary>
    public void ActMoveCamera(string start, string startAngles, int frames, string target, string targetAngles,
        EasingPattern easing, bool waits)
    {
        if (Locator.IsDefined(start))
        {
            var from = Locator.GetPoint(start).CameraFixedPoint;
            if (from.IsValidFoV())
                ActZoomCamera(from.FoV, 0, easing);
        }
        (Vector3, Quaternion)? pose = start == "" ? null : Locator.GetCameraPositionAndRotate(start, startAngles);
        if (Locator.IsDefined(target))
            ActMoveCamera(Locator.GetPoint(target).CameraFixedPoint, targetAngles, frames, easing, waits, pose);
        else
            ActMoveCamera(Locator.GetReplacedTypeData(target, targetAngles), frames, easing, waits, pose);
    }

    /// <summary>Moves background, camera and field of view. Whatever the point does not define stays as it is.</summary>
    public void ActMoveCamera(CameraFixedPoint point, string extraAngles, int frames, EasingPattern easing, bool waits,
        (Vector3, Quaternion)? start = null)
    {
        ActBackgroundMove(point, frames, waits);
        if (point.IsValidTransform())
            ActMoveCameraCommon(start, frames, point.Translation,
                Angles.ToRotation(point.EulerAngles + ParseVector(extraAngles)), easing, waits);
        if (point.IsValidFoV())
            ActZoomCamera(point.FoV, frames, easing);
    }

    public void ActMoveCamera(ReplacedTypeData target, int frames, EasingPattern easing, bool waits,
        (Vector3, Quaternion)? start = null) =>
        ActMoveCameraCommon(start, frames, target.Position, target.Rotate, easing, waits);

    public void ActMoveCameraCommon((Vector3, Quaternion)? start, int frames, Vector3 position, Quaternion rotation,
        EasingPattern easing, bool waits)
    {
        if (CameraSettings.Transform is not { } rig)
            return;
        var (from, turn) = start ?? (rig.LocalPosition, rig.LocalRotation);
        if (start is not null || frames == 0)
            MapModel.LightFor(frames == 0 ? rotation : turn);
        CameraSettings.MoveCamera(from, turn, position, rotation, easing, ConvertFrameToSec(frames),
            Hold(WaitKind.ByCamera, waits));
    }

    public void ActBackgroundMove(CameraFixedPoint point, int frames, bool waits)
    {
        if (CommonUI.BG_UI.IsShown)
            CommonUI.BG_UI.SetMove(point, frames, EasingPattern.SineInOut, Hold(WaitKind.ByAnimation, waits));
    }

    public void ActCameraBackgroundColor(Color color, int frames, EasingPattern easing)
    {
        var cameras = Share.EventCameraManager;
        var start = cameras.BackgroundColor;
        backgroundColor.Start(easing, ConvertFrameToSec(frames),
            rate => cameras.BackgroundColor = Color.Lerp(start, color, rate));
    }

    public void ActQuake(int frames, int pixels, QuakeTargets targets) => QuakeCommand.Act(frames, pixels, targets);

    /// <summary>
    /// Switches to another pattern of named places and moves the camera to one of them, or else to the pattern's default.
    /// </summary>
    public void ActSetBuc(string pattern, string camera = "")
    {
        var done = Hold(WaitKind.ByCamera);
        Locator.SetPositionPattern(pattern, () =>
        {
            done();
            if (camera == "")
                ActCameraDefault();
            else
                ActMoveCamera(Locator.GetPoint(camera).CameraFixedPoint, "", 0, EasingPattern.SineInOut, waits: false);
        });
    }

    internal void QuakeStage(Vector2 offset)
    {
        MapModel.Quake(currentCamera, offset, StageRoot.Transform.Position);
        CharacterModel.Quake(currentCamera, offset, StageRoot.Transform.Position);
    }

    internal FigureFocus FigureFocus { get; } = new();

    void UpdateCamera()
    {
        CameraSettings.Update(PostProcess);
        FigureFocus.Update(CameraSettings.CurrentCamera, PostProcess, CharacterModel);
        PostProcess.UpdateTime(Time.Delta);
        backgroundColor.Update(Time.Delta);
        if (EffectManager.GetScenode(Rain.Name) is { } rain)
            Rain.FallBefore(CameraSettings.Transform, rain.Transform, RootPosition);
    }

    /// <summary>Shows or hides the game's own interface: loading screens and dialogs.</summary>
    public void ShowSystemUI(bool isShown)
    {
        if (isShown)
            Share.EventCameraManager.SystemUICameraShow();
        else
            Share.EventCameraManager.SystemUICameraHide();
    }
}
