using Nerith.Auralis;

namespace Nerith.ADV;

// Music, sounds and voices that a script starts by itself.
public sealed partial class ADVCmds
{
    const int FarewellFrames = 15;

    /// <summary>What is sounding, by the names that the script has given.</summary>
    readonly Dictionary<string, iSound> sounds = [];

    readonly HashSet<string> preloadSounds = [];

    public IReadOnlyDictionary<string, iSound> Sounds => sounds;

    /// <summary>A sound with a name can be addressed later; one that had the name before is stopped.</summary>
    public void ActPlay(iSoundPlayer player, string name, MSoundData? cue, int frames, float volume)
    {
        var fade = Utility.ConvertFrameToSec(frames);
        if (sounds.Remove(name, out var former))
            former.Stop(fade);
        if (player.Play(cue, volume, fade) is not { } sound || name == "")
            return;
        sounds[name] = sound;
        sound.OnStop += () =>
        {
            if (sounds.GetValueOrDefault(name) == sound)
                sounds.Remove(name);
        };
    }

    /// <summary>Of the named sound, or else of the whole player.</summary>
    public void ActVolume(iSoundPlayer player, string name, float volume)
    {
        if (sounds.TryGetValue(name, out var sound))
            sound.SetVolume(volume);
        else
            player.SetVolume(volume);
    }

    /// <summary>The named sound, or else all of the player's.</summary>
    public void ActStop(iSoundPlayer player, string name, int frames)
    {
        if (sounds.TryGetValue(name, out var sound))
            sound.Stop(Utility.ConvertFrameToSec(frames));
        else
            player.Stop(Utility.ConvertFrameToSec(frames));
    }

    public void ActSoundPreloadTarget(MSoundData? cue)
    {
        if (cue is { CueSheet.Length: > 0 })
            preloadSounds.Add(cue.CueSheet);
    }

    public IEnumerator<Wait> SoundPreload()
    {
        foreach (var bank in preloadSounds.ToList())
            yield return Wait.For(SoundManager.Instance.LoadBank(bank));
    }

    public void DeleteSounds()
    {
        foreach (var sound in sounds.Values.ToList())
            sound.Stop(Utility.ConvertFrameToSec(FarewellFrames));
        sounds.Clear();
        if (SoundManager.IsExist)
            SoundManager.Instance.VoicePlayer.Stop();
    }
}
