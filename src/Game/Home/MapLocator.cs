namespace Nerith.Home;

/// <summary>Where the heroines are on the home's stage, and the camera that sees them.</summary>
public sealed class MapLocator : Component
{
    [Authored] public Camera Camera { get; } = null!;

    /// <summary>In the order of the party; the first is the nearest.</summary>
    [Authored] public List<HomeCharacter> Places { get; } = [];
}
