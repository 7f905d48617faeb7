namespace Nerith.ADV;

// Open blocks and pending calls. IF blocks are not stored: a running branch ends when it reaches the next ELSEIF or ELSE.
public sealed partial class ScenarioExecutor
{
    readonly Stack<BlockTag> currentTag = new();
    readonly Stack<int> callStack = new(), touchCallStack = new();

    /// <summary>The row that opened the last SCENE block.</summary>
    public ScenarioRow? SceneRow { get; private set; }

    /// <summary>The rows of the last SCENE block. They are not executed here but passed to the timeline scene.</summary>
    public JsonCommandList SendCommandList { get; private set; } = [];

    public BlockTag? CurrentTag => currentTag.TryPeek(out var tag) ? tag : null;

    public void OpenBlock(BlockTag tag) => currentTag.Push(tag);

    public void OpenScene(ScenarioRow row)
    {
        SceneRow = row;
        SendCommandList = [];
        OpenBlock(BlockTag.SCENE);
    }

    public void CloseBlock() => currentTag.TryPop(out _);

    public void CloseAllBlocks() => currentTag.Clear();

    /// <summary>Jumps to a row. <see cref="Return()"/> comes back to the row after the current one.</summary>
    public void Call(int row) => Call(row, callStack);

    /// <summary>Returns from the last call; false if there is none.</summary>
    public bool Return() => Return(callStack);

    public void TouchCall(int row) => Call(row, touchCallStack);

    public bool TouchReturn() => Return(touchCallStack);

    /// <summary>
    /// Handles an ACT row: the first one after a choice ends the choice, any other ends the branch before it.
    /// </summary>
    public Result ActSelected()
    {
        if (IsSelectBlock)
            return Result.SelectMode;
        CurrentRow = rows[CurrentRow].NextIndex;
        return Result.Continue;
    }

    void Call(int row, Stack<int> returns)
    {
        returns.Push(CurrentRow + 1);
        CurrentRow = row;
    }

    bool Return(Stack<int> returns)
    {
        if (!returns.TryPop(out var row))
            return false;
        CurrentRow = row;
        return true;
    }

    bool CollectForScene(ScenarioRow row)
    {
        if (CurrentTag != BlockTag.SCENE || row.Command == "END" && row.Param(0) == nameof(BlockTag.SCENE))
            return false;
        SendCommandList.Add(row.Arguments.Json);
        return true;
    }
}

/// <summary>The kinds of block that stay open over several rows.</summary>
public enum BlockTag { SCENE, SEL, RAND, TOUCH }
