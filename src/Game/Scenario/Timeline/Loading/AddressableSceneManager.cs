namespace Nerith.Scenario;

/// <summary>Downloads the stages of a timeline scene.</summary>
public sealed class AddressableSceneManager : Component
{
    /// <summary>
    /// Downloads a stage. Exactly one of the two actions is called, the second at once if the catalog lacks the stage.
    /// </summary>
    public void StartLoad(string sceneName, Action<Scene> completed, Action failed)
    {
        var path = ScenarioDefine.ScenePath(sceneName);
        if (!ResourceLoader.IsExistAddress<SceneTemplate>(path))
        {
            failed();
            return;
        }
        var startTime = Time.Real;
        ResourceLoader.AssetBundleSceneLoadAsync(path, SceneMode.Additive).DefaultIfEmpty().Subscribe(scene =>
        {
            if (scene is null)
            {
                Log.Error($"「{path}」Load失敗");
                failed();
                return;
            }
            Log.Info($"「{path}」Load成功 読み込み時間 {Time.Real - startTime:0.00}sec.");
            completed(scene);
        }).AddTo(this);
    }
}
