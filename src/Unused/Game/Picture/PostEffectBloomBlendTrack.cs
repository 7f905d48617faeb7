/*
 * Lets a clip drive ColorContrast of a BloomBlend pass: Attach gives Mix a getter, a setter and
 * the clip's start and end values.
 */
using Qel.Graphics.PostEffect.ShaderPackage;

namespace Qel.Graphics.PostEffect;

public sealed class PostEffectBloomBlendTrack() : PostEffectTrack<PostEffectBloomBlendClip, BloomBlend>("BloomBlend")
{
    protected override void Attach(BloomBlend pass) =>
        Mix(() => pass.ColorContrast, v => pass.ColorContrast = v, c => (c.StartColorContrast, c.EndColorContrast));
}

public sealed class PostEffectBloomBlendClip : PostEffectClip
{
    [Authored] public float StartColorContrast, EndColorContrast;
}
