namespace Nerith.Engine;

/// <summary>The clocks of the game. Within a frame they stand still.</summary>
public static class Time
{
    const float StepSeconds = 1 / 15f;

    /// <summary>Game seconds since the last frame, slowed or hastened by <see cref="Scale"/>.</summary>
    public static float Delta { get; private set; }

    /// <summary>Seconds since the last frame, whatever the scale.</summary>
    public static float UnscaledDelta { get; private set; }

    /// <summary>Game seconds since the start.</summary>
    public static double Now { get; private set; }

    public static double UnscaledNow { get; private set; }

    /// <summary>How fast game time runs; 0 holds it.</summary>
    public static float Scale { get; set; } = 1;

    /// <summary>
    /// Stops game time for some unscaled seconds from the next frame on. <see cref="Scale"/> stays as it is.
    /// </summary>
    public static void Freeze(float seconds) => frozen = MathF.Max(frozen, seconds);

    /// <summary>
    /// Slows game time to a share of its speed for some unscaled seconds. <see cref="Scale"/> stays as it is.
    /// </summary>
    public static void Slow(float share, float seconds)
    {
        slowShare = share;
        slowed = seconds;
    }

    public static int Frame { get; private set; }

    /// <summary>Frames a second that the program aims at; 0 means as many as possible.</summary>
    public static int TargetRate { get; set; } = 30;

    /// <summary>
    /// Seconds since the start on a clock that goes on within a frame, while the game is stopped and while the machine
    /// sleeps.
    /// </summary>
    public static double Real => Clock.GetElapsedTime(start).TotalSeconds;

    /// <summary>The machine's clock; tests put their own here.</summary>
    public static TimeProvider Clock
    {
        get;
        set
        {
            field = value;
            start = value.GetTimestamp();
        }
    } = MachineClock.Instance;

    /// <summary>
    /// Whether endless decorations move in this frame on a machine on which every new picture is slow to draw. True 15
    /// times a second, for all of them at once.
    /// </summary>
    internal static bool IsStep { get; private set; }

    static float frozen, slowed, slowShare, sinceStep;
    static long start = MachineClock.Instance.GetTimestamp();

    internal static void Advance(float seconds)
    {
        Frame++;
        UnscaledDelta = seconds;
        UnscaledNow += seconds;
        // A frame is frozen or slowed as a whole: if that ends within its first half, it no longer counts.
        var isFrozen = frozen > seconds / 2;
        var isSlowed = slowed > seconds / 2;
        Delta = isFrozen ? 0 : seconds * Scale;
        if (isSlowed)
            Delta *= slowShare;
        frozen = MathF.Max(frozen - seconds, 0);
        slowed = MathF.Max(slowed - seconds, 0);
        Now += Delta;
        sinceStep += seconds;
        // Rounded to the nearest frame, so that the steps stay even.
        IsStep = sinceStep + seconds / 2 >= StepSeconds;
        if (IsStep)
            sinceStep = 0;
    }

    internal static void Reset()
    {
        Delta = 0;
        UnscaledDelta = 0;
        Now = 0;
        UnscaledNow = 0;
        Scale = 1;
        TargetRate = 30;
        frozen = 0;
        slowed = 0;
        sinceStep = 0;
        Clock = MachineClock.Instance;
    }
}
