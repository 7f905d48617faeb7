namespace Nerith.General;

/// <summary>Draws the picture of every camera through a shader, before the effects of volumes.</summary>
public abstract class CustomRenderPass(string shader) : RenderFeature
{
    Material? material;

    protected abstract bool Active { get; }

    protected abstract void SetValues(Material material);

    protected sealed override void Record(Camera camera, CommandList commands)
    {
        if (!Active)
            return;
        SetValues(material ??= new Material(shader));
        commands.Pass(null, null, material);
    }
}

/// <summary>Streaks the picture away from a point.</summary>
public sealed class CustomRenderPassFeature() : CustomRenderPass("Hidden/RadialBlur")
{
    public bool RadialBlurActive { get; set; }
    public int SampleCount { get; set; } = 8;
    public float Strength { get; set; } = 0.5f;
    public float CenterX { get; set; } = 0.5f;
    public float CenterY { get; set; } = 0.5f;

    protected override bool Active => RadialBlurActive;

    protected override void SetValues(Material material)
    {
        material.Set("_SampleCount", SampleCount);
        material.Set("_Strength", Strength);
        material.Set("_CenterX", CenterX);
        material.Set("_CenterY", CenterY);
    }
}

/// <summary>Shows red larger and blue smaller than green.</summary>
public sealed class CustomRenderPassFeature_ChromaticAberration() : CustomRenderPass("Hidden/ChromaticAberration")
{
    public bool ChromaticAberrationActive { get; set; }
    public float Size { get; set; } = 0.025f;

    protected override bool Active => ChromaticAberrationActive;

    protected override void SetValues(Material material) => material.Set("_Size", Size);
}

/// <summary>Tears bands of the picture aside.</summary>
public sealed class CustomRenderPassFeature_GlitchNoise() : CustomRenderPass("Hidden/GlitchJaggy")
{
    public bool GlitchNoiseActive { get; set; }

    /// <summary>How often in a second other bands are torn.</summary>
    public float FrameRate { get; set; } = 15;

    /// <summary>The share of the bands that is torn.</summary>
    public float Frequency { get; set; } = 0.1f;

    protected override bool Active => GlitchNoiseActive;

    protected override void SetValues(Material material)
    {
        material.Set("_FrameRate", FrameRate);
        material.Set("_Frequency", Frequency);
    }
}
