using Nerith.Ebbet;
using Nerith.EventMacro;
using static Nerith.ADV.ADVCmds.TargetTransformType;
using static Nerith.ADV.Utility;

namespace Nerith.ADV;

// Commands that turn characters, and the camera towards characters.
public sealed partial class ADVCmds
{
    /// <summary>Frames that a character takes to turn her head before a line or a pose.</summary>
    const int LookFrames = 30;

    /// <summary>
    /// Turns a character's head in a direction or towards another character, then runs <paramref name="then"/>. An empty
    /// <paramref name="eye"/> leaves her head as it is.
    /// </summary>
    public void ActLook(string key, string eye, Action then)
    {
        if (eye == "" || !CharacterModel.IsAttached(key))
            then();
        else if (IsRotWord(eye))
            ActHead(key, eye, LookFrames, EasingPattern.SineInOut, then);
        else
            ActCharaLookAtTarget(key, CHARA, eye, "", LookFrames, EasingPattern.SineInOut, then);
    }

    /// <summary>
    /// Turns a character's head. <paramref name="turn"/> is a direction word or three angles, as for neck and spine.
    /// </summary>
    public void ActHead(string key, string turn, int frames, EasingPattern easing, Action? onEnd = null) =>
        CharacterModel.Head(key, easing, ConvertFrameToSec(frames), HeadRot(turn), onEnd);

    public void ActNeck(string key, string turn, int frames, EasingPattern easing, Action? onEnd = null) =>
        CharacterModel.Neck(key, easing, ConvertFrameToSec(frames), NeckRot(turn), onEnd);

    public void ActSpine(string key, string turn, int frames, EasingPattern easing, Action? onEnd = null) =>
        CharacterModel.Spine(key, easing, ConvertFrameToSec(frames), SpineRot(turn), onEnd);

    public void ActBones(string key, string head, string neck, string spine, int frames, EasingPattern easing)
    {
        ActNeck(key, neck, frames, easing);
        ActHead(key, head, frames, easing);
        ActSpine(key, spine, frames, easing);
    }

    /// <summary>
    /// Turns a character towards a target. For another character or a thing, head, neck and spine turn at their own pace. She
    /// looks into the camera without turning her feet, and nothing waits for it. For anything else, the whole body turns in the given
    /// frames.
    /// </summary>
    public void ActCharaLookAtTarget(
        string key, TargetTransformType type, string name, string position, int frames, EasingPattern easing,
        Action? onEnd = null)
    {
        if (!CharacterModel.IsAttached(key))
            return;
        if (type is CHARA or PREFAB)
            Run(CharacterModel.LookAt(key, TargetTransform(type, name)?.Node, Hold(WaitKind.ByAnimation) + onEnd));
        else if (type == CAMERA)
        {
            CharacterModel.LookInto(key, currentCamera.Transform, easing, ConvertFrameToSec(frames));
            onEnd?.Invoke();
        }
        else if (LookTarget(type, name, position) is { } target)
            CharacterModel.LookAt(key, easing, ConvertFrameToSec(frames), target, Hold(WaitKind.ByAnimation) + onEnd);
        else
            onEnd?.Invoke();
    }

    public void ActCameraLookAtTarget(TargetTransformType type, string name, string position, int frames,
        EasingPattern easing)
    {
        if (type == CHARA)
            ActCameraLookAtChara(GetCharacterCID(name), position, frames, easing);
        else if (LookTarget(type, name, position) is { } target)
            CameraSettings.LookAt(target, ConvertFrameToSec(frames), easing, Hold(WaitKind.ByCamera));
    }

    /// <summary>
    /// Raises the camera to the height of a character's head and turns it towards her. A focus word such as "F+1" then
    /// zooms.
    /// </summary>
    public void ActCameraLookAtChara(string key, string position, int frames, EasingPattern easing, Action? onEnd = null)
    {
        if (CharacterModel.GetHeadTransform(key) is not { } head || CameraSettings.Transform is not { } rig)
        {
            onEnd?.Invoke();
            return;
        }
        var ended = Hold(WaitKind.ByCamera) + onEnd;
        rig.Position = rig.Position with { Y = head.Position.Y };
        CameraSettings.LookAt(head, ConvertFrameToSec(frames), easing, () =>
        {
            if (IsCameraForcusChara(position))
                ActPositionFocus(position);
            ended();
        });
    }

    /// <summary>Zooms by a focus word: "F+2" halves the field of view, "F-2" doubles it.</summary>
    public void ActPositionFocus(string position)
    {
        var steps = GetFocusValue(position, 0);
        var factor = steps > 0 ? 1 + steps / 2 : 1 / (1 - steps / 2);
        CameraSettings.ZoomCamera(currentCamera.FieldOfView / factor, EasingPattern.Linear, 0);
    }

    /// <summary>
    /// Cuts to the default view, to a character, or to the view of a named place, to which the offsets are added.
    /// </summary>
    public void ActFocus(string key, string point, int fovOffset, Vector3 offset, Vector3 angles, Vector2 backgroundOffset)
    {
        if (IsDefault(point))
            ActCameraDefault();
        else if (IsCameraForcusChara(point))
            ActCameraLookAtChara(key, point, 0, EasingPattern.Linear);
        else if (Locator.IsDefined(point))
        {
            var view = Locator.GetPoint(point).CameraFixedPoint;
            ActMoveCamera(new CameraFixedPoint
            {
                Name = view.Name,
                FoV = view.FoV + fovOffset,
                Translation = view.Translation + offset,
                EulerAngles = view.EulerAngles + angles,
                BackgroundOffset = view.BackgroundOffset + backgroundOffset
            }, "", 0, EasingPattern.SineInOut, waits: false);
        }
        else if (point != "")
        {
            var data = Locator.GetReplacedTypeData(point);
            ActMoveCameraCommon(null, 0, data.Position + offset, Angles.ToRotation(Angles.From(data.Rotate) + angles),
                EasingPattern.SineInOut, waits: false);
        }
    }

    Transform? LookTarget(TargetTransformType type, string name, string position)
    {
        if (type is STAGE or PREFAB or CAMERA)
            return TargetTransform(type, name);
        return position == "" ? null : TargetTransform(POS, position);
    }
}
