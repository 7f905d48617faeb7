using Nerith.Download;
using Nerith.Networking;
using static Nerith.General.GamePlayerPrefs;

namespace Nerith.Game.Tests.Title;

public sealed class TitleMenuTests
{
    const string Yes = "btnOk", No = "btnCancel";

    static string Account => Instance.GetString(ePlayerPrefsType.UserCode);

    [Fact]
    public async Task A_cleared_cache_is_loaded_again_on_the_way_home_and_the_whole_game_on_request()
    {
        await using var player = await BackAtTitle();
        await player.Tap("toggleMenu");
        await player.Wait(1);
        await player.Picture("road/12-menu");
        await player.Tap("btnCacheDelete");
        await player.Confirm("キャッシュデータをクリア", Yes);
        await player.Confirm("キャッシュのクリアが完了しました");
        Assert.Empty(Directory.GetFileSystemEntries(RemoteAssets.CacheFolders[0]));
        await player.Back();
        await player.Tap("btnTapStart");
        await player.WaitFor("btnYes");
        await player.Wait(0.5);
        await player.Picture("road/13-loads-again");
        await player.Tap("btnYes");
        await player.WaitFor(static () => Scenes.Active.Name == "Main", "home");
        await player.WaitForHome();

        LevelManager.Instance.ResetToFirstScene();
        await player.WaitForTitle();
        await player.Tap("toggleMenu");
        await player.Tap("btnDownload");
        // The question stands over a loading screen, and the back key answers it all the same.
        await player.Read("MB】");
        await player.Wait(0.5);
        await player.Back();
        await player.WaitFor(static () => !Loading.IsShown && Dialog.Instance.DialogCount == 0, "the question to close");
        await player.Tap("btnDownload");
        await player.Confirm("MB】", Yes);
        await player.WaitFor(static () => AssetBundleDownloadManager.Instance.IsDownloaded(eDownloadType.All), "everything");
        await player.WaitForTitle();
        await player.Tap("toggleMenu");
        await player.Tap("btnDownload");
        await player.Confirm("ゲームデータは最新です。");
        Assert.False(Loading.IsShown);
    }

    [Fact]
    public async Task Deleting_the_user_forgets_all_but_the_downloads()
    {
        await using var player = await BackAtTitle();
        await player.Tap("btnUserCode");
        Assert.Equal(Account, Clipboard.Text);
        await player.Tap("toggleMenu");
        await player.Tap("btnUserDelete");
        await player.Confirm("チュートリアルをスキップ", No);
        await player.Confirm("最初から始める", Yes);
        await player.WaitForTitle();
        Assert.DoesNotContain(
            new[] { ePlayerPrefsType.UserId, ePlayerPrefsType.UserCode, ePlayerPrefsType.PaxoraCode,
                ePlayerPrefsType.FinishTutorial },
            static key => Instance.HasKey(key));
        Assert.True(Instance.HasKey(AssetBundleUtility.VersionKey));
        await player.Tap("btnTapStart");
        await player.WaitFor("btnAgree");
    }

    /// <summary>
    /// In the second case the server makes the account, but the program ends before it hears of that.
    /// </summary>
    [Theory]
    [InlineData(true)]
    [InlineData(false)]
    public async Task A_taught_account_replaces_the_old_one_only_when_its_answer_has_come(bool isAnswered)
    {
        await using var player = await BackAtTitle();
        var (account, device, isMade) = (Account, UID.GetUID(), false);
        var followCode = (await player.WaitFor(API.UserGet())).Response.UserData.FollowCode;
        await using var middleman = new Middleman(Session.Server.Address, (answer, context) =>
        {
            isMade = true;
            return isAnswered ? Middleman.Forward(answer, context) : Task.Delay(Timeout.Infinite, context.RequestAborted);
        });
        Environment.Server = middleman.Address;
        await player.Tap("toggleMenu");
        await player.Tap("btnUserDelete");
        await player.Confirm("チュートリアルをスキップ", Yes);
        await player.WaitFor(() => isMade, "the new account");
        if (isAnswered)
            await player.Read("ユーザーを作成しました");
        API.ClearRequestQueue();
        Environment.Server = Session.Server.Address;
        Road.HaveSeenThePrologue();

        await player.RestartGame();
        await player.Tap("btnTapStart");
        await player.WaitForHome();
        Assert.Equal([isAnswered, isAnswered, isAnswered],
            [Account != account, UID.GetUID() != device, LocalUser.Instance.FollowCode.CurrentValue != followCode]);
        Assert.Equal("アオバ", LocalUser.Instance.UserName.CurrentValue);
    }

    [Fact]
    public async Task The_back_key_closes_the_menu_and_then_offers_to_quit()
    {
        await using var player = await Session.AtTitle();
        await player.Tap("toggleMenu");
        await player.Back();
        await player.WaitUntilGone("btnCredit");
        await player.Back();
        await player.Confirm("ゲームを終了します", No);
        Assert.False(Loop.IsQuitting);
        await player.Back();
        await player.Confirm("ゲームを終了します", Yes);
        Assert.True(Loop.IsQuitting);
    }

    static Arrival BackAtTitle() => Session.ThroughTitle(static player =>
    {
        Instance.SetString(ePlayerPrefsType.DownloadMovie, Version.Text);
        LevelManager.Instance.ResetToFirstScene();
        return player.WaitForTitle();
    });
}
