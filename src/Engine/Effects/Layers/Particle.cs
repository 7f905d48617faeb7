namespace Nerith.Engine;

/// <summary>
/// One particle at one moment. Nothing of it is kept from frame to frame: all follows from its number and its age, so
/// that any frame of an effect can be shown at once and always looks the same.
/// </summary>
/// <param name="Share">How much of its life has passed, from 0 to 1.</param>
readonly record struct Particle(int Number, uint Seed, float Age, float Life, float Share)
{
    /// <summary>From 0 to 1, always the same for this particle and trait.</summary>
    public float Luck(Trait trait)
    {
        var bits = Seed * 0x9E3779B9 + (uint)Number * 0x85EBCA6B + (uint)trait * 0xC2B2AE35;
        bits = (bits ^ bits >> 16) * 0x7FEB352D;
        bits = (bits ^ bits >> 15) * 0x846CA68B;
        return ((bits ^ bits >> 16) >> 8) / (float)(1 << 24);
    }

    public float Pick(Spread spread, Trait trait) => spread.From == spread.To ? spread.From : spread.At(Luck(trait));

    /// <summary>The same particle some seconds before, but not before its birth.</summary>
    public Particle Earlier(float seconds) => this with { Age = MathF.Max(0, Age - seconds), Share = MathF.Max(0, Share - seconds / Life) };
}

/// <summary>What a particle leaves to luck. Each is picked apart from the others, so that changing one never changes another.</summary>
enum Trait { Life, Bearing, Elevation, Radius, Speed, Push, Size, Angle, Spin, Tilt, Tint, Sway, BoxX, BoxY, BoxZ }
