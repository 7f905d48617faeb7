namespace Nerith.General;

/// <summary>What can be done to the picture of every camera. All are off at first, and cost nothing while they are.</summary>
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
