namespace Nerith.Stages;

/// <summary>Blows in gusts through the hair and clothes of the figure on its node.</summary>
public sealed class Breeze : Component, IUpdate
{
    SpringBones? springs;

    /// <summary>The acceleration at the height of a gust, in metres per second squared.</summary>
    [Authored] public Vector3 Force { get; set; }

    public void Update()
    {
        // Gusts travel across the stage, with a flutter on top.
        var time = (float)(Time.Now % 3600) + Transform.Position.X * 0.5f;
        springs?.Force = Force * (0.6f + 0.25f * MathF.Sin(time * 0.9f) + 0.15f * MathF.Sin(time * 3.1f) * MathF.Sin(time * 1.3f));
    }

    protected override void OnStart() => springs = Node.Below<SpringBones>();
}
