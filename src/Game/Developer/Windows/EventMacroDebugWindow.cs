/*
 * Steers the scenario interpreter through static hooks that look up the open window; OnEnable and
 * OnDisable set and clear it. Controls mostly just leave a wish in a field, which a hook reads
 * when the interpreter next calls: target for a jump, pace for durations, skipsWaits for waits.
 * Holding works by a wait of WaitKind.Last that Follow starts at each new row and that the Step
 * and Go on buttons reset.
 */
using Nerith.ADV;

namespace Nerith.EventMacroDebug;

/// <summary>
/// Plays any scenario and follows it row by row: holds it, steps, jumps, changes its pace, and shows what it waits for
/// and knows. The interpreter calls the three hooks, which change nothing while the window is closed.
/// </summary>
public sealed class EventMacroDebugWindow : DebugWindow
{
    /// <summary>
    /// Normal is the place of "x1" in paces, and DebugDurationSec counts from it, so the two must
    /// change together.
    /// </summary>
    const int RowsBefore = 2, RowsShown = 9, Normal = 2;

    /// <summary>
    /// Each place doubles the speed of the one before, as the hook uses the place as a power of
    /// two: at "x4", place 4, two seconds become 2 * 2^(2-4) = 0.5, and at "x0.25" they become 8.
    /// </summary>
    static readonly string[] paces = ["x0.25", "x0.5", "x1", "x2", "x4"];
    static readonly EditorOptionsWrap rowSize = new() { width = 70 };
    static readonly PerGame<EventMacroDebugWindow?> open = new(static () => null);

    readonly DebugRuntimeWindow rw = new(0, 0, 900, 20);
    long scenario = 10101;
    /// <summary>
    /// A row to jump to, used once, and the row at which the hold was last started; null for none.
    /// </summary>
    int? target, held;
    int pace = Normal;
    bool isHolding, skipsWaits, showsVariables;

    /// <summary>Why the chosen scenario cannot be played.</summary>
    string? Trouble =>
        !ResourceLoader.IsLoadCatalog ? "Scenarios can be played after the login."
        : !ResourceLoader.IsExistAddress<string>(ADVResourceLoader.GetEventMacroPath((int)scenario))
            ? "There is no scenario of this number."
        : null;

    static ScenarioExecutor? Executor => ADVCmds.Reference?.ScenarioExecutor;

    /// <summary>Called before each row, and in each frame in which the script stands still.</summary>
    public static void DebugCurrentRow(ref int currentCommandRow)
    {
        if (open.Value is { } window)
            currentCommandRow = window.Follow(currentCommandRow);
    }

    /// <summary>The seconds that something lasts for which the script gives <paramref name="sec"/>.</summary>
    public static float DebugDurationSec(float sec) =>
        open.Value is { } window ? sec * MathF.Pow(2, Normal - window.pace) : sec;

    /// <summary>Whether the script waits for something that has begun.</summary>
    public static bool DebugWait(WaitKind kind) => open.Value is not { skipsWaits: true }
        || kind is not (WaitKind.ByWait or WaitKind.ByCamera or WaitKind.ByFader or WaitKind.ByAnimation);

    protected override void OnEnable() => open.Value = this;

    protected override void OnDisable()
    {
        // Cleared before the wait is reset, so that no hook can start the hold again. Without the
        // reset a held script would stand still with no window left to release it.
        open.Value = null;
        Executor?.ResetWait(WaitKind.Last);
    }

    protected override void OnGUI()
    {
        rw.Init();
        if (!rw.Window("Scenario", Close))
            return;
        using (rw.HorizontalScope())
        {
            scenario = rw.LongField("Number", scenario);
            // Trouble is worked out anew at each use, so it judges the number just typed in the
            // field above.
            if (rw.Button("Play") && Trouble is null)
                Play();
        }
        if (Trouble is not null)
            rw.LabelField(Trouble);
        pace = Choose("Pace", pace, paces);
        skipsWaits = Choose("Movements", skipsWaits ? 1 : 0, ["waited for", "passed over"]) == 1;
        // Needs an executor with at least one row; everything below relies on script and host from
        // this match.
        if (ADVCmds.Reference is not { ScenarioExecutor: { Rows.Count: > 0 } script } host)
        {
            rw.LabelField("No scenario is running.");
            return;
        }
        rw.LabelField("Title", $"{host.ScenarioID} {host.Title}");
        HoldGUI(script);
        RowsGUI(script);
        showsVariables = rw.Foldout(showsVariables, "Variables");
        if (!showsVariables)
            return;
        using var indent = rw.IndentScope();
        foreach (var (name, value) in host.FlashVariable.VariableList)
            rw.LabelField(name, value);
    }

    void Play()
    {
        var arguments = new Dictionary<string, object?>
        {
            [ScenarioData.key] = new ScenarioData { id = (int)scenario, sceneType = LevelManager.SceneType.Main }
        };
        LevelManager.Instance.ChangeTo(LevelManager.SceneType.ADVScenario, arguments);
    }

    void HoldGUI(ScenarioExecutor script)
    {
        using var row = rw.HorizontalScope();
        rw.LabelField("Script");
        rw.ValueField(script.IsWaiting() ? $"waits: {script.WaitingLog.TrimEnd(',')}" : $"{script.CurrentStatus}");
        if (rw.Button(isHolding ? "Go on" : "Hold"))
        {
            isHolding = !isHolding;
            // Forgetting the held row lets a new hold take effect at the row where the script
            // stands; the reset below releases it when the script is to go on.
            held = null;
            script.ResetWait(WaitKind.Last);
        }
        // The held row is kept, so Follow lets it pass and stops at the next one: with held at 5,
        // row 5 runs, then row 6 differs, becomes held and waits.
        if (rw.Button("Step") && isHolding)
            script.ResetWait(WaitKind.Last);
    }

    void RowsGUI(ScenarioExecutor script)
    {
        rw.LabelField("Go to row");
        // Keeps the list full near the end: with 30 rows and the script at 28, it starts at 21
        // instead of 26. With fewer rows than are shown, the inner Max keeps the upper bound at 0,
        // as Math.Clamp throws when it lies below the lower.
        var first = Math.Clamp(script.CurrentRow - RowsBefore, 0, Math.Max(0, script.Rows.Count - RowsShown));
        foreach (var command in script.Rows.Skip(first).Take(RowsShown))
        {
            using var row = rw.HorizontalScope();
            var text = $"{command.Command} {command.Name} {string.Join(' ', command.Arguments.ParamList)}";
            rw.ValueField($"{(command.Index == script.CurrentRow ? "> " : "")}{text.ReplaceLineEndings(" ")}");
            if (rw.Button($"{command.Index}", rowSize))
            {
                // The jump itself happens in Follow, at the interpreter's next call; the wait is
                // reset so that the row being left does not hold it up.
                target = command.Index;
                script.ResetWait();
            }
        }
    }

    /// <summary>
    /// Gives the row to run next. A chosen target wins over the interpreter's own row and is
    /// cleared at once, or the script would jump there again at each call. The hold is checked
    /// after the jump, so it applies to the row jumped to, and it starts only once per row although
    /// this is also called while the script stands still.
    /// </summary>
    int Follow(int row)
    {
        row = target ?? row;
        target = null;
        if (isHolding && row != held)
        {
            held = row;
            Executor?.StartWait(WaitKind.Last);
        }
        return row;
    }

    int Choose(string label, int value, IReadOnlyList<string> choices)
    {
        using var row = rw.HorizontalScope();
        rw.LabelField(label);
        return rw.RadioButton(value, choices);
    }
}
