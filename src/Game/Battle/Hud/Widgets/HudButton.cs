using Nerith.UI;

namespace Nerith.Battle.UI;

/// <summary>A button that keys press as well, as long as a finger could: a dialog or the tutorial's guard stops both.</summary>
public sealed class HudButton : ButtonEx, IUpdate
{
    /// <summary>The letter or digit that presses it.</summary>
    [Authored] readonly string shortcut = "";

    /// <summary>Whether Enter and the space bar press it without its being selected.</summary>
    [Authored] readonly bool isDefault = false;

    readonly Subject<Unit> pressedByKey = new();

    /// <summary>Also tells of a press that the button refuses.</summary>
    public Observable<Unit> PressedByKey => pressedByKey;

    /// <summary>Takes the arrow keys while the button is selected, if it answers true.</summary>
    public Func<Vector2, bool>? Steer { get; set; }

    /// <summary>Marks may lie over one another; only another sheet, such as the menu's, keeps the keys from the selected one.</summary>
    protected override bool IsInReach => Targets.InInterface(Quad.ToScreen(Quad.Rect.Center))?.Above<Canvas>() == Node.Above<Canvas>();

    public void Update()
    {
        var isAskedFor = shortcut is [var key] && Input.WentDown((Key)key)
            || isDefault && (Input.WentDown(Key.Enter) || Input.WentDown(Key.Space));
        if (isAskedFor && Selection.IsReachable(this))
            Press();
    }

    public override void OnSubmit()
    {
        if (!isDefault)
            Press();
    }

    protected override bool OnMove(Vector2 direction) => Steer?.Invoke(direction) == true;

    protected override void OnDestroy() => pressedByKey.Dispose();

    void Press()
    {
        Selection.Show();
        pressedByKey.OnNext(Unit.Default);
        OnPointerClick(Input.Primary);
    }
}
