namespace Nerith.Engine;

/// <summary>
/// One layer of an effect: when its particles are born, how they move and how they look. Derived classes decide their
/// shape. content/Effects/README.md explains the fields by example.
/// </summary>
[AuthoredRecord]
public abstract partial class Emitter : IChecked
{
    /// <summary>The part of the effect that can be shown or hidden, to which the layer belongs.</summary>
    [Authored] public int Part { get; set; }

    /// <summary>Seconds from the effect's beginning, or from its trigger, to the first birth.</summary>
    [Authored] public float Start { get; set; }

    /// <summary>The number of particles, born all at once or evenly within <see cref="Over"/> seconds.</summary>
    [Authored] public int Count { get; set; } = 1;

    [Authored] public float Over { get; set; }

    /// <summary>Births a second, without end; replaces <see cref="Count"/>.</summary>
    [Authored] public float Rate { get; set; }

    /// <summary>Whether an endless stream looks from the start as if it had always run.</summary>
    [Authored] public bool Warm { get; set; }

    [Authored] public Spread Life { get; set; } = 1;

    /// <summary>
    /// The share of their life at which particles stop ageing until the layer is ended; 0 lets them age.
    /// </summary>
    [Authored] public float Hold { get; set; }

    /// <summary>The trigger that starts the layer; 0 starts it with the effect.</summary>
    [Authored] public int On { get; set; }

    /// <summary>The trigger that ends births and lets held particles age again; 0 is none.</summary>
    [Authored] public int Until { get; set; }

    internal bool IsEndless => Rate > 0 || Hold > 0;

    /// <summary>
    /// The time at which the last particle is gone, in seconds after the layer's trigger, if the layer is ended at the
    /// given time.
    /// </summary>
    internal double EndsAt(double ended)
    {
        if (Rate > 0)
            return ended + Life.Most;
        if (Hold > 0)
            return Math.Max(ended + Life.Most * (1 - Hold), Start + Over + Life.Most);
        return Math.Min(ended, Start + Over) + Life.Most;
    }

    /// <summary>Lists the particles that live at a given time, the oldest first.</summary>
    internal void Gather(double time, double ended, uint seed, List<Particle> living)
    {
        time -= Start;
        ended -= Start;
        var gap = Count > 1 ? (double)Over / (Count - 1) : 0;
        var first = 0;
        var last = Count - 1;
        if (Rate > 0)
        {
            gap = 1.0 / Rate;
            first = (int)Math.Floor((time - Life.Most) * Rate);
            last = (int)Math.Floor(time * Rate);
        }
        for (var number = Warm ? first : Math.Max(first, 0); number <= last; number++)
        {
            var born = number * gap;
            if (born > time || born > ended)
                break;
            var particle = new Particle(number, seed, (float)(time - born), 0, 0);
            var life = particle.Pick(Life, Trait.Life);
            var share = particle.Age / life;
            if (Hold > 0)
                share = MathF.Min(share, Hold + (float)Math.Max(0, time - ended) / life);
            if (share < 1)
                living.Add(particle with { Life = life, Share = share });
        }
    }

    /// <summary>Adds the triangles of the living particles.</summary>
    internal abstract void Build(Span<Particle> living, ReadOnlySpan<PictureCell> frames, EffectMesh mesh);

    void IChecked.Check()
    {
        if (Part is < 0 or >= ParticleEffect.Parts)
            throw new FormatException($"part {Part} is not between 0 and {ParticleEffect.Parts - 1}");
        if (On is < 0 or > ParticleEffect.Triggers || Until is < 0 or > ParticleEffect.Triggers)
            throw new FormatException($"triggers are numbered from 1 to {ParticleEffect.Triggers}");
        if (Life.From <= 0 || Life.To <= 0)
            throw new FormatException("life must be longer than 0");
        if (Hold > 0 && Rate > 0)
            throw new FormatException("particles that hold would pile up without end; give a count in place of the rate");
    }
}
