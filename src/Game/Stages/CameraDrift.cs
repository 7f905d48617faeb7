namespace Nerith.Stages;

/// <summary>
/// Moves a camera slowly around its place while it looks at one point, which makes the depth of the picture visible.
/// </summary>
public sealed class CameraDrift : Component, IUpdate
{
    Vector3 position, target;
    float seconds;

    /// <summary>The amplitude of the movement along each axis, in metres.</summary>
    [Authored] public Vector3 Reach { get; set; }

    /// <summary>Seconds for one swing along each axis.</summary>
    [Authored] public Vector3 Periods { get; set; } = new(37, 23, 53);

    /// <summary>Distance in metres of the point at which the camera looks.</summary>
    [Authored] public float Focus { get; set; } = 5;

    public void Update()
    {
        seconds += Time.Delta;
        Transform.Position = position + Reach * Vector3.Sin(new Vector3(MathF.Tau * seconds) / Periods);
        Transform.LookAt(target);
    }

    protected override void OnStart()
    {
        position = Transform.Position;
        target = Transform.Position + Transform.Forward * Focus;
    }
}
