namespace Nerith.General;

/// <summary>A cue as a template names it.</summary>
[AuthoredRecord]
public sealed class SoundData
{
    [Authored] readonly string bankName = "";
    [Authored] readonly string voiceName = "";

    /// <summary>None without a bank.</summary>
    public MSoundData? MSoundData =>
        field ??= bankName.Length == 0 ? null : new() { CueSheet = bankName, VoiceName = voiceName };
}
