/*
 * Hands a queue of scenario tags from the code that starts a sequence to the code that plays it,
 * through static methods over one PerGame instance. A SetMode overload with tags fills the queue,
 * and PopNextScearioTag takes the tags out in order and remembers the latest. SetLastMode uses
 * that memory for a replay. The start and end callbacks and the name of the former scene are kept
 * separately, and starting a new sequence does not clear them.
 */
namespace Nerith;

/// <summary>The running sequence of scenarios: its mode, the remaining tags, and callbacks.</summary>
public sealed class ScenarioSelector
{
    static readonly PerGame<ScenarioSelector> instance = new(static () => new());

    ScenarioMode mode = ScenarioMode.Scenario, lastMode;
    Queue<string> scenarioTagSequence = [];
    Action? onScenarioStarted, onScenarioEnd;
    string fromScene = "", lastScenarioTag = "";

    static ScenarioSelector Current => instance.Value;

    public static ScenarioMode GetMode() => Current.mode;

    /// <summary>Changes the mode and returns the former one. The remaining tags stay.</summary>
    public static ScenarioMode SetMode(ScenarioMode mode)
    {
        var former = Current.mode;
        Current.mode = mode;
        Log.Info($"##A :{mode}");
        return former;
    }

    public static void SetMode(ScenarioMode mode, string tag) => Begin(mode, [tag], "##B :");

    public static void SetMode(ScenarioMode mode, IEnumerable<string> tags) => Begin(mode, tags, "##C :");

    /// <summary>Prepares to play the last scenario again.</summary>
    public static void SetLastMode()
    {
        Current.mode = Current.lastMode;
        // Only the tag popped last is queued, not the whole sequence: after popping "a" and "b",
        // the replay holds just "b".
        Current.scenarioTagSequence = new([Current.lastScenarioTag]);
    }

    public static string PopNextScearioTag()
    {
        if (!Current.scenarioTagSequence.TryDequeue(out var tag))
        {
            Log.Warn("ScenarioSelector:PopNextScearioTag: scenarioTagSequence is empty");
            // An empty queue leaves lastScenarioTag untouched, so a replay remains possible after
            // popping too often.
            return "";
        }
        Current.lastScenarioTag = tag;
        return tag;
    }

    public static bool IsEmptyScenarioSequence() => Current.scenarioTagSequence.Count == 0;

    public static string GetFromScene() => Current.fromScene;

    public static void SetFromScene(string scene) => Current.fromScene = scene;

    public static void ClearFromScene() => SetFromScene("");

    public static void SetScenarioStartEvent(Action? started) => Current.onScenarioStarted = started;

    public static void SetScenarioEndEvent(Action? ended) => Current.onScenarioEnd = ended;

    public static void CallScenarioStartedEvent()
    {
        var started = Current.onScenarioStarted;
        // Clearing before the call makes the callback run once per registration, and lets it
        // register a successor that is not wiped afterwards.
        Current.onScenarioStarted = null;
        started?.Invoke();
    }

    public static void CallScenarioEndEvent()
    {
        var ended = Current.onScenarioEnd;
        Current.onScenarioEnd = null;
        ended?.Invoke();
    }

    static void Begin(ScenarioMode mode, IEnumerable<string> tags, string mark)
    {
        Current.mode = mode;
        Current.lastMode = mode;
        // Copies the tags into a new queue, so leftovers of the former sequence are dropped and
        // later changes to the caller's collection have no effect.
        Current.scenarioTagSequence = new(tags);
        Log.Info($"{mark}{mode}");
    }
}

public enum ScenarioMode
{
    None, ModelTest, ScenarioConvertTest, Scenario, Story, SecretTime, Date, Costume, SwitchStory, Information, Tutorial, Develop
}
