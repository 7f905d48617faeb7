using Nerith.Training;

namespace Nerith.Rules;

/// <summary>
/// How lessons go on. While there is charge, each character in a frame trains, and earns a reward for each full span.
/// Empty frames use no charge.
/// </summary>
public static class LessonRules
{
    /// <summary>Frames that every player has, and frames of a player who has bought all others.</summary>
    public const int FreeFrames = 1, MostFrames = 2;

    /// <summary>Seconds of training for one reward, at every rarity.</summary>
    public const long RewardSpan = 4 * GameDefine.SECOND_OF_HOUR;

    /// <summary>A reward holds a number of the character's pieces, and experience for her heroine.</summary>
    public const int LeastPieces = 1, MostPieces = 3, HeroineExp = 60;

    /// <summary>The growth pass doubles what an item charges, and how much can be held.</summary>
    const int BoostRate = 2;

    const long MaxChargeTime = 12 * GameDefine.SECOND_OF_HOUR;

    public static int BoostRateOf(bool isBoosted) => isBoosted ? BoostRate : 1;

    /// <summary>Seconds of charge that can be held.</summary>
    public static long MaxCharge(bool isBoosted) => MaxChargeTime * BoostRateOf(isBoosted);

    /// <summary>Seconds that so many of an item charge.</summary>
    public static long ChargeOf(MTrainingItem? item, int count, bool isBoosted) =>
        (long)count * (item?.ChargeSecond ?? 0) * BoostRateOf(isBoosted);

    /// <summary>How many items can be used until the charge is full. The last one may be used only in part.</summary>
    public static int UsefulItems(long room, long secondsEach) =>
        room <= 0 || secondsEach <= 0 ? 0 : (int)((room + secondsEach - 1) / secondsEach);

    /// <summary>Seconds of training between the record and a moment.</summary>
    public static long TrainedAt(this TrainingData data, long now) => Math.Min(data.ChargedTime, now - data.StartTime);

    public static long ChargeLeftAt(this TrainingData data, long now) => data.OccupiedFrames().Any()
        ? Math.Max(data.ChargedTime + data.StartTime - now, 0)
        : data.ChargedTime;

    /// <summary>Brings the record to a moment. What has been earned since waits in the frames.</summary>
    public static void MoveTo(this TrainingData data, long now)
    {
        // A clock that was set back takes nothing away.
        var trained = Math.Max(data.TrainedAt(now), 0);
        data.ChargedTime = data.ChargeLeftAt(Math.Max(now, data.StartTime));
        data.StartTime = now;
        foreach (var frame in data.OccupiedFrames())
            frame.ProgressCount += trained;
    }

    /// <summary>Takes the rewards that a frame's character has earned, and tells how many.</summary>
    public static int Collect(this TrainingFrameData frame, long span = RewardSpan)
    {
        var rewards = frame.ProgressCount / span;
        frame.ProgressCount -= rewards * span;
        return (int)rewards;
    }

    public static IEnumerable<TrainingFrameData> OccupiedFrames(this TrainingData data) =>
        data.TrainingFrameDatas.Take(data.AvarableFrame).Where(static frame => frame.IsOccupied);

    /// <summary>Adds charge. What goes beyond the limit is lost, but charge that was there stays.</summary>
    public static void Charge(this TrainingData data, long seconds, long most) =>
        data.ChargedTime = Math.Max(data.ChargedTime, Math.Min(data.ChargedTime + seconds, most));

    /// <summary>
    /// Puts characters into the frames. One who stays in her frame keeps her progress; a new one begins from nothing.
    /// Returns the frames of those who have left.
    /// </summary>
    public static List<TrainingFrameData> Seat(this TrainingData data, IReadOnlyList<int> characterIds)
    {
        List<TrainingFrameData> left = [];
        foreach (var (index, id) in characterIds.Index())
        {
            var frame = data.TrainingFrameDatas[index];
            if (frame.CharacterID == id)
                continue;
            left.Add(frame);
            data.TrainingFrameDatas[index] = new TrainingFrameData { CharacterID = id, ProgressCount = 0 };
        }
        return left;
    }
}
