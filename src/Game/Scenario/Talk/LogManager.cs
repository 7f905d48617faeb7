/*
 * Keeps the lines of a scene as plain data and turns them into rows on demand. Presenters and
 * ActSelect append entries while the script runs; Show then clones a row for each entry that has
 * none yet, so a row's index in nodes is that of its entry. Entries must therefore only be
 * appended, or cleared together with the rows as End does. Hide releases the back key and notifies
 * whoever opened the backlog.
 */
using Nerith.ADV;
using Nerith.Auralis;
using Nerith.UI;
using static Nerith.General.FacialDefine;

namespace Nerith.Scenario;

/// <summary>The backlog of a script or a timeline scene. Rows are only created when the player opens it.</summary>
public sealed class LogManager : Component, iEventUIBase
{
    public enum LogType { Line, Choice, Subtitle }

    /// <param name="chara">Whose face is shown: a heroine's id, or the name under which the faces are stored.</param>
    public sealed record LogData(LogType type = LogType.Line, string chara = "", eFacialTags tag = eFacialTags.Default,
        string name = "", string text = "", MSoundData? mSoundData = null);

    const float VoiceFade = 0.05f;

    [Authored] readonly SoftPanel window = null!;
    [Authored] readonly ScrollView scroll = null!;
    [Authored] readonly LogNode template = null!;
    [Authored] readonly Scenode empty = null!;

    readonly List<LogData> entries = [];
    readonly List<LogNode> nodes = [];
    Action? callback;
    IDisposable? backKey;
    iSound? sound;

    public IReadOnlyList<LogData> Datas => entries;

    public int Count => entries.Count;

    public bool IsShown => window.IsShown;

    public void Add(LogData entry) => entries.Add(entry);

    public void AddLine(string name, string chara, eFacialTags tag, string text, MSoundData? voice) =>
        Add(new(LogType.Line, chara, tag, name, text, voice));

    public void AddSubtitle(string chara, eFacialTags tag, string text, MSoundData? voice) =>
        Add(new(LogType.Subtitle, chara, tag, "", text, voice));

    public void AddChoice(string chara, eFacialTags tag, string text) =>
        Add(new(LogType.Choice, chara, tag, ADVSceneManager.PlayerName, text));

    /// <summary>Copies the entries after the first <paramref name="top"/> to a list.</summary>
    public void GetLogData(List<LogData> datas, int top)
    {
        datas.Clear();
        datas.AddRange(entries.Skip(top));
    }

    /// <summary>Moves all entries of a list to this backlog.</summary>
    public void SetLogData(List<LogData> datas)
    {
        // Appends behind entries that are already here, which keeps existing rows matched to their
        // entries.
        entries.AddRange(datas);
        datas.Clear();
    }

    /// <summary>Opens the backlog, scrolled to the newest line.</summary>
    public void Show(Action? closed)
    {
        callback = closed;
        window.Show(true);
        // Calling Show on an open backlog keeps the first registration instead of adding a second.
        backKey ??= BackButtonManager.RegisterBackAction(OnClickClose);
        // Rows from earlier openings are reused: with 10 entries and 7 rows, only the last 3
        // entries are cloned.
        foreach (var entry in entries.Skip(nodes.Count))
        {
            var row = template.Node.Clone();
            row.ActiveSelf = true;
            nodes.Add(row.Get<LogNode>()!);
            nodes[^1].Set(entry, OnClickVoice);
        }
        empty.ActiveSelf = entries.Count == 0;
        ((Quadnode)window.Transform).LayOutNow();
        scroll.StopMovement();
        scroll.VerticalPosition = 0;
    }

    public void Hide(bool immediately)
    {
        if (immediately)
            window.HideAtOnce();
        else
            window.Show(false);
        backKey?.Dispose();
        backKey = null;
        // The field is cleared before the call, so a callback runs once, and one that opens the
        // backlog again can leave a new callback behind.
        var closed = callback;
        callback = null;
        closed?.Invoke();
    }

    public void OnClickClose()
    {
        sound?.Stop();
        Hide(immediately: false);
    }

    public void End()
    {
        // Dropped before Hide, which would otherwise invoke it.
        callback = null;
        Hide(immediately: true);
        nodes.ForEach(static row => row.Node.DestroyNow());
        nodes.Clear();
        entries.Clear();
    }

    protected override void OnDestroy() => backKey?.Dispose();

    iSound? OnClickVoice(MSoundData voice)
    {
        var voices = SoundManager.Instance.VoicePlayer;
        voices.Stop(VoiceFade);
        // Remembered so that OnClickClose can stop a replay, and returned so that the row can
        // light its button until the sound stops.
        return sound = voices.Play(voice, SoundUtility.VOLUME, VoiceFade);
    }
}
