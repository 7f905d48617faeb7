using System.Numerics;
using SkiaSharp;

namespace Nerith.Makers.ItemIcons;

/// <summary>How far each pixel around a shape lies from its edge: above 0 inside, below outside.</summary>
sealed class DistanceField
{
    const int StepsOfCurve = 8;

    public DistanceField(SKPath shape, int margin)
    {
        Area = SKRectI.Inflate(SKRectI.Ceiling(shape.TightBounds, outwards: true), margin, margin);
        Values = new float[Area.Width * Area.Height];
        var edges = EdgesOf(shape);
        for (var y = 0; y < Area.Height; y++)
            for (var x = 0; x < Area.Width; x++)
                Values[y * Area.Width + x] = Measure(edges, new Vector2(Area.Left + x + 0.5f, Area.Top + y + 0.5f));
    }

    public SKRectI Area { get; }

    /// <summary>Row by row.</summary>
    public float[] Values { get; }

    /// <summary>The values without their creases, which run along the middle of every shape.</summary>
    public float[] Smoothed(int radius)
    {
        var values = Values;
        for (var pass = 0; pass < 2; pass++)
            values = Average(Average(values, 1, Area.Width, radius), Area.Width, Area.Height, radius);
        return values;
    }

    static float[] Average(float[] values, int stride, int count, int radius)
    {
        var result = new float[values.Length];
        for (var i = 0; i < values.Length; i++)
        {
            var index = i / stride % count;
            for (var k = -radius; k <= radius; k++)
                result[i] += values[i + (Math.Clamp(index + k, 0, count - 1) - index) * stride];
            result[i] /= 2 * radius + 1;
        }
        return result;
    }

    static float Measure((Vector2 From, Vector2 Way)[] edges, Vector2 point)
    {
        var nearest = float.MaxValue;
        var isInside = false;
        foreach (var (from, edge) in edges)
        {
            var offset = point - from;
            nearest = MathF.Min(nearest,
                (offset - edge * Math.Clamp(Vector2.Dot(offset, edge) / edge.LengthSquared(), 0, 1)).LengthSquared());
            if (from.Y > point.Y != from.Y + edge.Y > point.Y && offset.X < edge.X * offset.Y / edge.Y)
                isInside = !isInside;
        }
        return isInside ? MathF.Sqrt(nearest) : -MathF.Sqrt(nearest);
    }

    static (Vector2, Vector2)[] EdgesOf(SKPath shape)
    {
        var edges = new List<(Vector2, Vector2)>();
        using var verbs = shape.CreateIterator(forceClose: true);
        var points = new SKPoint[4];
        for (var verb = verbs.Next(points); verb != SKPathVerb.Done; verb = verbs.Next(points))
        {
            var a = (Vector2)points[0];
            var b = (Vector2)points[1];
            var c = (Vector2)points[2];
            var d = (Vector2)points[3];
            var weight = verb == SKPathVerb.Conic ? verbs.ConicWeight() : 1;
            var steps = verb switch { SKPathVerb.Line => 1, SKPathVerb.Move or SKPathVerb.Close => 0, _ => StepsOfCurve };
            var from = a;
            for (var step = 1; step <= steps; step++)
            {
                var t = (float)step / steps;
                var u = 1 - (float)step / steps;
                var to = verb switch
                {
                    SKPathVerb.Line => b,
                    SKPathVerb.Cubic => u * u * u * a + 3 * u * u * t * b + 3 * u * t * t * c + t * t * t * d,
                    _ => (u * u * a + 2 * u * t * weight * b + t * t * c) / (u * u + 2 * u * t * weight + t * t)
                };
                if (to != from)
                    edges.Add((from, to - from));
                from = to;
            }
        }
        return [.. edges];
    }
}
