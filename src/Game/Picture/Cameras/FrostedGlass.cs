namespace Nerith.General;

/// <summary>
/// A pane of glass, a metre wide and high before its node's scale, behind which the stage shows blurred.
/// </summary>
public sealed class FrostedGlass : Component
{
    static readonly PerGame<Mesh> pane = new(static () => new("pane",
        [new(new(-0.5f, -0.5f, 0), -Vector3.UnitZ, default), new(new(0.5f, -0.5f, 0), -Vector3.UnitZ, default),
            new(new(0.5f, 0.5f, 0), -Vector3.UnitZ, default), new(new(-0.5f, 0.5f, 0), -Vector3.UnitZ, default)],
        new MeshPaint[4], [0, 1, 2, 0, 2, 3]));

    /// <summary>The glass's own colour, and how much of it there is.</summary>
    [Authored] public Color Tint { get; set; } = new(0.93f, 0.96f, 1, 0.3f);

    protected override void OnCreate()
    {
        var glass = new Material("Hidden/FrostedGlass") { Blend = Blend.Alpha, IsDoubleSided = true };
        glass.Set("_Color", Tint);
        var surface = Node.GetOrAdd<MeshRenderer>();
        surface.Mesh = pane.Value;
        surface.Materials = [glass];
        surface.Shadows = ShadowCasting.Off;
    }

    protected override void OnEnable() => RendererFeatures.Instance.Blur.Panes++;

    protected override void OnDisable() => RendererFeatures.Instance.Blur.Panes--;
}
