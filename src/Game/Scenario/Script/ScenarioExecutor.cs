using System.Runtime.CompilerServices;
using Nerith.EventMacroDebug;

namespace Nerith.ADV;

/// <summary>
/// Runs one script row by row, as many rows in a frame as it can, until one of them makes it wait. A row that fails is logged
/// and passed over.
/// </summary>
public sealed partial class ScenarioExecutor(ADVCmds host)
{
    public enum Status { Launching = -1, Running, NotRunning, Destroy = 4 }

    /// <summary>As a row's first parameter, it switches the row off.</summary>
    const string Disabled = "NON";

    readonly List<ScenarioRow> rows = [];

    public Status CurrentStatus { get; private set; } = Status.NotRunning;

    public bool IsScenarioDestroy => CurrentStatus == Status.Destroy;

    /// <summary>The row that runs now, or next.</summary>
    public int CurrentRow { get; private set; }

    /// <summary>The script, followed by the files that it calls.</summary>
    public IReadOnlyList<ScenarioRow> Rows => rows;

    /// <summary>The character whom the last command has addressed.</summary>
    public string CurrentCid { get; set; } = "";

    public static string CharaModel(int number) => FormattableString.Invariant($"chara{number:D3}");

    public static string CharaModel(string name) => Utility.GetCharacterCID(name);

    public static string MapModel(int stage) => FormattableString.Invariant($"stage{stage:D3}");

    public void SetStatus(Status status) => CurrentStatus = status;

    public void SkipExit() => CurrentStatus = Status.Destroy;

    public void GotoRow(int row) => CurrentRow = row;

    /// <summary>Goes on after the first TAG row of this name, if there is one.</summary>
    public void JumpTag(string tag)
    {
        if (rows.Find(row => row.Command == "TAG" && row.Param(0) == tag) is { } found)
            CurrentRow = found.Index + 1;
    }

    /// <summary>Makes it ready for another script.</summary>
    public void LaunchReady()
    {
        host.ShowMenu(false);
        CurrentStatus = Status.NotRunning;
    }

    public void OnUpdate()
    {
        switch (CurrentStatus)
        {
            case Status.Launching:
                StepLaunch();
                break;
            case Status.Running:
                StepRows();
                break;
            case Status.Destroy:
                LaunchReady();
                break;
        }
    }

    void StepRows()
    {
        while (CanGoOn())
        {
            // A script that lacks its last row, or jumps out of itself, ends as any other does.
            var result = CurrentRow >= 0 && CurrentRow < rows.Count ? Run(rows[CurrentRow]) : Result.EndOfScenario;
            switch (result)
            {
                case Result.NextLine:
                    CurrentRow++;
                    continue;
                case Result.SelectMode:
                    IsSelectBlock = false;
                    break;
                case Result.EndOfScenario or Result.DestroyOfScenario:
                    CurrentStatus = Status.Destroy;
                    break;
            }
            return;
        }
    }

    bool CanGoOn()
    {
        var row = CurrentRow;
        EventMacroDebugWindow.DebugCurrentRow(ref row);
        CurrentRow = row;
        return CurrentStatus == Status.Running && !IsWaiting() && !IsSelectWaiting && !host.IsPause;
    }

    Result Run(ScenarioRow row)
    {
        if (Collects(row) || row.Param(0) == Disabled)
            return Result.NextLine;
        DebugLog.Log(LogMode.EventMacro, row);
        if (!CommandTable.CommandFuncs.TryGetValue(row.Command, out var command))
        {
            Log.Error($"<color=red>キー「{row.Command}」が見つかりません</color>\n{row}");
            return Result.NextLine;
        }
        try
        {
            return command(host, row);
        }
        catch (Exception error)
        {
            if (error is not NotImplementedException)
                Report(row, error);
            // Nothing was pending before this row, and nobody will end what it has begun.
            ResetWait();
            EndSelectWait();
            CurrentRow = row.Index;
            return Result.NextLine;
        }
    }

    void Report(ScenarioRow row, Exception error) =>
        Log.Error($"Row {row.Index} of scenario {host.ScenarioID} is passed over: {row}\n{error}");
}

/// <summary>How the script goes on after a row.</summary>
public enum Result
{
    /// <summary>In the next frame, at the row that the command has set.</summary>
    Continue,

    /// <summary>At once, with the next row.</summary>
    NextLine,

    /// <summary>The choice is done with, and the same row runs again in the next frame.</summary>
    SelectMode,

    GoBattle, GoAnime, EndOfScenario, DestroyOfScenario
}

public static class ADVException
{
    /// <summary>For what a script may ask for and the game does not offer; the row is passed over in silence.</summary>
    public static NotImplementedException NotImplement(string message, [CallerLineNumber] int line = 0,
        [CallerMemberName] string member = "", [CallerFilePath] string path = "") =>
        new($"{member} ( at {Path.GetFileName(path)}:{line}) : {message}");
}
