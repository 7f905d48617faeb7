using Nerith.Auralis;
using static Nerith.General.SoundEnum;

namespace Nerith.General;

/// <summary>
/// Three players and a loader below the manager, each made when it is first asked for and again once it is gone.
/// </summary>
/// <param name="prefix">Tells their objects from those of the other back end.</param>
abstract class SoundBackEnd<TPlayer, TMusicPlayer, TLoader>(string prefix) : iSoundInternalManager
    where TPlayer : Component, iSoundPlayer, new()
    where TMusicPlayer : Component, iSoundPlayer, new()
    where TLoader : Component, iSoundLoader, new()
{
    TPlayer? voices;
    TPlayer? effects;
    TMusicPlayer? music;
    TLoader? loader;

    public iSoundPlayer VoicePlayer => Player(ref voices, "VoicePlayer", PlayerType.Voice);

    public iSoundPlayer AudioPlayer => Player(ref music, "AudioPlayer", PlayerType.BGM);

    public iSoundPlayer SePlayer => Player(ref effects, "SePlayer", PlayerType.SE);

    public iSoundLoader SoundLoader =>
        loader = loader.Alive() ?? SoundManager.Instance.CreateSoundLoader<TLoader>(prefix + "SoundLoader");

    T Player<T>(ref T? player, string name, PlayerType type) where T : Component, iSoundPlayer, new() =>
        player = player.Alive() ?? SoundManager.Instance.CreateSoundPlayer<T>(prefix + name, type);
}
