/*
 * Paints a look in layers from back to front: shadow, fills, planes and bands of light clipped to
 * the outline, lines, icon and ornaments. Draw builds the outline's path once for the fills and
 * the clip, while each line and the shadow get a path of their own, moved in or out. One paint is
 * shared by most steps, so each applies its own brush before it draws. An ornament is a complete
 * look of another style, for which Draw calls itself.
 */
using SkiaSharp;

namespace Nerith.Engine;

/// <summary>Draws looks.</summary>
static class LookPainter
{
    public static void Draw(SKCanvas canvas, SKRect element, Look look, Theme theme)
    {
        var area = look.Outline.Area(element);
        using var path = look.Outline.Path(area);
        using var paint = new SKPaint { IsAntialias = true };
        DrawShadow(canvas, area, look);
        if (look.Fill is { } fill)
            Fill(canvas, path, area, fill, paint);
        if (look.Veil is { } veil)
            Fill(canvas, path, area, veil, paint);
        if (look.Planes is not null || look.Shine is not null || look.Foot is not null)
        {
            // The clip trims the planes and straight bands to the outline. It has to end before
            // the lines are drawn, since Line and Rim reach outside.
            canvas.Save();
            canvas.ClipPath(path, antialias: true);
            if (look.Planes is { } planes)
                DrawPlanes(canvas, area, planes, paint);
            if (look.Shine is { } shine)
            {
                // The brush spans the whole area, not the band: on a height of 40, a shine 2 wide
                // shows just the first twentieth of a downward gradient.
                shine.Brush.Apply(paint, area);
                canvas.DrawRect(area.Left, area.Top, area.Width, shine.Width, paint);
            }
            if (look.Foot is { } foot)
            {
                foot.Brush.Apply(paint, area);
                canvas.DrawRect(area.Left, area.Bottom - foot.Width, area.Width, foot.Width, paint);
            }
            canvas.Restore();
        }
        if (look.Edge is { } edge)
            Stroke(canvas, look.Outline, area, edge, edge.Width / 2, paint);
        // A stroke is centred on its path, so half its width is added to the inset. With an edge
        // of 2 and a lining of 1 the inset is 2.5, and the lining covers 2 to 3, right where the
        // edge stops.
        if (look.Lining is { } lining)
            Stroke(canvas, look.Outline, area, lining, (look.Edge?.Width ?? 0) + lining.Width / 2, paint);
        if (look.Line is { } line)
            Stroke(canvas, look.Outline, area, line, 0, paint);
        if (look.Rim is { } rim)
            Stroke(canvas, look.Outline, area, rim, -rim.Width / 2, paint);
        if (look.Icon is { } icon)
            DrawIcon(canvas, area, icon, look);
        foreach (var ornament in look.Ornaments)
            DrawOrnament(canvas, element, ornament, theme);
    }

    static void DrawShadow(SKCanvas canvas, SKRect area, Look look)
    {
        if (look.Shadow is not { Color.A: > 0 } shadow)
            return;
        // The negative inset widens the shape by the rim, so that the shadow is cast by the rim's
        // outer edge.
        using var path = look.Outline.Path(area, -(look.Rim?.Width ?? 0));
        using var paint = new SKPaint { IsAntialias = true, ColorF = shadow.Color.ToSkiaF() };
        if (shadow.Blur > 0)
            paint.MaskFilter = SKMaskFilter.CreateBlur(SKBlurStyle.Normal, shadow.Blur / 2);
        canvas.Save();
        // Without a fill, the shadow would be seen through the element.
        if (look.Fill is null)
            canvas.ClipPath(path, SKClipOperation.Difference, antialias: true);
        // Moved only after the clip is set, so the hole stays under the element while the shadow
        // shifts.
        canvas.Translate(0, shadow.Y);
        // Given a rounded rectangle as a path, Skia blurs all of it; given as such, only its edges.
        using var round = look.Outline.Round(area, -(look.Rim?.Width ?? 0));
        if (round is not null)
            canvas.DrawRoundRect(round, paint);
        else
            canvas.DrawPath(path, paint);
        canvas.Restore();
    }

    static void Fill(SKCanvas canvas, SKPath path, SKRect area, Brush brush, SKPaint paint)
    {
        paint.Style = SKPaintStyle.Fill;
        brush.Apply(paint, area);
        canvas.DrawPath(path, paint);
    }

    static void Stroke(SKCanvas canvas, Outline outline, SKRect area, Edge edge, float inset, SKPaint paint)
    {
        using var path = outline.Path(area, inset);
        paint.Style = SKPaintStyle.Stroke;
        paint.StrokeWidth = edge.Width;
        edge.Brush.Apply(paint, area);
        canvas.DrawPath(path, paint);
        paint.Style = SKPaintStyle.Fill;
    }

    static void DrawPlanes(SKCanvas canvas, SKRect area, Planes planes, SKPaint paint)
    {
        var middle = area.MidY;
        var tip = Outline.TipDepth(area.Height);
        if (planes.IsStretched)
        {
            // The cut leans over the tip: it begins a little behind it and ends a little before it.
            var far = tip + 3 + area.Height / 14;
            // Both depths are measured from the side: the cut meets the upper or lower edge at far
            // and the middle line at near. At a height of 56, far is the tip's depth plus 7.
            var near = tip * 0.907f;
            Draw(planes.UpperLeft, new(area.Left, area.Top), new(area.Left + far, area.Top),
                new(area.Left + near, middle), new(area.Left, middle));
            Draw(planes.LowerRight, new(area.Right, area.Bottom), new(area.Right - far, area.Bottom),
                new(area.Right - near, middle), new(area.Right, middle));
            return;
        }
        // Three triangles meet in the centre; between them the fill stays visible.
        var center = new SKPoint(area.MidX, middle);
        Draw(planes.UpperLeft, center, new(area.Left, middle), new(area.Left + tip, area.Top));
        Draw(planes.Top, center, new(area.Left + tip, area.Top), new(area.Right - tip, area.Top));
        Draw(planes.LowerRight, center, new(area.Right, middle), new(area.Right - tip, area.Bottom));

        void Draw(Color color, params ReadOnlySpan<SKPoint> corners)
        {
            if (color.A <= 0)
                return;
            new Brush(color).Apply(paint, area);
            using var plane = new SKPathBuilder();
            plane.AddPoly(corners, true);
            using var path = plane.Detach();
            canvas.DrawPath(path, paint);
        }
    }

    static void DrawIcon(SKCanvas canvas, SKRect area, IconPaths icon, Look look)
    {
        // An icon fills about three quarters of the element's height.
        const float Share = 0.73f;
        var size = area.Height * Share;
        icon.Draw(canvas, SKRect.Create(area.MidX - size / 2, area.MidY - size / 2, size, size), look.Ink, look.Contour);
    }

    static void DrawOrnament(SKCanvas canvas, SKRect element, Ornament ornament, Theme theme)
    {
        // For an element 100 by 40, At (1, 0), Offset (-4, 4) and Size (16, 16) with no Share put
        // the centre 96 from the left and 4 from the top, so the ornament sticks out by 4 on both
        // sides.
        var center = new SKPoint(element.Left + element.Width * ornament.At.X + ornament.Offset.X,
            element.Top + element.Height * ornament.At.Y + ornament.Offset.Y);
        var size = ornament.Size + new Vector2(element.Width, element.Height) * ornament.Share;
        var area = SKRect.Create(center.X - size.X / 2, center.Y - size.Y / 2, size.X, size.Y);
        if (ornament.Alpha < 1)
        {
            // Only the alpha of this paint counts. The layer fades the finished ornament as a
            // whole; fading its parts one by one would let the lower ones show through.
            using var fading = new SKPaint { ColorF = new SKColorF(0, 0, 0, ornament.Alpha) };
            canvas.SaveLayer(fading);
        }
        // This also draws the ornaments of the ornament's own style, so a chain of such styles
        // must come to an end.
        Draw(canvas, area, theme.Look(ornament.Style, ShapeState.Normal).WithTint(null), theme);
        if (ornament.Alpha < 1)
            canvas.Restore();
    }
}
