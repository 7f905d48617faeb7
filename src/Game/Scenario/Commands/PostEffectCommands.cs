using Nerith.Ebbet;
using static Nerith.ADV.Utility;

namespace Nerith.ADV;

/// <summary>
/// Commands for the effects that are applied to the finished picture. Their settings also apply to later stages.
/// </summary>
static class PostEffectCommands
{
    /// <summary>
    /// Changes the camera's lens. Empty values stay as they are. It only has an effect while DOF_ACTIVE is on.
    /// </summary>
    [Command("DOF")]
    static void Lens(ADVCmds host, ScenarioRow row)
    {
        host.PostProcess.ChangeDepthOfField(VolumeOf(row), Given(0), Given(1), Given(2),
            EasingPattern.SineInOut, ConvertFrameToSec(row.Int(3)));

        float? Given(int index) => row.Param(index) == "" ? null : row.Float(index);
    }

    /// <summary>Keeps a point above a target in focus. The kind ALL ends that.</summary>
    [Command("DOF_TRACE")]
    static void Trace(ADVCmds host, ScenarioRow row) => host.CameraSettings.SetTrace(VolumeOf(row),
        host.TargetTransform(StringToEnum(row.Param(0), ADVCmds.TargetTransformType.ALL), row.Param(1)), row.Float(2, 1));

    /// <summary>
    /// Switches the blur of what is out of focus. "affordable" switches it on if the player's quality level includes it, and "figures" too,
    /// with a lens that follows whoever is in the picture.
    /// </summary>
    [Command("DOF_ACTIVE")]
    static void SwitchLens(ADVCmds host, ScenarioRow row)
    {
        host.FigureFocus.IsOn = row.Param(0) == "figures";
        if (!host.FigureFocus.IsOn)
            host.PostProcess.SetActive(VolumeOf(row), PostProcessClass.DepthOfField, row.Param(0) == "affordable"
                ? StageResolutionCamera.AffordsDepthOfField(GameQualitySettings.Instance.GetQualityLevel())
                : IsTrue(row.Param(0)));
    }

    /// <summary>Switches the glow around bright things.</summary>
    [Command("BLOOM_ACTIVE")]
    static void SwitchBloom(ADVCmds host, ScenarioRow row) => Switch(host, row, PostProcessClass.Bloom);

    /// <summary>Switches the correction of colours.</summary>
    [Command("COLORGRADING_ACTIVE")]
    static void SwitchTone(ADVCmds host, ScenarioRow row) => Switch(host, row, PostProcessClass.ColorGrading);

    /// <summary>Switches the coloured fringes towards the edges.</summary>
    [Command("CHROMATIC_ACTIVE")]
    static void SwitchFringes(ADVCmds host, ScenarioRow row) => Switch(host, row, PostProcessClass.ChromaticAberration);

    /// <summary>Switches one effect, or without a name the four that also have commands of their own.</summary>
    [Command("POSTEFFECT_ACTIVE")]
    static void SwitchAny(ADVCmds host, ScenarioRow row) => Switch(host, row, row.Param(1) == ""
        ? [PostProcessClass.DepthOfField, PostProcessClass.Bloom, PostProcessClass.ColorGrading, PostProcessClass.ChromaticAberration]
        : [StringToEnum(row.Param(1), PostProcessClass.DepthOfField)]);

    /// <summary>Tints the picture within the frames in "anim". Saturation and contrast go from -100 to 100.</summary>
    [Command("COLORGRADING_TONE")]
    static void Tone(ADVCmds host, ScenarioRow row) => host.ActColorGradingTone(VolumeOf(row),
        ParseNomalizeColor(row.Param(0), Color.Black), row.Float(1), row.Float(2), row.Float(3), Parse(row.Anim, 0));

    /// <summary>Has no visible effect, because pictures always have the same range of brightness.</summary>
    [Command("HDR")]
    static void Hdr(ADVCmds host, ScenarioRow row) => host.ActHDRActive(!IsFalse(row.Param(0)));

    static void Switch(ADVCmds host, ScenarioRow row, params PostProcessClass[] effects)
    {
        foreach (var effect in effects)
            host.PostProcess.SetActive(VolumeOf(row), effect, IsTrue(row.Param(0)));
    }

    static PostProcessVolumeType VolumeOf(ScenarioRow row) => StringToEnum(row.Name, PostProcessVolumeType.Stage);
}
