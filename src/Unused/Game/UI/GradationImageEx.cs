namespace Nerith.UI;

/// <summary>An image with a gradient from one colour at the top to another at the bottom.</summary>
public sealed class GradationImageEx : ImageEx, IMeshChange
{
    const int CornersOfQuad = 6;

    readonly List<Vertex> vertices = [];

    [Authored] public Color TopColor { get; set => Change(ref field, value); } = Color.White;

    [Authored] public Color BottomColor { get; set => Change(ref field, value); } = Color.Black;

    /// <summary>Colours the first rectangle of the mesh. A simple image has no others.</summary>
    public void ChangeMesh(GraphicMesh mesh)
    {
        mesh.ReadStream(vertices);
        if (vertices.Count < CornersOfQuad)
            return;
        for (var i = 0; i < CornersOfQuad; i++)
            vertices[i] = vertices[i] with { Color = i is 1 or 2 or 3 ? TopColor : BottomColor };
        mesh.SetStream(vertices);
    }
}
