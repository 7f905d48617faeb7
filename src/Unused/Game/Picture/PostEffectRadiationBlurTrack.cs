/*
 * Lets a clip move the centre and the intensity of a RadiationBlur pass. Attach registers the two
 * separately with Mix, a Vector2 and a float, each with its own start and end in the clip.
 */
using Qel.Graphics.PostEffect.ShaderPackage;

namespace Qel.Graphics.PostEffect;

public sealed class PostEffectRadiationBlurTrack()
    : PostEffectTrack<PostEffectRadiationBlurClip, RadiationBlur>("Blur", weighsEnd: true)
{
    protected override void Attach(RadiationBlur pass)
    {
        Mix(() => pass.CenterUV, v => pass.CenterUV = v, c => (c.StartCenterUV, c.EndCenterUV));
        Mix(() => pass.Intensity, v => pass.Intensity = v, c => (c.StartIntensity, c.EndIntensity));
    }
}

public sealed class PostEffectRadiationBlurClip : PostEffectClip
{
    [Authored] public Vector2 StartCenterUV, EndCenterUV;
    [Authored] public float StartIntensity, EndIntensity;
}
