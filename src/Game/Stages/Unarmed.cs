namespace Nerith.Stages;

/// <summary>The figure on its node has put her weapon away.</summary>
public sealed class Unarmed : Component
{
    protected override void OnCreate() => Node.Find("weapon")?.ActiveSelf = false;
}
