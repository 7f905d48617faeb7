using static Nerith.General.FacialDefine;

namespace Nerith.Scenario;

/// <summary>The backlog of a timeline scene.</summary>
public sealed partial class LogManager : Component
{
    public enum LogType { Line, Choice, Subtitle }

    /// <summary>An entry as it travels between a timeline scene and the script around it.</summary>
    /// <param name="chara">A heroine's number, or the name of a face's file.</param>
    public sealed record LogData(LogType type = LogType.Line, string chara = "", eFacialTags tag = eFacialTags.Default,
        string name = "", string text = "", MSoundData? mSoundData = null);

    readonly List<LogData> entries = [];

    public int Count => entries.Count;

    public void AddLine(string name, string chara, eFacialTags tag, string text, MSoundData? voice) =>
        entries.Add(new(LogType.Line, chara, tag, name, text, voice));

    public void AddSubtitle(string chara, eFacialTags tag, string text, MSoundData? voice) =>
        entries.Add(new(LogType.Subtitle, chara, tag, "", text, voice));

    public void AddChoice(string chara, eFacialTags tag, string text) =>
        entries.Add(new(LogType.Choice, chara, tag, LocalUser.Instance.UserName.CurrentValue, text));

    /// <summary>Fills a list with the entries after the first <paramref name="top"/>.</summary>
    public void GetLogData(List<LogData> datas, int top)
    {
        datas.Clear();
        datas.AddRange(entries.Skip(top));
    }

    /// <summary>Moves the entries of a list here.</summary>
    public void SetLogData(List<LogData> datas)
    {
        entries.AddRange(datas);
        datas.Clear();
    }

    public void Show(Action? closed) => closed?.Invoke();

    public void Hide(bool immediately) { }
}
