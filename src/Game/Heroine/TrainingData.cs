namespace Nerith.Training;

/// <summary>The lessons as they stood at one moment of the server's clock; how they stand now follows from the time since.</summary>
public sealed class TrainingData
{
    /// <summary>Seconds of charge that can be held without a boost.</summary>
    public const long MAX_CHARGE_TIME = 12 * 3600;

    readonly List<TrainingFrameData> frames = [];

    /// <summary>The moment, in Unix seconds.</summary>
    public long StartTime { get; set; }

    /// <summary>Seconds of charge that were left then.</summary>
    public long ChargedTime { get; set; }

    /// <summary>How many frames are open.</summary>
    public int AvarableFrame { get; set; } = 2;

    /// <summary>At least one for each open frame, in their order.</summary>
    public List<TrainingFrameData> TrainingFrameDatas
    {
        get
        {
            while (frames.Count < AvarableFrame)
                frames.Add(new TrainingFrameData());
            return frames;
        }
    }

    /// <summary>What the player has chosen for the next charge.</summary>
    public List<TrainingItemData> TrainingItemDatas { get; private set; } = [];

    public void CopyCaches(TrainingData? other) => TrainingItemDatas = other?.TrainingItemDatas ?? TrainingItemDatas;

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

/// <summary>A place for one character in the lessons.</summary>
public sealed class TrainingFrameData
{
    /// <summary>Below 1 while the frame is empty.</summary>
    public int CharacterID { get; set; }

    /// <summary>Seconds that she has trained towards her next reward.</summary>
    public long ProgressCount { get; set; } = -1;
}

public sealed record TrainingItemData(int ItemID, int ConsumeNum);
