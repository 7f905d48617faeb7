namespace Qel.Graphics.Lighting;

/// <summary>A light beside the key light. There is room for two; one that finds none puts its node to sleep.</summary>
public sealed class QelLight : Component
{
    /// <summary>At the end of its range, a point light has fallen to 1 / (1 + this).</summary>
    const float Decay = 25;

    QelLightManager? lightManager;

    /// <summary>Without, it keeps its slot and is dark.</summary>
    [Authored] public bool Enable { get; set; } = true;

    /// <summary>Otherwise it shines along its forward axis, from afar.</summary>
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
