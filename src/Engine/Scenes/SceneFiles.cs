using System.Diagnostics;

namespace Nerith.Engine;

/// <summary>Finds scenes by name in the content folder "Scenes", and by address on the asset server.</summary>
sealed class SceneFiles : ISceneSource
{
    readonly Dictionary<Scene, SceneTemplate> held = [];
    readonly Dictionary<string, SceneTemplate> found = [];

    SceneFiles()
    {
        Scenes.Loaded += (scene, _) =>
        {
            if (found.Remove(scene.Name, out var template))
                held[scene] = template;
        };
        Scenes.Unloaded += scene =>
        {
            if (held.Remove(scene, out var template))
                RemoteAssets.Release(template);
            TellWhatIsLeft(scene);
        };
    }

    public static void Start() => Scenes.Source = new SceneFiles();

    public Pending<IReadOnlyList<Scenode>> Find(string scene)
    {
        var pending = new Pending<IReadOnlyList<Scenode>>();
        if (RemoteAssets.Catalog?.Find(scene, typeof(SceneTemplate)) is { Count: > 0 })
            RemoteAssets.Load<SceneTemplate>(scene).Finished += loaded =>
            {
                if (loaded.Value is { } template)
                    found[Scenes.NameOf(scene)] = template;
                End(loaded);
            };
        else
            Assets.LoadAsync<SceneTemplate>($"Scenes/{scene}").Finished += End;
        return pending;

        void End(Pending<SceneTemplate> loaded)
        {
            if (loaded.Value is { } template)
                pending.Finish(template.Roots);
            else
                pending.Fail(loaded.Error ?? Missing(scene));
        }
    }

    static AssetException Missing(string scene) =>
        new(scene, $"there is no file Scenes/{scene}.xml, and the asset server has no such address");

    [Conditional("DEBUG")]
    static void TellWhatIsLeft(Scene scene)
    {
        if (LoadedAsset.Held is { Count: > 0 } left)
            Log.Info($"After \"{scene.Name}\", {left.Count} assets by address are still held: {string.Join(", ", left)}");
    }
}
