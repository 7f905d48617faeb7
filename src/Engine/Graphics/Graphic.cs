using System.ComponentModel;
using SkiaSharp;

namespace Nerith.Engine;

/// <summary>Something that an interface element shows: a picture, a shape, a text.</summary>
[OnQuad]
public abstract class Graphic : Component
{
    Color color = Color.White;

    /// <summary>Multiplies everything that is drawn.</summary>
    [Authored]
    public Color Color
    {
        get => color;
        set
        {
            if (color == value)
                return;
            color = value;
            MarkChanged();
        }
    }

    /// <summary>Whether touches find it; what is only decoration lets them through.</summary>
    [Authored, DefaultValue(false)] public bool IsTarget { get; set; }

    public Quadnode Quad => (Quadnode)Transform;

    /// <summary>Draws into the element's rectangle; the canvas is in the element's space with y pointing down.</summary>
    protected internal abstract void Draw(SKCanvas canvas, Rect rect);

    /// <summary>What is shown has changed and must be drawn anew.</summary>
    public void MarkChanged() { }
}
