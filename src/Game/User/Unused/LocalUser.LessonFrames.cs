using Nerith.Api.DataUserLesson;

namespace Nerith.General;

// Lesson frames that run on this device. Nothing calls them yet: the lessons of the game are those of TrainingData.
public sealed partial class LocalUser
{
    readonly Inventory<UserLessonFrame> lessonFrames =
        new(static frame => frame.FrameSetNo, static frame => frame.HeroineId);

    public LessonDeviceDataList DeviceDataList => field ??= new();

    public UserLessonFrame? GetUserLessonFrame(int frameNo) => lessonFrames.Find(frameNo);

    public IReadOnlyList<UserLessonFrame> GetUserLessonFrameAll() => lessonFrames;

    public void UpdateLessonData(params IEnumerable<UserLessonFrame?>? frames)
    {
        foreach (var frame in frames?.OfType<UserLessonFrame>() ?? [])
        {
            lessonFrames.Put(frame);
            DeviceDataList.Update(frame);
        }
    }

    public bool IsCompleteLesson() => DeviceDataList.IsComplete();

    public bool IsCompleteLesson(int characterId) => DeviceDataList.IsComplete(characterId);
}
