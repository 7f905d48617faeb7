namespace Nerith.SkillSystem;

/// <summary>A component to which tracks are bound that change the screen effects of all cameras.</summary>
public abstract class RenderComponent : Component
{
    public RendererFeatures ForwardRendererData => RendererFeatures.Instance;
}

/// <summary>Gives a timeline hold of the colour fringes over the picture.</summary>
public sealed class ChromaticAberrationRenderComponent : RenderComponent;

/// <summary>Gives a timeline hold of the disturbed picture.</summary>
public sealed class GlitchNoiseRenderComponent : RenderComponent;

/// <summary>Gives a timeline hold of the blur from a point outwards.</summary>
public sealed class RadialBlurRenderComponent : RenderComponent;

/// <summary>Draws coloured fringes over the picture.</summary>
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

/// <summary>How wide the fringes are, as a share of the picture.</summary>
public sealed class ChromaticAberrationClip : ScreenClip
{
    [Authored] public float Size { get; set; } = 0.025f;
}

/// <summary>Disturbs the picture like bad reception.</summary>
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

/// <summary>How often and how finely the picture is disturbed.</summary>
public sealed class GlitchNoiseClip : ScreenClip
{
    [Authored] public float FrameRate { get; set; } = 15;
    [Authored] public float Frequency { get; set; } = 0.1f;
}

/// <summary>Blurs the picture outwards from a point.</summary>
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

/// <summary>How strong the blur is, and from where it spreads.</summary>
public sealed class RadialBlurClip : ScreenClip
{
    [Authored] public float Blur { get; set; } = 0.2f;
    [Authored] public float CenterX { get; set; } = 0.5f;
    [Authored] public float CenterY { get; set; } = 0.5f;
}
