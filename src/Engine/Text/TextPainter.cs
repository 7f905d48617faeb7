using System.Runtime.InteropServices;
using SkiaSharp;

namespace Nerith.Engine;

/// <summary>Draws a laid out text, once for each of its parts: shadow, outline and characters.</summary>
sealed class TextPainter(TextLayout layout, SKRect area, Alignment alignment)
{
    // The distance from the baseline of characters to that of their readings, as a share of the font size.
    const float ReadingRise = 0.92f;

    const float CapitalHeight = 0.75f;

    readonly List<ushort> ids = [];
    readonly List<SKPoint> positions = [];

    /// <summary>The index of the first hidden character.</summary>
    public int Shown { get; init; } = int.MaxValue;

    /// <summary>Draws the lines with a brush. Characters whose tags name a colour take that instead.</summary>
    /// <param name="width">The width of the outline; 0 fills the characters.</param>
    public void Draw(SKCanvas canvas, Brush brush, float width = 0, SKMaskFilter? blur = null)
    {
        using var paint = new SKPaint
        {
            IsAntialias = true,
            Style = width > 0 ? SKPaintStyle.Stroke : SKPaintStyle.Fill,
            StrokeJoin = SKStrokeJoin.Round,
            StrokeWidth = width * 2,
            MaskFilter = blur
        };
        foreach (var line in layout.Lines)
        {
            // A gradient runs from the top of the capitals to the lowest parts of the characters.
            var baseline = Origin(line).Y;
            var body = new SKRect(area.Left, baseline - line.Size * CapitalHeight, area.Right, baseline + line.Size * 0.1f);
            DrawLine(canvas, line, mark =>
            {
                if (mark.Color is { } color && width == 0 && blur is null)
                    new Brush(color with { A = color.A * brush.First.A }).Apply(paint, body);
                else
                    brush.Apply(paint, body);
                return paint;
            });
            brush.Apply(paint, body);
            DrawReadings(canvas, line, paint);
        }
    }

    /// <summary>The upper edge of the first line.</summary>
    public float Top => area.Top + (area.Height - layout.Height) * alignment.Share().Y;

    /// <summary>The start of a line on its baseline.</summary>
    public SKPoint Origin(TextLayout.Line line)
    {
        var share = alignment.Share();
        return new SKPoint(
            area.Left + (area.Width - line.Width) * share.X,
            Top + line.Top + line.Height / 2 + line.Size * layout.Text.Style.Drop);
    }

    void DrawLine(SKCanvas canvas, TextLayout.Line line, Func<Mark, SKPaint> paint)
    {
        var text = layout.Text;
        var pen = Origin(line);
        var start = line.Start;
        for (var i = line.Start; i <= line.End; i++)
        {
            var isEnd = i == line.End || text.Glyphs[i].Character >= Shown;
            if (isEnd || text.Glyphs[i].Face != text.Glyphs[start].Face
                || !ReferenceEquals(text.Marks[i], text.Marks[start]))
            {
                if (i > start)
                    Flush(canvas, text.Glyphs[start].Face, layout.SizeOf(start), paint(text.Marks[start]));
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
            var size = layout.SizeOfDots(line);
            Add(sign, pen, size);
            Flush(canvas, sign.Face, size, paint(line.End > line.Start ? text.Marks[line.End - 1] : Mark.None));
        }
    }

    void DrawReadings(SKCanvas canvas, TextLayout.Line line, SKPaint paint)
    {
        foreach (var reading in layout.Text.Readings)
        {
            if (reading.First < line.Start || reading.First >= line.End
                || layout.Text.Glyphs[reading.First].Character >= Shown)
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
        positions.Add(new SKPoint(pen.X + glyph.Offset.X * size, pen.Y + glyph.Offset.Y * size));
    }

    void Flush(SKCanvas canvas, Typeface face, float size, SKPaint paint)
    {
        if (ids.Count > 0)
        {
            using var font = face.Font(size, layout.Text.Style.Skew);
            using var builder = new SKTextBlobBuilder();
            builder.AddPositionedRun(CollectionsMarshal.AsSpan(ids), font, CollectionsMarshal.AsSpan(positions));
            using var blob = builder.Build();
            canvas.DrawText(blob, 0, 0, paint);
        }
        ids.Clear();
        positions.Clear();
    }
}
