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

    public void Update()
    {
        if (shortcut is [var key] && Input.WentDown((Key)key) || isDefault && (Input.WentDown(Key.Enter) || Input.WentDown(Key.Space)))
            Press();
    }

    public override void OnSubmit()
    {
        if (!isDefault)
            Press();
    }

    protected override void OnDestroy() => pressedByKey.Dispose();

    void Press()
    {
        if (!Selection.IsReachable(this))
            return;
        Selection.Show();
        pressedByKey.OnNext(Unit.Default);
        OnPointerClick(Input.Primary);
    }
}
