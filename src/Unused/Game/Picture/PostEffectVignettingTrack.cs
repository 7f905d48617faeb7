/*
 * Lets a clip drive seven settings of a Vignetting pass: three mechanical ones, three natural ones
 * and the colour. Attach registers each with its own Mix, and the clip holds a start and an end
 * for each.
 */
using Qel.Graphics.PostEffect.ShaderPackage;

namespace Qel.Graphics.PostEffect;

public sealed class PostEffectVignettingTrack()
    : PostEffectTrack<PostEffectVignettingClip, Vignetting>("Vignetting", weighsEnd: true)
{
    /// <summary>
    /// A further setting needs both a pair of fields in the clip and a Mix here, whose getter and
    /// setter must name the same property of the pass.
    /// </summary>
    protected override void Attach(Vignetting pass)
    {
        Mix(() => pass.MechanicalRadius, v => pass.MechanicalRadius = v,
            c => (c.StartMechanicalRadius, c.EndMechanicalRadius));
        // The clip's fields end in a single s, unlike the property of the pass.
        Mix(() => pass.MechanicalSmoothness, v => pass.MechanicalSmoothness = v,
            c => (c.StartMechanicalSmoothnes, c.EndMechanicalSmoothnes));
        Mix(() => pass.MechanicalScale, v => pass.MechanicalScale = v,
            c => (c.StartMechanicalScale, c.EndMechanicalScale));
        Mix(() => pass.NaturalFactor, v => pass.NaturalFactor = v, c => (c.StartNaturalFactor, c.EndNaturalFactor));
        Mix(() => pass.NaturalPower, v => pass.NaturalPower = v, c => (c.StartNaturalPower, c.EndNaturalPower));
        Mix(() => pass.NaturalScale, v => pass.NaturalScale = v, c => (c.StartNaturalScale, c.EndNaturalScale));
        // The colour is mixed as one value, not channel by channel here.
        Mix(() => pass.TargetColor, v => pass.TargetColor = v, c => (c.StartTargetColor, c.EndTargetColor));
    }
}

public sealed class PostEffectVignettingClip : PostEffectClip
{
    [Authored] public float StartMechanicalRadius, EndMechanicalRadius;
    [Authored] public float StartMechanicalSmoothnes, EndMechanicalSmoothnes;
    [Authored] public float StartMechanicalScale, EndMechanicalScale;
    [Authored] public float StartNaturalFactor, EndNaturalFactor;
    [Authored] public float StartNaturalPower, EndNaturalPower;
    [Authored] public float StartNaturalScale, EndNaturalScale;
    [Authored] public Color StartTargetColor, EndTargetColor;
}
