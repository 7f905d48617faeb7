using Nerith.Home;

namespace Nerith.UI;

/// <summary>
/// Loads the place where a heroine receives the player. The better they know each other, the more of her places she shows.
/// </summary>
public sealed class CommunicateStageManager : Component
{
    const string DefaultStage = "Assets/AssetBundle/Graphics/Scenes/Individual/CommunicateStage.ovra";

    const int None = -1;

    Scene? stageScene;
    int stageID = None;

    public MapLocator? GetMapLocator { get => field.Alive(); private set; }

    public DressRoomLocator? GetDressRoomLocator { get => field.Alive(); private set; }

    public CameraBrain? GetCameraBrain { get => field.Alive(); private set; }

    public Scenode? GetStageObject { get => field.Alive(); private set; }

    /// <summary>
    /// Id of the stage on which a heroine receives the player: the last that her level has reached, of those for everybody
    /// and her own.
    /// </summary>
    public static int StageOf(int heroineId)
    {
        var level = LocalUser.Instance.GetTUserHeroineInventoryByHeroineId(heroineId)?.Level ?? 1;
        return MasterData.GetMCommunicateStageAll().Where(row => row.HeroineId == 0 || row.HeroineId == heroineId)
            .OrderBy(static row => row.HeroineLv).LastOrDefault(row => row.HeroineLv <= level)?.StageId ?? 0;
    }

    /// <summary>Loads a heroine's stage, and ends when it is there or cannot be loaded.</summary>
    public IEnumerator<Wait> LoadStageAsync(int heroineId)
    {
        var wanted = StageOf(heroineId);
        if (wanted != stageID || stageScene is not { IsLoaded: true })
        {
            var former = stageScene;
            stageScene = null;
            stageID = wanted;
            if (former is { IsLoaded: true })
                yield return Wait.For(Scenes.Unload(former));
            var path = MasterData.GetMStage(wanted)?.ScenePath ?? DefaultStage;
            if (path.Length > 0)
                yield return Wait.For(
                    ResourceLoader.AssetBundleSceneLoadAsync(path, SceneMode.Additive).Do(scene => stageScene = scene));
        }
        if (stageScene is not null)
            Take(stageScene, heroineId);
    }

    public void SetActiveStage(bool isActive)
    {
        foreach (var part in (Scenode?[])[GetStageObject, GetMapLocator?.Node, GetCameraBrain?.Node])
            part?.ActiveSelf = isActive;
    }

    void Take(Scene scene, int heroineId)
    {
        GetMapLocator = Find<MapLocator>(scene);
        GetMapLocator?.ListCharacterData.FirstOrDefault()?.CharacterId = heroineId;
        GetDressRoomLocator = Find<DressRoomLocator>(scene);
        GetCameraBrain = Find<CameraBrain>(scene);
        GetStageObject = scene.Roots.FirstOrDefault(static root => root.Name == "Scenode");
        // The image effects of stories must not apply to a visit.
        Find<PostProcessManage>(scene)?.Node.ActiveSelf = false;
    }

    static T? Find<T>(Scene scene) where T : Component =>
        scene.Roots.Select(static root => root.Below<T>(inactive: true)).FirstOrDefault(static found => found is not null);
}
