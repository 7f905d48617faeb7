using Nerith.Ebbet;

namespace Nerith.ADV;

/// <summary>Moves both eyes up, down or aside in their sockets.</summary>
public sealed class CharaEyeLine
{
    const string Left = "左", Right = "右", Down = "下";

    /// <summary>
    /// The share of a vertical movement that is applied. With more, the drawn irises would disappear behind the lids.
    /// </summary>
    const float UpAndDown = 0.45f;

    /// <summary>How far the lids sink with eyes that look down.</summary>
    const float Lowered = 0.52f;

    /// <summary>Movement of the left eye for each direction word, in metres and degrees.</summary>
    static readonly Dictionary<string, (Vector3 Position, Vector3 Angles)> lines = new()
    {
        ["上"] = (new(0, 0.003f, 0.0003f), new(-5, 0, 0)),
        [Down] = (new(0, -0.005f, -0.001f), new(8, 0, 0)),
        [Right] = (new(0.005f, 0, 0.002f), new(0, 3, 0)),
        [Left] = (new(-0.005f, 0, -0.002f), new(0, -9, 0))
    };

    readonly EasingSlot animation = new();

    /// <summary>Whether a script holds the eyes in a direction. They follow nothing meanwhile.</summary>
    public bool IsAverted { get; private set; }

    /// <summary>The movement of an eye for a direction word. Any other word means straight ahead.</summary>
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
        if (left.Node.Above<FigureFace>() is { } face)
            face.Lowered = direction == Down ? Lowered : 0;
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
