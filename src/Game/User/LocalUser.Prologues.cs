using System.Globalization;

namespace Nerith.General;

/// <summary>
/// The scenarios with which events begin: seen once, once a day, or once with every login and then once a day.
/// </summary>
public sealed partial class LocalUser
{
    public enum PrologueType { Once = 1, EveryDay, EveryTime }

    readonly Queue<int> scenarioQueue = new();
    readonly HashSet<int> offeredThisLogin = [];

    public int QueueCount => scenarioQueue.Count;

    /// <summary>Queues the events whose prologue is due, the earliest first.</summary>
    public void Enqueue(IEnumerable<MEvent> events)
    {
        foreach (var row in events.Where(IsExecutable).ToList().OrderBy(Sort))
            if (row.PrologueScenarioId >= 1 && !scenarioQueue.Contains(row.Id))
                scenarioQueue.Enqueue(row.Id);
    }

    /// <summary>Takes the next event, remembers that its prologue was seen today, and names the scenario.</summary>
    public int Dequeue()
    {
        var id = scenarioQueue.Dequeue();
        SetValue(id);
        return MasterData.GetMEvent(id)?.PrologueScenarioId ?? 0;
    }

    /// <summary>Whether a prologue is due, also because the game was closed in its middle.</summary>
    public bool IsExecutable(MEvent row) => (PrologueType)row.LoopType switch
    {
        PrologueType.Once => !HasKey(row),
        PrologueType.EveryDay => !IsPlayToday(row),
        PrologueType.EveryTime => offeredThisLogin.Add(row.Id) || !IsPlayToday(row),
        _ => false
    } || ADV.StoryBookmark.Exists(row.PrologueScenarioId);

    public bool HasKey(MEvent row) => GamePlayerPrefs.Instance.HasKey(KeyOf(row.Id));

    /// <summary>Remembers that an event's prologue is seen now, by the game's clock.</summary>
    public void SetValue(int eventId)
    {
        var now = DateTimeOffset.FromUnixTimeSeconds(TimeEx.NowUnixTime).LocalDateTime;
        GamePlayerPrefs.Instance.SetString(KeyOf(eventId), now.ToBinary().ToString(CultureInfo.InvariantCulture));
    }

    /// <summary>When an event's prologue was seen last, on the game's calendar; long ago if never.</summary>
    public DateTime GetValue(MEvent row) =>
        long.TryParse(GamePlayerPrefs.Instance.GetString(KeyOf(row.Id)), CultureInfo.InvariantCulture, out var seen)
            ? DateTime.FromBinary(seen).ToUniversalTime().AddHours(GameDefine.TIMEZONE_TOKYO)
            : new DateTime(1900, 1, 1);

    public bool IsPlayToday(MEvent row) => GetValue(row).Date == TimeEx.NowDateTime.Date;

    public bool IsExecutedScenario(int scenarioId) => Preferences.Game.Has($"Scenario{scenarioId}");

    /// <summary>Remembers on this device that a scenario has been played to its end.</summary>
    public void SetExecutedScenario(int scenarioId) => GamePlayerPrefs.Instance.SetInt($"Scenario{scenarioId}", 1);

    static DateTime Sort(MEvent row) => GameCalendar.Parse(row.StartAt) ?? default;

    static string KeyOf(int eventId) =>
        GamePlayerPrefs.Instance.GetKey(GamePlayerPrefs.ePlayerPrefsType.Prologue,
            eventId.ToString(CultureInfo.InvariantCulture));
}
