namespace Nerith.UI;

/// <summary>Slides its object sideways by a fixed distance, once for each call.</summary>
public sealed class ContentSlider : Component
{
    /// <summary>None moves evenly.</summary>
    [Authored] readonly Curve? curve = null;
    [Authored] readonly float distance = 0;

    [Authored] public float Duration { get; } = 1;

    public void Slide(bool isToLeft)
    {
        var slide = Transform.MoveXTo(Transform.LocalPosition.X + (isToLeft ? -distance : distance), Duration).Ease(Ease.Linear);
        if (curve is not null)
            slide.Ease(curve);
    }
}
