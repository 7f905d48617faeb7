namespace Qel.Graphics.Lighting;

/// <summary>
/// An additional light beside the key light. There is room for two; a light that finds no room deactivates its node.
/// </summary>
public sealed class QelLight : Component
{
    /// <summary>At the end of its range, a point light has fallen to 1 / (1 + this).</summary>
    const float Decay = 25;

    QelLightManager? lightManager;

    /// <summary>Off, the light keeps its slot but is dark.</summary>
    [Authored] public bool Enable { get; set; } = true;

    /// <summary>A point light shines to all sides. Any other shines along its forward axis, like the sun.</summary>
    [Authored] public bool IsPointLight { get; set; }

    [Authored] public Color Color { get; set; } = Color.White;
    [Authored] public float Intensity { get; set; } = 1;
    [Authored] public float Range { get; set; } = 10;

    public QelLightManager? LightManager => lightManager = lightManager.Alive() ?? QelLightManager.Instance;

    public Vector4 LightTransform => IsPointLight ? new(Transform.Position, 0) : new(Transform.Forward, 1);

    public Vector4 LightColorAndDecays =>
        (Color.ToVector() * Intensity) with { W = IsPointLight ? Decay / MathF.Max(Range * Range, 1e-6f) : 0 };

    public void SwitchLight(bool isActive)
    {
        if (!isActive)
            lightManager?.RemoveLightData(this);
        else if (LightManager?.SetLightData(this) == false)
            Node.ActiveSelf = false;
    }

    protected override void OnEnable() => SwitchLight(true);

    protected override void OnDisable() => SwitchLight(false);
}
