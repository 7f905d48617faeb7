using Nerith.Download;
using Nerith.Game.Tests.Icons;
using Nerith.Home;
using Nerith.Networking;
using Nerith.UI;
using static Nerith.General.GamePlayerPrefs;

namespace Nerith.Game.Tests;

/// <summary>The steps that tests of all features take: from the program's start to home, and from screen to screen.</summary>
static class Road
{
    /// <summary>Opens the title and waits until it can be tapped.</summary>
    public static async Task StartGame(this TestPlayer player)
    {
        Application.Start();
        await player.WaitForTitle();
    }

    public static Task RestartGame(this TestPlayer player)
    {
        player.Restart();
        return player.StartGame();
    }

    /// <summary>
    /// Ends the game as a power cut does: nothing is left but what the server and the disk have at this moment.
    /// </summary>
    public static void Kill(this TestPlayer player)
    {
        var left = Directory.CreateTempSubdirectory("player").FullName;
        // What is being downloaded at this moment can't be read, and would begin anew.
        foreach (var file in Directory.GetFiles(DataFolder.Path, "*", SearchOption.AllDirectories).Where(static file => !file.EndsWith(".part")))
        {
            var copy = Path.Combine(left, Path.GetRelativePath(DataFolder.Path, file));
            Directory.CreateDirectory(Path.GetDirectoryName(copy)!);
            File.Copy(file, copy);
        }
        player.Restart();
        DataFolder.Use(left);
        player.AtEnd(() =>
        {
            Directory.Delete(left, recursive: true);
            return ValueTask.CompletedTask;
        });
    }

    public static Task WaitForTitle(this TestPlayer player) => player.WaitFor(static () => Scenes.Active.Name == "Title" && !Loading.IsShown
        && Scenes.FindFirst<Nerith.Title.TitleButtonEx>() is { Interactable: true }, "the title");

    /// <summary>
    /// Waits for the terrace, and closes the day's bonuses, news and campaigns if they open. Questions are left to the
    /// caller.
    /// </summary>
    public static async Task WaitForHome(this TestPlayer player)
    {
        await player.WaitFor(static () => Scenes.Active.Name == "Main" && !Loading.IsShown, "home");
        while (true)
        {
            await player.WaitFor(static () => Scenes.Active.Name != "Main" || UIManager.Instance.GetDialogCanvas().IsOpen
                || MainCanvas.Instance.CurrentView is { IsAnimation: false } front && (front is not HomeTopView || HomeManager.Instance.IsReady),
                "the welcome at home");
            if (MainCanvas.Instance.CurrentView is not ((NoticeView or CampaignView or LoginBonusView) and var news))
                return;
            news.Close();
            await player.WaitFor(() => !news.IsAlive, "the news to close");
        }
    }

    /// <summary>Waits for the screen that a quest leads back to.</summary>
    public static Task WaitForMap(this TestPlayer player) => player.WaitFor(
        static () => Scenes.Active.Name == "Quest" && !Loading.IsShown && MainCanvas.Instance.ContentViewCount > 1, "the map");

    /// <summary>The running story event does not begin with its scenario when this device comes home.</summary>
    public static void HaveSeenThePrologue() => Preferences.Game.Set(Instance.GetKey(ePlayerPrefsType.Prologue, "2"), "0");

    /// <summary>It does, as on every new device.</summary>
    public static void ForgetThePrologue() => Preferences.Game.Delete(Instance.GetKey(ePlayerPrefsType.Prologue, "2"));

    /// <summary>Neither the day's news nor the campaigns will open at home, until the title has been seen.</summary>
    public static void HaveReadTheNews()
    {
        Preferences.Game.Set(GameDefine.sKEY_NOTICE_DAYCOUNT, HomeManager.GetLoginDayCount());
        Preferences.Game.Set(GameDefine.KEY_DISP_CAMPAIGN, int.MaxValue);
    }

    /// <summary>The device has accepted the terms and chosen its quality.</summary>
    public static void Agree()
    {
        Instance.SetInt(ePlayerPrefsType.TermsOfService, 1);
        Instance.SetInt(ePlayerPrefsType.Quality, (int)QualityLevels.HIGH);
        Instance.SetString(AssetBundleUtility.VersionKey, AssetBundleUtility.EngineVersion);
    }

    /// <summary>The device has an account that is past the first tutorials, and all that home needs.</summary>
    public static async Task BeRegular(this TestPlayer player)
    {
        Agree();
        var account = await player.WaitFor(API.RegistCreateSmartphone("", "アオバ", isSkip: true), "the account");
        Instance.SetString(ePlayerPrefsType.UserCode, account.Response.UserCode);
        await player.Fetch(eDownloadType.Initialized);
    }

    public static Task Fetch(this TestPlayer player, eDownloadType tag)
    {
        AssetBundleDownloadManager.Instance.Download(tag);
        return player.WaitFor(static () => !AssetBundleDownloadManager.Instance.IsDownloading, "the download");
    }

    public static async Task AcceptTerms(this TestPlayer player)
    {
        await player.Tap("btnRead");
        await player.Wait(0.5);
        await player.Wheel("textScroll", 100);
        await player.Wait(1);
        await player.Tap("btnOk");
        await player.Tap("btnAgree");
    }

    /// <summary>Waits until a screen is the front one and has come to rest.</summary>
    public static Task WaitForFront<T>(this TestPlayer player) where T : UIView => player.WaitFor(
        static () => !Loading.IsShown
            && MainCanvas.Instance.CurrentView is T { IsOpen: true, IsAnimation: false }, typeof(T).Name);

    /// <summary>Opens the menu in the header and presses one of its buttons.</summary>
    public static async Task OpenFromMenu(this TestPlayer player, string entry)
    {
        await player.Tap("menuButton");
        await player.Wait(0.3);
        await player.Tap(entry);
    }

    /// <summary>
    /// Takes the picture of a screen that has come to rest, with all its icons and figures, and fails where a text cannot be read whole.
    /// </summary>
    /// <param name="name">Where it goes in build/pictures, such as "shop/medals".</param>
    public static async Task Screenshot(this TestPlayer player, string name, double after = 0.7)
    {
        await player.Wait(after);
        await player.WaitFor(static () => !Achievement.IsShown, "the news of missions to pass");
        await player.WaitFor(static () => Scenes.FindAll<LivePortrait>().All(static portrait => !portrait.IsLoading), "the heroines");
        await IconPictures.Settled(player);
        (await player.Picture(name)).Dispose();
        Assert.Empty(Legibility.Faults());
    }

    /// <summary>Waits for a dialog with these words, presses one of its buttons, and waits until it has closed.</summary>
    public static async Task Confirm(this TestPlayer player, string words, string button = "btnOk")
    {
        await player.Read(words);
        // The one that was queued last may be another, and gone already.
        var dialog = Dialog.Instance.Front!;
        await player.Tap(button);
        await player.WaitFor(() => !dialog.IsAlive, "the dialog to close");
    }
}
