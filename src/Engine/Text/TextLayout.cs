namespace Nerith.Engine;

/// <summary>The lines of a text in a given room.</summary>
sealed class TextLayout
{
    /// <summary>A line of the glyphs from Start up to, not including, End.</summary>
    /// <param name="Top">The distance from the top of the first line.</param>
    /// <param name="Size">The size of its largest characters.</param>
    public record struct Line(int Start, int End, float Width, float Top, float Height, float Size, bool HasDots = false);

    readonly List<Line> lines = [];

    TextLayout(ShapedText text, float size) => (Text, Size) = (text, size);

    public ShapedText Text { get; }

    /// <summary>The size of characters that have none of their own.</summary>
    public float Size { get; }

    public IReadOnlyList<Line> Lines => lines;

    public float Width { get; private set; }

    public float Height => lines[^1].Top + lines[^1].Height;

    /// <summary>Lays out a text without any limit to its height.</summary>
    /// <param name="width">The length of lines; infinite breaks them at line feeds only.</param>
    public static TextLayout Make(ShapedText text, float size, float width)
    {
        var layout = new TextLayout(text, size);
        layout.Break(width);
        return layout;
    }

    /// <summary>Lays out a text for an area, and applies the overflow rule if it is too large.</summary>
    public static TextLayout Make(ShapedText text, float size, Vector2 room, bool wraps, Overflow overflow, float leastSize)
    {
        var layout = Make(text, size, wraps ? room.X : float.PositiveInfinity);
        if (overflow == Overflow.Spill || layout.Fits(room))
            return layout;
        if (overflow == Overflow.Shrink)
        {
            // Steps of half a unit are too small to be seen.
            var small = (int)(leastSize * 2);
            var large = (int)(size * 2);
            while (small < large)
            {
                var middle = (small + large + 1) / 2;
                if (Make(text, middle / 2f, wraps ? room.X : float.PositiveInfinity).Fits(room))
                    small = middle;
                else
                    large = middle - 1;
            }
            layout = Make(text, small / 2f, wraps ? room.X : float.PositiveInfinity);
            if (layout.Fits(room))
                return layout;
        }
        layout.Cut(room, withDots: overflow != Overflow.Cut);
        return layout;
    }

    /// <summary>The distance from a glyph to the next.</summary>
    public float Advance(int glyph) => Text.Glyphs[glyph] is { Id: 0, Advance: 0 }
        ? 0
        : (Text.Glyphs[glyph].Advance + Text.Style.Tracking) * SizeOf(glyph);

    public float SizeOf(int glyph) => (Text.Marks[glyph].Size ?? Size) * Text.Marks[glyph].Scale;

    /// <summary>The size of the "…" at the end of a line, which is that of what stands before it.</summary>
    public float SizeOfDots(Line line) => line.End > line.Start ? SizeOf(line.End - 1) : Size;

    /// <summary>The index of a line's first character in the text.</summary>
    public int StartOf(Line line) => IndexOf(line.Start);

    /// <summary>The index after a line's last character in the text.</summary>
    public int EndOf(Line line) => IndexOf(line.End);

    int IndexOf(int glyph) => glyph < Text.Glyphs.Length ? Text.Glyphs[glyph].Character : Text.Text.Length;

    bool Fits(Vector2 room)
    {
        // The last line needs room for its characters only, not for the gap below them.
        var last = lines[^1];
        return Width <= room.X + 0.5f && (lines.Count == 1 || last.Top + (last.Height + last.Size) / 2 <= room.Y + 0.5f);
    }

    void Break(float width)
    {
        var glyphs = Text.Glyphs;
        var start = 0;
        var breakable = 0;
        var pen = 0f;
        var atBreak = 0f;
        for (var i = 0; i < glyphs.Length; i++)
        {
            var character = glyphs[i].Character;
            if (Text.Text[character] == '\n')
            {
                AddLine(start, i);
                start = i + 1;
                breakable = i + 1;
                pen = 0;
                continue;
            }
            if (i > start && character != glyphs[i - 1].Character && LineBreaks.IsAllowed(Text.Text, character)
                && !(Text.Marks[i].Reading is not null && ReferenceEquals(Text.Marks[i], Text.Marks[i - 1])))
            {
                breakable = i;
                atBreak = pen;
            }
            var advance = Advance(i);
            if (pen + advance - Text.Style.Tracking * Size > width + 0.01f && i > start
                && !char.IsWhiteSpace(Text.Text[character]))
            {
                // A word longer than a whole line is broken anywhere.
                if (breakable <= start)
                {
                    breakable = i;
                    atBreak = pen;
                }
                AddLine(start, breakable);
                start = breakable;
                pen -= atBreak;
            }
            pen += advance;
        }
        AddLine(start, glyphs.Length);
    }

    void AddLine(int start, int end)
    {
        var largest = start == end ? Size : 0;
        for (var i = start; i < end; i++)
            largest = MathF.Max(largest, SizeOf(i));
        var width = Measure(start, end);
        Width = MathF.Max(Width, width);
        lines.Add(new Line(start, end, width, lines.Count == 0 ? 0 : Height, largest * Text.Style.Line, largest));
    }

    /// <summary>The width of glyphs without the spaces after them.</summary>
    float Measure(int start, int end)
    {
        while (end > start && char.IsWhiteSpace(Text.Text[Text.Glyphs[end - 1].Character]))
            end--;
        var width = 0f;
        for (var i = start; i < end; i++)
            width += Advance(i);
        return end > start ? width - Text.Style.Tracking * SizeOf(end - 1) : width;
    }

    /// <summary>Removes what has no room below or on the right. "…" can show that something is missing.</summary>
    void Cut(Vector2 room, bool withDots)
    {
        var count = lines.Count;
        while (lines.Count > 1 && lines[^1].Top + (lines[^1].Height + lines[^1].Size) / 2 > room.Y + 0.5f)
            lines.RemoveAt(lines.Count - 1);
        Width = 0;
        for (var i = 0; i < lines.Count; i++)
        {
            var line = lines[i];
            if (line.Width > room.X + 0.5f || withDots && i == lines.Count - 1 && count > lines.Count)
            {
                var sign = withDots ? Text.Ellipsis(line.End - 1).Advance * SizeOfDots(line) : 0;
                while (line.End > line.Start && Measure(line.Start, line.End) + sign > room.X)
                    line.End--;
                line = line with { Width = Measure(line.Start, line.End) + sign, HasDots = withDots };
                lines[i] = line;
            }
            Width = MathF.Max(Width, line.Width);
        }
    }
}

/// <summary>What happens to a text that is larger than its element.</summary>
public enum Overflow
{
    /// <summary>The text is cut where the element ends, and "…" shows that.</summary>
    Ellipsis,
    /// <summary>The text is cut where the element ends.</summary>
    Cut,
    /// <summary>The text goes on beyond the element.</summary>
    Spill,
    /// <summary>The text gets smaller until it fits.</summary>
    Shrink
}
