namespace Nerith.Battle;

/// <summary>
/// Draws things once behind the loading screen, so that their first drawing causes no delay in the middle of a skill.
/// </summary>
static class StageWarmup
{
    /// <summary>Draws the arena with the screen effects of skills. Meanwhile the bodies are still loading.</summary>
    public static IEnumerator<Wait> Picture(StageResolutionCamera camera)
    {
        var features = RendererFeatures.Instance;
        var inversion = camera.Volume_effect?.Profile?.Get<ColorCurves>();
        try
        {
            Switch(true);
            Warmup.Request();
            yield return Wait.Frame;
        }
        finally
        {
            Switch(false);
        }

        void Switch(bool on)
        {
            features.RadialBlur.RadialBlurActive = features.ChromaticAberration.ChromaticAberrationActive = on;
            inversion?.IsOn = on;
        }
    }
}
