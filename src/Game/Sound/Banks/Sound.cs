namespace Nerith.Auralis;

/// <summary>A cue of a bank. It waits until the bank is there and its player lets it start.</summary>
public sealed class Sound : SoundBase
{
    float fadeIn;

    internal Sound(MSoundData data, SoundPlayer player, float volume, float fade) : base(data, player)
    {
        Status = SoundStatus.Wait;
        OwnVolume.Set(volume);
        fadeIn = fade;
    }

    /// <summary>
    /// Whether the sound comes too late, because its bank could not be loaded in time. It ends without being played
    /// then.
    /// </summary>
    internal bool IsMissed { get; set; }

    public override bool IsGettingReady() => Status == SoundStatus.Wait;

    public override void Play(float fade_sec = 0)
    {
        if (IsMissed || SoundLoader.Current.Find(SoundData) is not { } clip)
        {
            Status = SoundStatus.Stop;
            return;
        }
        var volume = Volume;
        OwnVolume.Set(fade_sec > 0 ? 0 : volume);
        Status = SoundStatus.Fadein;
        Start(clip);
        OwnVolume.Set(volume, fade_sec, () => Status = SoundStatus.Play);
    }

    public override void Stop(float fade_sec = 0)
    {
        if (Status == SoundStatus.Stop)
            return;
        // A fade-in must not report its end after this; a fade-out that is asked for twice ends at once.
        OwnVolume.Dispose();
        IsEnding = true;
        if (Status == SoundStatus.Stop)
            return;
        Status = SoundStatus.Fadeout;
        OwnVolume.Set(0, fade_sec, () =>
        {
            Status = SoundStatus.Stop;
            Output?.Stop();
        });
    }

    public override void SetVolume(float volume, float fade_sec = 0)
    {
        if (IsGettingReady())
        {
            fadeIn = fade_sec;
            fade_sec = 0;
        }
        base.SetVolume(volume, fade_sec);
    }

    protected override void Begin() => Play(fadeIn);
}
