using Nerith.Ebbet;
using static Nerith.ADV.Utility;

namespace Nerith.ADV;

/// <summary>Commands that move, zoom and shake the camera.</summary>
static class CameraCommands
{
    /// <summary>
    /// Moves the camera to a view, starting from a given position or from where it is. 0 frames cut to the view.
    /// </summary>
    [Command("MOVE_CAMERA", Twin = true)]
    static void Move(ADVCmds host, ScenarioRow row)
    {
        var frames = row.Int(1);
        var easing = Smooth(row.Easing);
        if (!string.IsNullOrEmpty(row.FieldOfView))
            host.ActZoomCamera(Parse(row.FieldOfView, 60f), frames, easing);
        host.ActMoveCamera(row.Position, row.Param(0), frames, row.Param(2), row.Param(3), easing, row.Waits);
    }

    /// <summary>Changes the field of view.</summary>
    [Command("ZOOM_CAMERA")]
    static void Zoom(ADVCmds host, ScenarioRow row) =>
        host.ActZoomCamera(row.Float(0, 60), row.Int(1), Smooth(row.Param(2)));

    /// <summary>Makes the camera waver as if held by hand, until it is switched off.</summary>
    [Command("CAMERA_SHAKE")]
    static void Shake(ADVCmds host, ScenarioRow row) =>
        host.CameraSettings.CameraShake(IsTrue(row.Param(0)), row.Float(1, 1), row.Float(2, 1));

    /// <summary>Sets the camera's near clipping distance.</summary>
    [Command("CAMERA_NEAR")]
    static void Near(ADVCmds host, ScenarioRow row) =>
        host.CameraSettings.SetNear(row.Float(0, 0.3f), Smooth(row.Param(2)), ConvertFrameToSec(row.Int(1)));

    /// <summary>Sets the camera's far clipping distance.</summary>
    [Command("CAMERA_FAR")]
    static void Far(ADVCmds host, ScenarioRow row) =>
        host.CameraSettings.SetFar(row.Float(0, 1000), Smooth(row.Param(2)), ConvertFrameToSec(row.Int(1)));

    /// <summary>Changes the colour that is visible where there is neither a stage nor a background.</summary>
    [Command("BASE_COLOR")]
    static void BaseColor(ADVCmds host, ScenarioRow row) =>
        host.ActCameraBackgroundColor(ParseNomalizeColor(row.Param(0), Color.Black), row.Int(1), Smooth(row.Param(2)));

    /// <summary>Shakes everything, the flat background, or the talk window.</summary>
    [Command("QUAKE")]
    static void Quake(ADVCmds host, ScenarioRow row)
    {
        var targets = row.Param(0) switch
        {
            "ALL" => QuakeTargets.All,
            "BG" => QuakeTargets.Background,
            "POP" => QuakeTargets.Window,
            _ => QuakeTargets.None
        };
        if (targets != QuakeTargets.None)
            host.ActQuake((int)row.Float(1, 30), (int)row.Float(2, 50), targets);
    }

    /// <summary>
    /// Switches to another pattern of named places. A flat background also gets a light for the characters.
    /// </summary>
    [Command("SET_BUC")]
    static void Pattern(ADVCmds host, ScenarioRow row)
    {
        host.ActSetBuc(row.Param(0), row.Position);
        host.ActLight2D(row.Param(1) == "2D" || row.Param(0) is "BG2D" or "BRIEFING");
    }

    static EasingPattern Smooth(string? easing) => StringToEnum(easing, EasingPattern.SineInOut);
}
