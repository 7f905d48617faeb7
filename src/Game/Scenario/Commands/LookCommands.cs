using System.Globalization;
using Nerith.Ebbet;
using static Nerith.ADV.ADVCmds;
using static Nerith.ADV.Utility;

namespace Nerith.ADV;

/// <summary>
/// Commands for a character's face and for where she looks. A "turn" is 上, 下, 右, 左, 中央 or three angles.
/// </summary>
static class LookCommands
{
    /// <summary>Makes a character blush (1), independently of her expression, or ends that (0).</summary>
    [Command("SET_FACE")]
    static void SetFace(ADVCmds host, ScenarioRow row) =>
        host.CharacterModel.FaceChange(row.Cid, (FaceType)int.Parse(row.Param(0), CultureInfo.InvariantCulture));

    /// <summary>Switches a character's automatic blinking.</summary>
    [Command("SET_BLINK")]
    static void SetBlink(ADVCmds host, ScenarioRow row) => host.CharacterModel.SetBlink(row.Cid, IsTrue(row.Param(0)));

    /// <summary>
    /// Tints a character's eyes. The more opaque the colour, the stronger the tint; "clear" removes it.
    /// </summary>
    [Command("SET_EYE_COL")]
    static void SetEyeColor(ADVCmds host, ScenarioRow row) => host.CharacterModel.EyeColor(
        row.Cid, row.Int(0), ParseNomalizeColor(row.Param(1), Color.White), ConvertFrameToSec(row.Int(2)), Curve(row));

    /// <summary>Holds a character's eyes in a direction, until 中央 releases them.</summary>
    [Command("SET_EYELINE")]
    static void SetEyeLine(ADVCmds host, ScenarioRow row) =>
        host.CharacterModel.EyeLine(row.Cid, row.Param(0), Curve(row), ConvertFrameToSec(row.Int(1)));

    /// <summary>Turns a character's neck. The three angles are: to her left, roll, up.</summary>
    [Command("SET_NECK")]
    static void SetNeck(ADVCmds host, ScenarioRow row) => host.ActNeck(row.Cid, row.Param(0), row.Int(1), Curve(row));

    /// <summary>Turns a character's head. The three angles are: roll, to her left, up.</summary>
    [Command("SET_HEAD")]
    static void SetHead(ADVCmds host, ScenarioRow row) => host.ActHead(row.Cid, row.Param(0), row.Int(1), Curve(row));

    /// <summary>Turns a character's upper body. The three angles are: to her left, roll, up.</summary>
    [Command("SET_SPINE")]
    static void SetSpine(ADVCmds host, ScenarioRow row) => host.ActSpine(row.Cid, row.Param(0), row.Int(1), Curve(row));

    /// <summary>
    /// Turns a character's head, neck and upper body together. Her eyes lead, towards the character or camera in that
    /// direction.
    /// </summary>
    [Command("SET_BONES")]
    static void SetBones(ADVCmds host, ScenarioRow row) =>
        host.ActBones(row.Cid, row.Param(0), row.Param(1), row.Param(2), row.Int(3), EasingPattern.SineInOut);

    /// <summary>
    /// Turns a character, or without a name the camera, towards a target. With POS, the target is the position.
    /// </summary>
    [Command("LOOK_AT")]
    static void LookAt(ADVCmds host, ScenarioRow row)
    {
        var type = StringToEnum(row.Param(0), TargetTransformType.POS);
        if (row.Cid == "")
            host.ActCameraLookAtTarget(type, row.Param(1), row.Position, row.Int(2), Curve(row));
        else
            host.ActCharaLookAtTarget(row.Cid, type, row.Param(1), row.Position, row.Int(2), Curve(row));
    }

    /// <summary>
    /// Cuts to the view of a place plus offsets; or with "F", "F+1" … to the character who was named last.
    /// </summary>
    [Command("SET_FOCUS")]
    static void SetFocus(ADVCmds host, ScenarioRow row) =>
        host.ActFocus(host.ScenarioExecutor.CurrentCid, row.Position, row.Int(3),
        ParseVector(row.Param(0)), ParseVector(row.Param(1)), ParseVector(row.Param(2), 0, 0));

    /// <summary>
    /// Keeps a character's hair and clothes above a plane, which is attached to a target or to the character.
    /// </summary>
    [Command("ADD_TESSEL_COLLIDER_PLANE")]
    static void AddPlane(ADVCmds host, ScenarioRow row) => AddCollider(host, row, radius: null);

    /// <summary>
    /// Keeps a character's hair and clothes outside a ball, which is attached to a target or to the character.
    /// </summary>
    [Command("ADD_TESSEL_COLLIDER_SPHERE")]
    static void AddSphere(ADVCmds host, ScenarioRow row) => AddCollider(host, row, row.Float(3, 1));

    /// <summary>Has no effect. Old scripts may contain it.</summary>
    [Command("CONSTRAINT")]
    static void Constraint(ADVCmds host, ScenarioRow row) { }

    static void AddCollider(ADVCmds host, ScenarioRow row, float? radius) => host.ActAddTesselCollider(row.Cid,
        host.FindTargetTransform(StringToEnum(row.Param(0), TargetTransformType.ALL), row.Target, row.Param(1)),
        row.Position, row.Param(2), radius);

    static EasingPattern Curve(ScenarioRow row) => StringToEnum(row.Param(3), EasingPattern.SineInOut);
}
