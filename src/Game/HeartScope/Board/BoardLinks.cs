using SkiaSharp;

namespace Nerith.HeartScope;

/// <summary>The threads between a board's facets, gold where both ends are released, and the glow of those that are.</summary>
public sealed class BoardLinks : Graphic
{
    static readonly SKColor dark = new(0x558FB4D8), inReach = new(0xFF7EDDD6), lit = new(0xFFFFF3D0), halo = new(0x55F7E6B8);

    /// <summary>Blurred once: a shadow of each facet's own would be blurred anew at every zoom.</summary>
    static readonly SKImage glow = PaintGlow();

    IReadOnlyDictionary<int, HeartScopeNode> nodes = new Dictionary<int, HeartScopeNode>();

    /// <summary>Draws the threads between nodes as they are now. The nodes are given by their numbers.</summary>
    public void Show(IReadOnlyDictionary<int, HeartScopeNode> shown)
    {
        nodes = shown;
        MarkChanged();
    }

    protected override void Draw(SKCanvas canvas, SKRect area)
    {
        using var paint = new SKPaint { IsAntialias = true };
        foreach (var (number, node) in nodes)
            foreach (var other in node.Data.RelationMNodeList.Where(other => other > number).Select(nodes.GetValueOrDefault))
            {
                if (other is null)
                    continue;
                void Thread(SKColor colour, float width)
                {
                    paint.Color = colour;
                    paint.StrokeWidth = width;
                    canvas.DrawLine(PositionOf(node), PositionOf(other), paint);
                }
                if (node.IsOpened && other.IsOpened)
                {
                    Thread(halo, 16);
                    Thread(lit, 6);
                }
                else if (node.IsOpened || other.IsOpened)
                    Thread(inReach, 4);
                else
                    Thread(dark, 2);
            }
        var smooth = new SKSamplingOptions(SKFilterMode.Linear);
        foreach (var position in nodes.Values.Where(static node => node.IsOpened).Select(PositionOf))
            canvas.DrawImage(glow, position.X - glow.Width / 2, position.Y - glow.Height / 2, smooth);
    }

    static SKImage PaintGlow()
    {
        const int Width = 140, Height = 128, Corners = 6;
        const float Radius = 46, Blur = 11;
        using var surface = SKSurface.Create(new SKImageInfo(Width, Height));
        using var outline = new SKPathBuilder();
        outline.AddPoly([.. Enumerable.Range(0, Corners).Select(static corner => MathF.SinCos(corner * MathF.Tau / Corners))
            .Select(static angle => new SKPoint(Width / 2 + Radius * angle.Cos, Height / 2 + Radius * angle.Sin))], true);
        using var hexagon = outline.Detach();
        using var blur = SKMaskFilter.CreateBlur(SKBlurStyle.Normal, Blur);
        using var paint = new SKPaint { Color = halo.WithAlpha(0x99), MaskFilter = blur };
        surface.Canvas.DrawPath(hexagon, paint);
        return surface.Snapshot();
    }

    static SKPoint PositionOf(HeartScopeNode node) => new(node.Transform.LocalPosition.X, -node.Transform.LocalPosition.Y);
}
