namespace Nerith.Auralis;

/// <summary>Plays cues out of downloaded banks, and has each bank loaded when it is first needed.</summary>
public class SoundPlayer : SoundPlayerBase
{
    /// <summary>Seconds after which a bank that could not be loaded is asked for again.</summary>
    const float RetryAfter = 5;

    readonly HashSet<string> requested = [];

    public override iSound? Play(MSoundData? data, float volume = 1, float? fade_sec = null) =>
        CanPlay(data) ? Add(new Sound(data!, this, volume, fade_sec ?? 0)) : null;

    public override bool IsReadySound(iSound sound)
    {
        var bank = sound.SoundData.BankName();
        if (SoundLoader.Current.IsLoadedBank(bank))
            return !StandbyMode;
        if (requested.Add(bank))
            Run(Request(bank));
        return false;
    }

    protected static bool CanPlay(MSoundData? data) => SoundManager.IsEnable && data.BankName().Length > 0;

    IEnumerator<Wait> Request(string bank)
    {
        yield return Wait.For(SoundLoader.Current.LoadBank(bank));
        if (SoundLoader.Current.HasFailed(bank))
        {
            yield return Wait.UnscaledSeconds(RetryAfter);
            // Late music is still welcome. Late effects and voices would all sound at once.
            if (PlayerType != SoundEnum.PlayerType.BGM)
                foreach (var sound in Sounds.Cast<Sound>().Where(sound => sound.SoundData.BankName() == bank))
                    sound.IsMissed = true;
        }
        requested.Remove(bank);
    }
}

/// <summary>The back end that plays from downloaded banks.</summary>
sealed class SoundInternalManager() : SoundBackEnd<SoundPlayer, SoundBGMPlayer, SoundLoader>("");
