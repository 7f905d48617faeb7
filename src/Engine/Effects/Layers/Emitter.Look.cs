namespace Nerith.Engine;

public abstract partial class Emitter
{
    /// <summary>A name in the effect's pack of pictures. A flipbook runs through once in a particle's life.</summary>
    [Authored] public string Picture { get; set; } = null!;

    [Authored] public LifeRamp Size { get; set; } = 1;

    /// <summary>The share of size and push that a particle may lack.</summary>
    [Authored] public float Vary { get; set; }

    [Authored] public LifeRamp Color { get; set; } = 1;

    /// <summary>Colours of which each particle picks one to multiply its own.</summary>
    [Authored] public Color[] Tints { get; set; } = [];

    /// <summary>The colour of the picture's hot places.</summary>
    [Authored] public LifeRamp Core { get; set; } = 1;

    [Authored] public LifeRamp Alpha { get; set; } = 1;

    /// <summary>With 0 particles cover what lies behind them, with 1 they only add light. In the interface they always cover.</summary>
    [Authored] public float Light { get; set; }

    /// <summary>How much of the picture is eaten away. In the interface it fades instead.</summary>
    [Authored] public LifeRamp Burn { get; set; } = 0;

    /// <summary>By so many units it counts as nearer to the camera, so that the figure it is about does not hide it.</summary>
    [Authored] public float Front { get; set; }

    /// <summary>Over so many metres it fades towards a surface behind it, in place of being cut where it meets that.</summary>
    [Authored] public float Soft { get; set; }

    private protected float SizeOf(in Particle particle) => Size.At(particle.Share) * Varied(particle, Trait.Size) * Scale;

    private protected EffectInk InkOf(in Particle particle)
    {
        var share = particle.Share;
        var color = Color.ColorAt(share);
        if (Tints.Length > 0)
            color *= Tints[(int)(particle.Luck(Trait.Tint) * Tints.Length)].ToVector();
        return new EffectInk(color with { W = color.W * Alpha.At(share) }, Core.ColorAt(share), Light, Burn.At(share), Front, Soft);
    }

    private protected static PictureCell FrameOf(in Particle particle, ReadOnlySpan<PictureCell> frames) =>
        frames[(int)(particle.Share * frames.Length)];

    float Varied(in Particle particle, Trait trait) => 1 - Vary * particle.Luck(trait);
}
