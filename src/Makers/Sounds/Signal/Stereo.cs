namespace Nerith.Makers.Sounds;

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

    public float[][] Channels => [Left, Right];

    /// <param name="side">From -1, left, to 1: the other ear hears less of it.</param>
    public void Add(Stereo other, float gain = 1, int at = 0, float side = 0)
    {
        Add(Left, other.Left, gain * MathF.Min(1, 1 - side), at);
        Add(Right, other.Right, gain * MathF.Min(1, 1 + side), at);
    }

    /// <summary>Adds a single source, equally strong on whatever side it stands.</summary>
    public void Add(ReadOnlySpan<float> source, float gain, int at, float side)
    {
        Add(Left, source, gain * MathF.Sqrt(0.5f - side / 2), at);
        Add(Right, source, gain * MathF.Sqrt(0.5f + side / 2), at);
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
        var part = new Stereo(to - from);
        part.Add(this, 1, -from);
        return part;
    }

    static void Add(float[] into, ReadOnlySpan<float> source, float gain, int at)
    {
        if (at < into.Length && -at < source.Length)
            into.AsSpan(Math.Max(0, at)).Add(source[Math.Max(0, -at)..], gain);
    }
}
