namespace Nerith.Stages;

/// <summary>The figure on its node stands against the sun, which draws her edges with light.</summary>
public sealed class Backlit : Component
{
    [Authored] public float Rim { get; set; } = 1;

    protected override void OnStart()
    {
        foreach (var renderer in Node.AllBelow<MeshRenderer>())
            renderer.Values.Set("_Rim", Rim);
    }
}
