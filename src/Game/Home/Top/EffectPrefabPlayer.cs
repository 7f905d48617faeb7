namespace Nerith.Home;

/// <summary>An animated effect that plays from its start whenever it is shown.</summary>
public sealed class EffectPrefabPlayer : Component
{
    [Authored] readonly Animator animator = null!;

    public void Show() => Node.ActiveSelf = true;

    public void Hide() => Node.ActiveSelf = false;

    public IEnumerator<Wait> WaitPlayTime()
    {
        yield return Wait.Frame;
        yield return Wait.Seconds(animator.Current().Length);
    }
}
