namespace Nerith.General;

/// <summary>
/// The effects that can be applied to the picture of every camera. All are off at first and cost nothing then.
/// </summary>
public sealed class RendererFeatures
{
    static readonly PerGame<RendererFeatures> instance = new(static () => new());

    RendererFeatures() => RenderFeature.All.AddRange([Blur, RadialBlur, ChromaticAberration, GlitchNoise]);

    public static RendererFeatures Instance => instance.Value;

    public BlurRendererFeature Blur { get; } = new();
    public CustomRenderPassFeature RadialBlur { get; } = new();
    public CustomRenderPassFeature_ChromaticAberration ChromaticAberration { get; } = new();
    public CustomRenderPassFeature_GlitchNoise GlitchNoise { get; } = new();
}
