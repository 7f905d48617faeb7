using System.ComponentModel;
using SkiaSharp;

namespace Nerith.Engine;

/// <summary>One of the theme's icons, in one colour.</summary>
public class Icon : InkedGraphic
{
    string name = "";
    Color outline = Color.Clear;

    [Authored, DefaultValue("")]
    public string Name
    {
        get => name;
        set => Change(ref name, value);
    }

    /// <summary>A line around the icon, for places where it stands on a picture.</summary>
    [Authored]
    public Color Outline
    {
        get => outline;
        set => Change(ref outline, value);
    }

    protected internal override void Draw(SKCanvas canvas, SKRect area)
    {
        if (name.Length == 0)
            return;
        var icon = Theme.Current.Icon(name);
        var scale = MathF.Min(area.Width, area.Height) / IconPaths.Grid;
        canvas.Translate(area.MidX, area.MidY);
        canvas.Scale(scale);
        canvas.Translate(-IconPaths.Grid / 2, -IconPaths.Grid / 2);
        using var paint = new SKPaint { IsAntialias = true, StrokeCap = SKStrokeCap.Round, StrokeJoin = SKStrokeJoin.Round };
        if (outline.A > 0)
            Draw(canvas, icon, paint, outline, 2);
        Draw(canvas, icon, paint, Color, 0);
    }

    static void Draw(SKCanvas canvas, IconPaths icon, SKPaint paint, Color color, float wider)
    {
        paint.ColorF = color.ToSkiaF();
        paint.Style = wider > 0 ? SKPaintStyle.StrokeAndFill : SKPaintStyle.Fill;
        paint.StrokeWidth = wider;
        if (icon.Fill is not null)
            canvas.DrawPath(icon.Fill, paint);
        paint.Style = SKPaintStyle.Stroke;
        paint.StrokeWidth = IconPaths.StrokeWidth + wider;
        if (icon.Stroke is not null)
            canvas.DrawPath(icon.Stroke, paint);
    }
}
