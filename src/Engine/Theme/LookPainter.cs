using SkiaSharp;

namespace Nerith.Engine;

/// <summary>Draws the looks of styles into elements.</summary>
static class LookPainter
{
    public static void Draw(SKCanvas canvas, SKRect element, Look look, Theme theme)
    {
        var area = look.Outline.Area(element);
        using var path = look.Outline.Path(area);
        using var paint = new SKPaint { IsAntialias = true };
        DrawShadow(canvas, path, look.Shadow);
        if (look.Rim is { } rim)
            Stroke(canvas, look.Outline, area, rim, -rim.Width / 2, paint);
        if (look.Fill is { } fill)
            Fill(canvas, path, area, fill, paint);
        if (look.Veil is { } veil)
            Fill(canvas, path, area, veil, paint);
        if (look.Planes is not null || look.Shine is not null)
        {
            canvas.Save();
            canvas.ClipPath(path, antialias: true);
            if (look.Planes is { } planes)
                DrawPlanes(canvas, area, planes, paint);
            if (look.Shine is { } shine)
            {
                shine.Brush.Apply(paint, area);
                canvas.DrawRect(area.Left, area.Top, area.Width, shine.Width, paint);
            }
            canvas.Restore();
        }
        if (look.Edge is { } edge)
            Stroke(canvas, look.Outline, area, edge, edge.Width / 2, paint);
        foreach (var ornament in look.Ornaments)
            DrawOrnament(canvas, element, ornament, theme);
    }

    static void DrawShadow(SKCanvas canvas, SKPath path, Shadow shadow)
    {
        if (shadow.Color.A <= 0)
            return;
        using var paint = new SKPaint { IsAntialias = true, ColorF = shadow.Color.ToSkiaF() };
        if (shadow.Blur > 0)
            paint.MaskFilter = SKMaskFilter.CreateBlur(SKBlurStyle.Normal, shadow.Blur / 2);
        canvas.Save();
        canvas.Translate(0, shadow.Y);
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
        var (middle, tip) = (area.MidY, Outline.TipDepth(area.Height));
        if (planes.IsStretched)
        {
            // The cut leans over the tip: it begins an eighth of the height behind it and ends a little before it.
            var (far, near) = (tip + area.Height / 8, tip - area.Height * 0.027f);
            Draw(planes.UpperLeft, new(area.Left, area.Top), new(area.Left + far, area.Top), new(area.Left + near, middle), new(area.Left, middle));
            Draw(planes.LowerRight, new(area.Right, area.Bottom), new(area.Right - far, area.Bottom), new(area.Right - near, middle), new(area.Right, middle));
            return;
        }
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

    static void DrawOrnament(SKCanvas canvas, SKRect element, Ornament ornament, Theme theme)
    {
        var center = new SKPoint(element.Left + element.Width * ornament.At.X + ornament.Offset.X, element.Top + element.Height * ornament.At.Y + ornament.Offset.Y);
        var place = SKRect.Create(center.X - ornament.Size.X / 2, center.Y - ornament.Size.Y / 2, ornament.Size.X, ornament.Size.Y);
        Draw(canvas, place, theme.Look(ornament.Style, ShapeState.Normal), theme);
    }
}
