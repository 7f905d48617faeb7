using System.ComponentModel;
using SkiaSharp;

namespace Nerith.Engine;

/// <summary>One of the theme's icons, in one colour.</summary>
public class Icon : InkedGraphic, IChecked
{
    string sign = "";
    Color outline = Color.Clear;

    [Authored, DefaultValue("")]
    public string Sign
    {
        get => sign;
        set => Change(ref sign, value);
    }

    /// <summary>A line around the icon, for places where it stands on a picture.</summary>
    [Authored]
    public Color Outline
    {
        get => outline;
        set => Change(ref outline, value);
    }

    void IChecked.Check()
    {
        if (sign.Length > 0)
            Theme.Current.Icon(sign);
    }

    protected internal override void Draw(SKCanvas canvas, SKRect area)
    {
        if (sign.Length > 0)
            Theme.Current.Icon(sign).Draw(canvas, area, Color, outline.A > 0 ? new Edge(new Brush(outline), 1) : null);
    }
}
