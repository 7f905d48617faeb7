namespace Nerith.General;

/// <summary>
/// A soft-focus filter for the camera beside it: light spreads into darker places, and outlines stay sharp.
/// </summary>
public sealed class DiffusionFilter : Component, IImageFilter
{
    static readonly ShaderName samplingDistance = "m_samplingDistance", strength = "m_power";

    [Authored] float distance_value = 1, power = 1;
    Material? material;

    public void Merge(DiffusionFilter? other)
    {
        if (other is not null)
        {
            distance_value = other.distance_value;
            power = other.power;
        }
    }

    public void Filter(RenderTexture source, RenderTexture target)
    {
        material ??= new Material("Hidden/Diffusion");
        material.Set(samplingDistance, distance_value);
        material.Set(strength, power);
        target.Draw(source, material);
    }
}
