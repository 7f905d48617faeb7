namespace Nerith.Makers.Sounds;

/// <summary>A note for an instrument.</summary>
/// <param name="Start">In seconds.</param>
/// <param name="Length">How long the player holds it, in seconds.</param>
/// <param name="Pitch">In semitones; 60 is the middle C.</param>
/// <param name="Force">From 0 to 1.</param>
readonly record struct Note(double Start, double Length, int Pitch, float Force)
{
    public double End => Start + Length;

    /// <summary>How strongly it sounds; even the softest note is heard.</summary>
    public float Level => 0.3f + 0.7f * Force * Force;

    public static float Frequency(double pitch) => (float)(440 * Math.Pow(2, (pitch - 69) / 12));
}
