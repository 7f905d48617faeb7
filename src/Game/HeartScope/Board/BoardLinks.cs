using SkiaSharp;

namespace Nerith.HeartScope;

/// <summary>The threads between a board's facets: gold where both ends are released.</summary>
public sealed class BoardLinks : Graphic
{
    static readonly SKColor dark = new(0x558FB4D8), inReach = new(0xFF7EDDD6), lit = new(0xFFFFF3D0), halo = new(0x55F7E6B8);

    IReadOnlyDictionary<int, HeartScopeNode> nodes = new Dictionary<int, HeartScopeNode>();

    /// <summary>Draws them as the nodes, given by their numbers, look now.</summary>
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
                    (paint.Color, paint.StrokeWidth) = (colour, width);
                    canvas.DrawLine(PlaceOf(node), PlaceOf(other), paint);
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
    }

    static SKPoint PlaceOf(HeartScopeNode node) => new(node.Transform.LocalPosition.X, -node.Transform.LocalPosition.Y);
}
