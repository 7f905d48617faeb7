namespace Nerith.Training;

/// <summary>How lessons stand now.</summary>
public static partial class Utility
{
    /// <summary>Seconds of training for one reward, at every rarity.</summary>
    const long RewardSpan = 4 * 3600;

    /// <summary>The seconds since the record that its charge has covered.</summary>
    public static long ValidElapsedTime(TrainingData data) => Math.Min(data.ChargedTime, TimeEx.NowUnixTime - data.StartTime);

    /// <summary>Whether somebody has earned a reward with these seconds.</summary>
    public static bool AvailableReward(long elapsed, TrainingData data)
    {
        foreach (var frame in data.TrainingFrameDatas)
            if (frame.CharacterID > 0 && frame.ProgressCount + elapsed >= RewardSpan)
                return true;
        return false;
    }
}
