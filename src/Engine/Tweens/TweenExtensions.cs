namespace Nerith.Engine;

/// <summary>What can be tweened on nodes and what they show.</summary>
public static class TweenExtensions
{
    public static Tween FadeTo(this CanvasGroup group, float alpha, float seconds) =>
        new ValueTween<float>(() => group.Alpha, value => group.Alpha = value, alpha, seconds, float.Lerp, group);

    public static Tween FadeTo(this Graphic graphic, float alpha, float seconds) =>
        new ValueTween<float>(() => graphic.Color.A, value => graphic.Color = graphic.Color.WithAlpha(value), alpha, seconds, float.Lerp, graphic);

    public static Tween ColorTo(this Graphic graphic, Color color, float seconds) =>
        new ValueTween<Color>(() => graphic.Color, value => graphic.Color = value, color, seconds, Color.Lerp, graphic);

    public static Tween ScaleTo(this Transform transform, Vector3 scale, float seconds) =>
        new ValueTween<Vector3>(() => transform.LocalScale, value => transform.LocalScale = value, scale, seconds, Vector3.Lerp, transform);

    public static Tween ScaleTo(this Transform transform, float scale, float seconds) => transform.ScaleTo(new Vector3(scale), seconds);

    /// <summary>Moves in the parent's space.</summary>
    public static Tween MoveTo(this Transform transform, Vector3 position, float seconds) =>
        new ValueTween<Vector3>(() => transform.LocalPosition, value => transform.LocalPosition = value, position, seconds, Vector3.Lerp, transform);

    public static Tween MoveXTo(this Transform transform, float x, float seconds) =>
        new ValueTween<float>(() => transform.LocalPosition.X, value => transform.LocalPosition = transform.LocalPosition with { X = value }, x, seconds, float.Lerp, transform);

    public static Tween MoveYTo(this Transform transform, float y, float seconds) =>
        new ValueTween<float>(() => transform.LocalPosition.Y, value => transform.LocalPosition = transform.LocalPosition with { Y = value }, y, seconds, float.Lerp, transform);

    /// <summary>Turns the shortest way to angles in the parent's space.</summary>
    public static Tween TurnTo(this Transform transform, Vector3 angles, float seconds) =>
        new ValueTween<Quaternion>(() => transform.LocalRotation, value => transform.LocalRotation = value, Angles.ToRotation(angles), seconds, Quaternion.Slerp, transform);

    /// <summary>Turns around its own axes, as many times as the angles say.</summary>
    public static Tween TurnBy(this Transform transform, Vector3 angles, float seconds) =>
        new ValueTween<Quaternion>(() => transform.LocalRotation, value => transform.LocalRotation = value, default, seconds,
            (from, _, share) => from * Angles.ToRotation(angles * share), transform);

    /// <summary>Moves the anchored position.</summary>
    public static Tween SlideTo(this Quadnode quad, Vector2 position, float seconds) =>
        new ValueTween<Vector2>(() => quad.AnchoredPosition, value => quad.AnchoredPosition = value, position, seconds, Vector2.Lerp, quad);

    public static Tween SlideXTo(this Quadnode quad, float x, float seconds) =>
        new ValueTween<float>(() => quad.AnchoredPosition.X, value => quad.AnchoredPosition = quad.AnchoredPosition with { X = value }, x, seconds, float.Lerp, quad);

    /// <summary>Moves the anchored position in arcs.</summary>
    public static Tween JumpTo(this Quadnode quad, Vector2 position, float height, int jumps, float seconds) =>
        new ValueTween<Vector2>(() => quad.AnchoredPosition, value => quad.AnchoredPosition = value, position, seconds, (from, to, share) =>
        {
            var arc = share * jumps;
            arc -= MathF.Floor(arc);
            return Vector2.Lerp(from, to, share) + new Vector2(0, height * 4 * arc * (1 - arc));
        }, quad);

    public static Tween SizeTo(this Quadnode quad, Vector2 sizeDelta, float seconds) =>
        new ValueTween<Vector2>(() => quad.SizeDelta, value => quad.SizeDelta = value, sizeDelta, seconds, Vector2.Lerp, quad);
}
