namespace Nerith.Robot;

/// <summary>Knows every scene, and nothing is in any of them.</summary>
public sealed class EmptyScenes : ISceneSource
{
    public Pending<IReadOnlyList<Scenode>> Find(string scene)
    {
        var found = new Pending<IReadOnlyList<Scenode>>();
        found.Finish([]);
        return found;
    }
}
