namespace Qel.Graphics.PostEffect.ShaderPackage;

/// <summary>Blurs evenly.</summary>
public sealed class Gaussian : PackageBase
{
    const int SamplingMaxCount = 10;

    static readonly ShaderName distance = "_Distance", weights = "_GaussWeight", count = "_SamplingCount",
        contrast = "_ColorContrast";

    readonly float[] weightBuffer = new float[2 * SamplingMaxCount];
    (int Count, float Dispersion) weighed;

    /// <summary>Between two samples, in pixels of a picture as high as the interface was designed.</summary>
    [Authored] public float SamplingDistance { get; set; }

    [Authored] public float WeightDispersion { get; set; }

    /// <summary>Samples to each side, ten at most.</summary>
    [Authored] public int WeightCount { get; set => field = Math.Clamp(value, 0, SamplingMaxCount); }

    /// <summary>The change of contrast; 0 leaves it as it is.</summary>
    [Authored] public float ColorContrast { get; set; }

    /// <summary>From the far left to the far right; the middle comes twice.</summary>
    public IReadOnlyList<float> Weights => weightBuffer;

    protected override void UpdateParameter()
    {
        if (weighed == (WeightCount, WeightDispersion))
            return;
        weighed = (WeightCount, WeightDispersion);
        Span<float> side = stackalloc float[WeightCount];
        BlurWeights.Fill(side, first: 0, step: 1, WeightDispersion);
        for (var i = 0; i < WeightCount; i++)
            weightBuffer[WeightCount - 1 - i] = weightBuffer[WeightCount + i] = side[i];
    }

    protected override void SetShaderProperty(CommandList commands)
    {
        commands.Set(distance, SamplingDistance);
        commands.Set(weights, weightBuffer);
        commands.Set(count, 2 * WeightCount);
        commands.Set(contrast, ColorContrast);
    }
}
