using Nerith.UI;

namespace Nerith.Battle.UI;

/// <summary>
/// A button that also has a key. The key only works while the button could be touched, so not behind a dialog or the
/// tutorial's guard.
/// </summary>
public sealed class HudButton : ButtonEx, IUpdate
{
    /// <summary>Longer than the show of any skill.</summary>
    const double KeptSeconds = 8;

    /// <summary>The letter or digit that presses it.</summary>
    [Authored] readonly string shortcut = "";

    /// <summary>Whether Enter and the space bar press the button even if it is not selected.</summary>
    [Authored] readonly bool isDefault = false;

    /// <summary>
    /// Whether a key that is pressed while a skill's pictures cover the button presses it as soon as it is free again.
    /// </summary>
    [Authored] readonly bool keepsKey = false;

    /// <summary>Shows the key; visible while the player uses keys.</summary>
    [Authored] readonly Scenode? keyCap = null;

    double keptUntil;

    readonly Subject<Unit> pressedByKey = new();

    /// <summary>Emits when the key is pressed, also while the button is disabled.</summary>
    public Observable<Unit> PressedByKey => pressedByKey;

    /// <summary>
    /// Whether keys reach the button. It may be covered by other marks on the same canvas, but not by another canvas such as
    /// the menu.
    /// </summary>
    protected override bool IsInReach => Targets.InInterface(Quad.ToScreen(Quad.Rect.Center))?.Above<Canvas>() == Node.Above<Canvas>();

    /// <summary>A command that can't be used now still tells what it does.</summary>
    protected override bool ExplainsItself => Node.Get<ObservableLongPointerDownTrigger>() is not null;

    public void Update()
    {
        keyCap?.ActiveSelf = Selection.IsShown;
        var isAskedFor = shortcut is [var key] && Input.WentDown((Key)key)
            || isDefault && (Input.WentDown(Key.Enter) || Input.WentDown(Key.Space));
        if (isAskedFor && keepsKey && Dialog.Instance.DialogCount == 0)
            keptUntil = Time.UnscaledNow + KeptSeconds;
        if ((isAskedFor || Time.UnscaledNow < keptUntil) && Selection.IsReachable(this))
        {
            keptUntil = 0;
            Press();
        }
        // The mark of the keys stands where Enter presses, unless that is anywhere.
        else if (isDefault && Selection.IsShown && !Selection.IsReady && Node.Get<Shape>() is not null
            && Selection.IsReachable(this))
            Selection.Select(this);
    }

    public override void OnSubmit()
    {
        if (!isDefault)
            Press();
    }

    protected override void OnDestroy() => pressedByKey.Dispose();

    void Press()
    {
        Selection.Show();
        pressedByKey.OnNext(Unit.Default);
        OnPointerClick(Input.Primary);
    }
}
