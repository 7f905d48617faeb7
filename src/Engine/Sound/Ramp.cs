namespace Nerith.Engine;

/// <summary>A value that changes evenly to another one, read at any time of the mixer's clock.</summary>
struct Ramp(float value)
{
    float from = value;
    long start;
    long length;

    public float End { get; private set; } = value;

    public readonly float At(long clock)
    {
        if (clock >= start + length)
            return End;
        return clock <= start ? from : from + (End - from) * ((float)(clock - start) / length);
    }

    public void To(float value, long clock, long frames)
    {
        from = At(clock);
        End = value;
        start = clock;
        length = frames;
    }
}
