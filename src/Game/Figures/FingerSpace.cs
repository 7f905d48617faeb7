namespace Nerith.Figures;

/// <summary>
/// The surfaces in the reach of a hand's fingers, sorted into small cells, so that a finger that closes is compared
/// only with what is beside it.
/// </summary>
sealed class FingerSpace
{
    const int Cells = 12;

    /// <summary>Metres: the edge of a cell, and the most by which a surface may be away from a point that still meets it.</summary>
    const float Edge = 0.0125f, Thickest = 0.006f;

    /// <summary>The corner of the whole space, seen from the middle of the palm.</summary>
    static readonly Vector3 corner = new(-Cells * Edge / 2, -0.085f, -0.03f);

    readonly List<SolidTriangle>?[] cells = new List<SolidTriangle>?[Cells * Cells * Cells];

    public FingerSpace(IEnumerable<SolidTriangle> surfaces)
    {
        foreach (var surface in surfaces)
        {
            var from = Vector3.Min(surface.A, Vector3.Min(surface.B, surface.C)) - new Vector3(Thickest);
            var to = Vector3.Max(surface.A, Vector3.Max(surface.B, surface.C)) + new Vector3(Thickest);
            var (first, last) = ((from - corner) / Edge, (to - corner) / Edge);
            for (var x = Math.Max(0, (int)MathF.Floor(first.X)); x < Cells && x <= last.X; x++)
                for (var y = Math.Max(0, (int)MathF.Floor(first.Y)); y < Cells && y <= last.Y; y++)
                    for (var z = Math.Max(0, (int)MathF.Floor(first.Z)); z < Cells && z <= last.Z; z++)
                        (cells[(x * Cells + y) * Cells + z] ??= []).Add(surface);
        }
    }

    /// <param name="points">Each with the distance at which it meets a surface as W.</param>
    public bool Meets(ReadOnlySpan<Vector4> points)
    {
        foreach (var point in points)
        {
            var place = (point.AsVector3() - corner) / Edge;
            if (place is not { X: >= 0 and < Cells, Y: >= 0 and < Cells, Z: >= 0 and < Cells })
                continue;
            foreach (var surface in cells[((int)place.X * Cells + (int)place.Y) * Cells + (int)place.Z] ?? [])
                if (surface.DistanceSquared(point.AsVector3()) < point.W * point.W)
                    return true;
        }
        return false;
    }
}
