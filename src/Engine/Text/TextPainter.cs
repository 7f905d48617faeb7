using System.Runtime.InteropServices;
using SkiaSharp;

namespace Nerith.Engine;

/// <summary>Draws laid out text, once for each of its looks: shadow, outline, and the signs themselves.</summary>
sealed class TextPainter(TextLayout layout, SKRect area, Alignment alignment)
{
    // From the baseline of characters to that of the signs above them.
    const float ReadingRise = 0.92f;

    readonly List<ushort> ids = [];
    readonly List<SKPoint> places = [];

    /// <summary>Characters from this place on stay hidden.</summary>
    public int Shown { get; init; } = int.MaxValue;

    /// <summary>Draws with a paint whose colour gives way to those of tags.</summary>
    public void Draw(SKCanvas canvas, SKPaint paint, bool takesColors = true)
    {
        var own = paint.ColorF;
        for (var i = 0; i < layout.Lines.Count; i++)
        {
            DrawLine(canvas, layout.Lines[i], paint, own, takesColors);
            paint.ColorF = own;
            DrawReadings(canvas, layout.Lines[i], paint);
        }
    }

    /// <summary>The upper edge of the first line.</summary>
    public float Top => area.Top + (area.Height - layout.Height) * alignment.Share().Y;

    /// <summary>Where a line begins on its baseline.</summary>
    public SKPoint Origin(TextLayout.Line line)
    {
        var share = alignment.Share();
        return new SKPoint(
            area.Left + (area.Width - line.Width) * share.X,
            Top + line.Top + line.Height / 2 + line.Size * layout.Text.Style.Drop);
    }

    void DrawLine(SKCanvas canvas, TextLayout.Line line, SKPaint paint, SKColorF own, bool takesColors)
    {
        var text = layout.Text;
        var pen = Origin(line);
        var start = line.Start;
        for (var i = line.Start; i <= line.End; i++)
        {
            var isEnd = i == line.End || text.Glyphs[i].Character >= Shown;
            if (isEnd || text.Glyphs[i].Face != text.Glyphs[start].Face || !ReferenceEquals(text.Marks[i], text.Marks[start]))
            {
                if (i > start)
                    Flush(canvas, text.Glyphs[start].Face, layout.SizeOf(start), Paint(text.Marks[start]));
                start = i;
            }
            if (isEnd)
                break;
            Add(text.Glyphs[i], pen, layout.SizeOf(i));
            pen.X += layout.Advance(i);
        }
        if (line.HasDots && start == line.End && Shown >= layout.EndOf(line))
        {
            var sign = text.Ellipsis(line.End - 1);
            Add(sign, pen, line.Size);
            Flush(canvas, sign.Face, line.Size, Paint(line.End > line.Start ? text.Marks[line.End - 1] : Mark.None));
        }

        SKPaint Paint(Mark mark)
        {
            paint.ColorF = takesColors && mark.Color is { } color ? (color with { A = color.A * own.Alpha }).ToSkiaF() : own;
            return paint;
        }
    }

    void DrawReadings(SKCanvas canvas, TextLayout.Line line, SKPaint paint)
    {
        foreach (var reading in layout.Text.Readings)
        {
            if (reading.First < line.Start || reading.First >= line.End || layout.Text.Glyphs[reading.First].Character >= Shown)
                continue;
            var size = layout.SizeOf(reading.First);
            var pen = Origin(line);
            for (var i = line.Start; i < reading.End; i++)
                pen.X += layout.Advance(i) * (i < reading.First ? 1 : 0.5f);
            pen += new SKPoint(-reading.Width * size / 2, -size * ReadingRise);
            size *= ShapedText.ReadingScale;
            foreach (var sign in reading.Glyphs)
            {
                Add(sign, pen, size);
                pen.X += sign.Advance * size;
            }
            Flush(canvas, reading.Glyphs[0].Face, size, paint);
        }
    }

    void Add(Glyph glyph, SKPoint pen, float size)
    {
        if (glyph.Id == 0 && glyph.Advance == 0)
            return;
        ids.Add(glyph.Id);
        places.Add(new SKPoint(pen.X + glyph.Offset.X * size, pen.Y + glyph.Offset.Y * size));
    }

    void Flush(SKCanvas canvas, Typeface face, float size, SKPaint paint)
    {
        if (ids.Count > 0)
        {
            using var font = face.Font(size, layout.Text.Style.Skew);
            using var builder = new SKTextBlobBuilder();
            builder.AddPositionedRun(CollectionsMarshal.AsSpan(ids), font, CollectionsMarshal.AsSpan(places));
            using var blob = builder.Build();
            canvas.DrawText(blob, 0, 0, paint);
        }
        ids.Clear();
        places.Clear();
    }
}
