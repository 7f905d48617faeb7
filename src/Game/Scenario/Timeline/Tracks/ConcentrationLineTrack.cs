using Qel.Graphics.PostEffect.ShaderPackage;

namespace Nerith.Scenario.Timeline;

/// <summary>Leads the amount of the lines that draw the eye. After a clip it stays.</summary>
public sealed class ConcentrationLineTrack : Track<ConcentrationLineClip, ConcentrationLine>;

public sealed class ConcentrationLineClip : TrackClip
{
    [Authored] public float StartLineAmount { get; set; }
    [Authored] public float EndLineAmount { get; set; }

    protected override void Process(TrackFrame frame) => Show(Progress);

    /// <summary>The last frame within a clip falls short of its end.</summary>
    protected override void Exit() => Show(1);

    void Show(float share) => Target<ConcentrationLine>()?.LineAmount = float.Lerp(StartLineAmount, EndLineAmount, share);
}
