namespace Nerith.Engine;

/// <summary>
/// Says that its graphic dims the whole world behind it, as that below a window does. From when it begins to show until it begins to
/// go, nobody looks at the world, and a processor that draws leaves it as it was last seen.
/// </summary>
public sealed class WorldShade : Component
{
    static readonly List<WorldShade> active = [];

    /// <summary>How strongly it showed in the last frame.</summary>
    float strength;

    /// <summary>Whether one stands there in full or is coming. To be asked once a frame.</summary>
    internal static bool CoversWorld()
    {
        var covers = false;
        foreach (var shade in active)
            covers |= shade.Covers();
        return covers;
    }

    protected override void OnEnable()
    {
        strength = 0;
        active.Add(this);
    }

    protected override void OnDisable() => active.Remove(this);

    bool Covers()
    {
        var former = strength;
        strength = Node.Get<Graphic>() is { IsActive: true } graphic
            ? MathF.Min(graphic.Color.A, Node.Get<CanvasGroup>()?.Alpha ?? 1)
            : 0;
        return strength >= 1 || strength > former;
    }
}
