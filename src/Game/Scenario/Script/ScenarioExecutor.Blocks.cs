namespace Nerith.ADV;

// Open blocks and pending calls. A conditional block needs no memory: who runs into its next branch has taken the one before.
public sealed partial class ScenarioExecutor
{
    readonly Stack<BlockTag> currentTag = new();
    readonly Stack<int> callStack = new(), touchCallStack = new();

    /// <summary>The row that has opened the latest SCENE block.</summary>
    public ScenarioRow? SceneRow { get; private set; }

    /// <summary>That block's rows, which are the timeline scene's to show.</summary>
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

    /// <summary>Goes on at a row, and remembers the one after the present for <see cref="Return"/>.</summary>
    public void Call(int row) => Call(row, callStack);

    /// <summary>False when no call is pending.</summary>
    public bool Return() => Return(callStack);

    public void TouchCall(int row) => Call(row, touchCallStack);

    public bool TouchReturn() => Return(touchCallStack);

    /// <summary>Leaves the branch of a choice at the ACT row that begins the next.</summary>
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

    bool Collects(ScenarioRow row)
    {
        if (CurrentTag != BlockTag.SCENE || row.Command == "END" && row.Param(0) == nameof(BlockTag.SCENE))
            return false;
        SendCommandList.Add(row.Arguments.Json);
        return true;
    }
}

/// <summary>The kinds of block that stay open over several rows.</summary>
public enum BlockTag { SCENE, SEL, RAND, TOUCH }
