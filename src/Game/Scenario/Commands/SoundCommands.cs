using Nerith.Auralis;

namespace Nerith.ADV;

/// <summary>
/// Commands for music, sounds and voices. Later rows can address a sound by its name; without a name they mean all sounds
/// of their kind.
/// </summary>
static class SoundCommands
{
    const float FullVolume = 127;

    /// <summary>
    /// Starts music or a sound by its id, or a voice as "sheet/cue". Music that is started before the first fade-in waits
    /// for it.
    /// </summary>
    [Command("PLAY")]
    static void Play(ADVCmds host, ScenarioRow row)
    {
        if (PlayerOf(row) is not { } player || CueOf(host, row) is not { } cue)
            return;
        // A sound that no later row stops has ended by the time when the story goes on.
        if (host.IsCatchingUp && row.Name == "" && row.Param(0) != "BGM")
            return;
        // Sounds always get a name, so that looping ones can be stopped at the end of the story.
        var name = row.Name != "" || row.Param(0) != "SE" ? row.Name
            : Enumerable.InfiniteSequence(1, 1).Select(n => $"se_{row.Param(1)}_manage{n}")
                .First(free => !host.Sounds.ContainsKey(free));
        host.ActPlay(player, name, cue, row.Int(2), row.Float(3, FullVolume) / FullVolume);
    }

    [Preload("PLAY")]
    static void NoteCue(ADVCmds host, ScenarioRow row) => host.ActSoundPreloadTarget(CueOf(host, row));

    [Preload("TALK")]
    static void NoteVoice(ADVCmds host, ScenarioRow row) => host.ActSoundPreloadTarget(Utility.ParseVoice(row.Voice));

    /// <summary>Sets a volume, from 0 to 127.</summary>
    [Command("SET_VOL")]
    static void Volume(ADVCmds host, ScenarioRow row)
    {
        if (PlayerOf(row) is { } player)
            host.ActVolume(player, row.Name, row.Float(1, FullVolume) / FullVolume);
    }

    /// <summary>Stops a sound, or all of a kind, with a fade of some frames.</summary>
    [Command("STOP")]
    static void Stop(ADVCmds host, ScenarioRow row)
    {
        if (PlayerOf(row) is { } player)
            host.ActStop(player, row.Name, row.Int(2));
    }

    static iSoundPlayer? PlayerOf(ScenarioRow row) => row.Param(0) switch
    {
        "BGM" => SoundManager.Instance.AudioPlayer,
        "SE" => SoundManager.Instance.SePlayer,
        "VOICE" => SoundManager.Instance.VoicePlayer,
        _ => null
    };

    static MSoundData? CueOf(ADVCmds host, ScenarioRow row) => row.Param(0) switch
    {
        "BGM" => MasterData.GetMSound(Utility.Parse(host.ReplaceVariable(row.Param(1)), 1)),
        "SE" => MasterData.GetMSound(row.Int(1, 1)),
        "VOICE" when host.FlashVariable.EnableVoice => Utility.ParseVoice(row.Param(1)),
        _ => null
    };
}
