namespace Nerith.Ebbet;

/// <summary>
/// An <see cref="Easing"/> for a point in space. A second curve can scale the distance covered so far, or the distance
/// left.
/// </summary>
public sealed class EasingVector3
{
    /// <summary>What the second curve scales: the distance covered so far, or the distance left.</summary>
    public enum CoefficientTarget { Difference, Remain }

    readonly Easing xposAnimation = new(), yposAnimation = new(), zposAnimation = new();
    Easing? coeffAnimation;
    Action<Vector3>? onUpdate;
    Vector3 startPosition, endPosition;
    CoefficientTarget target;

    public bool Ended => zposAnimation.Ended;

    public float OverSec => zposAnimation.OverSec;

    public void SetOnUpdate(Action<Vector3>? callback) => onUpdate = callback;

    /// <summary>The callback runs before the last value is delivered.</summary>
    public void SetFinishEvent(Action? callback) => zposAnimation.SetFinishEvent(callback);

    public void Start(
        EasingPattern pattern, float durationSec, Vector3 startValue, Vector3 endValue,
        EasingPattern? coeffPattern = null,
        int coeffStart = 0, int coeffFinish = 0, CoefficientTarget target = CoefficientTarget.Difference)
    {
        startPosition = startValue;
        endPosition = endValue;
        this.target = target;
        coeffAnimation = null;
        if (coeffPattern is { } second)
        {
            coeffAnimation = new Easing();
            coeffAnimation.Start(second, durationSec, coeffStart, coeffFinish);
        }
        xposAnimation.Start(pattern, durationSec, startValue.X, endValue.X);
        yposAnimation.Start(pattern, durationSec, startValue.Y, endValue.Y);
        zposAnimation.Start(pattern, durationSec, startValue.Z, endValue.Z);
    }

    public Vector3 UpdateValue(float deltaTime)
    {
        // Taken before z is stepped, whose finish may start the next run.
        var share = coeffAnimation?.UpdateValue(deltaTime);
        var start = startPosition;
        var end = endPosition;
        var scaled = target;
        var position = new Vector3(
            xposAnimation.UpdateValue(deltaTime), yposAnimation.UpdateValue(deltaTime),
            zposAnimation.UpdateValue(deltaTime));
        return (share, scaled) switch
        {
            ({ } k, CoefficientTarget.Difference) => Vector3.Lerp(start, position, k),
            ({ } k, CoefficientTarget.Remain) => Vector3.Lerp(position, end, k),
            _ => position
        };
    }

    public void Update(float deltaTime)
    {
        var value = UpdateValue(deltaTime);
        onUpdate?.Invoke(value);
    }

    public void ForceEnd()
    {
        coeffAnimation?.ForceEnd();
        xposAnimation.ForceEnd();
        yposAnimation.ForceEnd();
        zposAnimation.ForceEnd();
    }
}
