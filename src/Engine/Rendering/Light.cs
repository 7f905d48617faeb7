using System.ComponentModel;

namespace Nerith.Engine;

/// <summary>
/// A light of a stage. The directional one that was switched on last is the key light: it shines along its forward axis
/// like the sun, colours the lit side of objects and casts their shadows.
/// </summary>
public sealed class Light : Component
{
    static readonly List<Light> active = [];

    [Authored, DefaultValue(true)] public bool IsDirectional { get; set; } = true;

    [Authored] public Color Color { get; set; } = Color.White;

    [Authored, DefaultValue(1f)] public float Intensity { get; set; } = 1;

    public static Light? Key => active.FindLast(light => light.IsDirectional);

    /// <summary>The colour and strength of the key light; white without one.</summary>
    internal static Vector4 KeyColor => Key is { } light ? light.Color.ToVector() * light.Intensity : Vector4.One;

    protected override void OnEnable() => active.Add(this);

    protected override void OnDisable() => active.Remove(this);
}
