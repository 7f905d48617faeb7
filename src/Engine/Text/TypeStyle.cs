namespace Nerith.Engine;

/// <summary>The font, colours and measures of a text. The theme names one for each use.</summary>
/// <param name="Family">"sans", "serif" or "hand".</param>
/// <param name="Size">In units of the interface.</param>
/// <param name="Line">The distance from one line to the next, as a share of the size.</param>
/// <param name="Tracking">The space added after each character, as a share of the size.</param>
/// <param name="Drop">The distance from the middle of a line to its baseline, as a share of the size.</param>
/// <param name="Skew">How far the characters lean to the right for each unit of their height.</param>
public sealed record TypeStyle(string Family, int Weight, float Size, float Line, float Tracking = 0, float Skew = 0,
    float Drop = 0.37f)
{
    /// <summary>The colour of texts that have none of their own; null takes that of what they stand on.</summary>
    internal Color? Ink { get; init; }

    /// <summary>The brush that fills the characters, from their top to their bottom.</summary>
    internal Brush? Fill { get; init; }

    /// <summary>The outline of the characters.</summary>
    internal Edge? Contour { get; init; }

    internal Shadow Shadow { get; init; }
}
