using System.ComponentModel;

namespace Nerith.Engine;

/// <summary>A control that is on or off. In a group, switching one on switches the others off.</summary>
public class Toggle : Control, IClick
{
    bool isOn;
    ToggleGroup? group;

    /// <summary>Raised on every change, whoever made it.</summary>
    [Authored] public AuthoredEvent<bool> Changed { get; private set; } = new();

    /// <summary>The node that is active only while the toggle is on.</summary>
    [Authored] public Scenode? Mark { get; set; }

    [Authored]
    public ToggleGroup? Group
    {
        get => group;
        set
        {
            if (group == value)
                return;
            group?.Members.Remove(this);
            group = value;
            if (Node is { IsAwake: true })
                Join();
        }
    }

    /// <summary>
    /// Whether the toggle is on. The only one of a group that is on stays on, unless the group allows none.
    /// </summary>
    [Authored, DefaultValue(false)]
    public bool IsOn
    {
        get => isOn;
        set
        {
            if (Set(value))
                Changed.Invoke(isOn);
        }
    }

    /// <summary>
    /// Changes the toggle without raising <see cref="Changed"/>. The others of its group follow, and do raise it.
    /// </summary>
    public void SetQuietly(bool on) => Set(on);

    /// <summary>
    /// Called for every click, also while the toggle takes no input, so that a derived class can say why.
    /// </summary>
    public virtual void OnPointerClick(Pointer pointer) => Flip();

    public override void OnSubmit() => Flip();

    internal override bool LeadsOn => group is null;

    private protected override bool IsOnNow => isOn;

    private protected override void Switch(bool on)
    {
        if (on)
            Join();
        base.Switch(on);
    }

    void Flip()
    {
        if (TakesInput)
            IsOn = !isOn;
    }

    bool Set(bool on)
    {
        if (Node is not { IsAwake: true })
        {
            isOn = on;
            return false;
        }
        if (isOn == on || !on && group.Alive()?.Needs(this) == true)
            return false;
        isOn = on;
        Show();
        if (on)
            group.Alive()?.SwitchOffAllBut(this);
        return true;
    }

    void Join()
    {
        if (group.Alive() is { } joined && !joined.Members.Contains(this))
        {
            joined.Members.Add(this);
            if (isOn)
                joined.SwitchOffAllBut(this);
        }
        Show();
    }

    void Show()
    {
        if (Mark.Alive() is { } mark)
            mark.ActiveSelf = isOn;
        RefreshState();
    }
}
