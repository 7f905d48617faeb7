namespace Nerith.UI;

/// <summary>The animation of a skip. It stays as the background of the results.</summary>
public sealed class QuestSkipAnimationView : UIView
{
    [Authored] readonly Animator animator = null!;

    /// <summary>The parts that are hidden when the results open.</summary>
    [Authored] readonly List<Scenode> announcement = [];

    bool isFinished;

    /// <summary>Runs the routine after the animation. The routine must close the screen.</summary>
    public void Play(Func<IEnumerator<Wait>> then) => Run(Announce(then));

    /// <summary>Skips the rest of the animation.</summary>
    public void FinishAnimationEvent() => isFinished = true;

    IEnumerator<Wait> Announce(Func<IEnumerator<Wait>> then)
    {
        yield return Wait.Until(() => !IsAnimation && (isFinished || animator.Current().NormalizedTime >= 1));
        announcement.ForEach(static part => part.ActiveSelf = false);
        yield return Wait.For(then());
    }
}

/// <summary>Lets a tap cut the animation of a skip short.</summary>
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
