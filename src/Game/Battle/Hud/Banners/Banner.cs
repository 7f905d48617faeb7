namespace Nerith.Battle.UI;

/// <summary>Something that fills the picture for a while. Its animator has the states Show and Hide, and says when it is over.</summary>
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

    /// <summary>The animator calls it at the end of a state after which nothing is left to see.</summary>
    protected void Finish() => Node.ActiveSelf = false;
}
