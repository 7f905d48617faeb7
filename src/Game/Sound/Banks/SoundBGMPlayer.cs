namespace Nerith.Auralis;

/// <summary>Plays one piece of music at a time, and unloads its bank when it has ended.</summary>
public sealed class SoundBGMPlayer : SoundPlayer
{
    Sound? sound;

    public override iSound? Play(MSoundData? data, float volume = 1, float? fade_sec = null)
    {
        if (!CanPlay(data))
            return null;
        if (SameSound(sound, data!))
            return sound;
        var followsAnother = IsPlaying() || sound?.IsGettingReady() == true;
        FadeOutAll(fade_sec);
        sound = (Sound)base.Play(data, volume, followsAnother ? fade_sec : 0)!;
        sound.OnStop += () => ReleaseBank(data!);
        return sound;
    }

    /// <summary>Whether a sound plays this piece and is not about to stop.</summary>
    static bool SameSound(iSound? sound, MSoundData piece) =>
        sound?.IsStopping() == false && sound.SoundData.Id == piece.Id;

    void ReleaseBank(MSoundData piece)
    {
        if (SoundManager.IsExist && IsActive && !Sounds.Any(other => SameSound(other, piece)))
            Run(SoundLoader.Current.UnloadBank(piece.BankName()));
    }
}
