namespace Nerith;

/// <summary>A camera on an arm that the player turns around a figure, draws nearer and shifts.</summary>
public sealed class CharaCamera : Component, IUpdate
{
    const float HighestPitch = 60;

    static readonly Vector3 least = new(-5, 0.5f, -2.5f), most = new(5, 3, -0.75f);

    [Authored] bool isLimit = true;

    // Each is the parent of the next.
    [Authored] Transform direction = null!, zoom = null!, translation = null!, light_of_side = null!;

    [Authored] public Camera? Camera { get; private set; }

    /// <summary>The target of the next update: x and y are the shift, z is the zoom.</summary>
    public Vector3 Position { get; set; }

    public Quaternion Rotation { get; set; } = Quaternion.Identity;

    public float Zoom
    {
        get => zoom.LocalPosition.Z;
        set
        {
            Position = Position with { Z = Limited(new Vector3(value)).Z };
            zoom.LocalPosition = zoom.LocalPosition with { Z = Position.Z };
        }
    }

    /// <summary>How far the camera is shifted sideways (x) and upwards (y). The z is ignored.</summary>
    public Vector3 Translation
    {
        get => translation.LocalPosition;
        set
        {
            Position = Limited(value) with { Z = Position.Z };
            translation.LocalPosition = Position with { Z = translation.LocalPosition.Z };
        }
    }

    public Quaternion Direction
    {
        get => direction.LocalRotation;
        set
        {
            direction.LocalRotation = Rotation = value;
            var pitch = direction.LocalAngles.X;
            zoom.LocalAngles = new(-pitch, 0, 0);
            light_of_side.LocalAngles = new(pitch, 0, 0);
        }
    }

    /// <summary>The camera arm of a figure. If the figure has none, an arm without limits is built beside it.</summary>
    public static CharaCamera CreateCharaCamera(Scenode target, Scenode cameraPosition, Camera camera)
    {
        if (target.Below<CharaCamera>() is { } known)
            return known;
        var root = new Scenode("CharaCameraRoot", target.Parent);
        if (target.FindBelow("SK_Head") is { } head)
            root.Transform.Position = head.Transform.Position;
        var distance = new Scenode("distance", root);
        var shift = new Scenode("Translation", distance);
        cameraPosition.SetParent(shift);
        cameraPosition.Transform.LocalPose = Pose.Identity;
        return (CharaCamera)root.Add(new CharaCamera
        {
            direction = root.Transform, zoom = distance.Transform, translation = shift.Transform,
            light_of_side = cameraPosition.Transform, Camera = camera, isLimit = false
        });
    }

    /// <summary>Turns the arm by degrees. The camera looks neither up nor steeply down.</summary>
    public void Rotate(Vector3 degrees)
    {
        var angles = direction.LocalAngles + degrees;
        Direction = Angles.ToRotation(angles with { X = Euler.AngleValidRange(angles.X, HighestPitch, 0) });
    }

    public void LookAt(Transform target) => zoom.LookAt(target.Position);

    public void ImmediateUpdate()
    {
        if (Zoom != Position.Z)
            Zoom = Position.Z;
        if ((Translation.X, Translation.Y) != (Position.X, Position.Y))
            Translation = Position;
        if (Direction != Rotation)
            Direction = Rotation;
    }

    public void Update() => ImmediateUpdate();

    Vector3 Limited(Vector3 position) => isLimit ? Vector3.Clamp(position, least, most) : position;
}
