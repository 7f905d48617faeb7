using Nerith.Auralis;
using static Nerith.General.SoundDefine;

namespace Nerith.Training;

/// <summary>How lessons stand now. Times are in seconds.</summary>
public static partial class Utility
{
    /// <summary>The server's time, which lessons go by.</summary>
    public static long CurrentUnixTime => TimeEx.NowUnixTime;

    public static bool ValidAccelerationPass => TimeEx.IsRunningUntil(LocalUser.Instance.AccelerationAt.CurrentValue);

    /// <summary>The factor by which the growth boost raises what an item charges.</summary>
    public static int AccelerationPassRate => LessonRules.BoostRateOf(ValidAccelerationPass);

    /// <summary>The most charge that can be held.</summary>
    public static long MaxChargeTime => TrainingDebug.Instance is { IsDebugGUITraining: true, MaxChargeTime: var most }
        ? most * AccelerationPassRate
        : LessonRules.MaxCharge(ValidAccelerationPass);

    /// <summary>How long the characters have trained since the record was made. Training stops with the charge.</summary>
    public static long ValidElapsedTime(TrainingData data) => data.TrainedAt(CurrentUnixTime);

    public static long RemainingChargedTime(TrainingData data) => data.ChargeLeftAt(CurrentUnixTime);

    public static bool ExistRemainingChargedTime(TrainingData data) => RemainingChargedTime(data) > 0;

    /// <summary>Whether anybody is in training, and so uses up the charge.</summary>
    public static bool ConsumableChargedTime(TrainingData data) => data.OccupiedFrames().Any();

    public static bool IsAvailableTraining(TrainingData data, TrainingFrameData frame) =>
        frame.IsOccupied && ExistRemainingChargedTime(data);

    /// <summary>How long a character has trained for her next reward.</summary>
    public static long PlayingTime(TrainingData data, TrainingFrameData frame) =>
        frame.IsOccupied ? frame.ProgressCount + ValidElapsedTime(data) : 0;

    /// <summary>Seconds that a character has to train for one reward.</summary>
    public static long RewardSpan => TrainingDebug.Instance is { IsDebugGUITraining: true, RewardSpan: var span }
        ? span
        : LessonRules.RewardSpan;

    /// <summary>Whether any character has earned a reward after so many more seconds of training.</summary>
    public static bool AvailableReward(long elapsed, TrainingData data)
    {
        foreach (var frame in data.TrainingFrameDatas)
            if (frame.IsOccupied && frame.ProgressCount + elapsed >= RewardSpan)
                return true;
        return false;
    }

    /// <summary>Whether the charge of a record is enough for any character to earn a reward.</summary>
    public static bool IsExpectAvailableReward(TrainingData? data) => data is not null && AvailableReward(data.ChargedTime, data);

    /// <summary>
    /// The time until the next reward, or another value if none is ahead. Rewards that are due already don't count.
    /// Only tests call it.
    /// </summary>
    public static long RemainGetRewardSeconds(TrainingData? data, long errorValue)
    {
        if (data is null)
            return errorValue;
        var played = ValidElapsedTime(data);
        return data.OccupiedFrames().Select(frame => RewardSpan - played - frame.ProgressCount).Where(static left => left >= 0)
            .DefaultIfEmpty(errorValue).Min();
    }

    /// <summary>The time that the chosen items charge.</summary>
    public static long ChargeTime(IEnumerable<TrainingItemData> items) => items.Sum(static item => LessonRules.ChargeOf(
        MasterData.GetMTrainingItemAll().FirstOrDefault(row => row.ItemId == item.ItemID), item.ConsumeNum, ValidAccelerationPass));

    /// <summary>Formats a time such as 03:59:07.</summary>
    public static string RemainTimeFormat(long seconds) => TimerBase.SecToString(seconds);

    public static void PlayVoiceAtCharacterSelect(int characterId) => PlayVoice(eSoundTags.LESSON_START, [characterId]);

    public static void PlayVoiceAtEnergyCharge(IEnumerable<int> characterIds) =>
        PlayVoice(eSoundTags.LESSON_PRESENT, characterIds);

    public static void PlayVoiceAtReward(IEnumerable<int> characterIds) =>
        PlayVoice(eSoundTags.LESSON_COMPLETE, characterIds);

    public static void PlayTrainingBGM() => SoundUtility.PlayBGM(eSoundIDs.bgm_0016_ev_19, SoundUtility.FADE);

    /// <summary>Plays a line for an occasion, spoken by the heroine of one of the characters.</summary>
    static void PlayVoice(eSoundTags tag, IEnumerable<int> characterIds)
    {
        var heroines = characterIds.Select(MasterData.GetMCharacter).OfType<MCharacter>()
            .Select(static row => row.HeroineId).ToList();
        if (heroines.Count == 0)
            return;
        SoundManager.Instance.VoicePlayer.Stop();
        SoundUtility.RandomVoicePlay(MasterData.GetMTrainingVoiceAll(), tag, Chance.Game.Pick(heroines));
    }
}
