namespace Nerith.ADV;

// Rows with a cue run while the next line is read, so many seconds after it has begun. What the player doesn't wait for happens when the
// line closes, so that the next row finds everything in its place.
public sealed partial class ScenarioExecutor
{
    /// <summary>Seconds for which the last of them is seen before a line may close by itself.</summary>
    const float AfterLastCue = 1;

    readonly List<(float Seconds, ScenarioRow Row)> cues = [];

    float secondsOfLine;
    bool hasLineBegun;

    /// <summary>Whether something is still to happen in the line that is read.</summary>
    public bool HasCues => cues.Count > 0;

    /// <summary>Seconds that the next line needs for everything that happens in it.</summary>
    public float SecondsOfCues => HasCues ? cues.Max(static cue => cue.Seconds) + AfterLastCue : 0;

    /// <summary>Puts off a row that has a cue; false for any other.</summary>
    bool Await(ScenarioRow row)
    {
        if (row.Cue <= 0)
            return false;
        cues.Add((row.Cue, row));
        return true;
    }

    void BeginLine()
    {
        secondsOfLine = 0;
        hasLineBegun = true;
    }

    void StepCues()
    {
        if (!hasLineBegun || !HasCues || !IsWaiting(WaitKind.ByTalk))
            return;
        secondsOfLine += Time.Delta;
        RunCues(secondsOfLine);
    }

    /// <summary>
    /// Runs what is left of a line that has closed. The script goes on beside the movements that begin now, as it does beside those that
    /// have begun in the line: the next row may end them. Unseen rows wait for each other.
    /// </summary>
    void EndLine()
    {
        if (!hasLineBegun)
            return;
        hasLineBegun = false;
        RunCues(float.PositiveInfinity);
        if (!host.IsCatchingUp)
            EndWait(WaitKind.ByTalk);
    }

    void RunCues(float seconds)
    {
        var due = cues.Where(cue => cue.Seconds <= seconds).OrderBy(static cue => cue.Seconds).ToList();
        cues.RemoveAll(cue => cue.Seconds <= seconds);
        foreach (var (_, row) in due)
            try
            {
                CommandTable.CommandFuncs[row.Command](host, row);
            }
            catch (Exception error)
            {
                Report(row, error);
            }
    }
}
