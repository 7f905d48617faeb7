namespace Nerith.Engine;

/// <summary>Where content stands in an area that is larger than it.</summary>
public enum Alignment
{
    UpperLeft, UpperCenter, UpperRight,
    MiddleLeft, MiddleCenter, MiddleRight,
    LowerLeft, LowerCenter, LowerRight
}

public static class Alignments
{
    /// <summary>The share of the free room that lies to the left and above: 0, a half or 1.</summary>
    public static Vector2 Share(this Alignment alignment) => new((int)alignment % 3 / 2f, (int)alignment / 3 / 2f);
}
