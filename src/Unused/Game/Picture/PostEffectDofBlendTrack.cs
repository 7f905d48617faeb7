/*
 * Lets a clip drive the depth ranges of a DofBlend pass, with one Mix for each component of the
 * clip's vectors.
 */
using Qel.Graphics.PostEffect.ShaderPackage;

namespace Qel.Graphics.PostEffect;

public sealed class PostEffectDofBlendTrack() : PostEffectTrack<PostEffectDofBlendClip, DofBlend>("Dof")
{
    protected override void Attach(DofBlend pass)
    {
        // The smaller bound keeps i inside ListDepthRange. Each turn of foreach has its own i, so
        // the stored lambdas keep their index.
        foreach (var i in Enumerable.Range(0, Math.Min(DofBlend.InputBlurRTCount + 1, pass.ListDepthRange.Count)))
            Mix(() => pass.ListDepthRange[i], v => pass.ListDepthRange[i] = v,
                c => (c.StartListDepthRange[i], c.EndListDepthRange[i]));
    }
}

public sealed class PostEffectDofBlendClip : PostEffectClip
{
    /// <summary>The three ranges of <see cref="DofBlend.ListDepthRange"/>.</summary>
    [Authored] public Vector3 StartListDepthRange, EndListDepthRange;
}
