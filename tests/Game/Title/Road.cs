using Nerith.Download;
using Nerith.Networking;
using Nerith.Robot;
using static Nerith.General.GamePlayerPrefs;

namespace Nerith.Game.Tests;

/// <summary>The steps between the program's start and home.</summary>
static class Road
{
    /// <summary>Opens the title and waits until it can be tapped.</summary>
    public static async Task StartGame(this Player player)
    {
        Application.Start();
        await player.WaitForTitle();
    }

    public static Task RestartGame(this Player player)
    {
        player.Restart();
        return player.StartGame();
    }

    public static Task WaitForTitle(this Player player) => player.WaitFor(static () => Scenes.Active.Name == "Title" && !Loading.IsShown
        && Scenes.FindFirst<Nerith.Title.TitleButtonEx>() is { Interactable: true }, "the title");

    public static Task WaitForHome(this Player player) =>
        player.WaitFor(static () => Scenes.Active.Name == "Main" && !Loading.IsShown, "home");

    /// <summary>The device has accepted the terms and chosen its quality.</summary>
    public static void Agree()
    {
        Instance.SetInt(ePlayerPrefsType.TermsOfService, 1);
        Instance.SetInt(ePlayerPrefsType.Quality, (int)QualityLevels.HIGH);
        Instance.SetString(AssetBundleUtility.VersionKey, AssetBundleUtility.EngineVersion);
    }

    /// <summary>The device has an account that is past the first lessons, and all that home needs.</summary>
    public static async Task BeRegular(this Player player)
    {
        Agree();
        var account = await player.WaitFor(API.RegistCreateSmartphone("", "アオバ", isSkip: true), "the account");
        Instance.SetString(ePlayerPrefsType.UserCode, account.Response.UserCode);
        await player.Fetch(eDownloadType.Initialized);
    }

    public static Task Fetch(this Player player, eDownloadType tag)
    {
        AssetBundleDownloadManager.Instance.Download(tag);
        return player.WaitFor(static () => !AssetBundleDownloadManager.Instance.IsDownloading, "the download");
    }

    public static async Task AcceptTerms(this Player player)
    {
        await player.Tap("btnRead");
        await player.Wait(0.5);
        await player.Wheel("textScroll", 100);
        await player.Wait(1);
        await player.Tap("btnOk");
        await player.Tap("btnAgree");
    }

    /// <summary>Waits for a dialog with these words, presses one of its buttons, and waits until it has closed.</summary>
    public static async Task Confirm(this Player player, string words, string button = "btnOk")
    {
        await player.Read(words);
        var dialog = Dialog.Instance.AddDialogPresenter!;
        await player.Tap(button);
        await player.WaitFor(() => !dialog.IsAlive, "the dialog to close");
    }
}
