using System.Globalization;

namespace Nerith.Engine;

/// <summary>
/// A text without its tags. Known tags are "color" with a name or a number such as #129AA2, "size" with a number or a
/// percentage, "b", and "ruby" with a reading. Anything that is not a complete pair of these stays part of the text.
/// </summary>
sealed class TaggedText
{
    record struct Tag(int Start, int End, string Name, string Value, int Partner);

    readonly List<(int Start, Mark Mark)> spans = [(0, Mark.None)];

    TaggedText(string text) => Text = text;

    /// <summary>The text without tags.</summary>
    public string Text { get; private set; }

    /// <summary>Where marks begin; each lasts until the next.</summary>
    public IReadOnlyList<(int Start, Mark Mark)> Spans => spans;

    public static TaggedText Plain(string text) => new(text);

    public static TaggedText Parse(string text)
    {
        var result = new TaggedText(text);
        if (text.Contains('<') && FindPairs(text) is { Count: > 0 } tags)
            result.TakeOut(text, tags);
        return result;
    }

    static List<Tag> FindPairs(string text)
    {
        var tags = new List<Tag>();
        for (var start = text.IndexOf('<'); start >= 0; start = text.IndexOf('<', start + 1))
        {
            var end = text.IndexOf('>', start);
            if (end < 0)
                break;
            var content = text[(start + 1)..end];
            if (content.Contains('<'))
                continue;
            var parts = content.Split('=', 2);
            var name = parts[0].Trim().ToLowerInvariant();
            var value = parts.Length > 1 ? parts[1].Trim().Trim('"', '\'') : "";
            if (name.StartsWith('/'))
            {
                var opening = tags.FindLastIndex(tag => tag.Name == name[1..] && tag.Partner < 0);
                if (opening < 0)
                    continue;
                tags[opening] = tags[opening] with { Partner = tags.Count };
                tags.Add(new Tag(start, end + 1, name, "", opening));
            }
            else if (Apply(Mark.None, name, value) is not null)
                tags.Add(new Tag(start, end + 1, name, value, -1));
        }
        tags.RemoveAll(static tag => tag.Partner < 0);
        return tags;
    }

    void TakeOut(string text, List<Tag> tags)
    {
        var shown = new System.Text.StringBuilder(text.Length);
        var open = new List<Tag>();
        var position = 0;
        foreach (var tag in tags)
        {
            shown.Append(text, position, tag.Start - position);
            position = tag.End;
            if (tag.Name.StartsWith('/'))
                open.RemoveAt(open.FindLastIndex(other => other.Name == tag.Name[1..]));
            else
                open.Add(tag);
            var mark = open.Aggregate(Mark.None, static (mark, tag) => Apply(mark, tag.Name, tag.Value)!);
            if (spans[^1].Start == shown.Length)
                spans.RemoveAt(spans.Count - 1);
            spans.Add((shown.Length, mark));
        }
        Text = shown.Append(text, position, text.Length - position).ToString();
    }

    /// <summary>The mark with the effect of a tag added; null for an unknown tag.</summary>
    static Mark? Apply(Mark mark, string name, string value) => name switch
    {
        "b" => mark with { IsBold = true },
        "ruby" when value.Length > 0 => mark with { Reading = value },
        "color" when Color.TryParse(value, out var color) => mark with { Color = color },
        "size" when value.EndsWith('%') && TryNumber(value[..^1], out var percent) => mark with { Scale = percent / 100 },
        "size" when TryNumber(value, out var size) => mark with { Size = size },
        _ => null
    };

    static bool TryNumber(string text, out float number) =>
        float.TryParse(text, NumberStyles.Float, CultureInfo.InvariantCulture, out number) && number is > 0 and < 1000;
}

/// <summary>How characters between two tags differ from the rest of their text.</summary>
/// <param name="Size">The size in place of the text's own.</param>
/// <param name="Scale">A share of the size.</param>
/// <param name="Reading">The reading in small characters above the text.</param>
sealed record Mark(Color? Color = null, float? Size = null, float Scale = 1, bool IsBold = false, string? Reading = null)
{
    public static readonly Mark None = new();
}
