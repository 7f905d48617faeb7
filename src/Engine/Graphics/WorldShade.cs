namespace Nerith.Engine;

/// <summary>
/// Marks a graphic that dims the whole world behind it, as that below a window does. From when it begins to show until
/// it begins to fade, the world is not drawn again on machines without a graphics card.
/// </summary>
public sealed class WorldShade : Component
{
    static readonly List<WorldShade> active = [];

    /// <summary>The opacity in the last frame.</summary>
    float strength;

    /// <summary>Whether a shade is shown in full or is appearing. To be called once a frame.</summary>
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
