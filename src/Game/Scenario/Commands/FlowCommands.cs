using System.Globalization;
using Nerith.Util;

namespace Nerith.ADV;

/// <summary>Blocks, jumps, waits and variables: the commands that steer a script.</summary>
static class FlowCommands
{
    /// <summary>Does nothing.</summary>
    [Command("NOP")]
    static void Nop(ADVCmds host, ScenarioRow row) { }

    /// <summary>Names its position in the script, for JUMP, CALL and EXEC.</summary>
    [Command("TAG")]
    static void Tag(ADVCmds host, ScenarioRow row) { }

    /// <summary>
    /// Starts the script, with a flat background (2D) or a stage (3D); or ends it, or returns from a called file.
    /// </summary>
    [Command("SCENARIO")]
    static Result Scenario(ADVCmds host, ScenarioRow row)
    {
        if (row.Param(0) is "EXIT" or "END")
            return host.ScenarioExecutor.Return() ? Result.Continue : Result.EndOfScenario;
        host.ScenarioExecutor.CloseAllBlocks();
        host.ActOpenScenario(is2D: row.Param(2) == "2D");
        return Result.NextLine;
    }

    /// <summary>Continues at the first branch whose comparison is true, or after the block.</summary>
    [Command("IF")]
    static Result If(ADVCmds host, ScenarioRow row)
    {
        if (Holds(host, row, 0))
            return Result.NextLine;
        var link = Links(host, row).First(link => link.Command != "ELSEIF" || Holds(host, link, 0));
        return GoTo(host, link.Index + 1);
    }

    /// <summary>Starts the next branch of an IF block, and so ends the one before.</summary>
    [Command("ELSEIF")]
    [Command("ELSE")]
    static Result Else(ADVCmds host, ScenarioRow row)
    {
        host.ScenarioExecutor.GotoRow(Links(host, row).First(static link => link.Command == "ENDIF").Index);
        return Result.NextLine;
    }

    /// <summary>Ends a conditional block.</summary>
    [Command("ENDIF")]
    static void EndIf(ADVCmds host, ScenarioRow row) { }

    /// <summary>
    /// Continues at a tag or in the scenario with a number. If a comparison is given, only when it is true.
    /// </summary>
    [Command("JUMP")]
    static Result Jump(ADVCmds host, ScenarioRow row) => IsTaken(host, row) ? GoTo(host, row.NextIndex) : Result.NextLine;

    /// <summary>Like JUMP, but returns at END TAG or at the end of that scenario.</summary>
    [Command("CALL")]
    static Result Call(ADVCmds host, ScenarioRow row)
    {
        if (!IsTaken(host, row) || row.Targets is null)
            return Result.NextLine;
        host.ScenarioExecutor.Call(row.NextIndex);
        return Result.Continue;
    }

    /// <summary>Starts the branch for an answer, and so ends the one before.</summary>
    [Command("ACT")]
    static Result Act(ADVCmds host, ScenarioRow row)
    {
        host.ScenarioExecutor.CloseBlock();
        return host.ScenarioExecutor.ActSelected();
    }

    /// <summary>
    /// Starts one of several branches, of which one is drawn by weight. If the last has no weight, it gets what is
    /// missing to 100.
    /// </summary>
    [Command("RAND")]
    static Result Rand(ADVCmds host, ScenarioRow row)
    {
        var executor = host.ScenarioExecutor;
        if (row.Targets is not { Count: > 1 } targets)
        {
            executor.CloseBlock();
            return GoTo(host, row.NextIndex);
        }
        ScenarioRow[] branches = [row, .. targets.SkipLast(1).Select(target => executor.Rows[target])];
        var weights = branches[..^1].Select(Weight).ToList();
        weights.Add(branches[^1].Param(0).Length == 0 ? 100 - weights.Sum() : Weight(branches[^1]));
        var drawn = branches[host.Bookmark.Recall() ?? Draw()];
        executor.OpenBlock(BlockTag.RAND);
        return GoTo(host, drawn.Index + 1);

        int Draw()
        {
            var branch = Lot.Draw(weights);
            host.Bookmark.Decide(branch);
            return branch;
        }

        static int Weight(ScenarioRow branch) => (int)float.Parse(branch.Param(0), CultureInfo.InvariantCulture);
    }

    /// <summary>
    /// Starts the rows that a timeline scene plays. With skipBack, skipping that scene returns to the script after it.
    /// </summary>
    [Command("SCENE")]
    static void Scene(ADVCmds host, ScenarioRow row) => host.ScenarioExecutor.OpenScene(row);

    /// <summary>Ends a block: plays the timeline scene of a SCENE, and returns from a TAG that was called.</summary>
    [Command("END")]
    static Result End(ADVCmds host, ScenarioRow row)
    {
        var executor = host.ScenarioExecutor;
        var block = executor.CurrentTag;
        if (block == BlockTag.TOUCH && executor.TouchReturn())
            return Result.Continue;
        executor.CloseBlock();
        if (block == BlockTag.SCENE && executor.SceneRow is { } scene)
            host.ActCallTimelineEvent(scene.Param(0), Utility.IsTrue(scene.Param(1)), executor.SendCommandList);
        return row.Param(0) == "TAG" && executor.Return() ? Result.Continue : Result.NextLine;
    }

    /// <summary>
    /// Waits for a number of frames, or with TAP for a tap. In auto mode, the tap follows by itself after autoFrames.
    /// </summary>
    [Command("WAIT")]
    static void Wait(ADVCmds host, ScenarioRow row)
    {
        if (host.IsCatchingUp)
            return;
        if (row.Param(0) == "TAP")
            host.ActWaitTap(row.Int(1, -1));
        else
            host.ActWaitFrame(row.Int(0));
    }

    /// <summary>Changes to the scenario with a number, without returning. "12#tag" starts it at a tag.</summary>
    [Command("EXEC")]
    static Result Exec(ADVCmds host, ScenarioRow row)
    {
        var parts = row.Param(0).Split('#');
        host.ActExecuteScenario(int.Parse(parts[0], CultureInfo.InvariantCulture), parts.ElementAtOrDefault(1) ?? "");
        return Result.Continue;
    }

    /// <summary>Shows the episode's title card, or the tips, while everything that the script needs is loaded.</summary>
    [Command("LOADING")]
    static void Load(ADVCmds host, ScenarioRow row) =>
        host.ActLoading(Utility.Parse(row.Name, -1), row.Int(0),
            Utility.StringToEnum(row.Param(1), LoadingScenarioType.Main));

    /// <summary>Hides the loading screen that LOADING has shown with the same kind.</summary>
    [Command("LOADING_HIDE")]
    static void HideLoading(ADVCmds host, ScenarioRow row)
    {
        if (host.IsCatchingUp)
            return;
        var kind = row.Param(1);
        if (!Enum.IsDefined(typeof(LoadingType), kind) && Enum.IsDefined(typeof(LoadingScenarioType), kind))
            Loading.Instance.HideScenario(waitAnim: false);
        else
            Loading.Instance.Hide(Utility.StringToEnum(kind, LoadingType.None));
        host.ShowSystemUI(false);
    }

    /// <summary>Sets a variable. Its name is between two dollar signs.</summary>
    [Command("SET_PARAM")]
    static void SetParam(ADVCmds host, ScenarioRow row)
    {
        if (row.Param(0) == "SERVER")
            throw ADVException.NotImplement("The server keeps no variables.");
        if (VariableOf(row) is { } name)
            host.FlashVariable.Set(name, host.ReplaceVariable(row.Param(2)));
    }

    /// <summary>Adds a whole number to a variable.</summary>
    [Command("ADD_PARAM")]
    static void AddParam(ADVCmds host, ScenarioRow row)
    {
        if (VariableOf(row) is { } name)
            host.FlashVariable.Add(name, host.ReplaceVariable(row.Param(2)));
    }

    static string? VariableOf(ScenarioRow row) =>
        row.Param(0) == "FLASH" && row.Param(1) is ['$', .., '$'] name ? name : null;

    static Result GoTo(ADVCmds host, int row)
    {
        host.ScenarioExecutor.GotoRow(row);
        return Result.Continue;
    }

    /// <summary>
    /// The ELSEIF, ELSE and ENDIF rows of a conditional block. Links backwards are ignored, because they could loop
    /// forever.
    /// </summary>
    static IEnumerable<ScenarioRow> Links(ADVCmds host, ScenarioRow row)
    {
        while (row.NextIndex > row.Index)
            yield return row = host.ScenarioExecutor.Rows[row.NextIndex];
    }

    static bool IsTaken(ADVCmds host, ScenarioRow row) => row.Param(1).Length == 0 || Holds(host, row, 1);

    static bool Holds(ADVCmds host, ScenarioRow row, int first) =>
        Condition.Compare(host.ReplaceVariable(row.Param(first)), row.Param(first + 1),
            host.ReplaceVariable(row.Param(first + 2)));
}
