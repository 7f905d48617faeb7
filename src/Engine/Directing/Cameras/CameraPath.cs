namespace Nerith.Engine;

/// <summary>A smooth path through the node's children, along which cameras move.</summary>
public sealed class CameraPath : Component
{
    /// <summary>The position at a share of the path. Each stretch between two children takes the same share.</summary>
    public Vector3 At(float share)
    {
        var points = Node.Children;
        if (points.Count == 0)
            return Transform.Position;
        var along = Math.Clamp(share, 0, 1) * (points.Count - 1);
        var from = Math.Min((int)along, Math.Max(points.Count - 2, 0));
        var t = along - from;
        Vector3 a = Point(from - 1), b = Point(from), c = Point(from + 1), d = Point(from + 2);
        return b + t * ((c - a) / 2 + t * (a - b * 2.5f + c * 2 - d / 2 + t * ((b - c) * 1.5f + (d - a) / 2)));

        Vector3 Point(int i) => points[Math.Clamp(i, 0, points.Count - 1)].Transform.Position;
    }
}
