namespace Qel.Graphics.PostEffect.ShaderPackage;

/// <summary>Keeps only what is brighter than a border.</summary>
public sealed class GetLuminance : PackageBase
{
    static readonly ShaderName border = "_Border";

    [Authored] public float LuminanceBorder { get; set; }

    protected override void SetShaderProperty(CommandList commands) => commands.Set(border, LuminanceBorder);
}
