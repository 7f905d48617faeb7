namespace Nerith.Photo;

// What the stage manager has loaded, is told here.
public sealed partial class PhotoEvent
{
    PhotoStageModelData Stage => Cache.StageModelData;

    public void LoadStageModel(int stageId) => (Stage.StageID, Stage.LoadModelStatus) = (stageId, LoadStatus.Loading);

    public void LoadedStageModel(Scene scene) => (Stage.StageModelObject, Stage.LoadModelStatus) = (scene, LoadStatus.Loaded);

    public void UnloadStageModel()
    {
        if (Stage.StageModelObject is { IsLoaded: true } scene)
            Scenes.Unload(scene);
        (Stage.StageModelObject, Stage.StageID, Stage.LoadModelStatus) = (null, -1, LoadStatus.None);
    }

    /// <summary>The stage stays where its light was baked; the studio moves instead.</summary>
    public void UpdateStageOffset()
    {
        if (Stage.LoadModelStatus != LoadStatus.Loaded)
            return;
        var (place, angles) = (-photoData.StageData.Position, -Angles.From(photoData.StageData.Rotate));
        if (Transform.LocalPosition == place && Transform.LocalRotation == Angles.ToRotation(angles))
            return;
        (Transform.LocalPosition, Transform.LocalAngles) = (place, angles);
        foreach (var bones in Node.AllBelow<SpringBones>())
            bones.Reset();
    }

    public void LoadWeatherModel(int weatherId) => (Stage.WeatherID, Stage.LoadWeatherStatus) = (weatherId, LoadStatus.Loading);

    public void LoadedWeatherModel(Scenode sky) => (Stage.WeatherModelObject, Stage.LoadWeatherStatus) = (sky, LoadStatus.Loaded);

    public void UnloadWeatherModel()
    {
        Stage.WeatherModelObject?.Destroy();
        (Stage.WeatherModelObject, Stage.WeatherID, Stage.LoadWeatherStatus) = (null, -1, LoadStatus.None);
    }
}
