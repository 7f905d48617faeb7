using Nerith.Date;
using Nerith.Effect;

namespace Nerith.UI.Date;

/// <summary>
/// Shows the given presents one after another while the heroine reacts. A first tap shows all at once, the next one ends
/// the screen.
/// </summary>
public sealed class PresentForYouPresenter : UIPresenter<PresentForYouArgument>
{
    [Authored] readonly Animator animator = null!;
    [Authored] readonly Button nextButton = null!;
    [Authored] readonly string effect = "UI_00_CMN07_Radiation";

    PresentAddUI? presentAddUI;
    EffHandle? handle;
    Action? finish;

    protected override void OnAwake(PresentForYouArgument argument)
    {
        finish = argument.FinishPresentReactionAction;
        MainCanvas.Instance.SetOverlayBackGroundActive(0);
        nextButton.Clicked.Subscribe(_ => OnClick()).AddTo(this);
        SoundUtility.PlaySE(SoundDefine.eSoundIDs.se_0700_sys_present_give);
        handle = UIManager.Instance.PlayEffect(effect, Vector3.Zero, parent: Transform);
        Run(CreatePresentAddUI(argument));
    }

    protected override void OnDestroy()
    {
        MainCanvas.Instance.SetOverlayBackGroundActive(1);
        StopEffect();
    }

    IEnumerator<Wait> CreatePresentAddUI(PresentForYouArgument argument)
    {
        yield return Wait.Until(VerifyCompleted);
        presentAddUI = PresentAddUI.Create(argument.Share, Node);
        argument.PresentReactionAction();
    }

    bool VerifyCompleted() => animator.Current().NormalizedTime >= 1;

    void OnClick()
    {
        if (!VerifyCompleted())
        {
            animator.Play(animator.Current().Name, layer: 0, normalizedTime: 1);
            return;
        }
        presentAddUI?.ForceFinish();
        StopEffect();
        var once = finish;
        finish = null;
        once?.Invoke();
    }

    void StopEffect()
    {
        if (handle is not null)
            UIManager.Instance.StopEffect(handle, isHide: false);
        handle = null;
    }
}

/// <param name="PresentReactionAction">Runs once, when the presents are handed over.</param>
/// <param name="FinishPresentReactionAction">Runs once, when the player closes the screen.</param>
public sealed record PresentForYouArgument(DateSatisfaction Satisfaction, DateShare Share, Action PresentReactionAction,
    Action FinishPresentReactionAction);
