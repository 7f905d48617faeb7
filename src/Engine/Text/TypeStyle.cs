namespace Nerith.Engine;

/// <summary>How a kind of text looks: the theme names one for each use.</summary>
/// <param name="Family">"sans" or "serif".</param>
/// <param name="Size">In units of the interface.</param>
/// <param name="Line">From one line to the next, as a share of the size.</param>
/// <param name="Tracking">Room added after each character, as a share of the size.</param>
/// <param name="Drop">From the middle of a line to its baseline, as a share of the size.</param>
/// <param name="Skew">How far the characters lean to the right for each unit of their height.</param>
public sealed record TypeStyle(string Family, int Weight, float Size, float Line, float Tracking = 0, float Skew = 0, float Drop = 0.37f)
{
    /// <summary>The colour where a text has none of its own; none takes that of what it stands on.</summary>
    internal Color? Ink { get; init; }

    /// <summary>Colours that run from the top to the bottom of the characters.</summary>
    internal Brush? Fill { get; init; }

    /// <summary>A line around the characters.</summary>
    internal Edge? Contour { get; init; }

    internal Shadow Shadow { get; init; }
}
