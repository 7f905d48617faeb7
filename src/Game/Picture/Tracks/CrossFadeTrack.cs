/*
 * Switches a CrossFade pass on while clips have weight, capturing the screen at the start, and
 * lets the base mix its Weight.
 */
using Qel.Graphics.PostEffect.ShaderPackage;

namespace Qel.Graphics.PostEffect;

/// <summary>Keeps the last picture when a clip begins. The pass is active only within clips.</summary>
public sealed class CrossFadeTrack() : PostEffectTrack<CrossFadeClip, CrossFade>("CrossFade", weighsEnd: true)
{
    bool wasFading;

    protected override void Attach(CrossFade pass)
    {
        wasFading = false;
        Remember(() => pass.Node.ActiveSelf, active => pass.Node.ActiveSelf = active);
        // With weighsEnd, a lone clip of weight 0.5 going from 0 to 1 ends at 0.5 * (1 * 0.5) =
        // 0.25.
        Mix(() => pass.Weight, v => pass.Weight = v, c => (c.StartWeight, c.EndWeight));
    }

    protected override void Process(CrossFade pass, TrackFrame frame)
    {
        var isFading = TotalWeight > 0;
        pass.Node.ActiveSelf = isFading;
        // Only the rise from zero weight captures, so overlapping clips share one picture.
        if (isFading && !wasFading)
            pass.ScreenCapture();
        wasFading = isFading;
        base.Process(pass, frame);
    }

    protected override void End()
    {
        base.End();
        Target?.Node.ActiveSelf = false;
    }
}

public sealed class CrossFadeClip : PostEffectClip
{
    [Authored] public float StartWeight, EndWeight;
}
