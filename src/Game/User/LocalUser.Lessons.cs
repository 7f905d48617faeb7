using Nerith.Training;

namespace Nerith.General;

// Lessons, and the points of the photo studio.
public sealed partial class LocalUser
{
    const string PhotoPointKey = "PhotoPoint";

    readonly ReactiveProperty<TrainingData> trainingData = new(new TrainingData());

    public ReadOnlyReactiveProperty<TrainingData> Training => trainingData;

    /// <summary>The points of the photo studio. They are stored on this device only.</summary>
    public int PhotoPoint
    {
        get => GamePlayerPrefs.Instance.GetInt(PhotoPointKey);
        set => GamePlayerPrefs.Instance.SetInt(PhotoPointKey, value);
    }

    public TrainingData GetTrainingData() => trainingData.Value;

    public void UpdateTrainingData(TrainingData data) => trainingData.Value = data;

    /// <summary>Takes over the server's record, which was correct at the given time.</summary>
    public void UpdateTrainingData(Api.Training.Training record, long startTime)
    {
        var data = new TrainingData { StartTime = startTime };
        data.SetTrainingData(record);
        UpdateTrainingData(data);
    }

    public void UpdatePhotoPoint(int points) => PhotoPoint = points;

    public void AddPhotoPoint(int points) => PhotoPoint += points;
}
