namespace Nerith.ADV;

/// <summary>A target for looks. Its mesh is only visible while editing.</summary>
public sealed class LookAtTarget : Component
{
    protected override void OnEnable() => Node.Get<MeshRenderer>()?.Enabled = false;
}
