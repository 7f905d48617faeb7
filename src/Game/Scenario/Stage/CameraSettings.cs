using Nerith.Ebbet;
using Nerith.OvraEx;

namespace Nerith.ADV;

/// <summary>
/// Moves, zooms and focuses the camera of a story. Moves affect a parent node of the camera, the rig, and shaking affects
/// the camera itself, so that both can happen at once. If a new change replaces a running one of its kind, the callback
/// of the old one is never called.
/// </summary>
public sealed class CameraSettings
{
    const float ShakeSpeed = 0.33f, ShakeWidth = 10;

    readonly EasingSlot moveAnimation = new(), zoomAnimation = new(), nearAnimation = new(), farAnimation = new();
    readonly DoFTrace dofTraceStage = new(PostProcessVolumeType.Stage), dofTraceChara = new(PostProcessVolumeType.Chara);
    CameraShake? cameraShake;

    public Camera? CurrentCamera { get => field.Alive(); set; }

    public PostProcessManage? PostProcess { get => field.Alive(); set; }

    /// <summary>The parent node of the camera, which moves apply to; the camera's own node if it has none.</summary>
    public Transform? Transform => CurrentCamera?.Transform is { } own ? own.Parent ?? own : null;

    /// <summary>
    /// A child camera that only draws characters. Its lens always equals that of the main camera. Null if the scene has
    /// none.
    /// </summary>
    public Camera? CharaCamera
    {
        get
        {
            field = field.Alive() ?? CurrentCamera?.Node.Children.Select(static child => child.Get<Camera>())
                .LastOrDefault(static camera => camera?.CullingMask == Layers.Mask((int)LayerType.EventChara));
            return field;
        }
    }

    public void InitCamera(Camera? camera, PostProcessManage? postProcess)
    {
        CurrentCamera = camera;
        PostProcess = postProcess;
        if (CurrentCamera?.Node is not { } node)
            return;
        var rig = new Scenode("CameraPosition", node.Parent);
        rig.Transform.LocalPose = node.Transform.LocalPose;
        node.SetParent(rig, keepWorld: true);
        cameraShake = node.Add<CameraShake>();
        SetCameraPostProcessVolume();
    }

    public void Update(PostProcessManage? postProcessManage)
    {
        moveAnimation.Update(Time.Delta);
        zoomAnimation.Update(Time.Delta);
        nearAnimation.Update(Time.Delta);
        farAnimation.Update(Time.Delta);
        if (Transform is not { } rig || postProcessManage is null)
            return;
        dofTraceStage.Update(rig, postProcessManage);
        dofTraceChara.Update(rig, postProcessManage);
    }

    public void MoveCamera(Vector3 targetPos, Quaternion targetRot, EasingPattern pattern, float durationSec,
        Action? onEnd = null)
    {
        if (Transform is { } rig)
            MoveCamera(rig.LocalPosition, rig.LocalRotation, targetPos, targetRot, pattern, durationSec, onEnd);
    }

    /// <summary>Moves the camera between two poses. An easing that overshoots only affects the position.</summary>
    public void MoveCamera(Vector3 startPos, Quaternion startRot, Vector3 targetPos, Quaternion targetRot,
        EasingPattern pattern, float durationSec, Action? onEnd = null)
    {
        if (Transform is not { } rig)
            return;
        moveAnimation.Start(pattern, durationSec, rate =>
        {
            rig.LocalPosition = Vector3.Lerp(startPos, targetPos, rate);
            rig.LocalRotation = Quaternion.Slerp(startRot, targetRot, Math.Clamp(rate, 0, 1));
        }, onEnd);
    }

    /// <summary>Turns the camera towards a target without moving it.</summary>
    public void LookAt(Transform? target, float durationSec, EasingPattern pattern, Action? onEnd = null)
    {
        if (target.IsGone() || Transform is not { } rig)
        {
            onEnd?.Invoke();
            return;
        }
        var before = rig.LocalRotation;
        rig.LookAt(target.Position);
        var facing = rig.LocalRotation;
        rig.LocalRotation = before;
        MoveCamera(rig.LocalPosition, facing, pattern, durationSec, onEnd);
    }

    public void ZoomCamera(float targetFieldOfView, EasingPattern pattern, float durationSec, Action? onEnd = null)
    {
        if (CurrentCamera?.FieldOfView is { } start)
            ChangeLens(zoomAnimation, pattern, durationSec, onEnd,
                (camera, rate) => camera.FieldOfView = float.Lerp(start, targetFieldOfView, rate));
    }

    public void SetNear(float near, EasingPattern pattern, float durationSec, Action? onEnd = null)
    {
        if (CurrentCamera?.Near is { } start)
            ChangeLens(nearAnimation, pattern, durationSec, onEnd,
                (camera, rate) => camera.Near = float.Lerp(start, near, Math.Clamp(rate, 0, 1)));
    }

    public void SetFar(float far, EasingPattern pattern, float durationSec, Action? onEnd = null)
    {
        if (CurrentCamera?.Far is { } start)
            ChangeLens(farAnimation, pattern, durationSec, onEnd,
                (camera, rate) => camera.Far = float.Lerp(start, far, Math.Clamp(rate, 0, 1)));
    }

    /// <summary>Switches shaking on or off. A speed and a width of 1 look like a calm hand.</summary>
    public void CameraShake(bool isActive, float speed, float width)
    {
        if (cameraShake.Alive() is not { } shake)
            return;
        shake.NoiseEffect = isActive;
        shake.Speed = speed * ShakeSpeed;
        shake.Width = width * ShakeWidth;
    }

    /// <summary>Keeps a point above the target in focus; null ends that.</summary>
    public void SetTrace(PostProcessVolumeType volumeType, Transform? target, float offset)
    {
        var trace = volumeType == PostProcessVolumeType.Stage ? dofTraceStage : dofTraceChara;
        trace.Target = target;
        trace.Offset = offset;
    }

    /// <summary>Applies the post-processing of a stage to the camera.</summary>
    public void SetPostProcessVolume(PostProcessManage? postProcess)
    {
        if (postProcess is null)
            return;
        PostProcess?.Merge(postProcess);
        // The new profiles lack the player's quality settings. The story's own switches are applied last, because they
        // take priority.
        CurrentCamera?.Node.Get<StageResolutionCamera>()?.ChangeQuality();
        PostProcess?.RestoreSwitches();
    }

    public void SetCameraPostProcessVolume() => SetPostProcessVolume(PostProcess);

    /// <summary>Nothing calls this.</summary>
    public void ClearAnimations()
    {
        moveAnimation.Clear();
        zoomAnimation.Clear();
        nearAnimation.Clear();
        farAnimation.Clear();
    }

    void ChangeLens(EasingSlot slot, EasingPattern pattern, float durationSec, Action? onEnd, Action<Camera, float> set) =>
        slot.Start(pattern, durationSec, rate =>
        {
            if (CurrentCamera is { } main)
                set(main, rate);
            if (CharaCamera is { } cast)
                set(cast, rate);
        }, onEnd);

    sealed class DoFTrace(PostProcessVolumeType type)
    {
        public Transform? Target { get; set; }

        public float Offset { get; set; } = 1;

        public void Update(Transform camera, PostProcessManage volumes)
        {
            if (Target.Alive() is not { } target)
                return;
            var distance = Vector3.Distance(target.Position + new Vector3(0, Offset, 0), camera.Position);
            volumes.ChangeDepthOfFieldImmediately(type, distance, aperture: null, focalLength: null);
        }
    }
}
