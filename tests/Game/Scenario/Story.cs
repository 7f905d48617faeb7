using Nerith.ADV;
using Nerith.UI;
using SceneType = Nerith.General.LevelManager.SceneType;

namespace Nerith.Game.Tests;

/// <summary>
/// Brings the robot into the scenario scene. It stays there after a story has ended, and can start the next one.
/// </summary>
static class Story
{
    public static ADVCmds Host => ADVCmds.Reference!;

    /// <summary>Whether the last story has ended and its callback has been called.</summary>
    public static bool HasEnded => Host.ScenarioExecutor.CurrentStatus is ScenarioExecutor.Status.NotRunning or ScenarioExecutor.Status.Destroy
        && Host.Share.ScenarioData?.Callback is null;

    /// <summary>Starts a session in which these rows are played; see <see cref="Rows"/>.</summary>
    public static Arrival Play(string rows, Action<Account>? seed = null) => Play(Of(-1, Rows(rows)), seed);

    public static Arrival Play(int scenario, Action<Account>? seed = null) => Play(Of(scenario), seed);

    public static Arrival Play(ScenarioData story, Action<Account>? seed = null) => Session.As(seed, async player =>
    {
        var arguments = new Dictionary<string, object?>();
        arguments.AddScenarioSceneArgument(story);
        LevelManager.Instance.ChangeTo(SceneType.ADVScenario, arguments);
        await player.WaitFor(LevelManager.Instance.OnComplete, "the scenario scene");
        // A real script hides the loading screen with its first fade or line.
        Loading.Instance.Hide();
        Host.CommonUI.FadeIn(isAll: true, Color.Black, frames: 0);
    });

    /// <summary>Plays further rows in the same scene, on the stage that the last ones have left.</summary>
    public static void Begin(string rows) => Host.Share.AdvSceneManager.ExecuteScenario(Of(-1, Rows(rows)));

    public static void Begin(int scenario, Dictionary<string, string>? variables = null)
    {
        var story = Of(scenario);
        story.flashParameters = variables;
        Host.Share.AdvSceneManager.ExecuteScenario(story);
    }

    /// <summary>
    /// Converts rows to JSON. Each line has a keyword, keys with their values, and each parameter after a bar, as in
    /// <c>TALK name=3 | | Smile | | こんにちは</c> or <c>IF targets=4 | $n$ | == | 1</c>.
    /// </summary>
    public static string Rows(string lines)
    {
        const StringSplitOptions words = StringSplitOptions.TrimEntries | StringSplitOptions.RemoveEmptyEntries;
        var script = new JsonCommandList();
        foreach (var parts in lines.Split('\n', words).Select(static line => line.Split('|', StringSplitOptions.TrimEntries)))
        {
            var head = parts[0].Split(' ', words);
            var row = new Dictionary<string, object?> { ["cmd"] = head[0], ["param"] = new[] { parts[1..] } };
            foreach (var pair in head[1..].Select(static word => word.Split('=', 2)))
                row[pair[0]] = pair[0] == "targets" ? Array.ConvertAll(pair[1].Split(',', words), int.Parse) : pair[1];
            script.Add(new JsonCommandElement(row));
        }
        return script.ToString();
    }

    static ScenarioData Of(int id, string? script = null) =>
        new() { id = id, Script = script, sceneType = SceneType.Date, Callback = static _ => { } };

    /// <summary>Reads the scenario that is about to start, and returns the data with which it was started.</summary>
    public static async Task<ScenarioData> ReadScenario(this TestPlayer player)
    {
        await player.WaitFor(static () => ADVCmds.Reference?.Share.ScenarioData is not null && !HasEnded, "a scenario");
        var start = Host.Share.ScenarioData!;
        await player.ReadToEnd();
        return start;
    }
}
