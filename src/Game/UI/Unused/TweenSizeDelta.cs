namespace Nerith.UI;

/// <summary>Leads an element to another size when it first appears.</summary>
[OnQuad]
public sealed class TweenSizeDelta : Component
{
    /// <summary>−1 never ends.</summary>
    [Authored] readonly int loopNum = 1;
    [Authored] readonly float delay = 0, duration = 1;
    [Authored] readonly Curve animationCurve = Curve.Smooth;
    [Authored] readonly Vector2 changedSizeDelta = default;

    Vector2? sizeDelta;
    Tween? tweener;

    /// <summary>Seconds of one pass.</summary>
    public float FinishTime => duration;

    Quadnode Quad => (Quadnode)Transform;

    /// <summary>Takes it to its end at once.</summary>
    public void FinishAnimation() => tweener?.Kill(complete: true);

    /// <summary>Gives it the size that it had at first.</summary>
    public void Init()
    {
        FinishAnimation();
        Quad.SizeDelta = sizeDelta ??= Quad.SizeDelta;
    }

    public void Restart()
    {
        Init();
        tweener = Quad.SizeTo(changedSizeDelta, duration).Delay(delay).Ease(animationCurve).Loop(loopNum);
    }

    protected override void OnStart() => Restart();

    protected override void OnDisable() => FinishAnimation();
}
