using Nerith.Ebbet;

namespace Nerith.ADV;

/// <summary>
/// Slides and turns a character. A new move ends a running one where it is, and calls its callback.
/// </summary>
public sealed class CharaMove
{
    readonly EasingSlot animation = new();
    bool changesPosition;

    /// <summary>Whether the running move changes her position, and not only her direction.</summary>
    public bool IsSliding => animation.IsRunning && changesPosition;

    public void Set(Transform transform, EasingPattern pattern, float durationSec, Vector3 position, Quaternion rotation,
        Action? onEnd = null)
    {
        Interrupt();
        var start = transform.LocalPose;
        changesPosition = position != start.Position;
        animation.Start(pattern, durationSec, rate => transform.Blend(start, position, rotation, rate), onEnd);
    }

    /// <summary>Ends a running move where it is, and calls its callback.</summary>
    public void Interrupt() => animation.Interrupt();

    public void Update() => animation.Update(Time.Delta);
}

static class PoseBlending
{
    /// <summary>Interpolates a node's local pose. The rate is limited to 0 to 1.</summary>
    public static void Blend(this Transform transform, Pose start, Vector3 position, Quaternion rotation, float rate)
    {
        rate = Math.Clamp(rate, 0, 1);
        transform.LocalPosition = rate == 1 ? position : Vector3.Lerp(start.Position, position, rate);
        transform.LocalRotation = rate == 1 ? rotation : Quaternion.Slerp(start.Rotation, rotation, rate);
    }
}
