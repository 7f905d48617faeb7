/*
 * Holds two channels of equal length, which Add mixes into, Scale changes in place and Cut copies
 * from.
 */
namespace Nerith.World.Sounds;

/// <summary>A stretch of sound for two ears.</summary>
sealed class Stereo(int length)
{
    /// <summary>Samples a second of everything that is made here.</summary>
    public const int Rate = 48000;

    public readonly float[] Left = new float[length];
    public readonly float[] Right = new float[length];

    public int Length => Left.Length;

    public static Stereo OfSeconds(double seconds) => new((int)Math.Ceiling(seconds * Rate));

    public static int At(double seconds) => (int)Math.Round(seconds * Rate);

    public void Add(Stereo other, float gain = 1, int at = 0)
    {
        // Clips at both ends: with at = -100 the loop starts at the other's sample 100, and what
        // would run past this sound's end is dropped.
        var length = Math.Min(other.Length, Length - at);
        for (var i = Math.Max(0, -at); i < length; i++)
        {
            Left[at + i] += other.Left[i] * gain;
            Right[at + i] += other.Right[i] * gain;
        }
    }

    public void Scale(float gain)
    {
        for (var i = 0; i < Length; i++)
        {
            Left[i] *= gain;
            Right[i] *= gain;
        }
    }

    public Stereo Cut(int from, int to)
    {
        // Add does the clipping, so whatever lies outside this sound stays silent in the copy.
        var part = new Stereo(to - from);
        part.Add(this, 1, -from);
        return part;
    }
}
