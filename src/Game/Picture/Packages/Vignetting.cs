namespace Qel.Graphics.PostEffect.ShaderPackage;

/// <summary>
/// Colours the rim of the picture: as the edge of a lens does (mechanical), and as its slanting light does (natural).
/// </summary>
public sealed class Vignetting : PackageBase
{
    public enum Blending { Multi, Add }

    static readonly ShaderName mechanical = "_MechanicalParameter", natural = "_NaturalParameter";
    static readonly ShaderName targetColor = "_TargetColor", blendType = "_BlendType";

    /// <summary>Where the edge lies: 0 in the middle, 1 in the corners.</summary>
    [Authored] public float MechanicalRadius { get; set; }

    [Authored] public float MechanicalSmoothness { get; set; }

    /// <summary>Each kind's scale is its strength, from 0 to 1.</summary>
    [Authored] public float MechanicalScale { get; set; }

    [Authored] public float NaturalFactor { get; set; }
    [Authored] public float NaturalPower { get; set; }
    [Authored] public float NaturalScale { get; set; }
    [Authored] public Color TargetColor { get; set; }
    [Authored] public Blending BlendType { get; set; }

    protected override void SetShaderProperty(CommandList commands)
    {
        commands.Set(mechanical, new Vector3(MechanicalRadius, MechanicalSmoothness, MechanicalScale));
        commands.Set(natural, new Vector3(NaturalFactor, NaturalPower, NaturalScale));
        commands.Set(targetColor, TargetColor);
        commands.Set(blendType, (int)BlendType);
    }
}
