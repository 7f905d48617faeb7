using Nerith.Auralis;
using static Nerith.General.SoundDefine;
using static Nerith.General.SoundEnum;

namespace Nerith.General;

/// <summary>The short ways to a sound, and how loud it is heard.</summary>
public static partial class SoundUtility
{
    public const float VOLUME = 1, NOFADE = 0, FADE = 0.3f;

    public static MSoundData? GetSound(int id) => MasterData.GetMSound(id);

    /// <summary>Plays an effect: <c>SoundUtility.PlaySE(eSoundIDs.se_0266_sys_tap)</c>.</summary>
    public static iSound? PlaySE(eSoundIDs id) => SoundManager.Instance.SePlayer.Play(GetSound((int)id));

    /// <summary>Changes to a piece of music; if it is playing, it goes on.</summary>
    public static iSound? PlayBGM(eSoundIDs id, float? fade = null) =>
        SoundManager.Instance.AudioPlayer.Play(GetSound((int)id), VOLUME, fade);

    public static iSound? PlayVoice(MSoundData? line) => SoundManager.Instance.VoicePlayer.Play(line, VOLUME, NOFADE);

    public static float BGMVolume(float volume) => Settings.MasterVolume * Settings.BGMVolume * volume;

    public static float SEVolume(float volume) => Settings.MasterVolume * Settings.SEVolume * volume;

    public static float VoiceVolume(float volume) => Settings.MasterVolume * Settings.VoiceVolume * volume;

    public static float Volume(float volume, PlayerType player) => player switch
    {
        PlayerType.SE => SEVolume(volume),
        PlayerType.BGM => BGMVolume(volume),
        PlayerType.Voice => VoiceVolume(volume),
        _ => volume
    };

    static SoundSettings Settings => SoundSettings.Instance;
}
