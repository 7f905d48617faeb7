/*
 * Lets a clip drive four settings of a Gaussian pass. Each is registered with Mix by a getter, a
 * setter and a pair of values from the clip. The count takes the same float path as the rest, so
 * its setter casts back to int.
 */
using Qel.Graphics.PostEffect.ShaderPackage;

namespace Qel.Graphics.PostEffect;

public sealed class PostEffectGaussianTrack() : PostEffectTrack<PostEffectGaussianClip, Gaussian>("Gaussian")
{
    /// <summary>
    /// The lambdas capture this pass and read or write it only when they are called, not while
    /// Attach runs.
    /// </summary>
    protected override void Attach(Gaussian pass)
    {
        Mix(() => pass.SamplingDistance, v => pass.SamplingDistance = v,
            c => (c.StartSamplingDistance, c.EndSamplingDistance));
        Mix(() => pass.WeightDispersion, v => pass.WeightDispersion = v,
            c => (c.StartWeightDispersion, c.EndWeightDispersion));
        Mix(() => pass.ColorContrast, v => pass.ColorContrast = v, c => (c.StartColorContrast, c.EndColorContrast));
        // A count has no halfway: it is at its end from the first frame. The hair's breadth keeps 7.9999 from becoming
        // 7.
        Mix(() => pass.WeightCount, v => pass.WeightCount = (int)(v + 1e-4f),
            c => ((float)c.EndWeightCount, c.EndWeightCount));
    }
}

public sealed class PostEffectGaussianClip : PostEffectClip
{
    [Authored] public int StartWeightCount, EndWeightCount;
    [Authored] public float StartSamplingDistance, EndSamplingDistance;
    [Authored] public float StartWeightDispersion, EndWeightDispersion;
    [Authored] public float StartColorContrast, EndColorContrast;
}
