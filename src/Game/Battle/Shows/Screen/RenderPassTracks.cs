namespace Nerith.SkillSystem;

/// <summary>A component to which tracks are bound that change the screen effects of all cameras.</summary>
public abstract class RenderComponent : Component
{
    public RendererFeatures ForwardRendererData => RendererFeatures.Instance;
}

public sealed class ChromaticAberrationRenderComponent : RenderComponent;

public sealed class GlitchNoiseRenderComponent : RenderComponent;

public sealed class RadialBlurRenderComponent : RenderComponent;

public sealed class ChromaticAberrationTrack : ScreenTrack<ChromaticAberrationClip, ChromaticAberrationRenderComponent>
{
    protected override void Attach(ChromaticAberrationRenderComponent target)
    {
        var pass = target.ForwardRendererData.ChromaticAberration;
        Keep(() => (pass.ChromaticAberrationActive, pass.Size), before => (pass.ChromaticAberrationActive, pass.Size) = before);
    }

    protected override void Apply(ChromaticAberrationRenderComponent target, ChromaticAberrationClip clip, float strength)
    {
        var pass = target.ForwardRendererData.ChromaticAberration;
        pass.ChromaticAberrationActive = true;
        pass.Size = clip.Size * strength;
    }
}

public sealed class ChromaticAberrationClip : ScreenClip
{
    [Authored] public float Size { get; set; } = 0.025f;
}

public sealed class GlitchNoiseTrack : ScreenTrack<GlitchNoiseClip, GlitchNoiseRenderComponent>
{
    protected override void Attach(GlitchNoiseRenderComponent target)
    {
        var pass = target.ForwardRendererData.GlitchNoise;
        Keep(() => (pass.GlitchNoiseActive, pass.FrameRate, pass.Frequency),
            before => (pass.GlitchNoiseActive, pass.FrameRate, pass.Frequency) = before);
    }

    protected override void Apply(GlitchNoiseRenderComponent target, GlitchNoiseClip clip, float strength)
    {
        var pass = target.ForwardRendererData.GlitchNoise;
        pass.GlitchNoiseActive = true;
        pass.FrameRate = clip.FrameRate * strength;
        pass.Frequency = clip.Frequency * strength;
    }
}

public sealed class GlitchNoiseClip : ScreenClip
{
    [Authored] public float FrameRate { get; set; } = 15;
    [Authored] public float Frequency { get; set; } = 0.1f;
}

public sealed class RadialBlurTrack : ScreenTrack<RadialBlurClip, RadialBlurRenderComponent>
{
    /// <summary>
    /// The resolution of the blurred stage along each side, as a share of the full one, on machines without a graphics card.
    /// </summary>
    const float StreakedResolution = 0.7f;

    Camera? stage;

    protected override void Attach(RadialBlurRenderComponent target)
    {
        stage = Camera.Main;
        // Full resolution is restored, and not the present one, which a cut-in may have lowered.
        Keep(static () => 1f, whole => stage.Alive()?.Resolution = whole);
        var pass = target.ForwardRendererData.RadialBlur;
        Keep(() => (pass.RadialBlurActive, pass.Strength, pass.CenterX, pass.CenterY),
            before => (pass.RadialBlurActive, pass.Strength, pass.CenterX, pass.CenterY) = before);
    }

    protected override void Apply(RadialBlurRenderComponent target, RadialBlurClip clip, float strength)
    {
        var pass = target.ForwardRendererData.RadialBlur;
        if (RenderQuality.PrefersSpeed)
            stage.Alive()?.Resolution = StreakedResolution;
        pass.RadialBlurActive = true;
        pass.Strength = clip.Blur * strength;
        pass.CenterX = clip.CenterX;
        pass.CenterY = clip.CenterY;
    }
}

public sealed class RadialBlurClip : ScreenClip
{
    [Authored] public float Blur { get; set; } = 0.2f;
    [Authored] public float CenterX { get; set; } = 0.5f;
    [Authored] public float CenterY { get; set; } = 0.5f;
}
