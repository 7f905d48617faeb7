namespace Nerith.Engine;

public abstract partial class Emitter
{
    /// <summary>The name of a picture in the effect's pack. A flipbook runs through once in a particle's life.</summary>
    [Authored] public string Picture { get; set; } = null!;

    [Authored] public LifeRamp Size { get; set; } = 1;

    /// <summary>The largest share by which a particle's size and push may be smaller.</summary>
    [Authored] public float Vary { get; set; }

    [Authored] public LifeRamp Color { get; set; } = 1;

    /// <summary>Colours of which each particle picks one that is multiplied with its own.</summary>
    [Authored] public Color[] Tints { get; set; } = [];

    /// <summary>The colour of the picture's hot areas.</summary>
    [Authored] public LifeRamp Core { get; set; } = 1;

    [Authored] public LifeRamp Alpha { get; set; } = 1;

    /// <summary>
    /// How particles are combined with what lies behind them: at 0 they cover it, at 1 they only add light. In the
    /// interface they always cover.
    /// </summary>
    [Authored] public float Light { get; set; }

    /// <summary>The share of the picture that has burnt away. In the interface it fades instead.</summary>
    [Authored] public LifeRamp Burn { get; set; } = 0;

    /// <summary>
    /// The distance by which particles count as nearer to the camera, so that the figure around which they fly does not
    /// hide them.
    /// </summary>
    [Authored] public float Front { get; set; }

    /// <summary>
    /// The distance in metres over which particles fade towards a surface, instead of being cut off where they meet it.
    /// </summary>
    [Authored] public float Soft { get; set; }

    /// <summary>
    /// Whether particles fade where they would cover a <see cref="ClearView"/> or come right before the camera, as drifting
    /// lights should.
    /// </summary>
    [Authored] public bool Yields { get; set; }

    private protected float SizeOf(in Particle particle) => Size.At(particle.Share) * Varied(particle, Trait.Size) * Scale;

    private protected EffectInk InkOf(in Particle particle)
    {
        var share = particle.Share;
        var color = Color.ColorAt(share);
        if (Tints.Length > 0)
            color *= Tints[(int)(particle.Luck(Trait.Tint) * Tints.Length)].ToVector();
        return new EffectInk(color with { W = color.W * Alpha.At(share) }, Core.ColorAt(share), Light, Burn.At(share),
            Front, Soft);
    }

    private protected EffectInk InkOf(in Particle particle, Vector3 position, float radius, EffectMesh mesh)
    {
        var ink = InkOf(particle);
        return Yields && mesh.Sight is { } sight
            ? ink with { Color = ink.Color with { W = ink.Color.W * sight.ShareOf(position, radius) } }
            : ink;
    }

    private protected static PictureCell FrameOf(in Particle particle, ReadOnlySpan<PictureCell> frames) =>
        frames[(int)(particle.Share * frames.Length)];

    float Varied(in Particle particle, Trait trait) => 1 - Vary * particle.Luck(trait);
}
