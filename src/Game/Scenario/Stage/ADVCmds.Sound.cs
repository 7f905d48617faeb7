using Nerith.Auralis;

namespace Nerith.ADV;

// Music, sounds and voices that scripts start.
public sealed partial class ADVCmds
{
    const int EndFadeFrames = 15;

    /// <summary>The playing sounds, by the names that the script has given them.</summary>
    readonly Dictionary<string, iSound> sounds = [];

    readonly HashSet<string> preloadSounds = [];

    public IReadOnlyDictionary<string, iSound> Sounds => sounds;

    /// <summary>
    /// Plays a sound. If it has a name, it can be addressed later, and an older sound with the same name stops.
    /// </summary>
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

    /// <summary>Changes the volume of the named sound, or else of the whole player.</summary>
    public void ActVolume(iSoundPlayer player, string name, float volume)
    {
        if (sounds.TryGetValue(name, out var sound))
            sound.SetVolume(volume);
        else
            player.SetVolume(volume);
    }

    /// <summary>Stops the named sound, or else all sounds of the player.</summary>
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
            sound.Stop(Utility.ConvertFrameToSec(EndFadeFrames));
        sounds.Clear();
        if (SoundManager.IsExist)
            SoundManager.Instance.VoicePlayer.Stop();
    }
}
