namespace Nerith.Date;

/// <summary>
/// A state of an outing. Each frame it calls the hook of its current mode; while the hook returns Continue, the mode
/// stays the same. The state's node is active only while the state is in use.
/// </summary>
public abstract class DateState : Component, IUpdate
{
    protected enum Result { Next, Continue }

    [Authored] readonly DateStateManager manager = null!;

    Mode mode;
    bool requireEnter, requireExit, isInit;

    enum Mode { Disable, ReadyEnter, Enter, Active, ReadyExit, Exit }

    protected DateStateManager Manager => manager;

    protected DateShare Share => manager.Share;

    public void Enter()
    {
        Init();
        Node.ActiveSelf = true;
        requireEnter = true;
    }

    /// <summary>Asks the state to end. That happens as soon as it has been fully entered.</summary>
    public void Exit() => requireExit |= Node.ActiveInHierarchy;

    public void Init()
    {
        if (isInit)
            return;
        isInit = true;
        OnInit();
    }

    public void Update()
    {
        switch (mode)
        {
            case Mode.Disable:
                requireExit = false;
                if (requireEnter)
                    mode = Mode.ReadyEnter;
                else
                    Node.ActiveSelf = false;
                break;
            case Mode.ReadyEnter when OnReadyEnter() == Result.Next:
                requireEnter = false;
                mode = Mode.Enter;
                break;
            case Mode.Enter when OnEnter() == Result.Next:
                mode = Mode.Active;
                break;
            case Mode.Active when requireExit:
                mode = Mode.ReadyExit;
                break;
            case Mode.Active:
                OnActive();
                break;
            case Mode.ReadyExit when OnReadyExit() == Result.Next:
                requireExit = false;
                mode = Mode.Exit;
                break;
            case Mode.Exit when OnExit() == Result.Next:
                mode = Mode.Disable;
                break;
        }
    }

    /// <summary>Called once, before the state is first entered.</summary>
    protected virtual void OnInit() { }

    protected virtual Result OnReadyEnter() => Result.Next;

    protected virtual Result OnEnter() => Result.Next;

    protected virtual void OnActive() { }

    protected virtual Result OnReadyExit() => Result.Next;

    /// <summary>Leaves this state and enters the next one.</summary>
    protected virtual Result OnExit() => Result.Next;
}
