namespace Nerith.Battle.UI;

/// <summary>
/// A banner that covers the picture for a while. Its animator has the states "Show" and "Hide", and calls <see
/// cref="Finish"/> at the end.
/// </summary>
public abstract class Banner : Component
{
    [Authored] readonly Animator animator = null!;
    [Authored] readonly Nerith.UI.SpecifySoundID? sound = null;

    public virtual void Hide()
    {
        if (Node.ActiveSelf)
            Play("Hide");
    }

    protected void Open()
    {
        Play("Show");
        sound?.Play();
    }

    protected void Play(string state)
    {
        Node.ActiveSelf = true;
        animator.Play(state);
        animator.Update(0);
    }

    /// <summary>Called by the animator when the banner is no longer visible.</summary>
    protected void Finish() => Node.ActiveSelf = false;
}
