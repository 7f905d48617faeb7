namespace Nerith.Stages;

/// <summary>Draws light edges around the character on its node, as if the sun stood behind her.</summary>
public sealed class Backlit : Component
{
    [Authored] public float Rim { get; set; } = 1;

    protected override void OnStart()
    {
        foreach (var renderer in Node.AllBelow<MeshRenderer>())
            renderer.Values.Set("_Rim", Rim);
    }
}
