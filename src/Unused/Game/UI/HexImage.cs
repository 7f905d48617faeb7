namespace Nerith.UI;

/// <summary>A hexagon in one colour. Two of its corners are at the middle of the left and right edge.</summary>
public sealed class HexImage : MeshGraphic
{
    protected override void Build(GraphicMesh mesh, Rect rect)
    {
        for (var i = 0; i < 6; i++)
        {
            var (sin, cos) = MathF.SinCos(i * MathF.Tau / 6);
            mesh.Add(new Vertex(rect.At(new Vector2(cos + 1, sin + 1) / 2), Color));
        }
        mesh.AddTriangle(0, 2, 1);
        mesh.AddTriangle(0, 5, 2);
        mesh.AddTriangle(2, 5, 3);
        mesh.AddTriangle(3, 5, 4);
        mesh.SoftenEdges();
    }
}
