using Nerith.Effect;
using Nerith.OvraEx;
using Nerith.UI;
using static Nerith.General.GameDefine;

namespace Nerith.Photo;

/// <summary>Makes stage, time of day and what floats in the air follow the layout, one step a frame.</summary>
public sealed class PhotoStudioStageManager : PhotoBase, IUpdate
{
    /// <summary>The key of a stage's place for photographs; a stage without one takes that of its stories.</summary>
    const string PhotoSpot = "photo", StorySpot = "main";

    /// <summary>Where the heroines stand, and the air is full of effects.</summary>
    [Authored] readonly Transform effectRoot = null!;

    [Authored] readonly Transform weatherRoot = null!;

    /// <summary>Keeps the stage's look to the quality that the player has chosen.</summary>
    [Authored] readonly StageResolutionCamera quality = null!;

    Atmosphere? air;

    /// <summary>The mood in which the stage came.</summary>
    string ownMood = "";

    /// <summary>Id of the last stage that could be loaded.</summary>
    int goodStage = -1;

    int shownEffect;
    EffHandle? effect;

    public static bool IsNeedStageLoad(PhotoStageData stage, PhotoStageModelData model) =>
        stage.StageID >= 0 && stage.StageID != model.StageID && model.LoadModelStatus == LoadStatus.None;

    public static bool IsNeedStageUnload(PhotoStageData stage, PhotoStageModelData model) =>
        stage.StageID != model.StageID && model.LoadModelStatus == LoadStatus.Loaded;

    public static bool IsNeedWeatherLoad(PhotoStageData stage, PhotoStageModelData model) =>
        stage.WeatherID >= 0 && stage.WeatherID != model.WeatherID && model.LoadWeatherStatus == LoadStatus.None;

    public static bool IsNeedWeatherUnload(PhotoStageData stage, PhotoStageModelData model) =>
        stage.WeatherID != model.WeatherID && model.LoadWeatherStatus == LoadStatus.Loaded;

    public void Update()
    {
        if (!MasterData.Instance.Loaded)
            return;
        var (stage, model) = (Data.StageData, Cache.StageModelData);
        if (IsNeedStageLoad(stage, model))
            LoadStage(stage);
        if (IsNeedStageUnload(stage, model))
            UnloadStage();
        if (IsNeedWeatherLoad(stage, model))
            LoadWeather(stage);
        if (IsNeedWeatherUnload(stage, model))
        {
            Hub.UnloadWeatherModel();
            ShowTime();
        }
        if (shownEffect != stage.EffectID)
            ShowEffect(stage.EffectID);
        Hub.UpdateStageOffset();
        if (air.Alive() is { Sun: { } sun, Now.SunPlace: var position })
            sun.TurnToFaces(position, Hub.Transform.LocalAngles.Y + 180);
    }

    void LoadStage(PhotoStageData stage)
    {
        if (MasterData.GetMStage(stage.StageID) is { } row)
            Run(Load(row));
    }

    void LoadWeather(PhotoStageData stage)
    {
        if (MasterData.GetMPhotoWeather(stage.WeatherID) is { } row)
            Run(Load(row));
    }

    void UnloadStage()
    {
        Hub.UnloadStageModel();
        air = null;
    }

    IEnumerator<Wait> Load(MStage row)
    {
        Hub.LoadStageModel(row.Id);
        Loading.Instance.Show(LoadingType.Loading);
        Scene? scene = null;
        try
        {
            yield return Wait.For(PositionReplacer.Instance.LoadData(row.Id));
            yield return Wait.For(ResourceLoader.AssetBundleSceneLoadAsync(row.ScenePath, SceneMode.Additive)
                .Do(loaded => scene = loaded));
        }
        finally
        {
            Loading.Instance.Hide(LoadingType.Loading);
        }
        if (scene is null)
            GiveUp(row.Id);
        else
            Show(scene, row.Id);
    }

    /// <summary>Goes back to the last stage that could be loaded, so that the player can choose another one.</summary>
    void GiveUp(int stageId)
    {
        Hub.UnloadStageModel();
        if (Data.StageData.StageID != stageId)
            return;
        Hub.SetStageData(goodStage == stageId ? -1 : goodStage);
        UIManager.CreateToast("背景を読み込めませんでした", ToastComponent.Type.Warning);
    }

    void Show(Scene scene, int stageId)
    {
        goodStage = stageId;
        Hub.LoadedStageModel(scene);
        foreach (var camera in scene.FindComponents<Camera>().ToList())
            camera.Node.DestroyNow();
        quality.Volume_stage = scene.FindScenode("stageVolume")?.Get<Volume>();
        quality.Volume_chara = scene.FindScenode("charaVolume")?.Get<Volume>();
        quality.ChangeQuality();
        air = scene.FindComponent<Atmosphere>();
        ownMood = air?.Mood ?? "";
        if (Data.StageData is { Position: var position, Rotate.IsIdentity: true } && position == Vector3.Zero)
            GoToSpot(stageId);
        ShowTime();
    }

    /// <summary>
    /// Moves the heroines to the stage's place for photographs. Its table says how the stage lies around each place.
    /// </summary>
    void GoToSpot(int stageId)
    {
        var spots = PositionReplacer.Instance.GetDatas(stageId).ToDictionary();
        if (!spots.TryGetValue(PhotoSpot, out var spot) && !spots.TryGetValue(StorySpot, out spot))
            return;
        // Stories look along -z, the studio along +z.
        var turn = -Angles.From(spot.Rotate).Y - 180;
        var position = -Vector3.Transform(spot.Position, Quaternion.Inverse(spot.Rotate));
        var studio = position - Vector3.Transform(PhotoCharaData.InitialPosition, Angles.ToRotation(new(0, turn, 0)));
        Hub.SetStagePosition(-studio.X, -studio.Y, -studio.Z);
        Hub.SetStageRotation(0, -turn, 0);
    }

    IEnumerator<Wait> Load(MPhotoWeatherData row)
    {
        Hub.LoadWeatherModel(row.id);
        Loading.Instance.Show(LoadingType.Loading);
        Scenode? sky = null;
        try
        {
            yield return Wait.For(ResourceLoader.Instantiate(row.prefab_asset, weatherRoot.Node).Do(loaded => sky = loaded));
        }
        finally
        {
            Loading.Instance.Hide(LoadingType.Loading);
        }
        if (sky is null)
        {
            Hub.UnloadWeatherModel();
            if (Data.StageData.WeatherID == row.id)
                Hub.SetWeatherData(-1);
            yield break;
        }
        sky.SetLayerRecursive(LayerType.IgnoreRaycast);
        Hub.LoadedWeatherModel(sky);
        ShowTime();
    }

    /// <summary>A stage paints its own sky. The weather's name ends in the time of day that it shows.</summary>
    void ShowTime()
    {
        if (air.Alive() is not { } sky)
            return;
        var time = MasterData.GetMPhotoWeather(Cache.StageModelData.WeatherID) is { prefab_asset: var path }
            ? Path.GetFileNameWithoutExtension(path).Split('_')[^1].ToLowerInvariant()
            : ownMood;
        // A mood that is not a time of day has the grading of the night.
        var zone = Enum.TryParse<eTimezoneTypes>(time, ignoreCase: true, out var known) ? known : eTimezoneTypes.NIGHT;
        sky.Node.Scene.FindComponent<PostProcessTimezone>()?.Set(zone);
        sky.Mood = time;
    }

    void ShowEffect(int effectId)
    {
        shownEffect = effectId;
        var manager = EffectManager.CreateInstance(Cache.CurrentCamera);
        manager.Stop(effect);
        effect = MasterData.GetMPhotoEffect(effectId) is { effect.Length: > 0 } row
            ? manager.PlayLocalCoordinate(row.effect, Vector3.Zero, Quaternion.Identity, Vector3.One, effectRoot)
            : null;
    }
}
