using Nerith.EventMacro;

namespace Nerith.ADV;

// Reading places.
public static partial class Utility
{
    /// <summary>
    /// Reads position and rotation; null for each that is not given. A defined name always has a rotation, a key of the
    /// stage only if a rotation is given.
    /// </summary>
    public static (Vector3? Position, Quaternion? Rotation) GetPosition(ScenarioLocator locator, string? position,
        string? rotation)
    {
        if (locator.IsDefined(position))
            return locator.GetPositionAndRotate(position);
        var isTurned = !string.IsNullOrEmpty(rotation);
        if (string.IsNullOrEmpty(position))
            return (null, isTurned ? Angles.ToRotation(ParseVector(rotation)) : null);
        var data = locator.GetReplacedTypeData(position, rotation);
        return (data.Position, isTurned ? data.Rotate : null);
    }

    /// <summary>Moves and turns a node. Position or rotation stay as they are if their text is empty.</summary>
    public static void SetTransform(Transform? target, ScenarioLocator locator, string? position, string? rotation,
        bool isLocal)
    {
        if (target.IsGone())
            return;
        var (point, turn) = GetPosition(locator, position, rotation);
        if (isLocal)
        {
            target.LocalPosition = point ?? target.LocalPosition;
            target.LocalRotation = turn ?? target.LocalRotation;
        }
        else
        {
            target.Position = point ?? target.Position;
            target.Rotation = turn ?? target.Rotation;
        }
    }

    /// <summary>
    /// The position of the background in a camera view. If the offset of an axis is beyond -1 to 1, the background keeps
    /// its position on that axis.
    /// </summary>
    public static Vector3 BackgroundPosition(Quadnode? background, CameraFixedPoint point)
    {
        if (background is null)
            return Vector3.Zero;
        var position = background.LocalPosition;
        var slack = (background.Rect.Size * point.BackgroundScale - Canvas.Reference) / 2;
        for (var axis = 0; axis < 2; axis++)
            if (MathF.Abs(point.BackgroundOffset[axis]) <= 1)
                position[axis] = point.BackgroundOffset[axis] * slack[axis];
        return position;
    }

    public static Vector3 BackgroundScale(CameraFixedPoint point) => new(point.BackgroundScale, point.BackgroundScale, 1);

    public static void SetBackground(Quadnode background, CameraFixedPoint point)
    {
        background.LocalPosition = BackgroundPosition(background, point);
        background.LocalScale = BackgroundScale(point);
    }
}
