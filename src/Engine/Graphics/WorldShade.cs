namespace Nerith.Engine;

/// <summary>
/// Says that its graphic dims the whole world behind it, as that below a window does. While it stands there in full, nobody looks at
/// the world, and a processor that draws leaves it as it was last seen.
/// </summary>
public sealed class WorldShade : Component
{
    static readonly List<WorldShade> active = [];

    internal static bool IsUp => active.Exists(static shade =>
        shade.Node.Get<Graphic>() is { IsActive: true, Color.A: >= 1 } && shade.Node.Get<CanvasGroup>() is null or { Alpha: >= 1 });

    protected override void OnEnable() => active.Add(this);

    protected override void OnDisable() => active.Remove(this);
}
