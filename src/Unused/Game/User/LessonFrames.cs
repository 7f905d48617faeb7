/*
 * Answers questions about lesson frames, for a whole sequence or a single frame. The sequence
 * methods go through Present, which turns a null list into an empty one and drops null entries, so
 * predicates receive real frames. Whether a lesson is over depends on FinishAt against the clock
 * of TimeEx, so the same frame can answer differently later. RemainingTime subtracts in double
 * before it narrows to float, because a float near 1.7 billion moves in steps of 128 seconds.
 */
using Nerith.Api.DataUserLesson;
using static System.FormattableString;
using Frames = System.Collections.Generic.IEnumerable<Nerith.Api.DataUserLesson.UserLessonFrame?>;

namespace Nerith.General;

/// <summary>Reads the records of lesson frames. For a missing frame or list, the result is false, null or 0.</summary>
public static class LessonFrames
{
    public static int CountIf(this Frames? frames, Func<UserLessonFrame, bool> fits) => Present(frames).Count(fits);

    public static UserLessonFrame? GetSpace(this Frames? frames, int frameNo) =>
        Present(frames).FirstOrDefault(frame => frame.FrameSetNo == frameNo);

    public static UserLessonFrame? GetContent(this Frames? frames, int frameNo) => frames.GetSpace(frameNo);

    public static UserLessonFrame? CharacterContent(this Frames? frames, int heroineId) =>
        Present(frames).FirstOrDefault(frame => frame.HeroineId == heroineId);

    /// <summary>How many frames have been opened.</summary>
    public static int SpaceNum(this Frames? frames) => frames.CountIf(Liberation);

    /// <summary>
    /// The first frame with this heroine decides; later frames with the same heroine are not looked
    /// at.
    /// </summary>
    public static bool IsDoingLessonCharacter(this Frames? frames, int heroineId) =>
        frames.CharacterContent(heroineId) is { } frame && !frame.IsFinished();

    public static bool Liberation(this UserLessonFrame? frame) => frame?.IsLiberation > 0;

    /// <summary>
    /// A null frame matches neither pattern and gives false, so IsCompleteLesson relies on
    /// IsFinished to turn null away.
    /// </summary>
    public static bool IsEmpty(this UserLessonFrame? frame) => frame is { HeroineId: < 1 } or { LessonId: < 1 };

    public static bool IsFinished(this UserLessonFrame? frame) =>
        frame is not null && !TimeEx.IsRunningUntil(frame.FinishAt);

    public static bool IsCompleteLesson(this UserLessonFrame? frame) => !frame.IsEmpty() && frame.IsFinished();

    /// <summary>Seconds until the lesson ends; negative once it is over.</summary>
    public static float RemainingTime(this UserLessonFrame frame) => (float)(frame.FinishAt - TimeEx.NowUnixTimeDouble);

    /// <summary>
    /// Overwrites the target in place, so whoever holds that object sees the new values. With a
    /// target given, the source must not be null.
    /// </summary>
    public static void CopyValues(this UserLessonFrame? target, UserLessonFrame source)
    {
        if (target is null)
            return;
        target.FrameSetNo = source.FrameSetNo;
        target.HeroineId = source.HeroineId;
        target.LessonId = source.LessonId;
        target.IsLiberation = source.IsLiberation;
        target.FinishAt = source.FinishAt;
    }

    /// <summary>The frame as the log shows it.</summary>
    public static string Str(this UserLessonFrame? frame) => frame is null
        ? "SpaceData( null )"
        : Invariant($"SpaceData( ID:{frame.FrameSetNo}, LessonID:{frame.LessonId}, CharacterID:{frame.HeroineId}, ")
            + Invariant($"At:{TimeEx.UnixTimeToDateTime(frame.FinishAt):yyyy-MM-dd HH:mm:ss}, Liberation:{frame.IsLiberation} )");

    static IEnumerable<UserLessonFrame> Present(Frames? frames) => frames?.OfType<UserLessonFrame>() ?? [];
}
