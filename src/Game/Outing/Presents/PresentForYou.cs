using Nerith.Effect;

namespace Nerith.UI.Date;

/// <summary>
/// A glow that plays while the tweens below this node run, and a moment longer. Then the node is destroyed.
/// </summary>
public sealed class PresentForYou : Component
{
    [Authored] readonly float additionalTime = 0.3f;
    [Authored] readonly string effect = "UI_00_CMN07_Radiation";
    [Authored] readonly Vector2 effectScale = Vector2.One;

    EffHandle? handle;

    protected override void OnStart()
    {
        if (effect.Length > 0)
            handle = UIManager.Instance.PlayEffect(effect, Vector3.Zero, effectScale.X, effectScale.Y, parent: Transform);
        Run(Leave(Node.AllBelow<TweenFirst>().Select(static tween => tween.GetAnimationTime()).DefaultIfEmpty().Max()));
    }

    protected override void OnDestroy()
    {
        if (handle is not null)
            UIManager.Instance.StopEffect(handle, isHide: false);
    }

    IEnumerator<Wait> Leave(float tweenAnimTime)
    {
        yield return Wait.Seconds(tweenAnimTime + additionalTime);
        Node.Destroy();
    }
}
