namespace Nerith.Engine;

/// <summary>
/// Finds the objects of a scene by its name or address; the nodes it gives are copied, never used themselves.
/// </summary>
public interface ISceneSource
{
    Pending<IReadOnlyList<Scenode>> Find(string scene);

    /// <summary>
    /// Reads a scene that comes with the program before the call returns. Throws if there is none, or if it has faults.
    /// </summary>
    IReadOnlyList<Scenode> Read(string scene) => Assets.Load<SceneTemplate>($"Scenes/{scene}")?.Roots
        ?? throw new AssetException(scene,
            $"there is no file Scenes/{scene}.xml; one of the asset server needs Scenes.Load");
}
