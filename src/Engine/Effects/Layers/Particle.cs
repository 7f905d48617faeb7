namespace Nerith.Engine;

/// <summary>
/// A particle at one moment. Nothing is kept from frame to frame: everything follows from its number and its age, so
/// that any frame of an effect can be shown at once and always looks the same.
/// </summary>
/// <param name="Share">The share of the particle's life that has passed, from 0 to 1.</param>
readonly record struct Particle(int Number, uint Seed, float Age, float Life, float Share)
{
    /// <summary>A random number from 0 to 1, always the same for this particle and trait.</summary>
    public float Luck(Trait trait)
    {
        var bits = Seed * 0x9E3779B9 + (uint)Number * 0x85EBCA6B + (uint)trait * 0xC2B2AE35;
        bits = (bits ^ bits >> 16) * 0x7FEB352D;
        bits = (bits ^ bits >> 15) * 0x846CA68B;
        return ((bits ^ bits >> 16) >> 8) / (float)(1 << 24);
    }

    public float Pick(Spread spread, Trait trait) => spread.From == spread.To ? spread.From : spread.At(Luck(trait));

    /// <summary>The same particle some seconds before, but not before its birth.</summary>
    public Particle Earlier(float seconds) =>
        this with { Age = MathF.Max(0, Age - seconds), Share = MathF.Max(0, Share - seconds / Life) };
}

/// <summary>
/// The random properties of a particle. Each is picked independently, so that changing one never changes another.
/// </summary>
enum Trait { Life, Bearing, Elevation, Radius, Speed, Push, Size, Angle, Spin, Tilt, Tint, Sway, BoxX, BoxY, BoxZ }
