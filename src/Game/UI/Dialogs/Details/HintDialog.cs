namespace Nerith.General;

public enum HintType { Base, Chara, Card, DatingItem, DatingTicket, Charm, HeroineLevel, HeroineVoice, IvrelHeart, LessonItem }

public sealed partial class Dialog
{
    /// <summary>
    /// Explains what something is for. With an action, the dialog has a button that leads to the place where it can be
    /// obtained.
    /// </summary>
    public Observable<DialogResponse> AddHintDialog(HintType type, Action? transition = null, bool isOverDialog = false) =>
        Ask<HintDialogPresenter>(HintPath(type), dialog => dialog.OnAwake(transition),
            Over(isOverDialog, DialogLayer.ItemDetail));

    static string HintPath(HintType type) => type switch
    {
        HintType.Base => PATH_DIALOG_HINT,
        HintType.Chara => "Prefabs/UIhint/UI_hint_Character",
        HintType.Card => "Prefabs/UIhint/UI_hint_CardScenario",
        HintType.DatingItem => "Prefabs/UIhint/UI_hint_DateItem",
        HintType.DatingTicket => "Prefabs/UIhint/UI_hint_DateTicket",
        HintType.Charm => "Prefabs/UIhint/UI_hint_HeroineCharm",
        _ => $"Prefabs/UIhint/UI_hint_{type}"
    };
}

/// <summary>
/// The presenter of hints. The template holds the text; the caller decides whether there is a button that leads on.
/// </summary>
public sealed class HintDialogPresenter : DialogPresenter
{
    [Authored] readonly HintDialogView view = null!;

    public void OnAwake(Action? transition)
    {
        view.SetActiveTransitionButton(transition is not null);
        view.TransitionEvent?.Subscribe(_ => Answer(DialogResponse.Confirm, transition)).AddTo(this);
    }

    public void ConfirmOnClick() => Answer(DialogResponse.Confirm);
}

public sealed class HintDialogView : DialogView
{
    [Authored] readonly Button? transitionButton = null;

    public Observable<Unit>? TransitionEvent => transitionButton?.Clicked;

    public void SetActiveTransitionButton(bool isActive) => transitionButton?.Node.ActiveSelf = isActive;
}
