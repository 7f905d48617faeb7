namespace Nerith.Makers.Sounds;

/// <summary>
/// A pattern in which chords are played in every bar: numbers climb the chord from its bass, "*" is the whole
/// chord, "-" holds, "." rests, "&gt;" leads to the next bass.
/// </summary>
/// <param name="Four">For bars of two or four beats.</param>
/// <param name="Three">For bars of three or six beats.</param>
/// <param name="Rings">Whether its notes sound on until the chord changes.</param>
/// <param name="Level">Decibels against the melody.</param>
sealed record Accompaniment(string Four, string Three, bool Rings = false, float Level = -10, float Touch = 0.95f)
{
    public static readonly IReadOnlyDictionary<string, Accompaniment> All = new Dictionary<string, Accompaniment>
    {
        // Grounds
        ["hold"] = new("* - - -", "* - -", Level: -11),
        ["halves"] = new("* - * -", "* - -", Level: -10),
        // Broken chords
        ["broken"] = new("1 3 4 5 6 5 4 3", "1 3 4 5 4 3", Rings: true),
        ["rocking"] = new("1 4 3 4 5 4 3 4", "1 4 3 5 3 4", Rings: true),
        ["wave"] = new("1 2 3 4 5 6 7 8 9 8 7 6 5 4 3 2", "1 2 3 4 5 6 7 6 5 4 3 2", Rings: true, Level: -12),
        ["fall"] = new("9 7 6 5 4 3 2 1", "7 6 5 4 3 2", Rings: true, Level: -12),
        ["drops"] = new("8 . . 6 . . 9 . . 7 . . 5 . . .", "8 . . 6 . 9 . . 7 . . .", Rings: true, Level: -13),
        // Struck chords
        ["chords"] = new("* - * * * - * -", "* - * - * -", Level: -10),
        ["strum"] = new("* . * * . * * .", "* . * * * .", Rings: true, Level: -10),
        ["offbeat"] = new(". * . * . * . *", ". * . * . *", Touch: 0.5f, Level: -11),
        ["bossa"] = new("* . . * . . * . . . * . . * . .", "* . . * . . * . . * . .", Touch: 0.9f, Level: -10),
        ["waltz"] = new("1 * * *", "1 * *", Touch: 0.7f, Level: -10),
        ["stabs"] = new("* . . * . . * . . . . . * . * .", "* . . * . . * . . . * .", Touch: 0.7f, Level: -8),
        // Driving strings
        ["pulse"] = new("* * * * * * * *", "* * * * * *", Touch: 0.6f, Level: -11),
        ["gallop"] = new("1 . 1 1 4 . 1 1 5 . 1 1 4 . 1 1", "1 . 1 1 4 . 1 1 5 . 4 4", Touch: 0.8f, Level: -10),
        ["storm"] = new("4 3 1 3 4 3 1 3 5 4 3 4 5 4 3 4", "4 3 1 3 4 3 1 3 5 4 3 4", Touch: 0.8f, Level: -10),
        // Basses
        ["root"] = new("1 - - -", "1 - -", Level: -8),
        ["steps"] = new("1 - - . 1 - 3 -", "1 - - - 3 -", Level: -7),
        ["drive"] = new("1 1 1 1 1 1 1 >", "1 1 1 1 1 >", Touch: 0.85f, Level: -7),
        ["leap"] = new("1 . 4 . 1 1 4 >", "1 . 4 . 4 >", Touch: 0.8f, Level: -7),
        ["walk"] = new("1 2 3 >", "1 3 >", Level: -7),
        ["groove"] = new("1 . . 1 . . 4 . 1 . . 3 . . > .", "1 . . 1 . . 4 . 3 . > .", Touch: 0.9f, Level: -7)
    };
}
