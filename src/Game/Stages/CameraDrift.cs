namespace Nerith.Stages;

/// <summary>Lets a camera float slowly around its place, looking at one point, so that near and far slide past each other.</summary>
public sealed class CameraDrift : Component, IUpdate
{
    Vector3 place, target;
    float seconds;

    /// <summary>Metres to either side along each axis.</summary>
    [Authored] public Vector3 Reach { get; set; }

    /// <summary>Seconds for one swing along each axis.</summary>
    [Authored] public Vector3 Periods { get; set; } = new(37, 23, 53);

    /// <summary>Metres ahead at which things stand still.</summary>
    [Authored] public float Focus { get; set; } = 5;

    public void Update()
    {
        seconds += Time.Delta;
        Transform.Position = place + Reach * Vector3.Sin(new Vector3(MathF.Tau * seconds) / Periods);
        Transform.LookAt(target);
    }

    protected override void OnStart()
    {
        place = Transform.Position;
        target = Transform.Position + Transform.Forward * Focus;
    }
}
