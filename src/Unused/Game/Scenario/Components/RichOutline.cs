namespace Nerith.QuarnScriptEngine.Utils;

/// <summary>
/// Draws an outline as copies behind a graphic. Each copy is shifted a step further than the one before.
/// </summary>
public sealed class RichOutline : Component, IMeshChange
{
    [Authored] public Color EffectColor { get; set; } = Color.Black;
    [Authored] public Vector2 EffectDistance { get; set; } = new(1, -1);
    [Authored] public int CopyCount { get; set; } = 16;

    public void ChangeMesh(GraphicMesh mesh)
    {
        if (!IsActive)
            return;
        List<Vertex> own = [], all = [];
        mesh.ReadStream(own);
        var shift = Vector2.Zero;
        for (var i = 0; i < CopyCount; i++)
        {
            var (sin, cos) = MathF.SinCos(MathF.Tau * i / CopyCount);
            shift += new Vector2(sin, cos) * EffectDistance;
            all.AddRange(own.Select(vertex => vertex with { Position = vertex.Position + shift, Color = EffectColor }));
        }
        mesh.SetStream([.. all, .. own]);
    }
}
