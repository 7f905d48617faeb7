namespace Nerith.Home;

/// <summary>What hides a cut of the camera: for a moment the colours part and the picture tears.</summary>
[AuthoredRecord]
public sealed class CutEffect
{
    [Authored] public float ChromaSize { get; set; } = 0.05f;
    [Authored] public float GlitchFrameRate { get; set; } = 15;
    [Authored] public float GlitchFrequency { get; set; } = 0.5f;

    /// <summary>The settings of the render passes before the effect; null while it is off.</summary>
    (float Size, float FrameRate, float Frequency)? original;

    public static void ActivateBlur(bool isActive) => RendererFeatures.Instance.RadialBlur.RadialBlurActive = isActive;

    public void ActivateTransitionEffect(bool isOn)
    {
        var chroma = RendererFeatures.Instance.ChromaticAberration;
        var glitch = RendererFeatures.Instance.GlitchNoise;
        var found = original ?? (chroma.Size, glitch.FrameRate, glitch.Frequency);
        original = isOn ? found : null;
        chroma.Size = isOn ? ChromaSize : found.Size;
        glitch.FrameRate = isOn ? GlitchFrameRate : found.FrameRate;
        glitch.Frequency = isOn ? GlitchFrequency : found.Frequency;
        chroma.ChromaticAberrationActive = isOn && ChromaSize > 0;
        glitch.GlitchNoiseActive = isOn && GlitchFrequency > 0;
        Camera.Main?.Node.Get<StageResolutionCamera>()?.ActivateVanticGlitch(glitch.GlitchNoiseActive);
    }
}
