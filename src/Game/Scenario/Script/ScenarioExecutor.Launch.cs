/*
 * Turns a script into rows and takes the executor through Launching to Running. Launch resets the
 * state and appends the script; StepLaunch, called each frame, then waits for the effect paths and
 * IncludeFiles before Ready handles the rows. Script and files share one list and one numbering
 * through Append.
 */
using Nerith.Effect;

namespace Nerith.ADV;

// Starting a script. Before its first row, the files that it calls are appended, and every row registers the assets that
// it needs.
public sealed partial class ScenarioExecutor
{
    Routine? including;

    /// <summary>Starts a script. False, without any effect, if it has no rows or if another one is running.</summary>
    public bool Launch(JsonCommandList? script)
    {
        if (script is not { Count: > 0 } || CurrentStatus != Status.NotRunning)
            return false;
        rows.Clear();
        Append(script);
        CloseAllBlocks();
        callStack.Clear();
        IsSelectWaiting = false;
        IsSelectBlock = false;
        including?.Stop();
        including = null;
        CurrentRow = 0;
        CurrentStatus = Status.Launching;
        return true;
    }

    void StepLaunch()
    {
        if (!EffectPathManager.Instance.IsReady)
            return;
        // Null until the first frame that gets here, so loading starts once per launch and later
        // frames only poll it.
        including ??= host.Run(IncludeFiles());
        if (!including.IsDone)
            return;
        rows.ForEach(Ready);
        host.ShowMenu(true);
        host.LoadCharaNameReplacer();
        CurrentStatus = Status.Running;
    }

    IEnumerator<Wait> IncludeFiles()
    {
        var callers = rows.Where(static row => row is { Command: "CALL" or "JUMP", Targets: null } && row.Int(0, -1) >= 0);
        // The lookup reads the rows at once, so appending below doesn't disturb the loop, and a
        // file with several callers loads once.
        foreach (var file in callers.ToLookup(static row => row.Int(0)))
        {
            var start = rows.Count;
            yield return Wait.For(host.LoadScript(file.Key).Do(text =>
            {
                var script = new JsonCommandList();
                script.Parse(text);
                Append(script);
            }));
            // If the file brought no rows, its callers keep null as Targets.
            if (rows.Count > start)
                foreach (var caller in file)
                    caller.Targets = [start];
        }
    }

    void Append(JsonCommandList script)
    {
        var start = rows.Count;
        foreach (var element in script)
        {
            var row = new ScenarioRow(element, rows.Count);
            // Targets count from the first row of their own script: target 3 of a file appended
            // after 120 rows becomes 123.
            row.Targets = row.Targets?.Select(target => target + start).ToList();
            rows.Add(row);
        }
    }

    void Ready(ScenarioRow row)
    {
        try
        {
            // A keyword without preloads gives an empty sequence, so it needs no check.
            foreach (var note in CommandTable.Preloads[row.Command])
                note(host, row);
        }
        catch (Exception error)
        {
            Report(row, error);
        }
    }
}
