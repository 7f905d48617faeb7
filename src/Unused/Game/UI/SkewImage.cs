namespace Nerith.UI;

/// <summary>A slanted image. If it is sliced, its two horizontal inner lines can be moved.</summary>
public sealed class SkewImage : ImageEx, IMeshChange
{
    public enum SkewDirection { X, Y }

    const int CornersOfQuad = 6, Rows = 3;

    [Authored] readonly SkewDirection dir = SkewDirection.X;
    [Authored] readonly float skewValue = 0;

    /// <summary>The shift of the inner lines of a sliced image: X for the lower one, Y for the upper one.</summary>
    [Authored] readonly Vector2 sliceOffsetV = default;

    readonly List<Vertex> vertices = [];

    public void ChangeMesh(GraphicMesh mesh)
    {
        mesh.ReadStream(vertices);
        for (var i = 0; i < vertices.Count; i++)
        {
            var place = vertices[i].Position;
            var shift = LineOf(i) switch { 1 => sliceOffsetV.X, 2 => sliceOffsetV.Y, _ => 0 };
            place += dir == SkewDirection.X ? new Vector2(skewValue * place.Y + shift, shift)
                : new Vector2(0, skewValue * place.X + shift);
            vertices[i] = vertices[i] with { Position = place };
        }
        mesh.SetStream(vertices);
        mesh.SoftenEdges();
    }

    /// <summary>
    /// The horizontal line on which a vertex lies, from 0 at the bottom to 3 at the top. The slices are ordered by
    /// columns.
    /// </summary>
    static int LineOf(int corner) => corner / CornersOfQuad % Rows + (corner % CornersOfQuad is 1 or 2 or 3 ? 1 : 0);
}
