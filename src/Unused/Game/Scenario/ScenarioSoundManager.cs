/*
 * Advances a play time each frame until it reaches the voice length plus the gap, and derives the
 * remaining time and progress from it.
 */
namespace Nerith.Scenario;

/// <summary>Counts the time of a voice and of the silence after it, in seconds.</summary>
public sealed class ScenarioSoundManager : Component, IUpdate
{
    [Authored] public string AcbFolder { get; set; } = "Sound";
    [Authored] public string AcbName { get; set; } = "Default";
    [Authored] public float VoiceLength { get; set; }
    [Authored] public float VoicePlayTime { get; set; }
    [Authored] public float AfterGap { get; set; }

    public float VoiceLengthWithAfterGap => VoiceLength + AfterGap;

    /// <summary>
    /// Negative during the gap: with length 2, gap 0.5 and play time 2.5 it is -0.5, and
    /// VoiceProgressRate is 1.25.
    /// </summary>
    public float VoiceRemainTime => VoiceLength - VoicePlayTime;

    /// <summary>
    /// A voice without length counts as finished, which also avoids a division by zero.
    /// </summary>
    public float VoiceProgressRate => VoiceLength > 0 ? VoicePlayTime / VoiceLength : 1;

    public void Update()
    {
        if (VoicePlayTime < VoiceLengthWithAfterGap)
            VoicePlayTime = MathF.Min(VoicePlayTime + Time.Delta, VoiceLengthWithAfterGap);
    }
}
