namespace Nerith.Home;

// How drags turn the cameras, and how a heroine's look follows them.
public sealed partial class MapLocator
{
    /// <summary>The frames in which a close-up eases back.</summary>
    public const int EaseBackFrames = 60;

    /// <summary>How much of the distance to its target the point that a heroine looks at covers in a second.</summary>
    const float FollowRate = 4;

    /// <summary>The same for a close-up that eases back, for each frame that is left of the way.</summary>
    const float EaseBackRate = 0.25f;

    /// <summary>Seconds for which a close-up stays at rest after it has eased back.</summary>
    const float MotionSeconds = 2;

    const float SwaySpeed = 0.1f, SwayWidth = 6;

    /// <summary>Degrees by which the overview turns to either side of its station.</summary>
    [Authored] readonly float baseRotateYDiffMax = 10;

    readonly List<LookAtTargetData> lookAtTargets = [];

    /// <summary>Brings x and y within a limit to either side, by one step.</summary>
    public static Vector3 Calibration(Vector3 angle, float value, float calibration)
    {
        return new(Within(angle.X), Within(angle.Y), 0);


        float Within(float degrees)
        {
            if (degrees > value)
                return degrees - calibration;
            return degrees < -value ? degrees + calibration : degrees;
        }
    }

    /// <summary>Remembers what each heroine looks at now as the point to which her look returns.</summary>
    public void InitLookAt()
    {
        lookAtTargets.Clear();
        foreach (var entry in ListCharacterData)
            if (FirstChild(entry.CharacterPosParent.Transform)?.Node.Find(LOOKAT_TARGET_NAME)?.Transform is { } target)
                lookAtTargets.Add(new(entry.CharacterId, target, target.Position, target.Rotation));
    }

    public Vector3 GetCameraAngle(int charaID) =>
        IsCameraUp ? Get(charaID)?.UpRotationObject?.LocalAngles ?? Vector3.Zero : rotationObject.LocalAngles;

    /// <summary>Turns a close-up to an angle, or the overview by some degrees.</summary>
    public void SetCameraAngle(int charaID, Vector3 angle, float distY)
    {
        if (IsCameraUp)
        {
            if (Turn(Get(charaID), angle) is not { } pivot || LookOf(charaID)?.LookAtTarget is not { } target)
                return;
            var share = MathF.Min(FollowRate * Time.Delta, 1);
            target.Position = Slerp(target.Position, pivot.Position, share);
            target.Rotation = Quaternion.Slerp(target.Rotation, pivot.Rotation, share);
        }
        else if (!IsCameraFocused)
        {
            var yaw = Wrapped(rotationObject.LocalAngles + Vector3.UnitY * distY).Y;
            rotationObject.LocalAngles = new(0, Math.Clamp(yaw, -baseRotateYDiffMax, baseRotateYDiffMax), 0);
        }
    }

    /// <summary>One frame of a close-up's way back to an angle; <paramref name="time"/> counts the frames from 0.</summary>
    public void InitCameraAngle(int charaID, Vector3 angle, int time)
    {
        if (!IsCameraUp || Get(charaID) is not { } entry || Turn(entry, angle) is not { } pivot
            || entry.ZoomCamera?.Transform is not { } camera || LookOf(charaID) is not { } look)
            return;
        var share = MathF.Min((EaseBackFrames - time) * EaseBackRate * Time.Delta, 1);
        pivot.Position = Slerp(camera.Position, look.LookAtTargetOriginalPos, share);
        pivot.Rotation = Quaternion.Slerp(camera.Rotation, look.LookAtTargetOriginalRot, share);
    }

    /// <summary>Eases a close-up back before the heroine's face, and waits for a motion of hers there.</summary>
    public IEnumerator<Wait> RestForMotion(int charaID)
    {
        for (var frame = 0; frame < EaseBackFrames; frame++)
        {
            InitCameraAngle(charaID, Vector3.Zero, frame);
            yield return Wait.Frame;
        }
        InitLookAt();
        yield return Wait.Seconds(MotionSeconds);
    }

    /// <summary>Switches the slight, steady floating of the camera around its place on or off.</summary>
    public void LetFloat(bool active)
    {
        if (Node.Below<ADV.CameraShake>(inactive: true) is not { } shake)
            return;
        shake.NoiseEffect = active;
        shake.Speed = SwaySpeed;
        shake.Width = SwayWidth;
    }

    static Vector3 Wrapped(Vector3 angle) => Calibration(angle, 180, 360);

    /// <summary>Turns the close-up of a place within its limits, and returns what the heroine's look follows.</summary>
    static Transform? Turn(CharacterData? entry, Vector3 angle)
    {
        if (entry?.UpRotationObject is not { } turned)
            return null;
        var most = new Vector3(entry.RotateXDiffMax, entry.RotateYDiffMax, 0);
        turned.LocalAngles = Vector3.Clamp(Wrapped(angle), -most, most);
        return FirstChild(turned);
    }

    LookAtTargetData? LookOf(int charaID) =>
        lookAtTargets.Find(look => look.CharacterId == charaID && look.LookAtTarget.IsAlive);

    /// <summary>Turns all close-ups straight, and lets every look rest on its camera.</summary>
    void SetData()
    {
        foreach (var entry in ListCharacterData)
        {
            if (FirstChild(FirstChild(entry.Up)) is not { } origin || LookOf(entry.CharacterId) is not { } look)
                continue;
            origin.Parent!.LocalRotation = Quaternion.Identity;
            FirstChild(entry.Center)?.LocalRotation = Quaternion.Identity;
            look.LookAtTarget.Position = look.LookAtTargetOriginalPos = origin.Position;
            look.LookAtTarget.Rotation = look.LookAtTargetOriginalRot = origin.Rotation;
        }
    }
}

/// <summary>What a heroine looks at, and the point in the world to which it returns.</summary>
public sealed class LookAtTargetData(int characterId, Transform target, Vector3 position, Quaternion rotation)
{
    public int CharacterId { get; } = characterId;
    public Transform LookAtTarget { get; } = target;
    public Vector3 LookAtTargetOriginalPos { get; set; } = position;
    public Quaternion LookAtTargetOriginalRot { get; set; } = rotation;
}
