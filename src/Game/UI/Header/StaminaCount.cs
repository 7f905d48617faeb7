namespace Nerith.UI;

/// <summary>
/// The stamina at one moment, and the seconds until the next point, between two points, and until it is full.
/// </summary>
public readonly record struct StaminaCount(int Stamina, int Max, int ToNext, int Interval, int ToFull)
{
    public bool IsStaminaFull => Stamina >= Max;

    /// <summary>The stamina after some seconds. Points above the maximum are kept.</summary>
    public StaminaCount After(int seconds)
    {
        if (ToNext <= 0)
            return this;
        if (seconds < ToNext)
            return this with { ToNext = ToNext - seconds, ToFull = Math.Max(ToFull - seconds, 0) };
        var (points, begun) = Math.DivRem(seconds - ToNext, Math.Max(Interval, 1));
        var missing = Max - Stamina - 1 - points;
        return missing > 0
            ? this with { Stamina = Max - missing, ToNext = Interval - begun, ToFull = Interval * missing - begun }
            : this with { Stamina = Math.Max(Stamina, Max), ToNext = 0, ToFull = 0 };
    }
}
