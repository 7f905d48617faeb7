namespace Nerith.Engine;

/// <summary>Starts tweens of nodes, graphics and groups.</summary>
public static class TweenExtensions
{
    public static Tween FadeTo(this CanvasGroup group, float alpha, float seconds) =>
        Lead(group, () => group.Alpha, value => group.Alpha = value, alpha, seconds);

    public static Tween FadeTo(this Graphic graphic, float alpha, float seconds) =>
        Lead(graphic, () => graphic.Color.A, value => graphic.Color = graphic.Color.WithAlpha(value), alpha, seconds);

    public static Tween ColorTo(this Graphic graphic, Color color, float seconds) =>
        Lead(graphic, () => graphic.Color, value => graphic.Color = value, color, seconds);

    public static Tween ScaleTo(this Transform transform, Vector3 scale, float seconds) =>
        Lead(transform, () => transform.LocalScale, value => transform.LocalScale = value, scale, seconds);

    public static Tween ScaleTo(this Transform transform, float scale, float seconds) =>
        transform.ScaleTo(new Vector3(scale), seconds);

    /// <summary>Moves in the parent's space.</summary>
    public static Tween MoveTo(this Transform transform, Vector3 position, float seconds) =>
        Lead(transform, () => transform.LocalPosition, value => transform.LocalPosition = value, position, seconds);

    public static Tween MoveXTo(this Transform transform, float x, float seconds) =>
        Lead(transform, () => transform.LocalPosition.X,
            value => transform.LocalPosition = transform.LocalPosition with { X = value }, x, seconds);

    public static Tween MoveYTo(this Transform transform, float y, float seconds) =>
        Lead(transform, () => transform.LocalPosition.Y,
            value => transform.LocalPosition = transform.LocalPosition with { Y = value }, y, seconds);

    /// <summary>Turns the shortest way to angles in the parent's space.</summary>
    public static Tween TurnTo(this Transform transform, Vector3 angles, float seconds) =>
        Lead(transform, () => transform.LocalRotation, value => transform.LocalRotation = value, Angles.ToRotation(angles), seconds);

    /// <summary>Turns around the node's own axes, as many times as the angles say.</summary>
    public static Tween TurnBy(this Transform transform, Vector3 angles, float seconds) =>
        new ValueTween<Quaternion>(() => transform.LocalRotation, value => transform.LocalRotation = value, default, seconds,
            (from, _, share) => from * Angles.ToRotation(angles * share), transform);

    /// <summary>Moves the anchored position.</summary>
    public static Tween SlideTo(this Quadnode quad, Vector2 position, float seconds) =>
        Lead(quad, () => quad.AnchoredPosition, value => quad.AnchoredPosition = value, position, seconds);

    public static Tween SlideXTo(this Quadnode quad, float x, float seconds) =>
        Lead(quad, () => quad.AnchoredPosition.X,
            value => quad.AnchoredPosition = quad.AnchoredPosition with { X = value }, x, seconds);

    /// <summary>Moves the anchored position in arcs.</summary>
    public static Tween JumpTo(this Quadnode quad, Vector2 position, float height, int jumps, float seconds) =>
        new ValueTween<Vector2>(() => quad.AnchoredPosition, value => quad.AnchoredPosition = value, position, seconds,
            (from, to, share) =>
        {
            var arc = share * jumps;
            arc -= MathF.Floor(arc);
            return Vector2.Lerp(from, to, share) + new Vector2(0, height * 4 * arc * (1 - arc));
        }, quad);

    static Tween Lead(IDestroyable owner, Func<float> get, Action<float> set, float to, float seconds) =>
        new ValueTween<float>(get, set, to, seconds, float.Lerp, owner);

    static Tween Lead(IDestroyable owner, Func<Vector2> get, Action<Vector2> set, Vector2 to, float seconds) =>
        new ValueTween<Vector2>(get, set, to, seconds, Vector2.Lerp, owner);

    static Tween Lead(IDestroyable owner, Func<Vector3> get, Action<Vector3> set, Vector3 to, float seconds) =>
        new ValueTween<Vector3>(get, set, to, seconds, Vector3.Lerp, owner);

    static Tween Lead(IDestroyable owner, Func<Quaternion> get, Action<Quaternion> set, Quaternion to, float seconds) =>
        new ValueTween<Quaternion>(get, set, to, seconds, Quaternion.Slerp, owner);

    static Tween Lead(IDestroyable owner, Func<Color> get, Action<Color> set, Color to, float seconds) =>
        new ValueTween<Color>(get, set, to, seconds, Color.Lerp, owner);
}
