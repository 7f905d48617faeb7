using SkiaSharp;

namespace Nerith.Engine;

/// <summary>A graphic made of its own triangles, with or without a texture.</summary>
public abstract class MeshGraphic : Graphic
{
    static readonly GraphicMesh mesh = new();

    protected virtual Texture? Texture => null;

    /// <summary>Fills the empty mesh for the element's rectangle.</summary>
    protected abstract void Build(GraphicMesh mesh, Rect rect);

    protected internal override void Draw(SKCanvas canvas, SKRect area)
    {
        mesh.Clear();
        Build(mesh, Quad.Rect);
        Node.Get<IMeshChange>()?.ChangeMesh(mesh);
        mesh.Draw(canvas, Texture);
    }
}
