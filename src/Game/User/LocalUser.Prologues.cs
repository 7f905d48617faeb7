using System.Globalization;

namespace Nerith.General;

/// <summary>The scenarios with which events begin: seen once, once a day, or once with every login and then once a day.</summary>
public sealed partial class LocalUser
{
    public enum PrologueType { Once = 1, EveryDay, EveryTime }

    readonly Queue<int> scenarioQueue = new();
    readonly HashSet<int> offeredThisLogin = [];

    public int QueueCount => scenarioQueue.Count;

    /// <summary>Queues the events whose prologue is due, the earliest first.</summary>
    public void Enqueue(IEnumerable<MEvent> events)
    {
        foreach (var row in events.Where(IsExecutable).ToList().OrderBy(static row => MasterDataUtil.StringToDateTime(row.StartAt) ?? DateTime.MinValue))
            if (row.PrologueScenarioId >= 1 && !scenarioQueue.Contains(row.Id))
                scenarioQueue.Enqueue(row.Id);
    }

    /// <summary>Takes the next event, remembers that its prologue was seen today, and names the scenario.</summary>
    public int Dequeue()
    {
        var id = scenarioQueue.Dequeue();
        GamePlayerPrefs.Instance.SetString(KeyOf(id), TimeEx.NowUnixTime.ToString(CultureInfo.InvariantCulture));
        return MasterData.GetMEvent(id)?.PrologueScenarioId ?? 0;
    }

    public bool IsExecutable(MEvent row) => (PrologueType)row.LoopType switch
    {
        PrologueType.Once => !HasKey(row),
        PrologueType.EveryDay => !IsPlayToday(row),
        PrologueType.EveryTime => offeredThisLogin.Add(row.Id) || !IsPlayToday(row),
        _ => false
    };

    public bool HasKey(MEvent row) => GamePlayerPrefs.Instance.HasKey(KeyOf(row.Id));

    /// <summary>Today is the day of the game's calendar, on both sides of the comparison.</summary>
    public bool IsPlayToday(MEvent row) =>
        HasKey(row) && TimeEx.UnixTimeToDateTime(GamePlayerPrefs.Instance.GetString(KeyOf(row.Id)).ToInt(0)).Date == TimeEx.NowDateTime.Date;

    public bool IsExecutedScenario(int scenarioId) => Preferences.Game.Has($"Scenario{scenarioId}");

    /// <summary>A scenario has been played to its end on this device.</summary>
    public void SetExecutedScenario(int scenarioId) => GamePlayerPrefs.Instance.SetInt($"Scenario{scenarioId}", 1);

    static string KeyOf(int eventId) =>
        GamePlayerPrefs.Instance.GetKey(GamePlayerPrefs.ePlayerPrefsType.Prologue, eventId.ToString(CultureInfo.InvariantCulture));
}
