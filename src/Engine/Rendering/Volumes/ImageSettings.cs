namespace Nerith.Engine;

/// <summary>The settings of each image effect, combined from all volumes.</summary>
sealed class ImageSettings
{
    readonly (VolumeEffect Blended, VolumeEffect Plain)[] all;

    public ImageSettings() => all =
    [
        (Bloom, new Bloom()), (DepthOfField, new DepthOfField()), (Colors, new ColorAdjustments()),
        (Curves, new ColorCurves()),
        (Tones, new LiftGammaGain()), (Mapping, new ToneMapping()), (Aberration, new ChromaticAberration()),
        (Vignette, new Vignette()), (Blocks, new BlockGlitch()), (Lines, new LineGlitch()),
        (Figures, new FigureColors())
    ];

    public Bloom Bloom { get; } = new();
    public DepthOfField DepthOfField { get; } = new();
    public ColorAdjustments Colors { get; } = new();
    public FigureColors Figures { get; } = new();
    public ColorCurves Curves { get; } = new();
    public LiftGammaGain Tones { get; } = new();
    public ToneMapping Mapping { get; } = new();
    public ChromaticAberration Aberration { get; } = new();
    public Vignette Vignette { get; } = new();
    public BlockGlitch Blocks { get; } = new();
    public LineGlitch Lines { get; } = new();

    public void Reset()
    {
        foreach (var (blended, plain) in all)
        {
            blended.IsOn = false;
            for (var i = 0; i < plain.Settings.Count; i++)
                blended.Settings[i].Copy(plain.Settings[i]);
        }
    }

    public void Blend(VolumeEffect effect, float weight)
    {
        foreach (var (blended, _) in all)
            if (blended.GetType() == effect.GetType())
            {
                blended.IsOn = true;
                for (var i = 0; i < effect.Settings.Count; i++)
                    if (effect.Settings[i].IsSet)
                        blended.Settings[i].Blend(effect.Settings[i], weight);
            }
    }
}
