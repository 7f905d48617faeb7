using Nerith.Download;
using Nerith.Networking;
using Nerith.UI;
using static Nerith.Game.Tests.HeaderParts;

namespace Nerith.Game.Tests;

/// <summary>The header as screens come and go, its back button and its side menu.</summary>
public sealed class HeaderTests
{
    const string AtHome = "grandMenu counters menuButton";

    static MainCanvas Canvas => MainCanvas.Instance;

    static async Task<UIView> Open(TestPlayer player, HeaderMode mode)
    {
        var screen = Canvas.AddView(CanvasLayer.Content, Snippet.Read($"""<Screen title="{mode}" header="{mode}"/>"""))!;
        await player.Wait(0.5);
        return screen;
    }

    static bool IsAtHome => Canvas.CurrentView is Nerith.Home.HomeTopView;

    [Fact]
    public async Task It_follows_the_front_screen_which_button_and_key_close()
    {
        await using var player = await Session.AtHome();
        Assert.Equal(AtHome, Shown);
        await Open(player, HeaderMode.Character);
        await Open(player, HeaderMode.GlobalHumbugerOff);
        Assert.Equal("backButton counters", Shown);
        await Open(player, HeaderMode.StrengthenList);
        Assert.Equal("backButton grandMenu menuButton", Shown);

        await Task.WhenAll(player.Tap("backButton"), player.Tap("backButton"));
        await player.Wait(0.5);
        Assert.Equal((3, "backButton counters"), (Canvas.ContentViewCount, Shown));
        await player.Back();
        await player.Wait(0.5);
        Assert.Equal("backButton grandMenu heroineChannel counters menuButton", Shown);
        await player.Tap("backButton");
        await player.Wait(0.5);
        Assert.Equal((1, AtHome), (Canvas.ContentViewCount, Shown));

        // Where there is no back button, the key leads nowhere either.
        await Open(player, HeaderMode.UITop);
        await player.Back();
        await player.Wait(0.5);
        Assert.Equal(2, Canvas.ContentViewCount);
    }

    /// <summary>There, nothing might close it.</summary>
    [Fact]
    public async Task A_store_that_comes_late_does_not_open_in_the_next_scene()
    {
        await using var player = await Session.AtHome();
        new Wiretap(player).LoseAnswer("api/product/get_list");
        await player.Tap("addCrystalButton");
        await player.Wait(0.5);
        Assert.True(LevelManager.Instance.ChangeTo(LevelManager.SceneType.Gacha));
        await player.WaitFor(static () => Scenes.Active.Name == "Gacha" && !Loading.IsShown && !API.IsRunning, "the gacha");
        await player.Wait(1);
        Assert.IsNotType<PurchaseView>(Canvas.CurrentView);
        Assert.True(View.Node.Get<RefillButtons>()!.IsActiveButton);
    }

    [Fact]
    public async Task Some_modes_and_a_fixed_layout_change_nothing()
    {
        await using var player = await Session.Offline();
        Header.ChangeHeaderModeStatic(HeaderMode.Hide);
        Assert.False(Header.IsInstance);
        Header.ChangeHeaderModeStatic(HeaderMode.Home);
        Header.ChangeHeaderModeStatic(HeaderMode.Hide);
        await player.Wait(0.5);
        foreach (var mode in new[] { HeaderMode.Talk, HeaderMode.NoChange, (HeaderMode)21 })
            Header.Instance.ChangeHeaderMode(mode);
        Header.Instance.IsHeaderModeFix(true);
        Header.Instance.ChangeHeaderMode(HeaderMode.UI);
        Assert.Equal("away", Shown);
        Header.Instance.ChangeHeaderMode(false, false, false, false, false, false);
        Assert.Equal(AtHome, Shown);

        // Before the tutorial's draw it comes without the ways to spend.
        Header.Instance.Show();
        Assert.Equal((false, false, false),
            (IsShown("addStaminaButton"), IsShown("addCrystalButton"), Part("menuButton").Get<Button>()!.Interactable));
    }

    [Fact]
    public async Task A_screen_can_hold_the_back_button_and_the_tutorial_can_point_at_it()
    {
        await using var player = await Session.Offline();
        await Open(player, HeaderMode.UI);
        await Open(player, HeaderMode.UI);
        Action? leave = null;
        Header.SetCallBackFuncBeforeBackButtonAction((proceed, _) => leave = proceed);
        await player.Tap("backButton");
        await player.Wait(0.5);
        Assert.Equal(2, Canvas.ContentViewCount);
        leave!();
        await player.WaitFor(() => Canvas.ContentViewCount == 1, "the screen to close");
        await player.Wait(0.5);

        Header.SetCallBackFuncBeforeBackButtonAction(null);
        Header.Instance.EmphasisBackButton();
        await player.Tap("emphasis_touch_guard/backButton");
        await player.WaitFor(() => Canvas.ContentViewCount == 0, "the screen to close");
        Assert.False(Header.Instance.IsEmphasisButton);
    }

    [Fact]
    public async Task The_menu_borrows_the_back_key_and_the_place_of_the_ring()
    {
        await using var player = await Session.Offline();
        await Open(player, HeaderMode.Character);
        var told = new List<bool>();
        Header.Instance.OnOpenHeader.Subscribe(told.Add);
        foreach (var close in new[] { player.Back, () => player.Tap("menuButton"), () => player.TapAt(300, 400) })
        {
            await player.Tap("menuButton");
            await player.Wait(0.3);
            Assert.Equal((false, false), (IsShown("heroineChannel"), View.BackButton.Interactable));
            await close();
            await player.Wait(0.5);
            Assert.Equal((true, false, 1), (IsShown("heroineChannel"), IsShown("drawer"), Canvas.ContentViewCount));
        }
        Assert.Equal([true, false, true, false, true, false], told);
    }

    [Fact]
    public async Task Every_entry_of_the_menu_answers_and_leaves_the_player_a_way_on()
    {
        await using var player = await Session.ThroughTitle();
        await player.Tap("menuButton");
        await player.Wait(0.3);
        foreach (var entry in new[] { "item", "setting", "gem", "help", "support", "account", "campaign", "friend", "player" })
        {
            UIManager.DestroyToast();
            await player.Tap($"{entry}Button");
            await player.WaitFor(() => !IsAtHome || Scenes.FindFirst<ToastComponent>() is not null,
                $"an answer to {entry}");
            await player.Wait(0.6);
            if (!IsAtHome)
                await player.Back();
            await player.WaitFor(() => IsAtHome && Shown == AtHome && !Loading.IsShown, $"home after {entry}");
            if (!Header.Instance.IsMenuOpen)
                await player.Tap("menuButton");
        }

        await player.Tap("titleButton");
        await player.Tap("btnOk");
        await player.WaitForTitle();
        Assert.False(Header.IsInstance);
        await player.Tap("btnTapStart");
        await player.WaitForHome();
        Assert.Equal((AtHome, "10,000", "3,000"), (Shown, Text("moneyText"), Text("stoneText")));
    }

    [Fact]
    public async Task Stamina_is_bought_in_one_dialog_and_the_way_to_the_store_strands_nobody()
    {
        await using var player = await Session.AtHome();
        await Task.WhenAll(player.Tap("addStaminaButton"), player.Tap("addStaminaButton"));
        Assert.Single(Scenes.FindAll<StaminaItemSelectDialogPresenter>(inactive: true));
        await player.Tap("crystal/use");
        await player.Tap("btnOk");
        await player.WaitFor(() => Text("staminaText") == "250", "the stamina");
        Assert.Equal("2,900", Text("stoneText"));

        LocalUser.Instance.UpdateCrystal(0, 0);
        await player.Wait(0.5);
        await player.Back();
        await player.WaitFor(() => View.Node.Get<RefillButtons>()!.IsActiveButton, "the dialog to close");
        await player.Tap("addStaminaButton");
        await player.Tap("crystal/use");
        await player.Tap("btnOk");
        await player.WaitForFront<PurchaseView>();
        await player.Back();
        await player.WaitFor("crystal/use");
    }

    [Fact]
    public async Task The_whole_game_is_downloaded_over_the_home_which_comes_back()
    {
        await using var player = await Session.AtHome();
        GamePlayerPrefs.Instance.SetString(GamePlayerPrefs.ePlayerPrefsType.DownloadMovie, Version.Text);
        File.Delete(Directory.GetFiles(RemoteAssets.CacheFolders[0], "*", SearchOption.AllDirectories)
            .MaxBy(file => new FileInfo(file).Length)!);
        var (camera, voices) = (Camera.Main, Auralis.SoundSettings.Instance.VoiceVolume);
        await player.Tap("menuButton");
        await player.Tap("dataDownloadButton");
        await player.Tap("btnCancel");
        await player.Tap("dataDownloadButton");
        await player.Tap("btnOk");
        await player.WaitFor(() => Scenes.FindFirst<DownloadTipsPresenter>() is not null, "the download");
        await player.Wait(1);
        await player.Picture("header/download");
        await player.WaitFor(static () => !AssetBundleDownloadManager.Instance.IsDownloading, "all files");
        await player.Read("ダウンロードが完了しました！");
        await player.Tap("btnOk");
        await player.Tap("dataDownloadButton");
        await player.Read("ゲームデータは最新です。");
        Assert.Equal((camera, voices, null), (Camera.Main, Auralis.SoundSettings.Instance.VoiceVolume, Scenes.Find("Download")));
    }

    [Fact]
    public async Task The_server_offers_what_runs_now()
    {
        await using var player = await Session.As(Backstage.HaveReachedEvents);
        var goods = (await player.WaitFor(API.ShopGet(0))).Response.GoodsList.ToDictionary(goods => goods.Id);
        Assert.Equal((-1, 5, 50, 10), (goods[3].LimitCount, goods[4].LimitCount, goods[3].ConsumeQuantity, goods[3].RewardQuantity1));
        Assert.DoesNotContain(goods.Values, entry => entry.CategoryId is 5 or 20);
        Assert.Equal([20], (await player.WaitFor(API.ShopGet(2))).Response.GoodsList.Select(entry => entry.CategoryId).Distinct());
        Assert.Equal([8, 10], (await player.WaitFor(API.CampaignGet())).Response.CampaignList.Select(campaign => campaign.Type));
    }
}
