namespace Nerith.EventMacro;

/// <summary>
/// The root node for characters, objects and camera, in whose space scripts give their coordinates. Stages never move: to
/// place a stage, this root moves the opposite way.
/// </summary>
public sealed class RootPosition : Component
{
    Vector3 basePosition, stagePosition;
    Quaternion baseQuaternion = Quaternion.Identity, stageReverseQuaternion = Quaternion.Identity;

    /// <summary>The parent of this root.</summary>
    public Transform StageTransitionTransform => field ??= InsertAbove(Node, "StageTransition");

    /// <summary>The parent of <see cref="StageTransitionTransform"/>, which is a root of the scene.</summary>
    public Transform StageRotateTransform => field ??= InsertAbove(StageTransitionTransform.Node, "StageRotate");

    /// <summary>Moves the root itself. Null values stay as they are.</summary>
    public void SetBaseTransform(Vector3? worldPosition = null, Quaternion? worldQuaternion = null, bool immediately = true)
    {
        basePosition = worldPosition ?? basePosition;
        baseQuaternion = worldQuaternion ?? baseQuaternion;
        if (immediately)
            SetTransform();
    }

    /// <summary>Places the stage relative to this root. Null values stay as they are.</summary>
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
        var isOtherSide = StageRotateTransform.LocalRotation != stageReverseQuaternion;
        StageRotateTransform.LocalRotation = stageReverseQuaternion;
        StageTransitionTransform.LocalPosition = -stagePosition;
        Transform.LocalPosition = basePosition;
        Transform.LocalRotation = baseQuaternion;
        if (!isOtherSide)
            return;
        // Whoever looks on sees the stage turn, and not the people on it: their hair feels nothing of it.
        foreach (var bones in Node.AllBelow<SpringBones>())
            bones.Reset();
    }

    /// <summary>Converts a position in a script to world space, in spite of the name.</summary>
    public Vector3 ToLocal(Vector3 position) => Transform.ToWorld(position);

    /// <summary>Converts a rotation in a script to world space.</summary>
    public Quaternion ToLocal(Quaternion rotation) =>
        Angles.ToRotation(Angles.From(rotation) + StageRotateTransform.WorldAngles);

    /// <summary>
    /// Inserts a new parent above a node. It is first created below the node, so that it belongs to that node's scene
    /// instead of the active one.
    /// </summary>
    static Transform InsertAbove(Scenode child, string name)
    {
        var parent = new Scenode(name, child);
        parent.SetParent(null);
        child.SetParent(parent, keepWorld: true);
        return parent.Transform;
    }
}
