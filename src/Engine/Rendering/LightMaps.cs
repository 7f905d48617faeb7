namespace Nerith.Engine;

/// <summary>
/// Light that was computed beforehand, in pictures by which the surfaces of a stage are multiplied. Renderers choose
/// theirs by its index, <see cref="MeshRenderer.LightMap"/>, and their meshes know the place of each vertex in it.
/// </summary>
public static class LightMaps
{
    static readonly PerGame<IReadOnlyList<Texture>> pictures = new(static () => []);

    /// <summary>The light maps of the present scene.</summary>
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
