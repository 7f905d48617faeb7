using System.Globalization;

namespace Nerith.Engine;

/// <summary>
/// Reads the short texts by which the theme describes brushes, shadows and outlines. Throws a <see
/// cref="FormatException"/> for mistakes.
/// </summary>
sealed class ThemeWords(
    IReadOnlyDictionary<string, Color> colors,
    IReadOnlyDictionary<string, Brush> fills,
    IReadOnlyDictionary<string, Shadow> shadows)
{
    /// <summary>
    /// Reads a brush: "vale", "#129AA2 40%", "night 80%", "#FFFFFF #E9F0F6" from top to bottom, "90deg gold goldLight
    /// @30% gold". A percentage is the opacity of what stands before it; one after "@" is the place of the colour
    /// before it.
    /// </summary>
    public Brush? Brush(string text) => Brush(Split(text));

    /// <summary>Reads a line: a brush and a width.</summary>
    public Edge? Edge(string text)
    {
        if (text == "none")
            return null;
        var words = Split(text);
        return Brush(words.AsSpan()[..^1]) is { } brush ? new Edge(brush, Number(words[^1])) : null;
    }

    /// <summary>Reads a shadow: its name, or its offset, blur and opacity, with a colour if that is not ink.</summary>
    public Shadow Shadow(string text)
    {
        if (text == "none")
            return default;
        if (shadows.TryGetValue(text, out var known))
            return known;
        var words = Split(text);
        if (words.Length is not (3 or 4))
            throw new FormatException($"\"{text}\" is not a shadow such as \"lift1\" or \"2 6 14%\""
                + Faults.DidYouMean(text, shadows.Keys));
        return new Shadow(Number(words[0]), Number(words[1]),
            Color(words.Length > 3 ? words[3] : "ink").WithAlpha(Number(words[2])));
    }

    /// <summary>Reads an outline: its kind and the radius of its corners, or all four.</summary>
    public Outline Outline(string text)
    {
        var words = Split(text);
        if (!Enum.TryParse<OutlineKind>(words[0], true, out var kind) || words.Length is not (1 or 2 or 5))
            throw new FormatException(
                $"\"{text}\" is not a form such as \"round 12\"{Faults.DidYouMean(words[0], Enum.GetNames<OutlineKind>())}");
        return new Outline(kind, words.Length switch
        {
            1 => Vector4.Zero,
            2 => new Vector4(Number(words[1])),
            _ => new Vector4(Number(words[1]), Number(words[2]), Number(words[3]), Number(words[4]))
        });
    }

    /// <summary>
    /// Reads the planes of a gem: "tips" for a long facet or "gem" for a whole one, then the colours of the upper left,
    /// the top and the lower right plane.
    /// </summary>
    public Planes? Planes(string text)
    {
        if (text == "none")
            return null;
        var words = Split(text);
        if (words[0] is not ("tips" or "gem")
            || Brush(words.AsSpan()[1..]) is not { Stops: [var left, var top, var right] })
            throw new FormatException($"\"{text}\" is not \"tips\" or \"gem\" with three colours");
        return new Planes(words[0] == "tips", left.Color, top.Color, right.Color);
    }

    public Color Color(string word)
    {
        if (word == "tint")
            return Engine.Brush.Tint;
        if (word.StartsWith('#') && Engine.Color.TryParse(word, out var number))
            return number;
        return colors.TryGetValue(word, out var color)
            ? color
            : throw new FormatException($"\"{word}\" is not a colour{Faults.DidYouMean(word, colors.Keys)}");
    }

    /// <summary>Reads a number, or a percentage as a share.</summary>
    public static float Number(string word)
    {
        if (!float.TryParse(word.TrimEnd('%'), CultureInfo.InvariantCulture, out var number))
            throw new FormatException($"\"{word}\" is not a number");
        return word.EndsWith('%') ? number / 100 : number;
    }

    static string[] Split(string text) => text.Split(' ', StringSplitOptions.RemoveEmptyEntries);

    Brush? Brush(ReadOnlySpan<string> words)
    {
        if (words is ["none"])
            return null;
        var angle = 180f;
        var stops = new List<(Color Color, float? Place)>();
        var last = 0;
        foreach (var word in words)
            if (word.EndsWith("deg"))
                angle = Number(word[..^3]);
            else if (word.StartsWith('@') && stops.Count > 0)
                stops[^1] = (stops[^1].Color, Number(word[1..]));
            else if (word.EndsWith('%'))
                for (var i = last; i < stops.Count; i++)
                    stops[i] = (stops[i].Color with { A = stops[i].Color.A * Number(word) }, stops[i].Place);
            else
            {
                last = stops.Count;
                if (fills.TryGetValue(word, out var fill))
                    stops.AddRange(fill.Stops.Select(static stop => (stop.Color, (float?)stop.Position)));
                else
                    stops.Add((Color(word), null));
            }
        if (stops.Count == 0)
            throw new FormatException("a colour is missing");
        var gaps = MathF.Max(stops.Count - 1, 1);
        return new Brush([.. stops.Select((stop, i) => new Stop(stop.Color, stop.Place ?? i / gaps))], angle);
    }
}
