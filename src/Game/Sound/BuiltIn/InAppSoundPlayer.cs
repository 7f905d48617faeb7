using System.Globalization;

namespace Nerith.OvraSound;

/// <summary>
/// Plays the clips that come with the program, so that the title has sound before anything is downloaded.
/// </summary>
public class InAppSoundPlayer : SoundPlayerBase
{
    /// <summary>The seconds between which a cue loops if its file has no loop of its own.</summary>
    sealed record LoopData(double From, double To);

    static readonly Dictionary<string, LoopData> loop_datas = TableText.Lines("sound_loops").ToDictionary(
        static line => line[0],
        static line => new LoopData(
            double.Parse(line[1], CultureInfo.InvariantCulture), double.Parse(line[2], CultureInfo.InvariantCulture)));

    public sealed override iSound? Play(MSoundData? data, float volume = 1, float? fade_sec = null) =>
        PlayInternal(data, volume, fade_sec);

    protected virtual InAppSound? PlayInternal(MSoundData? data, float volume, float? fade_sec)
    {
        if (data is null || ResourceLoader.Load<SoundClip>($"InAppResources/AudioClip/{data.CueSheet}/{data.VoiceName}") is not { } clip)
            return null;
        if (!clip.IsLooping && loop_datas.TryGetValue(data.VoiceName, out var loop))
            clip = clip.Looped((int)(loop.From * clip.Frequency), (int)(loop.To * clip.Frequency));
        return Add(new InAppSound(data, this, clip, volume));
    }
}

/// <summary>Plays one built-in piece of music at a time. No row, or one without a clip, ends the music.</summary>
public sealed class InAppSoundBGMPlayer : InAppSoundPlayer
{
    /// <summary>The piece that was started last. Null once it has ended, so that its file need not stay in memory.</summary>
    public InAppSound? Sound { get; private set; }

    protected override InAppSound? PlayInternal(MSoundData? data, float volume, float? fade_sec)
    {
        if (Sound is { IsEnding: false, Status: not SoundStatus.Stop } && ReferenceEquals(Sound.SoundData, data))
            return Sound;
        FadeOutAll(fade_sec);
        Sound = base.PlayInternal(data, volume, fade_sec);
        Sound?.OnStop += ForgetEnded;
        return Sound;
    }

    void ForgetEnded()
    {
        if (Sound is { Status: SoundStatus.Stop })
            Sound = null;
    }
}

/// <summary>The back end that plays the built-in clips.</summary>
sealed class InAppSoundInternalManager() : SoundBackEnd<InAppSoundPlayer, InAppSoundBGMPlayer, InAppSoundLoader>("Ovra");
