namespace Qel.Graphics.PostEffect.ShaderPackage;

/// <summary>Streaks the picture away from a point, as if the eye rushed towards it.</summary>
public sealed class RadiationBlur : PackageBase
{
    static readonly ShaderName parameter = "_CenterUVAndIntensity";

    /// <summary>From 0 at the lower left to 1.</summary>
    [Authored] public Vector2 CenterUV { get; set; }

    [Authored] public float Intensity { get; set; }

    protected override void SetShaderProperty(CommandList commands) =>
        commands.Set(parameter, new Vector3(CenterUV, Intensity));
}
