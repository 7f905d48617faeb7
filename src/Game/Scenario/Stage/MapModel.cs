using Nerith.Ebbet;
using Nerith.EventMacro;
using Nerith.OvraEx;

namespace Nerith.ADV;

/// <summary>
/// The stages of a story. Each is a separate scene. The one that was shown last determines the post-processing.
/// </summary>
public sealed partial class MapModel : ModelBase<MapModelInfo>
{
    const string FallbackScene = "Assets/AssetBundle/Graphics/Scenes/Bmap_00_B.ovra";

    readonly Dictionary<string, Scene> loadScenes = [];
    readonly Dictionary<string, int> preloadStageTargets = [];
    readonly List<SceneState> sceneHistory = [];

    /// <summary>Loads a stage and shows it. <paramref name="onLoaded"/> is also called after a failed load.</summary>
    public IEnumerator<Wait> Load(string cid, int stageId, Vector3 position, Quaternion rotation, StageTime time,
        CameraSettings cameraSettings, RootPosition root, Action? onLoaded, Component owner)
    {
        yield return Wait.For(LoadStage(cid, MasterData.GetMStage(stageId), owner));
        if (loadScenes.ContainsKey(cid))
        {
            Setup(cid, position, rotation, cameraSettings, root);
            yield return Wait.For(SetTimeSkydome(cid, time));
            // The time of day has changed the stage's profiles, so the story's own settings are applied again.
            SetLatestActiveScene(cameraSettings);
        }
        onLoaded?.Invoke();
    }

    public Observable<Scene> LoadStage(string cid, MStage? stage, Component owner) =>
        loadScenes.TryGetValue(cid, out var loaded)
            ? Observable.Return(loaded)
            : ResourceLoader.AssetBundleSceneLoadAsync(PathOf(stage), SceneMode.Additive)
                .WhereNotNull().TakeUntilDestroy(owner).Do(scene => loadScenes[cid] = scene);

    /// <summary>Moves the contents of a stage's loaded scene into a model.</summary>
    public void Setup(string cid, Vector3 position, Quaternion rotation, CameraSettings cameraSettings, RootPosition root)
    {
        SetActiveScene(cid, cameraSettings);
        // If the stage is set up again, its contents have to leave the old nodes, which are destroyed.
        var former = Find(cid);
        var contents = (former?.Model.Children ?? loadScenes[cid].Roots).ToList();
        var top = new Scenode(cid);
        var positionNode = new Scenode("position", top);
        var model = new Scenode("StageModel", positionNode);
        contents.ForEach(node => node.SetParent(model));
        foreach (var camera in model.AllBelow<Camera>(inactive: true).ToList())
            camera.Node.DestroyNow();
        model.SetLayerRecursive(LayerType.PostProcessing);
        var atmosphere = model.Below<Atmosphere>(inactive: true);
        var sky = model.Tree().FirstOrDefault(static node => node.Name.Contains("skydome"));
        AddInfo(cid, new()
        {
            Name = cid,
            Top = top,
            Position = positionNode,
            Model = model,
            Atmosphere = atmosphere,
            KeepWalking = positionNode.Below<KeepWalking>(inactive: true),
            Skydome = former?.Skydome ?? sky,
            DefaultSkydome = former is null ? sky : former.DefaultSkydome,
            OwnTimezone = former?.OwnTimezone ?? atmosphere?.Timezone() ?? GameDefine.eTimezoneTypes.NONE
        });
        SetPositionAndRotation(cid, position, rotation, root);
    }

    /// <summary>
    /// Places a stage. The stage itself does not move; instead, the root of the characters and the camera moves the
    /// opposite way.
    /// </summary>
    public void SetPositionAndRotation(string cid, Vector3 position, Quaternion rotation, RootPosition root)
    {
        if (Find(cid) is not { } info)
            return;
        info.StagePosition = position;
        info.StageRotation = rotation;
        Turn(cid, degrees: 0, root);
    }

    /// <summary>Turns a stage about the script's origin, so that the camera sees another side of it behind the same people.</summary>
    public void Turn(string cid, float degrees, RootPosition root)
    {
        if (Find(cid) is not { } info)
            return;
        info.Turn = Angles.ToRotation(new(0, degrees, 0));
        root.SetStageTransform(Vector3.Transform(info.StagePosition, info.Turn), info.Turn * info.StageRotation);
        Update();
    }

    public void SetWalkSpeed(string cid, float speed, EasingPattern pattern, float durationSec) =>
        Find(cid)?.KeepWalking.Alive()?.ChangeSpeed(speed, pattern, durationSec);

    /// <summary>Shows or hides the sparks and leaves that float over a stage.</summary>
    public void ShowAir(string cid, bool isShown)
    {
        if (Find(cid) is not { } info)
            return;
        foreach (var effect in info.Model.AllBelow<ParticleEffect>(inactive: true))
            effect.Node.ActiveSelf = isShown;
    }

    /// <summary>Closes a grey sky over a stage, at any time of day, or opens it.</summary>
    public void Cloud(string cid, bool isOvercast)
    {
        if (Find(cid) is not { Atmosphere: { } air })
            return;
        air.IsOvercast = isOvercast;
        Update();
    }

    /// <summary>
    /// Has no effect, because a stage's light only depends on its time of day. The callback is called at once.
    /// </summary>
    public void ChangeLight(string cid, Color? color, float? strength, EasingPattern pattern, float duration, Action? onFinish) =>
        onFinish?.Invoke();

    public void Show(string cid, bool isShow, CameraSettings cameraSettings)
    {
        Show(cid, isShow);
        if (isShow)
            SetActiveScene(cid, cameraSettings);
    }

    /// <summary>
    /// Removes a stage; false if it was not loaded. The stage that was shown before it becomes the active one.
    /// </summary>
    public bool Delete(string cid, CameraSettings cameraSettings)
    {
        var wasThere = Delete(cid);
        if (!loadScenes.Remove(cid, out var scene))
            return false;
        if (scene == Scenes.Active)
        {
            cameraSettings.SetCameraPostProcessVolume();
            // Otherwise nodes that are created before the end of this frame would be unloaded with the stage.
            Scenes.Active = cameraSettings.CurrentCamera?.Node.Scene ?? scene;
        }
        Scenes.Unload(scene);
        RemoveSceneHistory(cid);
        SetLatestActiveScene(cameraSettings);
        return wasThere;
    }

    public bool SetActiveScene(string cid, CameraSettings cameraSettings)
    {
        if (loadScenes.GetValueOrDefault(cid) is not { IsLoaded: true } scene)
            return false;
        Scenes.Active = scene;
        SetScenePostProcessVolume(scene, cameraSettings);
        AddSceneHistory(cid);
        return true;
    }

    /// <summary>Applies a scene's post-processing to the camera, or the camera's own if the scene has none.</summary>
    public static void SetScenePostProcessVolume(Scene scene, CameraSettings cameraSettings)
    {
        if (scene.IsLoaded)
            cameraSettings.SetPostProcessVolume(scene.FindComponent<PostProcessManage>() ?? cameraSettings.PostProcess);
    }

    public SceneState? FindHistory(string cid) => sceneHistory.Find(state => state.Name == cid);

    /// <summary>
    /// Adds a stage to the history. If it is already there, it keeps its position and becomes active again.
    /// </summary>
    public void AddSceneHistory(string cid)
    {
        if (FindHistory(cid) is { } known)
            known.IsActive = true;
        else
            sceneHistory.Add(new(cid));
    }

    public void RemoveSceneHistory(string cid) => sceneHistory.RemoveAll(state => state.Name == cid);

    public void SetLatestActiveScene(CameraSettings cameraSettings)
    {
        if (sceneHistory.FindLast(static state => state.IsActive) is { } latest)
            SetActiveScene(latest.Name, cameraSettings);
    }

    public void SetTargetSceneActive(string cid, CameraSettings cameraSettings, bool isActive)
    {
        FindHistory(cid)?.IsActive = isActive;
        SetLatestActiveScene(cameraSettings);
    }

    public void AddPreloadStageTarget(string cid, int stageId) => preloadStageTargets.TryAdd(cid, stageId);

    /// <summary>
    /// Loads the files of all registered stages without showing them. They are released when the stage is removed.
    /// </summary>
    public IEnumerator<Wait> Preload(Action? onNext, Action? onComplete, Component owner)
    {
        var targets = preloadStageTargets.ToList();
        preloadStageTargets.Clear();
        foreach (var (cid, stageId) in targets)
        {
            yield return Wait.For(ResourceLoader.AssetBundleLoadAsync<SceneTemplate>(PathOf(MasterData.GetMStage(stageId)))
                .WhereNotNull().TakeUntilDestroy(owner).Do(files => ModelRes.Addtion(cid, files)));
            onNext?.Invoke();
        }
        onComplete?.Invoke();
    }

    static string PathOf(MStage? stage) => stage?.ScenePath ?? FallbackScene;

    public sealed record SceneState(string Name)
    {
        public bool IsActive { get; set; } = true;
    }
}
