using SkiaSharp;

namespace Nerith.Engine;

/// <summary>The outline of a panel or control, for any size.</summary>
/// <param name="Corners">
/// The radii of the corners, clockwise from the upper left. A hexagon's is a share of its own radius.
/// </param>
sealed record Outline(OutlineKind Kind, Vector4 Corners)
{
    // tan 30°: how far the tip of a hexagon reaches, for half its height.
    const float Tip = 0.57735f;

    /// <summary>The width of the tips at the sides.</summary>
    public static float TipDepth(float height) => height / 2 * Tip;

    /// <summary>The part of an element that the outline fills.</summary>
    public SKRect Area(SKRect element)
    {
        if (Kind is not (OutlineKind.Hexagon or OutlineKind.Marks))
            return element;
        var radius = MathF.Min(element.Width / 2, element.Height / MathF.Sqrt(3));
        return SKRect.Inflate(new SKRect(element.MidX, element.MidY, element.MidX, element.MidY), radius,
            radius * MathF.Sqrt(3) / 2);
    }

    /// <summary>The outline in its area, moved inwards by the inset, or outwards if that is negative.</summary>
    public SKPath Path(SKRect area, float inset = 0)
    {
        using var path = new SKPathBuilder();
        switch (Kind)
        {
            case OutlineKind.Round or OutlineKind.Pill:
                using (var round = Round(area, inset))
                    path.AddRoundRect(round);
                break;
            case OutlineKind.Facet or OutlineKind.Hexagon:
                var corner = Kind == OutlineKind.Hexagon ? Corners.X * area.Width / 2 : Corners.X;
                var hexagon = SKRect.Inflate(area, -inset * 2 * Tip, -inset);
                var tip = MathF.Min(TipDepth(hexagon.Height), hexagon.Width / 2);
                AddPolygon(path, corner - inset,
                    new(hexagon.Left, hexagon.MidY),
                    new(hexagon.Left + tip, hexagon.Top),
                    new(hexagon.Right - tip, hexagon.Top),
                    new(hexagon.Right, hexagon.MidY),
                    new(hexagon.Right - tip, hexagon.Bottom),
                    new(hexagon.Left + tip, hexagon.Bottom));
                break;
            case OutlineKind.Plate:
                var plate = new SKRect(area.Left + inset, area.Top + inset, area.Right - inset * 2 * Tip,
                    area.Bottom - inset);
                var end = plate.Right - TipDepth(plate.Height);
                AddPolygon(path, Corners.X - inset,
                    new(plate.Left, plate.Top), new(end, plate.Top), new(plate.Right, plate.MidY),
                    new(end, plate.Bottom), new(plate.Left, plate.Bottom));
                break;
            case OutlineKind.Marks:
                return Marks(area, Corners.X - inset * 2);
            default:
                // The slanted edges lean by 30 degrees, so moving them inwards takes more of the width.
                var bar = SKRect.Inflate(area, -inset * Tip, -inset);
                var lean = MathF.Min(bar.Height * Tip, bar.Width / 2);
                AddPolygon(path, Corners.X - inset,
                    new(bar.Left + lean, bar.Top),
                    new(bar.Right, bar.Top),
                    new(bar.Right - lean, bar.Bottom),
                    new(bar.Left, bar.Bottom));
                break;
        }
        return path.Detach();
    }

    static SKPath Marks(SKRect area, float thickness)
    {
        // Each bar takes two fifths of its edge.
        const float Start = 0.3f, End = 0.7f;
        var tip = TipDepth(area.Height);
        ReadOnlySpan<SKPoint> corners =
        [
            new(area.Left, area.MidY), new(area.Left + tip, area.Top), new(area.Right - tip, area.Top),
            new(area.Right, area.MidY), new(area.Right - tip, area.Bottom), new(area.Left + tip, area.Bottom)
        ];
        using var lines = new SKPathBuilder();
        for (var i = 0; i < corners.Length; i++)
        {
            var from = corners[i];
            var edge = corners[(i + 1) % corners.Length] - corners[i];
            lines.MoveTo(from.X + edge.X * Start, from.Y + edge.Y * Start);
            lines.LineTo(from.X + edge.X * End, from.Y + edge.Y * End);
        }
        using var path = lines.Detach();
        using var pen = new SKPaint { Style = SKPaintStyle.Stroke, StrokeWidth = thickness, StrokeCap = SKStrokeCap.Round };
        return pen.GetFillPath(path)!;
    }

    /// <summary>The same as a rounded rectangle; null for other kinds.</summary>
    public SKRoundRect? Round(SKRect area, float inset = 0)
    {
        if (Kind is not (OutlineKind.Round or OutlineKind.Pill))
            return null;
        var full = MathF.Min(area.Width, area.Height) / 2;
        var corners = Kind == OutlineKind.Pill ? new Vector4(full) : Vector4.Min(Corners, new Vector4(full));
        // A sharp corner stays sharp however far it is moved.
        SKPoint Radius(float corner) =>
            corner == 0 ? default : new(MathF.Max(0, corner - inset), MathF.Max(0, corner - inset));
        var round = new SKRoundRect();
        round.SetRectRadii(SKRect.Inflate(area, -inset, -inset),
            [Radius(corners.X), Radius(corners.Y), Radius(corners.Z), Radius(corners.W)]);
        return round;
    }

    static void AddPolygon(SKPathBuilder path, float corner, params ReadOnlySpan<SKPoint> points)
    {
        if (corner <= 0)
        {
            path.AddPoly(points, true);
            return;
        }
        var last = points[^1];
        path.MoveTo(new SKPoint((last.X + points[0].X) / 2, (last.Y + points[0].Y) / 2));
        for (var i = 0; i < points.Length; i++)
            path.ArcTo(points[i], points[(i + 1) % points.Length], corner);
        path.Close();
    }
}

enum OutlineKind
{
    /// <summary>A rectangle with round corners.</summary>
    Round,
    /// <summary>Half circles on the left and right; a circle where the element is square.</summary>
    Pill,
    /// <summary>A hexagon with flat edges above and below, stretched to the element.</summary>
    Facet,
    /// <summary>The largest regular hexagon in the element.</summary>
    Hexagon,
    /// <summary>A rectangle whose right end is the tip of a hexagon.</summary>
    Plate,
    /// <summary>A bar with both ends cut at 60 degrees.</summary>
    Slant,
    /// <summary>Six bars around the middles of a hexagon's edges; the corner is their thickness.</summary>
    Marks
}
