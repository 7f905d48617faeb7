namespace Nerith.General;

/// <summary>
/// Zooms its element around its first position. The element glides to each new zoom rate, which is in percent.
/// </summary>
[OnQuad]
public sealed class PinchScaleManager : Component, IUpdate
{
    const float Plain = 100, Arrived = 0.1f;

    /// <summary>Seconds in which most of a change of the rate becomes visible.</summary>
    const float GlideSeconds = 0.06f;

    /// <summary>
    /// Seconds without a change after which the zoom is over. The next notch of the wheel mostly comes sooner.
    /// </summary>
    const float RestSeconds = 0.15f;

    [Authored] float interval = 5, maxZoomRate = 150, minZoomRate = 50;

    Vector3 originalScale;
    Vector2 originalPositionOffset;
    float shownRate = Plain, rested = RestSeconds;
    ZoomHint hint = null!;

    public float ZoomRate { get; private set; } = Plain;

    /// <summary>How far the element has been moved, converted to a rate of 100 percent.</summary>
    public Vector2 ScalingCenter => (Quad.AnchoredPosition - originalPositionOffset) * Plain / shownRate;

    Quadnode Quad => (Quadnode)Transform;

    public void UpdateZoomRate(float delta) => ZoomRate = Math.Clamp(ZoomRate + delta, minZoomRate, maxZoomRate);

    public void PlusButton() => UpdateZoomRate(interval);

    public void MinusButton() => UpdateZoomRate(-interval);

    public void ResetScale() => ZoomRate = Plain;

    public void SetParameter(float step, float most, float least)
    {
        interval = step;
        maxZoomRate = most;
        minZoomRate = least;
    }

    public void Update()
    {
        rested = shownRate == ZoomRate ? rested + Time.UnscaledDelta : 0;
        hint.Enabled = rested < RestSeconds;
        if (shownRate == ZoomRate)
            return;
        var left = (ZoomRate - shownRate) * MathF.Exp(-Time.UnscaledDelta / GlideSeconds);
        UpdateScale(MathF.Abs(left) < Arrived ? ZoomRate : ZoomRate - left);
    }

    protected override void OnCreate()
    {
        hint = Node.Add<ZoomHint>();
        originalScale = Quad.LocalScale;
        originalPositionOffset = Quad.AnchoredPosition;
    }

    void UpdateScale(float rate)
    {
        Quad.AnchoredPosition = ScalingCenter * rate / Plain + originalPositionOffset;
        Quad.LocalScale = (originalScale * rate / Plain) with { Z = 1 };
        shownRate = rate;
    }
}
