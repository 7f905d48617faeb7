using System.ComponentModel;

namespace Nerith.Engine;

/// <summary>
/// Something that the player presses, moves or writes into. Taking input and looking enabled are independent: a button
/// may refuse presses and look as ever, or look disabled and answer with a reason. The shapes of the control show its
/// state in their style.
/// </summary>
[OnQuad]
public abstract class Control : Component, IPress, IHover, ITouchable
{
    static readonly List<Control> active = [];

    bool isInteractable = true, looksDisabled, looksSelected, isHovered, isHeld;

    internal static IReadOnlyList<Control> Active => active;

    /// <summary>The control's own switch. One that is off looks disabled.</summary>
    [Authored, DefaultValue(true)]
    public virtual bool Interactable
    {
        get => isInteractable;
        set
        {
            isInteractable = value;
            RefreshState();
        }
    }

    /// <summary>Shows the disabled look while the control goes on working.</summary>
    [Authored, DefaultValue(false)]
    public bool LooksDisabled
    {
        get => looksDisabled;
        set
        {
            looksDisabled = value;
            RefreshState();
        }
    }

    /// <summary>Shows the selected look, as the entry that was chosen in a list does.</summary>
    [Authored, DefaultValue(false)]
    public bool LooksSelected
    {
        get => looksSelected;
        set
        {
            looksSelected = value;
            RefreshState();
        }
    }

    /// <summary>
    /// Whether touches find the control. One that only shows something, such as a gauge, lets them through.
    /// </summary>
    [Authored, DefaultValue(true)] public bool IsTouchable { get; set; } = true;

    /// <summary>
    /// Whether pressing the control takes something from the player that does not come back by itself, such as money, a
    /// save, a friend or the place where the player is, or asks whether to. Keys never begin at it, and a press that was
    /// meant for what lay there a moment ago does nothing.
    /// </summary>
    [Authored, DefaultValue(false)] public bool Costs { get; set; }

    /// <summary>Whether pressing the control only leaves. Keys begin there when there is nothing else.</summary>
    [Authored, DefaultValue(false)] public bool LeadsBack { get; set; }

    /// <summary>
    /// What the ring of the keys surrounds in place of the control, such as the words in an area that fills the picture.
    /// </summary>
    [Authored] public Scenode? Framed { get; set; }

    /// <summary>
    /// Called for arrow keys while the control is selected. If it returns true, the selection doesn't move by itself.
    /// </summary>
    public Func<Vector2, bool>? Steer { get; set; }

    public ShapeState State { get; private set; }

    /// <summary>Raised when the state has changed.</summary>
    public event Action? StateChanged;

    /// <summary>
    /// Whether the control takes input: it is active, and neither its own switch nor a group above it forbids it.
    /// </summary>
    public bool TakesInput => IsActive && isInteractable && IsAllowed();

    /// <summary>
    /// Whether keys stay at the control. They do while it is only switched off itself, such as a + that has come to its limit.
    /// </summary>
    internal bool HoldsKeys => IsActive && IsAllowed();

    public Quadnode Quad => (Quadnode)Transform;

    /// <summary>
    /// Whether keys reach the control. They don't where something lies over it, so that a finger could not press it
    /// either.
    /// </summary>
    protected internal virtual bool IsInReach => Selection.IsReachable(this);

    /// <summary>
    /// Whether arrow keys stop at the control. They pass over one that does nothing when it is pressed.
    /// </summary>
    private protected virtual bool HasUse => true;

    /// <summary>
    /// Whether a press leads on. It doesn't on a tab, nor on an icon that can only be held, so keys rather begin elsewhere.
    /// </summary>
    internal virtual bool LeadsOn => true;

    /// <summary>
    /// Whether keys also come to the control while it is disabled, because holding it tells what it is for.
    /// </summary>
    protected internal virtual bool ExplainsItself => false;

    internal bool TakesKeys => TakesInput || ExplainsItself && HoldsKeys;

    internal bool IsSelectable => TakesKeys && HasUse;

    /// <summary>The pixel of the picture at which the control's centre is seen.</summary>
    internal Vector2 ScreenCenter => Quad.ToScreen(Quad.Rect.Center);

    /// <summary>Whether its centre has not slid out of the picture.</summary>
    internal bool IsInPicture => ScreenCenter is var center
        && center.X >= 0 && center.Y >= 0 && center.X <= Canvas.Picture.X && center.Y <= Canvas.Picture.Y;

    internal Vector2 SizeOnScreen => SizeOnScreenOf(Quad);

    internal static Vector2 SizeOnScreenOf(Quadnode quad) =>
        Vector2.Abs(quad.ToScreen(quad.Rect.At(Vector2.One)) - quad.ToScreen(quad.Rect.At(Vector2.Zero)));

    public virtual void OnPointerDown(Pointer pointer)
    {
        isHeld = true;
        RefreshState();
    }

    public virtual void OnPointerUp(Pointer pointer)
    {
        isHeld = false;
        RefreshState();
    }

    public virtual void OnPointerEnter(Pointer pointer)
    {
        isHovered = true;
        RefreshState();
    }

    public virtual void OnPointerExit(Pointer pointer)
    {
        isHovered = false;
        RefreshState();
    }

    /// <summary>
    /// Called when the control is selected and the player presses Enter, the space bar or the gamepad's lower button.
    /// </summary>
    public virtual void OnSubmit() { }

    /// <summary>
    /// Called for an arrow key while the control is selected. Returns false to move the selection instead.
    /// </summary>
    protected internal virtual bool OnMove(Vector2 direction) => Steer?.Invoke(direction) == true;

    /// <summary>
    /// Called for any key while the control is selected. Returns true to keep the key from everything else.
    /// </summary>
    protected internal virtual bool OnKey(Key key, KeyModifiers modifiers) => false;

    /// <summary>Called when the player writes into the selected control.</summary>
    protected internal virtual void OnText(string text) { }

    /// <summary>
    /// Called with the text that the input method is composing and has not written yet, and the caret's place in it.
    /// </summary>
    protected internal virtual void OnComposition(string text, int caret) { }

    protected internal virtual void OnSelected() { }

    protected internal virtual void OnDeselected() { }

    /// <summary>Updates the states of all controls, because a group has changed.</summary>
    internal static void RefreshAll()
    {
        for (var i = 0; i < active.Count; i++)
            active[i].RefreshState();
    }

    protected void RefreshState()
    {
        var state = FindState();
        if (state == State)
            return;
        State = state;
        Show(Node);
        Guard.Raise(StateChanged, this);
    }

    ShapeState FindState()
    {
        if (!isInteractable || looksDisabled || !IsAllowed())
            return ShapeState.Disabled;
        if (isHeld)
            return ShapeState.Pressed;
        if (looksSelected || IsOnNow)
            return ShapeState.Selected;
        return isHovered ? ShapeState.Hovered : ShapeState.Normal;
    }

    /// <summary>Gives the state to the shapes on a node and below it, except for those of further controls.</summary>
    void Show(Scenode node)
    {
        if (node.Get<Shape>() is { } shape)
            shape.State = State;
        for (var i = 0; i < node.Children.Count; i++)
            if (node.Children[i].Get<Control>() is null)
                Show(node.Children[i]);
    }

    /// <summary>Whether the control looks selected by itself, such as a toggle that is on.</summary>
    private protected virtual bool IsOnNow => false;

    private protected override void Switch(bool on)
    {
        if (on)
            active.Add(this);
        else
        {
            active.Remove(this);
            isHovered = false;
            isHeld = false;
            Selection.Leave(this);
        }
        InterfaceLayer.MarkChanged();
        RefreshState();
    }

    bool IsAllowed()
    {
        for (var node = Node; node is not null; node = node.Parent)
            if (node.Get<CanvasGroup>() is { IsActive: true } group)
            {
                if (!group.Interactable)
                    return false;
                if (group.IgnoresParents)
                    return true;
            }
        return true;
    }
}
