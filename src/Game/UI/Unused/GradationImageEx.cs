namespace Nerith.UI;

/// <summary>An image that goes from one colour at its top to another at its bottom.</summary>
public sealed class GradationImageEx : ImageEx, IMeshChange
{
    const int CornersOfQuad = 6;

    readonly List<Vertex> vertices = [];

    [Authored] public Color TopColor { get; set => Change(ref field, value); } = Color.White;

    [Authored] public Color BottomColor { get; set => Change(ref field, value); } = Color.Black;

    /// <summary>Only the first rectangle is coloured, which is all of a simple image.</summary>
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
