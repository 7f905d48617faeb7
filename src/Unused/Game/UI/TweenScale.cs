namespace Nerith.UI;

/// <summary>
/// Shrinks, turns, enlarges or moves parts of a control while it is pressed. They return in half the time.
/// </summary>
public sealed class TweenScale : Component, IPress, IHover
{
    /// <summary>
    /// The control. While it is disabled, nothing moves. It is the one on the same node unless the template names
    /// another.
    /// </summary>
    [Authored] Control? selectable;

    /// <summary>The part that shrinks.</summary>
    [Authored] readonly Quadnode? rectTransform = null;
    [Authored] readonly float downScaleFactor = 0.9f, downScalingTime = 0.1f;

    /// <summary>The part that turns.</summary>
    [Authored] readonly Quadnode? rectTransformR = null;
    [Authored] readonly float initialAngle = 0, rotateFactor = 0, rotateTime = 0.5f;

    /// <summary>The part that disappears.</summary>
    [Authored] readonly Quadnode? rectTransformA = null;
    [Authored] readonly float downScaleFactorA = 0, downScalingTimeA = 0.1f;

    /// <summary>The part that appears.</summary>
    [Authored] readonly Quadnode? rectTransformB = null;
    [Authored] readonly float downScaleFactorB = 1, downScalingTimeB = 0.1f;

    /// <summary>The part that moves.</summary>
    [Authored] readonly Quadnode? rectTransformMV = null;
    [Authored] readonly Vector2 initialPosition = default, moveFactor = default;
    [Authored] readonly float moveTime = 0.1f;

    readonly List<Tween> currentAnimation = [];

    bool IsUsable => (selectable ??= Node.Get<Control>()) is { Enabled: true, Interactable: true };

    /// <summary>Ends all animations at once.</summary>
    public void ClearAnimation()
    {
        currentAnimation.ForEach(static tween => tween.Kill(complete: true));
        currentAnimation.Clear();
    }

    void IPress.OnPointerDown(Pointer pointer)
    {
        ClearAnimation();
        if (!IsUsable)
            return;
        AddList(rectTransform?.ScaleTo(downScaleFactor, downScalingTime));
        AddList(rectTransformR?.TurnTo(new(0, 0, rotateFactor), rotateTime));
        AddList(rectTransformA?.ScaleTo(downScaleFactorA, downScalingTimeA));
        AddList(rectTransformB?.ScaleTo(downScaleFactorB, downScalingTimeB));
        AddList(rectTransformMV?.MoveTo(new(moveFactor, 0), moveTime));
    }

    void IPress.OnPointerUp(Pointer pointer) => Release();

    void IHover.OnPointerExit(Pointer pointer) => Release();

    protected override void OnDisable() => ClearAnimation();

    void Release()
    {
        ClearAnimation();
        if (!IsUsable)
            return;
        AddList(rectTransform?.ScaleTo(1, downScalingTime / 2));
        AddList(rectTransformA?.ScaleTo(1, downScalingTime / 2));
        AddList(rectTransformB?.ScaleTo(0, downScalingTime / 2));
        AddList(rectTransformR?.TurnTo(new(0, 0, initialAngle), rotateTime / 2));
        AddList(rectTransformMV?.MoveTo(new(initialPosition, 0), moveTime / 2));
    }

    void AddList(Tween? tween)
    {
        if (tween is not null)
            currentAnimation.Add(tween);
    }
}
