namespace Nerith.UI;

/// <summary>Slides its object sideways by a fixed distance, once for each call.</summary>
public sealed class ContentSlider : Component
{
    [Authored] readonly Curve curve = Curve.Straight;
    [Authored] readonly float distance = 0;

    [Authored] public float Duration { get; } = 1;

    public void Slide(bool isToLeft) =>
        Transform.MoveXTo(Transform.LocalPosition.X + (isToLeft ? -distance : distance), Duration).Ease(curve);
}
