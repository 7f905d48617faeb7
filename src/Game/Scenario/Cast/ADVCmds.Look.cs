using Nerith.Ebbet;
using Nerith.EventMacro;
using static Nerith.ADV.ADVCmds.TargetTransformType;
using static Nerith.ADV.Utility;

namespace Nerith.ADV;

// Where characters look, and how the camera looks at them.
public sealed partial class ADVCmds
{
    /// <summary>Of the look that comes before a line or a pose.</summary>
    const int LookFrames = 30;

    /// <summary>
    /// Has her look in a direction, at another character, or for no word where she does already; and goes on then.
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

    /// <summary>The turn is a direction word or three angles, here and for neck and spine.</summary>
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

    /// <summary>To a character or a thing she turns her head, in the time that this takes; to all else her whole body.</summary>
    public void ActCharaLookAtTarget(
        string key, TargetTransformType type, string name, string position, int frames, EasingPattern easing, Action? onEnd = null)
    {
        if (!CharacterModel.IsAttached(key))
            return;
        if (type is CHARA or PREFAB)
            Run(CharacterModel.LookAt(key, TargetTransform(type, name)?.Node, Hold(WaitKind.ByAnimation) + onEnd));
        else if (LookTarget(type, name, position) is { } target)
            CharacterModel.LookAt(key, easing, ConvertFrameToSec(frames), target, Hold(WaitKind.ByAnimation) + onEnd);
        else
            onEnd?.Invoke();
    }

    public void ActCameraLookAtTarget(TargetTransformType type, string name, string position, int frames, EasingPattern easing)
    {
        if (type == CHARA)
            ActCameraLookAtChara(GetCharacterCID(name), position, frames, easing);
        else if (LookTarget(type, name, position) is { } target)
            CameraSettings.LookAt(target, ConvertFrameToSec(frames), easing, Hold(WaitKind.ByCamera));
    }

    /// <summary>
    /// Brings the camera to the height of her head and turns it there; a focus word such as "F+1" zooms afterwards.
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

    /// <summary>"F+2" halves the field of view, "F-2" doubles it.</summary>
    public void ActPositionFocus(string position)
    {
        var steps = GetFocusValue(position, 0);
        var factor = steps > 0 ? 1 + steps / 2 : 1 / (1 - steps / 2);
        CameraSettings.ZoomCamera(currentCamera.FieldOfView / factor, EasingPattern.Linear, 0);
    }

    /// <summary>Cuts to the usual view, to a character, or to a place, whose view the offsets change.</summary>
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
            var place = Locator.GetReplacedTypeData(point);
            ActMoveCameraCommon(null, 0, place.Position + offset, Angles.ToRotation(Angles.From(place.Rotate) + angles),
                EasingPattern.SineInOut, waits: false);
        }
    }

    Transform? LookTarget(TargetTransformType type, string name, string position) =>
        type is STAGE or PREFAB or CAMERA ? TargetTransform(type, name) : position == "" ? null : TargetTransform(POS, position);
}
