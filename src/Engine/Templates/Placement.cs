using System.Globalization;

namespace Nerith.Engine;

/// <summary>
/// Where an interface element stands in its parent, in few words: <c>at="top right" offset="-24 -20" size="300 60"</c>.
/// A size of "*" is the parent's own, "*-48" that less 48, "50%" half of it; <c>fill</c> leaves margins on each side.
/// </summary>
struct Placement()
{
    static readonly Dictionary<string, (float? X, float? Y)> words = new()
    {
        ["left"] = (0, null), ["center"] = (0.5f, null), ["right"] = (1, null),
        ["bottom"] = (null, 0), ["middle"] = (null, 0.5f), ["top"] = (null, 1)
    };

    Vector2 at = new(0.5f, 0.5f);
    Vector2? pivot;
    Vector2 offset;
    Vector2 share;
    Vector2 size = new(100, 100);

    public static readonly string[] Names = ["at", "offset", "size", "fill", "pivot"];

    /// <summary>
    /// Reads one of the attributes in <see cref="Names"/>. Throws a <see cref="FormatException"/> for a text that makes
    /// no sense.
    /// </summary>
    public void Read(string name, string text)
    {
        switch (name)
        {
            case "at":
                at = Point(text);
                break;
            case "pivot":
                pivot = Point(text);
                break;
            case "offset":
                offset = AuthoredText.Read<Vector2>(text);
                break;
            case "size":
                var lengths = text.Split(' ', StringSplitOptions.RemoveEmptyEntries);
                if (lengths.Length is not (1 or 2))
                    throw AuthoredText.Wrong(text, "a width and a height");
                (share.X, size.X) = Length(lengths[0]);
                (share.Y, size.Y) = Length(lengths[^1]);
                break;
            case "fill":
                Fill(text);
                break;
        }
    }

    public readonly void Apply(Quadnode quad)
    {
        quad.AnchorMin = at * (Vector2.One - share);
        quad.AnchorMax = quad.AnchorMin + share;
        quad.Pivot = pivot ?? at;
        quad.SizeDelta = size;
        quad.AnchoredPosition = offset;
    }

    void Fill(string text)
    {
        var (left, top, right, bottom) = Insets.TryParse(text, null, out var margins)
            ? margins
            : throw AuthoredText.Wrong(text, "one margin, two (sides, top and bottom) or four (left, top, right, bottom)");
        at = new(0.5f, 0.5f);
        pivot = null;
        share = Vector2.One;
        size = new(-left - right, -top - bottom);
        offset = new((left - right) / 2, (bottom - top) / 2);
    }

    /// <summary>
    /// A word for each direction, or the shares of width and height; one word leaves the other in the middle.
    /// </summary>
    static Vector2 Point(string text)
    {
        if (text.Length > 0 && (char.IsDigit(text[0]) || text[0] is '-' or '.'))
            return AuthoredText.Read<Vector2>(text);
        var point = new Vector2(0.5f, 0.5f);
        foreach (var word in text.Split(' ', StringSplitOptions.RemoveEmptyEntries))
        {
            if (!words.TryGetValue(word, out var side))
                throw new FormatException(
                    $"\"{word}\" is not a place{Faults.DidYouMean(word, words.Keys)}: write one or two of {string.Join(", ", words.Keys)}");
            point = new(side.X ?? point.X, side.Y ?? point.Y);
        }
        return point;
    }

    /// <summary>
    /// "300" is a length, "*" the parent's, "50%" a share of it; the last two may be followed by "+20" or "-20".
    /// </summary>
    static (float Share, float Length) Length(string text)
    {
        var end = text.IndexOfAny(['*', '%']);
        float Number(string part) => float.TryParse(part, NumberStyles.Float, CultureInfo.InvariantCulture, out var number)
            ? number : throw AuthoredText.Wrong(text, "a length such as 300, *, *-48 or 50%");
        if (end < 0)
            return (0, Number(text));
        var share = text[end] == '*' && end == 0 ? 1 : Number(text[..end]) / 100;
        return (share, end + 1 < text.Length ? Number(text[(end + 1)..]) : 0);
    }
}
