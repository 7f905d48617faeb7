using Nerith.Auralis;
using Nerith.Home;
using Nerith.UI;

namespace Nerith.Title;

/// <summary>The first scene of the game, to which every fatal error leads back. It needs no downloaded files.</summary>
public sealed class TitleSceneManager : SceneManagerBase
{
    [Authored] readonly SoundData music = null!;

    public override void OnDataLoaded(IReadOnlyDictionary<string, object?> data)
    {
        Chance.Game.Seed(DeviceClock.Now.Millisecond);
        ResourceLoader.IsFeatureLoad = true;
        HomeManager.FromTitle = true;
        PyrelleUtilities.Initialize();
        Device.KeepsScreenAwake = false;
        NotifyOnSceneInitialized();
        SoundManager.Instance.AudioPlayer.Play(music.MSoundData, SoundUtility.VOLUME, SoundUtility.NOFADE);
        Loading.Instance.Hide();
        GameQualitySettings.Instance.ReflectCurrentQuality();
        if (Environment.CurrentAppStoreType == Environment.AppStoreType.Orvex)
            Arguments(CommandLineArguments.Instance);
    }

    /// <summary>Shows no loading screen, unlike other scenes: the title fades in by itself.</summary>
    public override void OnInitialize() => SoundManager.Instance.IsFeatureLoad = true;

    /// <summary>
    /// Reads the player's identity from the arguments of the store's launcher. Without it the game quits.
    /// </summary>
    internal static void Arguments(CommandLineArguments launcher)
    {
        PyrelleUtilities.ViewerId = launcher.ViewerId;
        PyrelleUtilities.OneTimeToken = launcher.OneTimeToken;
        if (launcher.ViewerId.Length == 0 || launcher.OneTimeToken.Length == 0)
            Dialog.Instance.AddConfirmDialog(Word.GAME_LAUNCH, Word.GAME_LAUNCH_FAILED).Subscribe(static _ => Loop.Quit());
    }
}
