using System.ComponentModel;

namespace Nerith.Engine;

/// <summary>
/// A piece of behaviour or state on a <see cref="Scenode"/>. Hooks run in the order
/// created, enabled, started, …, disabled, destroyed; created and enabled run inside the call that makes the object.
/// </summary>
public abstract class Component : IDestroyable
{
    bool enabled = true;
    bool isCreated, isRunning, isDying;
    Action? whenDestroyed;

    /// <summary>The object that carries this component.</summary>
    public Scenode Node { get; internal set; } = null!;

    public Transform Transform => Node.Transform;

    /// <summary>The component's own switch, independent of its object's.</summary>
    [Authored, DefaultValue(true)]
    public bool Enabled
    {
        get => enabled;
        set
        {
            enabled = value;
            Refresh();
        }
    }

    /// <summary>Whether the component is enabled, and its object and all ancestors of that are active.</summary>
    public bool IsActive => enabled && IsAlive && Node.ActiveInHierarchy;

    public bool IsAlive { get; private set; } = true;

    internal bool IsStarted { get; set; }

    internal Routine? Routines { get; set; }

    internal bool IsStoppingRoutines { get; private set; }

    protected virtual void OnCreate() { }
    protected virtual void OnEnable() { }

    /// <summary>Runs before the first update, when everything made in the same frame exists.</summary>
    protected virtual void OnStart() { }

    protected virtual void OnDisable() { }
    protected virtual void OnDestroy() { }

    /// <summary>
    /// Lets the engine's own components react to going on or off. Unlike the hooks, it is not lost when a derived class
    /// of the game overrides those.
    /// </summary>
    private protected virtual void Switch(bool on) { }

    /// <summary>The program's window gained or lost the player's attention.</summary>
    protected internal virtual void OnFocus(bool focused) { }

    /// <summary>The program's window was hidden or minimised, or came back.</summary>
    protected internal virtual void OnBackground(bool isAway) { }

    /// <summary>Starts a routine that ends with this component, or as soon as its object is deactivated.</summary>
    public Routine Run(IEnumerator<Wait> steps) => Routine.Start(steps, this);

    public void StopRoutines()
    {
        IsStoppingRoutines = true;
        while (Routines is { } routine)
            routine.Stop();
        IsStoppingRoutines = false;
    }

    /// <summary>
    /// Runs the action once when the component is destroyed, alone or with its object; at once if it already is.
    /// </summary>
    public void WhenDestroyed(Action action)
    {
        if (IsAlive)
            whenDestroyed += action;
        else
            action();
    }

    /// <summary>Removes the component from its object at the end of the frame.</summary>
    public void Destroy() => Lifecycle.DestroyLater(this);

    /// <summary>Removes the component from its object before this call returns.</summary>
    public void DestroyNow()
    {
        if (!IsAlive)
            return;
        Node.Detach(this);
        Die();
    }

    internal void Create()
    {
        if (isCreated || isDying)
            return;
        isCreated = true;
        Guard.Run(OnCreate, this);
    }

    internal void Start()
    {
        IsStarted = true;
        Guard.Run(OnStart, this);
    }

    /// <summary>Brings the enabled or disabled hook in line with what is switched on now.</summary>
    internal void Refresh()
    {
        if (Node is not { IsAwake: true } || isDying)
            return;
        // Another component's creation hook may switch this one on before its own turn has come.
        if (IsActive)
            Create();
        if (IsActive && !isRunning)
            SwitchOn();
        else if (!IsActive && isRunning)
            SwitchOff();
    }

    internal void Die()
    {
        // Its own hooks may destroy it once more, or the node around it.
        if (isDying)
            return;
        isDying = true;
        if (isRunning)
            SwitchOff();
        if (isCreated)
            Guard.Run(OnDestroy, this);
        IsAlive = false;
        Guard.Raise(whenDestroyed, this);
        whenDestroyed = null;
    }

    void SwitchOn()
    {
        isRunning = true;
        Lifecycle.Add(this);
        Switch(true);
        Guard.Run(static self => self.OnEnable(), this);
    }

    void SwitchOff()
    {
        isRunning = false;
        Lifecycle.Remove(this);
        StopRoutines();
        Switch(false);
        Guard.Run(static self => self.OnDisable(), this);
    }

    public override string ToString() => $"{Node?.Name} ({GetType().Name})";
}

/// <summary>A component that acts once in every frame while it is active.</summary>
public interface IUpdate
{
    void Update();
}

/// <summary>A component that acts once in every frame after all updates, tweens and animations.</summary>
public interface ILateUpdate
{
    void LateUpdate();
}

/// <summary>
/// A component that acts once in every frame when all cameras have their places, such as one that keeps a part of the
/// interface over a body. A frame earlier, it would stand wrong after each cut.
/// </summary>
public interface IAfterCameras
{
    void AfterCameras();
}
