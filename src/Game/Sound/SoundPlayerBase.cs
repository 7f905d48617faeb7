using static Nerith.General.SoundEnum;

namespace Nerith.General;

/// <summary>
/// What the players of both back ends have in common: they update their sounds in each frame and remove those that have
/// ended.
/// </summary>
public abstract class SoundPlayerBase : Component, iSoundPlayer, IUpdate
{
    readonly List<SoundBase> sounds = [];

    public IReadOnlyList<iSound> Sounds => sounds;

    public PlayerType PlayerType { get; set; } = PlayerType.Invalid;

    public Action<iSound>? OnPlay { get; set; }

    internal SoundBus Bus => PlayerType switch
    {
        PlayerType.BGM => SoundBus.Music,
        PlayerType.Voice => SoundBus.Voices,
        _ => SoundBus.Effects
    };

    protected bool StandbyMode { get; private set; }

    public abstract iSound? Play(MSoundData? data, float volume = 1, float? fade_sec = null);

    public void Stop(float fade_sec = 0) => sounds.ForEach(sound => sound.Stop(fade_sec));

    public bool IsPlaying() => sounds.Exists(static sound => sound.IsPlaying());

    public void Pause(bool value) => sounds.ForEach(sound => sound.Pause(value));

    public void SetVolume(float volume) => sounds.ForEach(sound => sound.SetVolume(volume));

    public float Volume(float volume) => SoundUtility.Volume(volume, PlayerType);

    public virtual bool IsReadySound(iSound sound) => !StandbyMode;

    public void SetStandbyMode(bool value) => StandbyMode = value;

    public void Update()
    {
        for (var i = 0; i < sounds.Count; i++)
        {
            var sound = sounds[i];
            // Sound goes at its own pace, however fast or slow the game runs.
            sound.Step(Time.UnscaledDelta);
            if (sound.Status != SoundStatus.Stop)
                continue;
            sounds.RemoveAt(i--);
            sound.Destroy();
        }
    }

    /// <summary>Takes a new sound, which starts at once if nothing holds it.</summary>
    protected T Add<T>(T sound) where T : SoundBase
    {
        DebugLog.Log(LogMode.Sound, $"{PlayerType} {sound.SoundData.CueSheet}/{sound.SoundData.VoiceName}");
        sounds.Add(sound);
        sound.Step(0);
        OnPlay?.Invoke(sound);
        return sound;
    }

    /// <summary>
    /// Fades out all sounds before another piece of music. Sounds that are fading out already keep their pace.
    /// </summary>
    protected void FadeOutAll(float? fade_sec)
    {
        foreach (var sound in sounds)
            if (!sound.IsEnding)
                sound.Stop(fade_sec ?? SoundUtility.FADE);
    }

    protected override void OnDestroy()
    {
        var left = sounds.ToList();
        sounds.Clear();
        left.ForEach(static sound => sound.Destroy());
    }
}
