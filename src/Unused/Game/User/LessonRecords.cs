/*
 * Ties lesson frames to a LocalUser from outside that class. UpdateLessonData puts a frame into
 * both the inventory and the device list, and the other members read one of the two, so changes
 * should go through it to keep both in step.
 */
using System.Runtime.CompilerServices;
using Nerith.Api.DataUserLesson;

namespace Nerith.General;

/// <summary>Lesson frames that run on this device. The lessons of the game are those of TrainingData.</summary>
public static class LessonRecords
{
    sealed class Frames
    {
        public readonly Inventory<UserLessonFrame> All =
            new(static frame => frame.FrameSetNo, static frame => frame.HeroineId);
        public readonly LessonDeviceDataList Devices = new();
    }

    /// <summary>
    /// The keys are weak: an entry does not keep its user alive, and its frames go when the user is
    /// collected.
    /// </summary>
    static readonly ConditionalWeakTable<LocalUser, Frames> frames = [];

    extension(LocalUser user)
    {
        // The first access creates the entry through the parameterless constructor, which Frames
        // must therefore keep.
        Frames Own => frames.GetOrCreateValue(user);

        public LessonDeviceDataList DeviceDataList => user.Own.Devices;

        public UserLessonFrame? GetUserLessonFrame(int frameNo) => user.Own.All.Find(frameNo);

        public IReadOnlyList<UserLessonFrame> GetUserLessonFrameAll() => user.Own.All;

        public void UpdateLessonData(params IEnumerable<UserLessonFrame?>? changed)
        {
            foreach (var frame in changed?.OfType<UserLessonFrame>() ?? [])
            {
                user.Own.All.Put(frame);
                user.Own.Devices.Update(frame);
            }
        }

        public bool IsCompleteLesson() => user.Own.Devices.IsComplete();

        public bool IsCompleteLesson(int characterId) => user.Own.Devices.IsComplete(characterId);
    }
}
