namespace Nerith.Scenario;

/// <summary>Downloads the stages of a timeline scene.</summary>
public sealed class AddressableSceneManager : Component
{
    /// <summary>Ends with one of its two actions. A stage that the catalog does not know fails at once.</summary>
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
