namespace Nerith.UI;

/// <summary>Animates an element to another size when it first appears.</summary>
[OnQuad]
public sealed class TweenSizeDelta : Component
{
    /// <summary>The number of passes; −1 for an endless loop.</summary>
    [Authored] readonly int loopNum = 1;
    [Authored] readonly float delay = 0, duration = 1;
    [Authored] readonly Curve animationCurve = Curve.Smooth;
    [Authored] readonly Vector2 changedSizeDelta = default;

    Vector2? sizeDelta;
    Tween? tweener;

    /// <summary>Seconds of one pass.</summary>
    public float FinishTime => duration;

    Quadnode Quad => (Quadnode)Transform;

    /// <summary>Ends the animation at once, at the new size.</summary>
    public void FinishAnimation() => tweener?.Kill(complete: true);

    /// <summary>Gives the element its first size again.</summary>
    public void Init()
    {
        FinishAnimation();
        Quad.SizeDelta = sizeDelta ??= Quad.SizeDelta;
    }

    public void Restart()
    {
        Init();
        tweener = new ValueTween<Vector2>(() => Quad.SizeDelta, value => Quad.SizeDelta = value, changedSizeDelta, duration,
            Vector2.Lerp, Quad).Delay(delay).Ease(animationCurve).Loop(loopNum);
    }

    protected override void OnStart() => Restart();

    protected override void OnDisable() => FinishAnimation();
}
