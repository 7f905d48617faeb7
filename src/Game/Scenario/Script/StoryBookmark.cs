using System.Security.Cryptography;
using System.Text;

namespace Nerith.ADV;

/// <summary>
/// Remembers on this device how far a story has been read, from the moment in which a line is shown. If the game ends
/// in its middle, the story goes on there: its rows run once more, unseen and without taking time, with the answers and
/// the draws of the first time. So the stage, the cast, the variables and the backlog are as they were.
/// </summary>
public sealed class StoryBookmark
{
    /// <summary>Whoever has come less far begins anew.</summary>
    const int LinesWorthReturning = 3;

    /// <summary>Stands in place of a bookmark where the player has skipped the rest.</summary>
    const string Skipped = "skipped";

    static readonly PerGame<(int Changes, bool Exists)> any = new(static () => (-1, false));

    readonly string key = "", script = "";

    /// <summary>What was chosen and drawn so far, in its order.</summary>
    readonly List<int> decisions = [];

    /// <summary>The decisions of the last time that have not been taken again yet.</summary>
    readonly Queue<int> known = [];

    int lines, lineToReturnTo;

    /// <summary>Opens the bookmark of a story. One of another version of the script does not count.</summary>
    public StoryBookmark(int scenario, string script)
    {
        key = KeyOf(scenario);
        this.script = Convert.ToHexString(SHA256.HashData(Encoding.UTF8.GetBytes(script)).AsSpan(0, 8));
        if (Preferences.Game.GetString(key).Split(' ') is not [var version, var line, .. var taken] || version != this.script
            || Number(line) is not (>= LinesWorthReturning and var reached))
            return;
        lineToReturnTo = reached;
        known = new(taken.Select(Number));
        IsCatchingUp = true;
    }

    StoryBookmark() { }

    /// <summary>For scripts that always begin at their first line.</summary>
    public static StoryBookmark None => new();

    /// <summary>Whether rows run unseen, on the way to the line where the player has left the story.</summary>
    public bool IsCatchingUp { get; private set; }

    /// <summary>Whether the line to return to has not been shown yet.</summary>
    public bool IsReturning => lines < lineToReturnTo;

    /// <summary>Whether the player has skipped the rest of the story. It then ends before its first row.</summary>
    public bool IsSkipped => key != "" && Preferences.Game.GetString(key) == Skipped;

    /// <summary>Whether there is any bookmark. Marks ask every second, so it is only looked up after a change.</summary>
    public static bool ExistsAny
    {
        get
        {
            var preferences = Preferences.Game;
            if (any.Value.Changes != preferences.Changes)
                any.Value = (preferences.Changes, preferences.KeysWith(KeyOf(null)).Any());
            return any.Value.Exists;
        }
    }

    /// <summary>Whether the game was closed in the middle of a story.</summary>
    public static bool Exists(int scenario) => Preferences.Game.Has(KeyOf(scenario));

    /// <summary>Whether the player would go on in the story's middle or, where its rest was skipped, with what follows it.</summary>
    public static bool IsHalfRead(int scenario) => Preferences.Game.GetString(KeyOf(scenario)) is var mark
        && (mark == Skipped || mark.Split(' ') is [_, var line, ..] && Number(line) >= LinesWorthReturning);

    /// <summary>Remembers that the player has skipped the rest of a story.</summary>
    public static void Skip(int scenario)
    {
        Preferences.Game.Set(KeyOf(scenario), Skipped);
        Preferences.Game.Save();
    }

    public static void Remove(int scenario)
    {
        if (!Exists(scenario))
            return;
        Preferences.Game.Delete(KeyOf(scenario));
        Preferences.Game.Save();
    }

    /// <summary>Has the story begin at its first line.</summary>
    public void BeginAnew()
    {
        lineToReturnTo = 0;
        IsCatchingUp = false;
        known.Clear();
    }

    /// <summary>
    /// Ends the unseen rows when the line before the one to return to has been passed, and tells it once. What leads from
    /// one to the other, such as a movement of the camera, happens before the player's eyes again.
    /// </summary>
    public bool TryArrive()
    {
        if (!IsCatchingUp || lines < lineToReturnTo - 1)
            return false;
        IsCatchingUp = false;
        return true;
    }

    /// <summary>Counts a line that is about to be shown or, on the way back, passed over.</summary>
    public void Reach()
    {
        lines++;
        if (key == "" || IsReturning)
            return;
        Preferences.Game.Set(key, string.Join(' ', [script, $"{lines}", .. decisions.Select(static taken => $"{taken}")]));
        Preferences.Game.Save();
    }

    /// <summary>The decision of the last time at this place; null if it has to be taken now.</summary>
    public int? Recall()
    {
        if (!known.TryDequeue(out var decision))
            return null;
        decisions.Add(decision);
        return decision;
    }

    public void Decide(int decision) => decisions.Add(decision);

    static int Number(string text) => Utility.Parse(text, 0);

    static string KeyOf(int? scenario) => GamePlayerPrefs.Instance.ToDefinitionKey($"Bookmark{scenario}");
}
