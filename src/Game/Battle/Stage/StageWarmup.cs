namespace Nerith.Battle;

/// <summary>Draws once behind the loading screen what would otherwise be drawn for the first time in the middle of a show.</summary>
static class StageWarmup
{
    /// <summary>The arena, with what shows do to its picture. The game's thread would only wait for the bodies meanwhile.</summary>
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
