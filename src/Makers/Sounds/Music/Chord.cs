using System.Text.RegularExpressions;

namespace Nerith.Makers.Sounds;

/// <summary>Tones that sound together, each a pitch from 0 (C) to 11 (B), the root first.</summary>
sealed partial record Chord(int[] Tones, int Bass)
{
    static readonly Dictionary<string, int[]> kinds = new()
    {
        [""] = [0, 4, 7], ["m"] = [0, 3, 7], ["7"] = [0, 4, 7, 10], ["m7"] = [0, 3, 7, 10], ["M7"] = [0, 4, 7, 11], ["mM7"] = [0, 3, 7, 11],
        ["6"] = [0, 4, 7, 9], ["m6"] = [0, 3, 7, 9], ["9"] = [0, 4, 7, 10, 2], ["m9"] = [0, 3, 7, 10, 2], ["M9"] = [0, 4, 7, 11, 2],
        ["add9"] = [0, 4, 7, 2], ["madd9"] = [0, 3, 7, 2], ["sus4"] = [0, 5, 7], ["sus2"] = [0, 2, 7], ["7sus4"] = [0, 5, 7, 10],
        ["5"] = [0, 7], ["dim"] = [0, 3, 6], ["dim7"] = [0, 3, 6, 9], ["m7b5"] = [0, 3, 6, 10], ["aug"] = [0, 4, 8]
    };

    [GeneratedRegex(@"^([b#]?)(VII|VI|V|IV|III|II|I|vii|vi|v|iv|iii|ii|i)([a-zM0-9]*?)(?:/([b#]?)([1-7]))?$")]
    private static partial Regex Pattern { get; }

    /// <summary>
    /// Reads a chord by the degree of its root: "IVM7", "ii7", "bVII", "V/7" with the seventh degree in the bass.
    /// Small numerals are minor chords.
    /// </summary>
    public static Chord Read(string text, Key key)
    {
        var match = Pattern.Match(text);
        var numeral = match.Groups[2].Value;
        var isMinor = numeral != numeral.ToUpperInvariant();
        var suffix = match.Groups[3].Value;
        var kind = isMinor && !suffix.StartsWith("dim") && suffix != "m7b5" ? "m" + suffix : suffix;
        if (!match.Success || !kinds.TryGetValue(kind, out var tones))
            throw new FormatException($"\"{text}\" is not a chord; write it like \"IVM7\", \"ii7\" or \"V/7\"");
        var degree = Array.IndexOf(["I", "II", "III", "IV", "V", "VI", "VII"], numeral.ToUpperInvariant());
        var root = Shift(match.Groups[1].Value) + key.Tonic + key.Steps[degree];
        var bass = match.Groups[5].Success
            ? Shift(match.Groups[4].Value) + key.Tonic + key.Steps[match.Groups[5].Value[0] - '1'] : root;
        return new Chord([.. tones.Select(tone => (root + tone + 12) % 12)], (bass + 12) % 12);
    }

    /// <summary>The chord's tones upwards from its bass, which is the first pitch from the given one on.</summary>
    public int[] Ladder(int lowest, int count)
    {
        var ladder = new List<int> { lowest + (Bass - lowest % 12 + 12) % 12 };
        for (var pitch = ladder[0] + 3; ladder.Count < count; pitch++)
            if (Tones.Contains(pitch % 12) && (pitch - ladder[^1] > 2 || pitch > ladder[0] + 14))
                ladder.Add(pitch);
        return [.. ladder];
    }

    /// <summary>
    /// Three or four tones around a middle pitch, so that every voice moves as little as it can from the last chord.
    /// </summary>
    public int[] Voice(int middle, int[]? last)
    {
        // Five tones are too thick: the fifth is missed least.
        var tones = Tones.Length > 4 ? [.. Tones.Where((_, i) => i != 2)] : Tones;
        var best = Array.Empty<int>();
        var least = double.MaxValue;
        for (var lowest = middle - 12; lowest <= middle + 2; lowest++)
        {
            if (!tones.Contains(lowest % 12))
                continue;
            int[] voicing = [.. tones.Select(tone => lowest + (tone - lowest % 12 + 12) % 12).Order()];
            var cost = Math.Abs(voicing.Average() - middle) * (last is null ? 1 : 0.35);
            if (last is not null)
                cost += voicing.Sum(pitch => last.Min(other => Math.Abs(pitch - other)));
            // Neighbouring semitones at the top rub.
            cost += voicing[^1] - voicing[^2] == 1 ? 3 : 0;
            if (cost < least)
            {
                best = voicing;
                least = cost;
            }
        }
        return best;
    }

    static int Shift(string accidental) => accidental switch { "#" => 1, "b" => -1, _ => 0 };
}
