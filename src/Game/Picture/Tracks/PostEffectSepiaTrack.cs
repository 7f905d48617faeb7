using Nerith.Transition;
using Qel.Graphics.PostEffect.ShaderPackage;

namespace Qel.Graphics.PostEffect;

public sealed class PostEffectSepiaTrack() : PostEffectTrack<PostEffectSepiaClip, Sepia>("Sepia")
{
    protected override string NameOf(PostEffectSepiaClip clip) => clip.FadeType.ClipName();

    protected override void Attach(Sepia pass) =>
        Mix(() => pass.FadeValue, v => pass.FadeValue = v, c => (c.FadeType.At(0), c.FadeType.At(1)));
}

/// <summary>
/// Fades the sepia tone of a memory in or out. After the clip, the picture stays as it was at the clip's end.
/// </summary>
public sealed class PostEffectSepiaClip : PostEffectClip
{
    [Authored] public FadeType FadeType;

    protected override void Exit() => Target<Sepia>()?.FadeValue = FadeType.At(1);
}
