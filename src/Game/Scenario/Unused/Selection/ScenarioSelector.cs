namespace Nerith;

/// <summary>The run of scenarios that is under way: its kind, the tags that are still to play, and who hears of it.</summary>
public sealed class ScenarioSelector
{
    static readonly PerGame<ScenarioSelector> instance = new(static () => new());

    ScenarioMode mode = ScenarioMode.Scenario, lastMode;
    Queue<string> scenarioTagSequence = [];
    Action? onScenarioStarted, onScenarioEnd;
    string fromScene = "", lastScenarioTag = "";

    static ScenarioSelector Current => instance.Value;

    public static ScenarioMode GetMode() => Current.mode;

    /// <summary>Gives the former mode. The tags stay.</summary>
    public static ScenarioMode SetMode(ScenarioMode mode)
    {
        var former = Current.mode;
        Current.mode = mode;
        Log.Info($"##A :{mode}");
        return former;
    }

    public static void SetMode(ScenarioMode mode, string tag) => Begin(mode, [tag], "##B :");

    public static void SetMode(ScenarioMode mode, IEnumerable<string> tags) => Begin(mode, tags, "##C :");

    /// <summary>Sets up the last scenario to be played again.</summary>
    public static void SetLastMode()
    {
        Current.mode = Current.lastMode;
        Current.scenarioTagSequence = new([Current.lastScenarioTag]);
    }

    public static string PopNextScearioTag()
    {
        if (Current.scenarioTagSequence.TryDequeue(out var tag))
            return Current.lastScenarioTag = tag;
        Log.Warn("ScenarioSelector:PopNextScearioTag: scenarioTagSequence is empty");
        return "";
    }

    public static bool IsEmptyScenarioSequence() => Current.scenarioTagSequence.Count == 0;

    public static string GetFromScene() => Current.fromScene;

    public static void SetFromScene(string scene) => Current.fromScene = scene;

    public static void ClearFromScene() => SetFromScene("");

    public static void SetScenarioStartEvent(Action? started) => Current.onScenarioStarted = started;

    public static void SetScenarioEndEvent(Action? ended) => Current.onScenarioEnd = ended;

    public static void CallScenarioStartedEvent() => Interlocked.Exchange(ref Current.onScenarioStarted, null)?.Invoke();

    public static void CallScenarioEndEvent() => Interlocked.Exchange(ref Current.onScenarioEnd, null)?.Invoke();

    static void Begin(ScenarioMode mode, IEnumerable<string> tags, string mark)
    {
        Current.mode = Current.lastMode = mode;
        Current.scenarioTagSequence = new(tags);
        Log.Info($"{mark}{mode}");
    }
}

public enum ScenarioMode
{
    None, ModelTest, ScenarioConvertTest, Scenario, Story, SecretTime, Date, Costume, SwitchStory, Information, Tutorial, Develop
}
