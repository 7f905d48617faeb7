using System.Runtime.CompilerServices;
using Nerith.EventMacroDebug;

namespace Nerith.ADV;

/// <summary>
/// Executes a script row by row, within one frame until a row has to wait. Rows that fail are logged and skipped.
/// </summary>
public sealed partial class ScenarioExecutor(ADVCmds host)
{
    public enum Status { Launching = -1, Running, NotRunning, Destroy = 4 }

    /// <summary>The first parameter of rows that are disabled.</summary>
    const string Disabled = "NON";

    readonly List<ScenarioRow> rows = [];

    public Status CurrentStatus { get; private set; } = Status.NotRunning;

    public bool IsScenarioDestroy => CurrentStatus == Status.Destroy;

    /// <summary>Index of the current row, or of the next one while none is running.</summary>
    public int CurrentRow { get; private set; }

    /// <summary>The rows of the script, followed by those of the files that it calls.</summary>
    public IReadOnlyList<ScenarioRow> Rows => rows;

    /// <summary>Key of the character whom the last command has named.</summary>
    public string CurrentCid { get; set; } = "";

    public static string CharaModel(int number) => FormattableString.Invariant($"chara{number:D3}");

    public static string CharaModel(string name) => Utility.GetCharacterCID(name);

    public static string MapModel(int stage) => FormattableString.Invariant($"stage{stage:D3}");

    public void SetStatus(Status status) => CurrentStatus = status;

    public void SkipExit() => CurrentStatus = Status.Destroy;

    public void GotoRow(int row) => CurrentRow = row;

    /// <summary>Jumps to the row after the first TAG with this name, if there is one.</summary>
    public void JumpTag(string tag)
    {
        if (rows.Find(row => row.Command == "TAG" && row.Param(0) == tag) is { } found)
            CurrentRow = found.Index + 1;
    }

    /// <summary>Prepares for the next script.</summary>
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
                StepCues();
                StepRows();
                break;
            case Status.Destroy:
                LaunchReady();
                break;
        }
    }

    void StepRows()
    {
        while (CanRunNextRow())
        {
            // A script that runs or jumps beyond its rows ends normally.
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

    bool CanRunNextRow()
    {
        var row = CurrentRow;
        EventMacroDebugWindow.DebugCurrentRow(ref row);
        CurrentRow = row;
        return CurrentStatus == Status.Running && !IsWaiting() && !IsSelectWaiting && !host.IsPause;
    }

    Result Run(ScenarioRow row)
    {
        EndLine();
        // Something that belongs to the closed line may still be loading.
        if (IsWaiting())
            return Result.Continue;
        if (host.Bookmark.TryArrive())
            host.EndCatchingUp();
        if (CollectForScene(row) || row.Param(0) == Disabled || Await(row))
            return Result.NextLine;
        if (IsRead(row))
        {
            if (!host.ReachLine())
                return Result.Continue;
            BeginLine();
        }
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
            // No wait was pending before this row, so all present ones are its own, and nothing would end them.
            ResetWait();
            EndSelectWait();
            CurrentRow = row.Index;
            return Result.NextLine;
        }
    }

    /// <summary>Whether a row shows the player something to read, which a bookmark can name.</summary>
    bool IsRead(ScenarioRow row) =>
        row.Command is "TALK" or "SUBTITLE" or "TELOP" || row.Command == "END" && CurrentTag == BlockTag.SCENE;

    void Report(ScenarioRow row, Exception error) =>
        Log.Error($"Row {row.Index} of scenario {host.ScenarioID} is passed over: {row}\n{error}");
}

/// <summary>What the interpreter does after a row.</summary>
public enum Result
{
    /// <summary>Continues in the next frame, at the row that the command has set.</summary>
    Continue,

    /// <summary>Continues at once with the next row.</summary>
    NextLine,

    /// <summary>Ends the choice and runs the same row again in the next frame.</summary>
    SelectMode,

    GoBattle, GoAnime, EndOfScenario, DestroyOfScenario
}

public static class ADVException
{
    /// <summary>
    /// Creates the exception for features that scripts may request but the game lacks. Such rows are skipped without an
    /// error.
    /// </summary>
    public static NotImplementedException NotImplement(string message, [CallerLineNumber] int line = 0,
        [CallerMemberName] string member = "", [CallerFilePath] string path = "") =>
        new($"{member} ( at {Path.GetFileName(path)}:{line}) : {message}");
}
