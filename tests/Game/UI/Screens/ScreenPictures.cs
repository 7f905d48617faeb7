using System.Reflection;
using Nerith.UI;

namespace Nerith.Game.Tests;

/// <summary>The screens that the framework brings itself, used and pictured.</summary>
public sealed class ScreenPictures
{
    sealed class Shop : UIPresenter
    {
        public SubView? Front => GetFrontSubView();

        protected override void OnAwake() => AddSubView(Snippet.Read("""
            <SubPanel view="Detail" title="ショップレベル" size="660 430" foot="108">
              <Text style="label" color="sub" alignment="middleCenter" at="top" size="* 28">お買い物を重ねると、品ぞろえが増えていきます</Text>
              <VerticalLayout fill="0 48 0 0" controlsWidth="true" expandsWidth="true" spacing="6">
                <Row each="1..4" text="Lv.{each}"><Text style="name" alignment="middleRight" fill="4 0">商品の枠 +{each}</Text></Row>
              </VerticalLayout>
              <buttons><TextButton name="btnOk" look="secondary" size="280 56" clicked="Close">閉じる</TextButton></buttons>
            </SubPanel>
            """));
    }

    sealed class Detail : SubView
    {
        public override void OnAwake(IContext context) { }
    }

    sealed class Levels : UIPresenter
    {
        public SubView? Front => GetFrontSubView();

        protected override void OnAwake()
        {
            var details = (CandyShopLevelDetailView)AddSubView(CandyShopLevelDetailView.Path,
                new CandyShopLevelDetailView.Context("ショップレベル"))!;
            for (var level = 1; level <= 12; level++)
                details.AddDetailContent(level, $"商品の枠が {level + 3} になります", 1);
        }
    }

    sealed class Forge : UIPresenter
    {
        protected override void OnAwake() => AddSubView(WeaponCreateEffectSubView.Template,
            new WeaponCreateEffectSubView.Context("与えるダメージ +12%\nブレイク中の敵には さらに +8%"));
    }

    static void OpenMenu() => MainCanvas.Instance.AddView(CanvasLayer.Content, Snippet.Read("""<Screen title="ホーム" overline="HOME"/>"""));

    [Fact]
    public void Every_screen_that_is_named_has_a_template()
    {
        string[] folders = [AssetPath.VIEW_NEW, AssetPath.ANIM_VIEW, AssetPath.VIEW];
        var names = typeof(AssetPath).GetFields(BindingFlags.Public | BindingFlags.Static)
            .Where(field => field.Name.StartsWith("VIEW_") && field.Name != nameof(AssetPath.VIEW_NEW))
            .Select(field => (string)field.GetValue(null)!).ToList();
        Assert.True(names.Count > 170);
        Assert.All(names, name => Assert.Contains(folders,
            folder => ResourceLoader.Load<Scenode>(folder + name)?.Get<UIView>() is not null));
    }

    [Fact]
    public async Task A_sub_panel_drops_in_past_its_place_and_leaves_by_itself()
    {
        await using var player = await Session.Offline();
        var screen = MainCanvas.Instance.AddView(CanvasLayer.Content,
            Snippet.Read("""<Screen presenter="Shop" title="ショップ" overline="SHOP"/>"""))!;
        var shop = screen.Node.Get<Shop>()!;
        var body = shop.Front!.Node.Find("bodyCanvas")!.Transform;
        var heights = new List<float> { body.LocalPosition.Y };
        for (var leg = 0; leg < 2; leg++)
        {
            await player.Frames(6);
            heights.Add(MathF.Round(body.LocalPosition.Y));
        }
        Assert.Equal([900, -40, 0], heights);
        await player.Picture("screens/sub-panel");

        await player.Tap("btnOk");
        Assert.Null(shop.Front);
        await player.WaitFor(() => body.IsGone(), "the panel to go");
        Assert.Same(screen, MainCanvas.Instance.CurrentView);
    }

    [Fact]
    public async Task What_each_level_brings_is_listed_in_a_panel_that_scrolls()
    {
        await using var player = await Session.Offline();
        var screen = MainCanvas.Instance.AddView(CanvasLayer.Content,
            Snippet.Read("""<Screen presenter="Levels" title="ショップ" overline="SHOP"/>"""))!;
        var levels = screen.Node.Get<Levels>()!.Front!.Node;
        // The line also stands alone, as below a shop's name.
        var line = ResourceLoader.Load<Scenode>("Prefabs/Dialogs/Parts/LevelDetail")!.Instantiate(screen.Node);
        ((Quadnode)line.Transform).LocalPosition = new(0, -290, 0);
        line.Get<LevelDetail>()!.SetText(12, "これが最高のレベルです");
        await player.Wait(1);
        await player.Picture("screens/level-details");
        Assert.Equal(12, levels.AllBelow<CandyShopLevelDetailContent>().Count());
        Assert.Empty(Legibility.FaultsOf(levels));
        await player.Tap("btnClose");
        await player.WaitFor(() => levels.IsGone(), "the panel to go");
    }

    [Fact]
    public async Task The_effect_of_a_weapon_stays_until_it_can_have_been_seen()
    {
        await using var player = await Session.Offline();
        var screen = MainCanvas.Instance.AddView(CanvasLayer.Content, Snippet.Read("""<Screen presenter="Forge" title="武器生成"/>"""))!;
        var (panel, answers) = (screen.Node.Below<WeaponCreateEffectSubView>()!, 0);
        panel.OnAnimationEndAction = () => answers++;
        await player.Tap("screenButton");
        Assert.Equal(0, answers);
        await player.Wait(0.6);
        await player.Picture("screens/weapon-effect");
        Assert.Empty(Legibility.FaultsOf(panel.Node));
        await player.Tap("screenButton");
        Assert.Equal(1, answers);
    }

    [Fact]
    public async Task The_common_popup_shows_what_it_is_given()
    {
        await using var player = await Session.Offline();
        OpenMenu();
        var (popup, answer) = (CommonPopup.Create(), "");
        popup.SetData(Word.ERROR_CONNECTION_TITLE, Word.ERROR_CONNECTION, "リトライ", "タイトルへ",
            () => answer += "retry", () => answer += "title");
        PopupManager.Open(popup);
        await player.Wait(0.5);
        await player.Picture("screens/popup");
        await player.Tap("btnNegative");

        popup.SetData(Word.ERROR_RETURN_TITLE, Word.DIALOG_CONFIRM, () => answer += " ok");
        await player.Picture("screens/popup-plain");
        await player.Tap("btnPositive");
        Assert.Equal("title ok", answer);
    }

    [Fact]
    public async Task The_daily_news_remember_that_they_are_not_wanted_again()
    {
        await using var player = await Session.Connected();
        OpenMenu();
        Preferences.Game.Set(NoticePresenter.HideKey, 1);
        var notice = MainCanvas.AddNoticeView(new(12, Environment.WebNoticeServerURLRoot, checkEnable: true))!;
        Assert.Equal(0, Preferences.Game.GetInt(NoticePresenter.HideKey));
        await player.Tap("hideToday");
        await player.WaitFor(() => Says(notice, "はじめての方へ"), "the page");
        await player.Wait(0.5);
        await player.Picture("screens/notice");

        await player.Back();
        await player.WaitFor(() => notice.IsGone(), "the notice to close");
        Assert.Equal((1, 12), (Preferences.Game.GetInt(NoticePresenter.HideKey), Preferences.Game.GetInt(NoticePresenter.DayKey)));
        Assert.Equal(1, MainCanvas.Instance.ContentViewCount);
    }

    [Fact]
    public async Task Every_page_that_the_game_names_is_served_and_leaves_the_preferences_alone()
    {
        await using var player = await Session.Connected();
        (string Address, string Heading)[] pages =
        [
            (Environment.WebPrivacyPolicyURL, "プライバシーポリシー"),
            (Environment.WebSpecifiedCommercialTransactionLawURL, "特定商取引法"),
            (Environment.WebLawOfFundSettlementURL, "資金決済法"),
            (Environment.WebCreditURL, "クレジット"),
            (Environment.WebInqueryURL.GetLeftPart(UriPartial.Path), "お問い合わせ"),
            (Environment.WebHelpURL, "ヘルプ")
        ];
        foreach (var (address, heading) in pages)
        {
            MainCanvas.Instance.DeleteAllOverlayView();
            var notice = MainCanvas.AddNoticeView(new(address, UseDate: false, CheckEnable: false))!;
            await player.WaitFor(() => Says(notice, heading), address);
        }
        await player.Wait(1);
        await player.Picture("screens/help");
        Assert.False(Preferences.Game.Has(NoticePresenter.HideKey));
    }

    [Theory]
    [InlineData(2, "screens/level-up")]
    [InlineData(8, "screens/level-up-all")]
    public async Task A_level_up_plays_to_its_end_or_is_skipped(int heroines, string picture)
    {
        await using var player = await Session.LoggedIn();
        OpenMenu();
        var rise = new HeroineLvUpArgument
        {
            HeroineData = [.. Enumerable.Range(1, heroines).Select(id => (MasterData.GetMHeroine(id)!, 14 - id, id % 2 + 1))],
            RewardTypes = [eRewardTypes.Crystal, eRewardTypes.Money, eRewardTypes.Item, eRewardTypes.Item],
            IDs = [0, 0, 3, 13],
            Quantities = [50, 3000, 1, 2]
        };
        var watched = MainCanvas.AddHeroineLvUp(rise)!;
        await player.Wait(3);
        await player.Picture(picture);
        await player.WaitFor(() => watched.IsGone(), "the animation to end");

        var skipped = MainCanvas.AddHeroineLvUp(rise)!;
        await Task.WhenAll(player.Tap("buttonEx"), player.Tap("buttonEx"));
        await player.Wait(0.3);
        Assert.Equal((false, 1), (skipped.IsAlive, MainCanvas.Instance.ContentViewCount));
    }

    static bool Says(UIView view, string words) => view.Node.AllBelow<Text>().Any(text => text.Value.Contains(words));
}
