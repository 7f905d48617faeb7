namespace Nerith.UI;

/// <summary>Announces a skip, and then stays as the ground on which its results stand.</summary>
public sealed class QuestSkipAnimationView : UIView
{
    [Authored] readonly Animator animator = null!;

    /// <summary>What goes when the results come.</summary>
    [Authored] readonly List<Scenode> announcement = [];

    bool isFinished;

    /// <summary>Runs the routine when the announcement has ended. Closing the screen is left to that.</summary>
    public void Play(Func<IEnumerator<Wait>> then) => Run(Announce(then));

    /// <summary>The player does not wait for the end of the announcement.</summary>
    public void FinishAnimationEvent() => isFinished = true;

    IEnumerator<Wait> Announce(Func<IEnumerator<Wait>> then)
    {
        yield return Wait.Until(() => !IsAnimation && (isFinished || animator.Current().NormalizedTime >= 1));
        announcement.ForEach(static part => part.ActiveSelf = false);
        yield return Wait.For(then());
    }
}

public sealed class QuestSkipAnimationPresenter : UIPresenter
{
    [Authored] readonly QuestSkipAnimationView view = null!;
    [Authored] readonly Button buttonEx = null!;

    protected override void OnAwake()
    {
        buttonEx.Clicked.Subscribe(_ => view.FinishAnimationEvent()).AddTo(this);
        view.BackAction(view.FinishAnimationEvent);
    }
}
