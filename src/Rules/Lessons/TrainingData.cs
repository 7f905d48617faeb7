using System.Text.Json.Serialization;

namespace Nerith.Training;

/// <summary>
/// The lessons as they stood at one moment of the server's clock; <see cref="LessonRules"/> tells how they go on from
/// there. The server keeps them in this form, and so does the local simulation.
/// </summary>
public sealed class TrainingData
{
    /// <summary>Seconds of charge that were left at that moment.</summary>
    [JsonPropertyName("chargedTime")]
    public long ChargedTime { get; set; }

    /// <summary>The moment of the record, in Unix seconds.</summary>
    [JsonPropertyName("startTime")]
    public long StartTime { get; set; }

    /// <summary>How many frames are open.</summary>
    [JsonPropertyName("avarableFrame")]
    public int AvarableFrame { get; set; } = LessonRules.MostFrames;

    /// <summary>At least one for each open frame, in their order.</summary>
    [JsonPropertyName("trainingFrameDatas")]
    public List<TrainingFrameData> TrainingFrameDatas
    {
        get
        {
            while (field.Count < AvarableFrame)
                field.Add(new TrainingFrameData());
            return field;
        }
        init;
    } = [];

    /// <summary>Takes frames and charge from the server's record of the <see cref="StartTime"/>.</summary>
    public void SetTrainingData(Api.Training.Training record)
    {
        AvarableFrame = record.FrameReleaseCnt;
        ChargedTime = Math.Max(record.ChargeLimitAt - StartTime, 0);
        for (var i = 0; i < AvarableFrame; i++)
            TrainingFrameDatas[i] = record.CharacterList.ElementAtOrDefault(i) is { } pupil
                ? new TrainingFrameData { CharacterID = pupil.CharacterId, ProgressCount = pupil.PlayingSecond }
                : new TrainingFrameData();
    }
}

/// <summary>A slot for one character in the lessons.</summary>
public sealed class TrainingFrameData
{
    /// <summary>The id of the character who trains here; below 1 while the frame is empty.</summary>
    [JsonPropertyName("characterId")]
    public int CharacterID { get; set; }

    /// <summary>Seconds that she has trained towards her next reward.</summary>
    [JsonPropertyName("progressCount")]
    public long ProgressCount { get; set; } = -1;

    [JsonIgnore]
    public bool IsOccupied => CharacterID > 0;
}

/// <summary>An item that a lesson uses up, and how many of it.</summary>
public sealed record TrainingItemData(int ItemID, int ConsumeNum);
