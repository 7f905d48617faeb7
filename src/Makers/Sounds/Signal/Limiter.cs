namespace Nerith.Makers.Sounds;

/// <summary>Turns the whole sound down a little before and after each peak that would be too high.</summary>
static class Limiter
{
    /// <param name="ceiling">Decibels of full scale that no sample exceeds.</param>
    public static void Apply(Stereo sound, float ceiling)
    {
        const int ahead = 240;
        const float recovery = 0.99985f;
        var top = Loudness.Gain(ceiling);
        var gains = new float[sound.Length];
        for (var i = 0; i < gains.Length; i++)
            gains[i] = top / float.MaxNative(top, float.MaxNative(MathF.Abs(sound.Left[i]), MathF.Abs(sound.Right[i])));
        // Recover slowly after a peak, and come down to it just as gently.
        for (var i = 1; i < gains.Length; i++)
            gains[i] = float.MinNative(gains[i], 1 - (1 - gains[i - 1]) * recovery);
        for (var i = gains.Length - 2; i >= 0; i--)
            gains[i] = float.MinNative(gains[i], gains[i + 1] + 1f / ahead);
        for (var i = 0; i < gains.Length; i++)
        {
            sound.Left[i] *= gains[i];
            sound.Right[i] *= gains[i];
        }
    }
}
