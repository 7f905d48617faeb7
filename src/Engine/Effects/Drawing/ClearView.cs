namespace Nerith.Engine;

/// <summary>
/// Something round, such as a face, that drifting lights do not cover: particles that <see cref="Emitter.Yields">yield</see>
/// fade while they are between it and a camera.
/// </summary>
public sealed class ClearView : Component
{
    static readonly List<ClearView> active = [];

    /// <summary>In metres.</summary>
    [Authored] public float Radius { get; set; } = 0.14f;

    internal static IReadOnlyList<ClearView> Active => active;

    protected override void OnEnable() => active.Add(this);

    protected override void OnDisable() => active.Remove(this);
}
