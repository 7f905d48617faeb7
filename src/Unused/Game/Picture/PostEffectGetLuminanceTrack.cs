/*
 * Lets a clip drive LuminanceBorder of a GetLuminance pass: Attach registers it with Mix, which
 * takes the two ends from the clip's pair of fields.
 */
using Qel.Graphics.PostEffect.ShaderPackage;

namespace Qel.Graphics.PostEffect;

public sealed class PostEffectGetLuminanceTrack()
    : PostEffectTrack<PostEffectGetLuminanceClip, GetLuminance>("GetLuminance")
{
    protected override void Attach(GetLuminance pass) =>
        Mix(() => pass.LuminanceBorder, v => pass.LuminanceBorder = v,
            c => (c.StartLuminanceBorder, c.EndLuminanceBorder));
}

public sealed class PostEffectGetLuminanceClip : PostEffectClip
{
    [Authored] public float StartLuminanceBorder, EndLuminanceBorder;
}
