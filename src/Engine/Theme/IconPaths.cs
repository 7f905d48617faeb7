/*
 * Holds an icon as up to two SVG paths, one drawn as a line and one filled, which ReadAll gets
 * from a JSON file by name. Draw fits the grid to a place and paints the paths, first widened in
 * the contour's colour if there is one, then in the icon's own.
 */
using System.Text.Json;
using SkiaSharp;

namespace Nerith.Engine;

/// <summary>The lines and areas of an icon on a grid of 24 units.</summary>
sealed record IconPaths(SKPath? Stroke, SKPath? Fill)
{
    const float Grid = 24;
    const float StrokeWidth = 2;

    /// <summary>Draws the icon as large as a place allows, with an outline if it stands on a picture.</summary>
    public void Draw(SKCanvas canvas, SKRect area, Color color, Edge? contour = null)
    {
        var scale = MathF.Min(area.Width, area.Height) / Grid;
        canvas.Save();
        canvas.Translate(area.MidX, area.MidY);
        canvas.Scale(scale);
        canvas.Translate(-Grid / 2, -Grid / 2);
        using var paint =
            new SKPaint { IsAntialias = true, StrokeCap = SKStrokeCap.Round, StrokeJoin = SKStrokeJoin.Round };
        // Dividing by the scale undoes that of the canvas. In a place of 48 by 48 the scale is 2,
        // so a contour of 3 becomes 3 grid units, 6 on the canvas, of which 3 lie outside the
        // shape.
        if (contour is not null)
            Draw(canvas, paint, contour.Brush.First, contour.Width * 2 / scale);
        Draw(canvas, paint, color, 0);
        canvas.Restore();
    }

    void Draw(SKCanvas canvas, SKPaint paint, Color color, float wider)
    {
        paint.ColorF = color.ToSkiaF();
        paint.Style = wider > 0 ? SKPaintStyle.StrokeAndFill : SKPaintStyle.Fill;
        paint.StrokeWidth = wider;
        if (Fill is not null)
            canvas.DrawPath(Fill, paint);
        paint.Style = SKPaintStyle.Stroke;
        paint.StrokeWidth = StrokeWidth + wider;
        if (Stroke is not null)
            canvas.DrawPath(Stroke, paint);
    }

    public static Dictionary<string, IconPaths> ReadAll(string file)
    {
        using var json = JsonDocument.Parse(File.ReadAllText(file));
        return json.RootElement.GetProperty("icons").EnumerateObject().ToDictionary(
            static icon => icon.Name,
            static icon => new IconPaths(Read(icon.Value, "stroke"), Read(icon.Value, "fill")));
    }

    /// <summary>
    /// A part that the icon lacks becomes null, which Draw skips.
    /// </summary>
    static SKPath? Read(JsonElement icon, string part) =>
        icon.TryGetProperty(part, out var path) ? SKPath.ParseSvgPathData(path.GetString()!) : null;
}
