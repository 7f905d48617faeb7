/*
 * Runs two Easing curves, one for each axis, on the same pattern, duration and time step. After
 * Start, step it by Update, which hands the point to the callback, or by UpdateValue, which just
 * returns it; either one moves the time on.
 */
namespace Nerith.Ebbet;

/// <summary>An <see cref="Easing"/> for a point in the plane.</summary>
public sealed class EasingVector2
{
    readonly Easing xposAnimation = new(), yposAnimation = new();
    Action<Vector2>? onUpdate;

    public void SetOnUpdate(Action<Vector2>? callback) => onUpdate = callback;

    /// <summary>The callback runs before the last value is delivered.</summary>
    public void SetFinishEvent(Action? callback) => yposAnimation.SetFinishEvent(callback);

    public void Start(EasingPattern pattern, float durationSec, Vector2 startValue, Vector2 endValue)
    {
        xposAnimation.Start(pattern, durationSec, startValue.X, endValue.X);
        yposAnimation.Start(pattern, durationSec, startValue.Y, endValue.Y);
    }

    public Vector2 UpdateValue(float deltaTime) =>
        new(xposAnimation.UpdateValue(deltaTime), yposAnimation.UpdateValue(deltaTime));

    public void Update(float deltaTime)
    {
        // The curves are stepped before onUpdate is read, so a finish event that swaps the
        // callback decides who gets this value.
        var value = UpdateValue(deltaTime);
        onUpdate?.Invoke(value);
    }

    public void ForceEnd()
    {
        xposAnimation.ForceEnd();
        yposAnimation.ForceEnd();
    }
}
