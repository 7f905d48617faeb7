using Nerith.Ebbet;

namespace Nerith.ADV;

/// <summary>Moves both eyes up, down or aside in their sockets.</summary>
public sealed class CharaEyeLine
{
    const string Left = "左", Right = "右";

    /// <summary>Drawn irises fill the eye from lid to lid, and would vanish if they went more than this share of the way.</summary>
    const float UpAndDown = 0.45f;

    /// <summary>For the left eye: metres and degrees.</summary>
    static readonly Dictionary<string, (Vector3 Position, Vector3 Angles)> lines = new()
    {
        ["上"] = (new(0, 0.003f, 0.0003f), new(-5, 0, 0)),
        ["下"] = (new(0, -0.005f, -0.001f), new(8, 0, 0)),
        [Right] = (new(0.005f, 0, 0.002f), new(0, 3, 0)),
        [Left] = (new(-0.005f, 0, -0.002f), new(0, -9, 0))
    };

    readonly EasingSlot animation = new();

    /// <summary>While a script holds her eyes in a direction, they follow nothing.</summary>
    public bool IsAverted { get; private set; }

    /// <summary>Any other word than the four directions is straight ahead.</summary>
    public static (Vector3 Position, Vector3 Angles) GetParam(string direction, bool isRightEye)
    {
        if (!isRightEye)
            return lines.GetValueOrDefault(direction);
        var (position, angles) = lines.GetValueOrDefault(direction switch { Left => Right, Right => Left, _ => direction });
        return (position with { X = -position.X }, angles with { Y = -angles.Y });
    }

    public void Set(Transform? left, Transform? right, EasingPattern pattern, float durationSec, string direction,
        Action? onEnd = null)
    {
        if (left is null || right is null)
        {
            Log.Info("Eye Bone not found");
            onEnd?.Invoke();
            return;
        }
        IsAverted = lines.ContainsKey(direction);
        animation.Start(pattern, durationSec, Turning(left, isRightEye: false) + Turning(right, isRightEye: true), onEnd);

        Action<float> Turning(Transform eye, bool isRightEye)
        {
            var start = eye.LocalPose;
            var (position, angles) = GetParam(direction, isRightEye);
            position.Y *= UpAndDown;
            angles.X *= UpAndDown;
            return rate => eye.Blend(start, position, Angles.ToRotation(angles), rate);
        }
    }

    public void Update() => animation.Update(Time.Delta);
}
