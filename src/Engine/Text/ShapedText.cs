using System.Globalization;
using System.Runtime.InteropServices;
using System.Text;

namespace Nerith.Engine;

/// <summary>
/// A text as glyphs of the system's fonts, not yet broken into lines. It can be laid out again and again at little
/// cost.
/// </summary>
sealed class ShapedText
{
    /// <summary>
    /// Small characters (ruby) that tell how the glyphs from First up to, not including, End are read. They stand above
    /// them.
    /// </summary>
    public sealed record Reading(int First, int End, List<Glyph> Glyphs, float Width);

    public const float ReadingScale = 0.5f;

    readonly List<Glyph> glyphs = [];
    readonly List<Mark> marks = [];
    readonly List<Reading> readings = [];
    readonly TaggedText markup;

    public ShapedText(TaggedText markup, TypeStyle style)
    {
        (this.markup, Style) = (markup, style);
        for (var i = 0; i < markup.Spans.Count; i++)
        {
            var (start, mark) = markup.Spans[i];
            var end = i + 1 < markup.Spans.Count ? markup.Spans[i + 1].Start : Text.Length;
            var first = glyphs.Count;
            var face = Typeface.Find(style.Family, mark.IsBold ? Math.Max(700, style.Weight) : style.Weight);
            Shape(Text, start, end, face, glyphs);
            while (marks.Count < glyphs.Count)
                marks.Add(mark);
            if (mark.Reading is { } reading && glyphs.Count > first)
                AddReading(reading, first);
        }
    }

    public string Text => markup.Text;

    public TypeStyle Style { get; }

    public ReadOnlySpan<Glyph> Glyphs => CollectionsMarshal.AsSpan(glyphs);

    /// <summary>The effect of the tags on each glyph.</summary>
    public ReadOnlySpan<Mark> Marks => CollectionsMarshal.AsSpan(marks);

    public IReadOnlyList<Reading> Readings => readings;

    /// <summary>The glyph "…" for text that has no room, in the font of another glyph.</summary>
    public Glyph Ellipsis(int glyph)
    {
        var sign = new List<Glyph>();
        var mark = marks.Count > 0 ? marks[Math.Min(glyph, marks.Count - 1)] : Mark.None;
        Typeface.Find(Style.Family, mark.IsBold ? Math.Max(700, Style.Weight) : Style.Weight).Shape("…", 0, 1, sign);
        return sign[0];
    }

    static void Shape(string text, int start, int end, Typeface face, List<Glyph> glyphs)
    {
        while (start < end)
        {
            // A line feed is a glyph without a picture. Other characters are shaped together as long as they share a
            // font.
            var current = face;
            var next = start;
            while (next < end && text[next] != '\n')
            {
                if (!Rune.TryGetRuneAt(text, next, out var character))
                    character = Rune.ReplacementChar;
                var needed = IsCommon(character) ? face : face.For(character.Value);
                if (next == start)
                    current = needed;
                else if (needed != current && !BelongsToLast(character))
                    break;
                next += character == Rune.ReplacementChar ? 1 : character.Utf16SequenceLength;
            }
            if (next > start)
                current.Shape(text, start, next - start, glyphs);
            else
                glyphs.Add(new Glyph(face, 0, next++, 0, default));
            start = next;
        }
    }

    void AddReading(string text, int first)
    {
        var signs = new List<Glyph>();
        Shape(text, 0, text.Length, Typeface.Find(Style.Family, Style.Weight), signs);
        var width = signs.Sum(static sign => sign.Advance) * ReadingScale;
        var below = CollectionsMarshal.AsSpan(glyphs)[first..];
        var missing = width;
        foreach (var glyph in below)
            missing -= glyph.Advance;
        // If the reading is wider than the characters below it, they are spread out.
        if (missing > 0)
            foreach (ref var glyph in below)
            {
                glyph.Offset += new Vector2(missing / below.Length / 2, 0);
                glyph.Advance += missing / below.Length;
            }
        readings.Add(new Reading(first, glyphs.Count, signs, width));
    }

    /// <summary>Characters that every Japanese font has.</summary>
    static bool IsCommon(Rune character) => character.Value is < 0x80 or (>= 0x3000 and < 0x30FF);

    static bool BelongsToLast(Rune character) =>
        Rune.GetUnicodeCategory(character) is UnicodeCategory.NonSpacingMark or UnicodeCategory.EnclosingMark
            or UnicodeCategory.Format or UnicodeCategory.ModifierSymbol;
}
