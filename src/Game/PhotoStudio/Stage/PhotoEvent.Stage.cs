/*
 * Records which stage and weather are loaded, and moves the studio to fit the stage.
 * PhotoStudioStageManager drives it: both statuses go from None through Loading to Loaded, and
 * unloading returns them to None. It starts a load only from None and unloads a finished one only
 * from Loaded.
 */
namespace Nerith.Photo;

// The stage manager reports here what it loads.
public sealed partial class PhotoEvent
{
    PhotoStageModelData Stage => Cache.StageModelData;

    public void LoadStageModel(int stageId)
    {
        Stage.StageID = stageId;
        Stage.LoadModelStatus = LoadStatus.Loading;
    }

    public void LoadedStageModel(Scene scene)
    {
        Stage.StageModelObject = scene;
        Stage.LoadModelStatus = LoadStatus.Loaded;
    }

    /// <summary>
    /// Also ends a failed load, when there is no scene and only the id and status need resetting.
    /// </summary>
    public void UnloadStageModel()
    {
        if (Stage.StageModelObject is { IsLoaded: true } scene)
            Scenes.Unload(scene);
        Stage.StageModelObject = null;
        Stage.StageID = -1;
        Stage.LoadModelStatus = LoadStatus.None;
    }

    /// <summary>The stage stays where its light was baked; the studio moves instead.</summary>
    public void UpdateStageOffset()
    {
        if (Stage.LoadModelStatus != LoadStatus.Loaded)
            return;
        // A layout position of (0, 0, 3) puts the studio at (0, 0, -3).
        var position = -photoData.StageData.Position;
        var angles = -Angles.From(photoData.StageData.Rotate);
        // The manager's Update calls this each frame, so without this return the spring bones
        // would be reset continually.
        if (Transform.LocalPosition == position && Transform.LocalRotation == Angles.ToRotation(angles))
            return;
        Transform.LocalPosition = position;
        Transform.LocalAngles = angles;
        foreach (var bones in Node.AllBelow<SpringBones>())
            bones.Reset();
    }

    public void LoadWeatherModel(int weatherId)
    {
        Stage.WeatherID = weatherId;
        Stage.LoadWeatherStatus = LoadStatus.Loading;
    }

    public void LoadedWeatherModel(Scenode sky)
    {
        Stage.WeatherModelObject = sky;
        Stage.LoadWeatherStatus = LoadStatus.Loaded;
    }

    public void UnloadWeatherModel()
    {
        Stage.WeatherModelObject?.Destroy();
        Stage.WeatherModelObject = null;
        // With -1 here, the same weather can be requested again.
        Stage.WeatherID = -1;
        Stage.LoadWeatherStatus = LoadStatus.None;
    }
}
