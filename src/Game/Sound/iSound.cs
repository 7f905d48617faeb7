namespace Nerith.General;

/// <summary>One sound, from the request for it until it has ended.</summary>
public interface iSound
{
    MSoundData SoundData { get; }

    iSoundPlayer SoundPlayer { get; }

    SoundStatus Status { get; }

    /// <summary>Raised once: in the frame after it has stopped, or when its player goes away.</summary>
    event Action? OnStop;

    void Play(float fade_sec = 0);

    void Stop(float fade_sec = 0);

    bool IsGettingReady();

    bool IsPlaying();

    bool IsStopping();

    void Pause(bool value);

    /// <summary>Its own volume, which the player's settings scale.</summary>
    void SetVolume(float volume, float fade_sec = 0);

    /// <summary>Raises the pitch, and the pace with it.</summary>
    void Transpose(int semitones);
}

public enum SoundStatus { Invalid, Fadein, Wait, Play, Fadeout, Stop, Num }

/// <summary>Plays one kind of sound: music, effects or voices.</summary>
public interface iSoundPlayer
{
    /// <summary>The sounds that have not ended, the newest last.</summary>
    IReadOnlyList<iSound> Sounds { get; }

    SoundEnum.PlayerType PlayerType { set; }

    /// <summary>Called with each new sound, which may still wait to start.</summary>
    Action<iSound>? OnPlay { get; set; }

    /// <summary>Starts a sound and returns at once. Null if the row names nothing that can be played.</summary>
    iSound? Play(MSoundData? data, float volume = 1, float? fade_sec = null);

    void Stop(float fade_sec = 0);

    bool IsPlaying();

    void Pause(bool value);

    void SetVolume(float volume);

    /// <summary>The volume at which a sound of this player is heard.</summary>
    float Volume(float volume);

    bool IsReadySound(iSound sound);

    /// <summary>While it is on, no sound begins.</summary>
    void SetStandbyMode(bool value);
}

/// <summary>Holds the banks that sounds are played from.</summary>
public interface iSoundLoader : IDisposable
{
    string[] GetBanks();

    bool IsNeedLoadBank(string bankName);

    bool IsLoadedBank(string bankName);

    IEnumerator<Wait> LoadBank(string bankName, Action? onComplete = null);

    IEnumerator<Wait> UnloadBank(string bankName, Action? onComplete = null);
}

/// <summary>
/// A source of sounds with its three players: the downloaded banks, or the clips that come with the program.
/// </summary>
public interface iSoundInternalManager
{
    iSoundPlayer VoicePlayer { get; }

    iSoundPlayer AudioPlayer { get; }

    iSoundPlayer SePlayer { get; }

    iSoundLoader SoundLoader { get; }
}
