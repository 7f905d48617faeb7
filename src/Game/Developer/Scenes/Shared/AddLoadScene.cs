/*
 * Waits for the catalog, loads the stage beside the running scene and makes it the active one,
 * then unloads it when the component is destroyed.
 */
namespace Nerith.Battle;

/// <summary>Brings one plain battle stage into a test scene for as long as it exists.</summary>
public sealed class AddLoadScene : Component
{
    const string ScenePath = "Assets/AssetBundle/Graphics/Scenes/Bmap_00_C.ovra";

    Scene? scene;

    protected override void OnStart() => Run(LoadStageAsync());

    protected override void OnDestroy()
    {
        // Destruction can come before the load has finished, and then there is no scene to unload.
        if (scene is { IsLoaded: true })
            Scenes.Unload(scene);
    }

    IEnumerator<Wait> LoadStageAsync()
    {
        yield return Wait.Until(static () => ResourceLoader.IsLoadCatalog);
        yield return Wait.For(ResourceLoader.AssetBundleSceneLoadAsync(ScenePath, SceneMode.Additive)
            .Do(loaded => scene = loaded));
        // The load can end without delivering a scene; the active scene then stays as it was.
        if (scene is null)
            yield break;
        Scenes.Active = scene;
        GameQualitySettings.Instance.SetQuality(GameQualitySettings.Instance.GetQualityLevel());
    }
}
