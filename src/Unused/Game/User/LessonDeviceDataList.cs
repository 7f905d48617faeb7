using System.Globalization;
using Nerith.Api.DataUserLesson;

namespace Nerith.General;

/// <summary>
/// When each lesson ends, as this device remembers it: a finished one can be told without asking the server.
/// </summary>
public sealed class LessonDeviceDataList
{
    readonly List<LessonDeviceData> datas = [];

    /// <summary>Frames count from 1; the first that is not remembered ends the list.</summary>
    public LessonDeviceDataList()
    {
        for (var no = 1; Preferences.Game.Has(KeyChara(no)); no++)
        {
            var end = long.TryParse(Preferences.Game.GetString(KeyFinishAt(no)), CultureInfo.InvariantCulture,
                out var stored) ? stored : 0;
            datas.Add(new LessonDeviceData(no, Preferences.Game.GetInt(KeyChara(no), -1), end));
        }
    }

    public IReadOnlyList<LessonDeviceData> Datas => datas;

    public bool IsComplete() => datas.Exists(static lesson => lesson.IsComplete());

    public bool IsComplete(int characterId) =>
        datas.Exists(lesson => lesson.CharacterID == characterId && lesson.IsComplete());

    public void Update(UserLessonFrame frame)
    {
        var lesson = new LessonDeviceData(frame.FrameSetNo, frame.HeroineId, frame.FinishAt);
        if (datas.FindIndex(known => known.No == lesson.No) is >= 0 and var index)
            datas[index] = lesson;
        else
            datas.Add(lesson);
        Preferences.Game.Set(KeyChara(lesson.No), lesson.CharacterID);
        Preferences.Game.Set(KeyFinishAt(lesson.No), lesson.FinihAt.ToString(CultureInfo.InvariantCulture));
        Preferences.Game.Save();
    }

    static string KeyChara(int no) => $"LessonFrame{no}Chara";

    static string KeyFinishAt(int no) => $"LessonFrame{no}Time";
}

/// <param name="FinihAt">Unix seconds of the server; 0 for no lesson.</param>
public sealed record LessonDeviceData(int No, int CharacterID, long FinihAt)
{
    public bool IsComplete() => FinihAt != 0 && !TimeEx.IsRunningUntil(FinihAt);
}
