namespace Nerith.Photo;

// What drags and sliders do. Each move starts from the layout, and its outcome goes back into it.
public sealed partial class PhotoEvent
{
    /// <summary>The bounds for heroines and the free camera, in metres from the middle of the studio.</summary>
    static readonly Vector3 leastPosition = new(-50, 0.5f, -50), mostPosition = new(50, 5, 50);

    /// <summary>Turns a heroine around her own axes, by degrees.</summary>
    public void CharaModelRotate(int order, Vector3 degrees)
    {
        if (Both(order) is not var (slot, model) || model.CharaModelObject is not { Transform: var figure })
            return;
        slot.Rotate = Quaternion.Normalize(slot.Rotate * Angles.ToRotation(degrees));
        figure.LocalRotation = slot.Rotate;
    }

    public void CharaModelTranslate(int order, Vector3 offset)
    {
        if (Both(order) is not var (slot, model) || model.CharaModelObject is not { Parent.Transform: { } root })
            return;
        slot.Position = Vector3.Clamp(slot.Position + offset, leastPosition with { Y = 0 }, mostPosition);
        root.LocalPosition = slot.Position;
    }

    public void CharaCameraRotate(int order, Vector3 degrees) => MoveArm(order, arm => arm.Rotate(degrees));

    public void CharaCameraScaling(int order, float change) => MoveArm(order, arm => arm.Zoom += change);

    public void CharaCameraTranslate(int order, Vector3 offset) => MoveArm(order, arm => arm.Translation += offset);

    /// <summary>Nothing calls this.</summary>
    public void SetCharaCameraRotation(int order, Vector3 degrees)
    {
        if (Both(order) is var (slot, _))
            slot.CameraRotate = Angles.ToRotation(degrees);
    }

    /// <summary>Nothing calls this.</summary>
    public void SetCharaCameraPosition(int order, Vector3 position)
    {
        if (Both(order) is var (slot, _))
            slot.CameraPosition = position;
    }

    /// <summary>Turns the free camera by some degrees. Does nothing while a slot is selected.</summary>
    public void WorldCameraRotation(Vector3 degrees)
    {
        if (!photoData.IsSelecting && Cache.CurrentCamera is { } camera)
            camera.Transform.WorldAngles += degrees;
    }

    public void WorldCameraTransition(Vector3 offset)
    {
        if (!photoData.IsSelecting && Cache.CurrentCamera?.Transform is { } eye)
        {
            var wanted = eye.LocalPosition + Vector3.Transform(offset, eye.LocalRotation);
            eye.LocalPosition = Vector3.Clamp(wanted, leastPosition, mostPosition);
        }
    }

    public void SetCameraFOV(float degrees)
    {
        if (Cache.CurrentCamera is not { } camera || camera.FieldOfView == degrees)
            return;
        camera.FieldOfView = degrees;
        if (IsOwnCamera(camera))
            photoData.CurrentChara!.FieldOfView = degrees;
    }

    /// <summary>Leans the camera to the side, by degrees.</summary>
    public void SetCrooked(float degrees)
    {
        if (Cache.CurrentCamera is not { } camera)
            return;
        var angles = camera.Transform.WorldAngles;
        if (MathF.Abs(MathF.IEEERemainder(angles.Z - degrees, 360)) > 0.001f)
            camera.Transform.WorldAngles = angles with { Z = degrees };
        if (IsOwnCamera(camera))
            photoData.CurrentChara!.Crooked = degrees;
    }

    /// <summary>Whether a camera is that of the selected heroine. Its values belong to the layout.</summary>
    bool IsOwnCamera(Camera camera) =>
        photoData.IsSelectingChara && Cache.CharaModelDatas[Cache.SelectCharaButtonOrder].CharaCamera?.Camera == camera;

    void MoveArm(int order, Action<CharaCamera> move)
    {
        if (Both(order) is not var (slot, model) || model.CharaCamera is not { } arm)
            return;
        arm.Position = slot.CameraPosition;
        arm.Rotation = slot.CameraRotate;
        arm.ImmediateUpdate();
        move(arm);
        slot.CameraPosition = arm.Position;
        slot.CameraRotate = arm.Rotation;
    }
}
