/*
 * Drives a cover's threshold and look from the clips of a timeline. Attach notes what has to be
 * put back, Process computes the range for each frame and lets Show apply the look of the leading
 * clip, and a clip's Exit sets the end value of its fade.
 */
using Qel.Graphics.PostEffect;
using static Nerith.Transition.RuleTransitionAnimation;

namespace Nerith.Transition;

/// <summary>Wipes a cover in and out. However the timeline ends, the cover goes back to its first threshold.</summary>
public sealed class RuleTransitionTrack : LastingTrack<RuleTransitionClip, RuleTransitionImage>
{
    /// <summary>Weights that differ by less count as the same.</summary>
    const float Tolerance = 1e-5f;

    Texture? rule;

    protected override void Begin()
    {
        base.Begin();
        foreach (var clip in Clips)
            clip.Name = clip.FadeType.ClipName();
    }

    protected override void Attach(RuleTransitionImage image)
    {
        // Forgets the last rule texture, so that Show sets it again for a newly attached image.
        rule = null;
        if (image.RuleMaterial is not { } material)
            return;
        Borrow(() => image, static cover => cover.InitThreshold());
        Remember(() => image.TransitionRawImage!.Texture, image.ChangeTexture);
        foreach (var name in new[] { MainColor, Rule, InverseFlag })
            Remember(() => material.Get(name), value => material.Set(name, value));
    }

    protected override void Process(RuleTransitionImage image, TrackFrame frame)
    {
        // In a gap between clips the cover keeps the threshold that Exit has left.
        if (TotalWeight < Tolerance)
            return;
        var weight = 0f;
        var range = 0f;
        var leading = Clips[0];
        for (var i = 0; i < Clips.Count; i++)
        {
            var clip = Clips[i];
            // The sum reaches 1 only at the later clip: with weights of 0.3 and 0.7, the first
            // adds nothing and the second adds 0.7 times its value. Clips of weight 0 after that
            // add 0.
            weight += clip.Weight;
            // Of two clips that cross, the later one moves the cover.
            if (MathF.Abs(weight - 1) < Tolerance)
                range += clip.Weight * (clip.IsAnimation ? 1 : clip.FadeType.At(clip.PostEffectAnime.ShareOf(clip)));
            if (clip.Weight >= 1)
                leading = clip;
        }
        Show(leading, image);
        image.AnimationThreshold(range);
    }

    void Show(RuleTransitionClip clip, RuleTransitionImage image)
    {
        image.ChangeTexture(clip.MainTexture);
        // A clip without a rule texture keeps the previous one.
        if (clip.RuleTexture is not null && clip.RuleTexture != rule)
            ChangeRuleTexture(image.RuleMaterial, rule = clip.RuleTexture);
        image.ChangeColor(clip.MainColor);
        ChangeRuleVariants(image.RuleMaterial, clip.RuleTextureVariantKey);
        image.SetInverseFlag(clip.IsInverseFlag);
    }
}

public sealed class RuleTransitionClip : PostEffectClip
{
    [Authored] public FadeType FadeType;

    /// <summary>Whether the threshold is the clip's weight instead of following its curve.</summary>
    [Authored] public bool IsAnimation;

    [Authored] public bool IsInverseFlag;
    [Authored] public RuleTextureVariantKeyWord RuleTextureVariantKey;
    [Authored] public Color MainColor = Color.White;
    [Authored] public Texture? MainTexture, RuleTexture;

    /// <summary>
    /// The last processed frame may lie before the clip's end, so the end value is set here: 1 for
    /// FADE_IN, 0 for FADE_OUT.
    /// </summary>
    protected override void Exit() => Target<RuleTransitionImage>()?.AnimationThreshold(FadeType.At(1));
}
