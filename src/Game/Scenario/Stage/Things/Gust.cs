namespace Nerith.EventMacro;

/// <summary>A wind through the hair and clothes of the figure that the object is attached to, for as long as it is there.</summary>
public sealed class Gust : Component, IUpdate
{
    /// <summary>The acceleration in the figure's own space, in metres per second squared.</summary>
    [Authored] readonly Vector3 force = default;

    SpringBones? blown;

    public void Update()
    {
        blown ??= Node.Above<SpringBones>();
        blown?.Force = Vector3.TransformNormal(force, blown.Transform.World);
    }

    protected override void OnDestroy() => blown?.Force = Vector3.Zero;
}
