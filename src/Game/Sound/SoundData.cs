namespace Nerith.General;

/// <summary>A cue as a template names it.</summary>
[AuthoredRecord]
public sealed class SoundData
{
    [Authored] readonly string bankName = "";
    [Authored] readonly string voiceName = "";

    /// <summary>
    /// A row that names the sound's bank and voice, made for the player of sounds; null for a sound without a bank.
    /// </summary>
    public MSoundData? MSoundData =>
        field ??= bankName.Length == 0 ? null : new() { CueSheet = bankName, VoiceName = voiceName };
}
