namespace Nerith.Training;

/// <summary>How lessons stand now.</summary>
public static partial class Utility
{
    /// <summary>Seconds of training for one reward, at every rarity.</summary>
    const long RewardSpan = 4 * 3600;

    /// <summary>The seconds since the record that its charge has covered.</summary>
    public static long ValidElapsedTime(TrainingData data) => Math.Min(data.ChargedTime, TimeEx.NowUnixTime - data.StartTime);

    /// <summary>The seconds of charge that are left. Nobody who trains uses none.</summary>
    public static long RemainingChargedTime(TrainingData data) => data.TrainingFrameDatas.Exists(static frame => frame.CharacterID > 0)
        ? Math.Max(data.ChargedTime + data.StartTime - TimeEx.NowUnixTime, 0)
        : data.ChargedTime;

    public static string RemainTimeFormat(long seconds) => $"{seconds / 3600:D2}:{seconds / 60 % 60:D2}:{seconds % 60:D2}";

    /// <summary>Whether somebody has earned a reward with these seconds.</summary>
    public static bool AvailableReward(long elapsed, TrainingData data)
    {
        foreach (var frame in data.TrainingFrameDatas)
            if (frame.CharacterID > 0 && frame.ProgressCount + elapsed >= RewardSpan)
                return true;
        return false;
    }
}
