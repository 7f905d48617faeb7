/*
 * Turns authored text into keys, each a share of the life with a value, and blends between two
 * neighbouring keys for a given share. Parse lets shares only rise from key to key, and the search
 * in ColorAt relies on that order. A plain number fills all four components of a vector, so
 * numbers and colours take the same path and At reads just X.
 */
using System.Diagnostics.CodeAnalysis;

namespace Nerith.Engine;

/// <summary>
/// A number or colour that changes over a particle's life: "0 1@.2 0 cubicOut". Values are spread evenly unless "@"
/// gives the share of the life at which one holds; an ease at the end bends the time.
/// </summary>
public sealed class LifeRamp : IParsable<LifeRamp>
{
    readonly (float Share, Vector4 Value)[] keys;
    readonly Ease ease;

    LifeRamp((float, Vector4)[] keys, Ease ease) => (this.keys, this.ease) = (keys, ease);

    public static implicit operator LifeRamp(float always) => new([(0, new Vector4(always))], Ease.Linear);

    public float At(float share) => ColorAt(share).X;

    public Vector4 ColorAt(float share)
    {
        if (keys.Length == 1)
            return keys[0].Value;
        share = ease.At(share);
        var next = 1;
        // Stops at the last key at the latest, so a share beyond it still uses the last pair. With
        // "0 1@.2 0" and a linear ease, share 0.6 lies halfway between 0.2 and 1 and gives 0.5.
        while (next < keys.Length - 1 && keys[next].Share < share)
            next++;
        var from = keys[next - 1];
        var to = keys[next];
        // Only an ease that overshoots may go beyond the last value.
        var between = Math.Clamp((share - from.Share) / (to.Share - from.Share), 0, to.Share < 1 ? 1 : 2);
        return Vector4.Lerp(from.Value, to.Value, between);
    }

    public static LifeRamp Parse(string text, IFormatProvider? provider = null)
    {
        var words = text.Split(' ', StringSplitOptions.RemoveEmptyEntries);
        var ease = Ease.Linear;
        // An ease is looked for only from three words on, so "red blue" stays two colours.
        if (words is [_, _, .., var last] && char.IsLetter(last[0]) && Enum.TryParse(last, ignoreCase: true, out ease))
            words = words[..^1];
        if (words.Length == 0)
            throw AuthoredText.Wrong(text, "one value or more");
        var keys = new (float Share, Vector4)[words.Length];
        for (var i = 0; i < keys.Length; i++)
        {
            var halves = words[i].Split('@', 2);
            // The even place follows from the word's index, whatever "@" says elsewhere: the third
            // of three gets 2 / 2 = 1. Max keeps a single word from dividing 0 by 0.
            keys[i] = (halves.Length > 1 ? Number(halves[1]) : i / MathF.Max(1, keys.Length - 1), Value(halves[0]));
            // Equal shares would make ColorAt divide by zero.
            if (i > 0 && keys[i].Share <= keys[i - 1].Share)
                throw new FormatException($"in \"{text}\", {words[i]} must come later than {words[i - 1]}; say when with @");
        }
        return new LifeRamp(keys, ease);
    }

    public static bool TryParse([NotNullWhen(true)] string? text, IFormatProvider? provider,
        [MaybeNullWhen(false)] out LifeRamp ramp)
    {
        try
        {
            ramp = Parse(text ?? "");
            return true;
        }
        catch (FormatException)
        {
            ramp = null;
            return false;
        }
    }

    static Vector4 Value(string word) =>
        word is [var first, ..] && (first == '#' || char.IsLetter(first))
            ? Color.Parse(word).ToVector()
            : new Vector4(Number(word));

    static float Number(string word) => AuthoredText.Read<float>(word);
}
