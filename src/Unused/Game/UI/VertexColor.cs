namespace Nerith.UI;

/// <summary>A rectangle with a gradient from its own colour at the top to another at the bottom.</summary>
public sealed class VertexColor : MeshGraphic
{
    [Authored] public Color End { get; set => Change(ref field, value); }

    protected override void Build(GraphicMesh mesh, Rect rect)
    {
        var (x, y) = (rect.Right, rect.Top);
        mesh.Add(new Vertex(new(-x, -y), End, new(0, 0)));
        mesh.Add(new Vertex(new(-x, y), Color, new(0, 1)));
        mesh.Add(new Vertex(new(x, y), Color, new(1, 1)));
        mesh.Add(new Vertex(new(x, -y), End, new(1, 0)));
        mesh.AddTriangle(0, 1, 2);
        mesh.AddTriangle(2, 3, 0);
    }
}
