using Qel.Graphics.PostEffect.ShaderPackage;

namespace Nerith.Scenario.Timeline;

/// <summary>Animates the density of the concentration lines. After a clip it stays as it is.</summary>
public sealed class ConcentrationLineTrack : Track<ConcentrationLineClip, ConcentrationLine>;

public sealed class ConcentrationLineClip : TrackClip
{
    [Authored] public float StartLineAmount { get; set; }
    [Authored] public float EndLineAmount { get; set; }

    protected override void Process(TrackFrame frame) => Show(Progress);

    /// <summary>Applies the final value, which the last frame within the clip has not quite reached.</summary>
    protected override void Exit() => Show(1);

    void Show(float share) => Target<ConcentrationLine>()?.LineAmount = float.Lerp(StartLineAmount, EndLineAmount, share);
}
