namespace Nerith.EventMacro;

/// <summary>
/// The space in which a script's coordinates count: cast, things and camera hang below it. Stages stay where they were
/// loaded, so a stage is placed by moving this space the opposite way.
/// </summary>
public sealed class RootPosition : Component
{
    Vector3 basePosition, stagePosition;
    Quaternion baseQuaternion = Quaternion.Identity, stageReverseQuaternion = Quaternion.Identity;

    /// <summary>The root's parent.</summary>
    public Transform StageTransitionTransform => field ??= InsertAbove(Node, "StageTransition");

    /// <summary>The parent of that, at the top of the root's scene.</summary>
    public Transform StageRotateTransform => field ??= InsertAbove(StageTransitionTransform.Node, "StageRotate");

    /// <summary>Moves the space itself. What is not given stays.</summary>
    public void SetBaseTransform(Vector3? worldPosition = null, Quaternion? worldQuaternion = null, bool immediately = true)
    {
        basePosition = worldPosition ?? basePosition;
        baseQuaternion = worldQuaternion ?? baseQuaternion;
        if (immediately)
            SetTransform();
    }

    /// <summary>Says where the stage's origin is seen from this space, and how it is turned. What is not given stays.</summary>
    public void SetStageTransform(Vector3? worldPosition = null, Quaternion? worldQuaternion = null, bool immediately = true)
    {
        Log.Info($"[RootPosition] SetStageTransform( {worldPosition}, {worldQuaternion}, {immediately} )");
        stagePosition = worldPosition ?? stagePosition;
        if (worldQuaternion is { } rotation)
            stageReverseQuaternion = Quaternion.Conjugate(rotation);
        if (immediately)
            SetTransform();
    }

    public void SetTransform()
    {
        StageRotateTransform.LocalRotation = stageReverseQuaternion;
        StageTransitionTransform.LocalPosition = -stagePosition;
        Transform.LocalPosition = basePosition;
        Transform.LocalRotation = baseQuaternion;
    }

    /// <summary>Where a script's point lies on the stage, which is the world.</summary>
    public Vector3 ToLocal(Vector3 position) => Transform.ToWorld(position);

    /// <summary>A script's rotation with the turn of the stage added.</summary>
    public Quaternion ToLocal(Quaternion rotation) => Angles.ToRotation(Angles.From(rotation) + StageRotateTransform.WorldAngles);

    /// <summary>
    /// The new parent is born below the child, so that it belongs to the child's scene and not to the active one.
    /// </summary>
    static Transform InsertAbove(Scenode child, string name)
    {
        var parent = new Scenode(name, child);
        parent.SetParent(null);
        child.SetParent(parent, keepWorld: true);
        return parent.Transform;
    }
}
