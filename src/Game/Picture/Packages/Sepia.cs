namespace Qel.Graphics.PostEffect.ShaderPackage;

/// <summary>The browns of a memory, with a trace of the colours left or, as grey, without.</summary>
public sealed class Sepia : PackageBase
{
    static readonly ShaderName colorIntensity = "_ColorSepiaIntensity", color = "_ColorForSepia", isGray = "_isGrayFlag";
    static readonly ShaderName grayIntensity = "_GraySepiaIntensity", gray = "_GrayForSepia";
    static readonly ShaderName contrast = "_ColorContrast", fade = "_FadeValue";

    [Authored] public float ColorSepiaIntensity { get; set; } = 0.04f;

    /// <summary>Stains the picture as far as it is opaque.</summary>
    [Authored] public Color ColorForSepia { get; set; }

    [Authored] public bool IsGrayFlag { get; set; }
    [Authored] public float GraySepiaIntensity { get; set; } = 0.04f;
    [Authored] public Color GrayForSepia { get; set; }
    [Authored] public float ColorContrast { get; set; } = 0.8f;

    /// <summary>From the present, 0, to the memory, 1.</summary>
    [Authored] public float FadeValue { get; set; }

    protected override void SetShaderProperty(CommandList commands)
    {
        commands.Set(colorIntensity, ColorSepiaIntensity);
        commands.Set(color, ColorForSepia);
        commands.Set(isGray, IsGrayFlag ? 1 : 0);
        commands.Set(grayIntensity, GraySepiaIntensity);
        commands.Set(gray, GrayForSepia);
        commands.Set(contrast, ColorContrast);
        commands.Set(fade, FadeValue);
    }
}
