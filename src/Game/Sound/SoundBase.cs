namespace Nerith.General;

/// <summary>
/// What the sounds of both back ends have in common: a voice in the mixer, a volume that fades, and an event at their
/// end.
/// </summary>
public abstract class SoundBase : iSound
{
    readonly SoundPlayerBase player;
    PlayingSound? output;
    float pitch = 1;

    private protected SoundBase(MSoundData data, SoundPlayerBase player) => (SoundData, this.player) = (data, player);

    public MSoundData SoundData { get; }

    public iSoundPlayer SoundPlayer => player;

    public SoundStatus Status { get; protected set; }

    /// <summary>The present volume, before the player's settings.</summary>
    public float Volume => OwnVolume.Current;

    public event Action? OnStop;

    /// <summary>Whether it was told to stop, however long it may still be heard.</summary>
    internal bool IsEnding { get; private protected set; }

    protected SoundVolume OwnVolume { get; } = new();

    protected PlayingSound? Output => output;

    public abstract void Play(float fade_sec = 0);

    public abstract void Stop(float fade_sec = 0);

    public abstract bool IsGettingReady();

    public bool IsPlaying() => Status is SoundStatus.Fadein or SoundStatus.Play or SoundStatus.Fadeout;

    public bool IsStopping() => Status is SoundStatus.Fadeout or SoundStatus.Stop;

    public virtual void Pause(bool value) => output?.IsPaused = value;

    public virtual void SetVolume(float volume, float fade_sec = 0)
    {
        // A slider that moves must not bring back what is on its way out.
        if (IsEnding)
            return;
        OwnVolume.Set(volume, fade_sec);
        output?.Volume = player.Volume(Volume);
    }

    public void Transpose(int semitones)
    {
        pitch = MathF.Pow(2, semitones / 12f);
        output?.Pitch = pitch;
    }

    public override string ToString() => $"event:/{SoundData.CueSheet}/{SoundData.VoiceName} at {Volume:0.00}";

    /// <summary>One frame of its life.</summary>
    internal void Step(float seconds)
    {
        if (IsGettingReady())
        {
            if (player.IsReadySound(this))
                Begin();
            return;
        }
        OwnVolume.Update(seconds);
        if (output is not { IsPlaying: true } && Status != SoundStatus.Fadeout)
            Status = SoundStatus.Stop;
        else if (output is not null)
            FollowVolume(output, seconds);
    }

    /// <summary>The mixer glides to each frame's volume, so that a fade has no steps.</summary>
    void FollowVolume(PlayingSound voice, float seconds)
    {
        var volume = player.Volume(Volume);
        if (volume != voice.Volume)
            voice.FadeTo(volume, seconds);
    }

    internal void Destroy()
    {
        OwnVolume.Dispose();
        output?.Stop();
        Status = SoundStatus.Stop;
        var calls = OnStop;
        OnStop = null;
        calls?.Invoke();
    }

    /// <summary>Starts the sound. Called once its <see cref="SoundPlayer"/> is ready for it.</summary>
    protected abstract void Begin();

    protected void Start(SoundClip clip)
    {
        output?.Stop();
        output = Mixer.Play(clip, player.Bus, player.Volume(Volume));
        output.Pitch = pitch;
        IsEnding = false;
    }
}
