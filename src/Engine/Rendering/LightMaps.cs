namespace Nerith.Engine;

/// <summary>
/// Light that was worked out beforehand, in pictures that stain the surfaces of a stage. Renderers name theirs by its
/// number, <see cref="MeshRenderer.LightMap"/>, and their meshes know the place of each vertex in it.
/// </summary>
public static class LightMaps
{
    static readonly PerGame<IReadOnlyList<Texture>> pictures = new(static () => []);

    /// <summary>Those of the scene that is shown.</summary>
    public static IReadOnlyList<Texture> Pictures
    {
        get => pictures.Value;
        set
        {
            pictures.Value = value;
            foreach (var renderer in MeshRenderer.Active)
                renderer.TakeLightMap();
        }
    }
}
