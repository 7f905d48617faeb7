namespace Nerith.OvraSound;

/// <summary>A clip that came with the program. It never fades in, and counts as playing until it is silent.</summary>
public sealed class InAppSound : SoundBase
{
    readonly SoundClip clip;
    readonly float requestedVolume;
    bool isPause;

    internal InAppSound(MSoundData data, InAppSoundPlayer player, SoundClip clip, float volume) : base(data, player) =>
        (this.clip, requestedVolume) = (clip, volume);

    public override bool IsGettingReady() => Status == SoundStatus.Invalid;

    public override void Play(float fade_sec = 0)
    {
        OwnVolume.Set(requestedVolume);
        Start(clip);
        Output!.IsPaused = isPause;
        Status = SoundStatus.Play;
    }

    /// <summary>A sound that standby still holds is not cancelled.</summary>
    public override void Stop(float fade_sec = 0)
    {
        if (Output is not { } output)
            return;
        IsEnding = true;
        OwnVolume.Set(0, fade_sec, () => output.Stop());
    }

    public override void Pause(bool value)
    {
        isPause = value;
        base.Pause(value);
    }

    protected override void Begin() => Play();
}
