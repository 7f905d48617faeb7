using SkiaSharp;

namespace Nerith.Engine;

/// <summary>Takes touches in its rectangle and shows nothing.</summary>
public class HitArea : Graphic
{
    public HitArea() => IsTarget = true;

    protected internal override void Draw(SKCanvas canvas, SKRect area) { }
}
