using Nerith.Training;
using Nerith.UI;
using Nerith.UI.SHOP;
using static Nerith.Game.Tests.HeaderParts;

namespace Nerith.Game.Tests;

/// <summary>The row of sections: where it leads, when it does not, and what it tells.</summary>
public sealed class GrandMenuTests
{
    /// <summary>Is ready at once, and lifts the loading screen as every scene does.</summary>
    sealed class BareScene : SceneManagerBase, ISceneSource
    {
        public override void OnDataLoaded(IReadOnlyDictionary<string, object?> data)
        {
            NotifyOnSceneInitialized();
            Loading.Instance.Hide();
        }

        public Pending<IReadOnlyList<Scenode>> Find(string scene) =>
            Pending<IReadOnlyList<Scenode>>.From(
                Task.FromResult<IReadOnlyList<Scenode>?>([Snippet.Read("""<BareScene with="SceneInitializer"/>""")]));
    }

    static GrandMenu Menu => View.GrandMenu;

    static string Arguments => string.Join(' ', LevelManager.Instance.SceneData.Select(entry => $"{entry.Key}={entry.Value}").Order());

    /// <summary>Every section can be entered; its scene is bare.</summary>
    static Arrival Everywhere() => Session.LoggedIn(async player =>
    {
        Scenes.Source = new BareScene();
        LocalUser.Instance.UpdateTutorialFlags(-1);
        MainCanvas.Instance.AddView(CanvasLayer.Content, Snippet.Read("""<Screen name="start" header="UITop"/>"""));
        await player.Wait(0.5);
    });

    static Task Arrive(TestPlayer player) => player.WaitFor(() => !Menu.IsChangingSection && !Loading.IsShown, "the section");

    [Fact]
    public async Task No_section_strands_the_player()
    {
        await using var player = await Session.AtHome();
        await player.Tap("heroineToggle");
        await player.Read(MessageUtility.GetMessage(MessageDefine.eMessageIds.OPEN_CONDITION_CASE_0));
        Assert.Equal("ホーム", Marked);

        LocalUser.Instance.UpdateTutorialFlags(-1);
        Nerith.Tutorial.TutorialFlag.Instance.SaveFlag(Nerith.Tutorial.TutorialFlag.Local_Flag.SHOP);
        foreach (var section in new[] { "growup", "formation", "quest", "heroine", "shop", "gacha", "home" })
        {
            await player.Tap($"{section}Toggle");
            await Arrive(player);
            Header.Instance.SetSection(Section.Home, isCallOnValueChanged: true);
            await Arrive(player);
            Assert.Equal(("Main", "ホーム"), (Scenes.Active.Name, Marked));
        }

        // From deep within a section, its button leads back to its start.
        MainCanvas.Instance.AddView(CanvasLayer.Content, Snippet.Read("""<Screen name="deep"/>"""));
        await player.Tap("homeToggle");
        await player.WaitUntilGone("deep");
        await Arrive(player);
        Assert.Equal(("grandMenu counters menuButton", "ホーム"), (Shown, Marked));
    }

    [Theory]
    [InlineData(Section.Home, "Main", "")]
    [InlineData(Section.GrowUp, "Formation", "CampaignTransit=False ListCategory=Character main=growUp StrengthenState=Card")]
    [InlineData(Section.Formation, "Formation", "main=formation")]
    [InlineData(Section.Quest, "Quest", "heroineId=4 StrengthenState=Card")]
    [InlineData(Section.Heroine, "Communicate", "heroineId=4")]
    [InlineData(Section.Gacha, "Gacha", "heroineId=4 StrengthenState=Card")]
    public async Task A_section_hands_its_scene_its_arguments_and_no_second_wish_intervenes(Section section, string scene, string arguments)
    {
        await using var player = await Everywhere();
        Header.Instance.SetSection(section, true, new() { ["heroineId"] = 4, ["StrengthenState"] = StrengthenState.Card });
        Header.Instance.SetSection(Section.Shop, true);
        await Arrive(player);
        Assert.Equal((scene, arguments, section), (Scenes.Active.Name, Arguments, Menu.NowSection));
    }

    [Fact]
    public async Task Within_its_scene_a_section_opens_anew_unless_its_first_screen_is_up()
    {
        await using var player = await Everywhere();
        await player.Tap("formationToggle");
        await Arrive(player);
        await player.Tap("growupToggle");
        await Arrive(player);
        var portal = MainCanvas.Instance.CurrentView;
        await player.Tap("growupToggle");
        Assert.Equal((portal, false, "強化"), (MainCanvas.Instance.CurrentView, Loading.IsShown, Marked));

        Header.Instance.SetSection(Section.GrowUp, true, new() { ["CampaignTransit"] = true });
        Assert.NotSame(portal, MainCanvas.Instance.CurrentView);
    }

    [Fact]
    public async Task A_screen_may_keep_the_player_or_let_him_go_later()
    {
        await using var player = await Everywhere();
        (Action Proceed, Action? Refuse) asked = default;
        Header.SetCallBackFuncBeforeHeaderAction((proceed, failed) => asked = (proceed, failed));
        await player.Tap("questToggle");
        asked.Refuse!();
        Assert.Equal(("ホーム", false), (Marked, Loading.IsShown));
        await player.Tap("gachaToggle");
        asked.Proceed!();
        await Arrive(player);
        Assert.Equal(("Gacha", "backButton counters menuButton"), (Scenes.Active.Name, Shown));
    }

    [Fact]
    public async Task The_shop_opens_where_it_was_asked_to_and_says_what_is_sold_out()
    {
        await using var player = await Everywhere();
        Header.Instance.SetShopOpenCondition(new(ShopCategoryType.RankMedal, PurchaseID: 99999));
        await player.Tap("shopToggle");
        await player.Read("商品は現在品切れです。");
        await Arrive(player);
        Assert.StartsWith(AssetPath.VIEW_RANK_MEDAL_SHOP, MainCanvas.Instance.CurrentView!.Node.Name);
        Assert.Equal(("ショップ", null), (Marked, Menu.Entrance<ShopSection>().ShopOpenCondition));
    }

    [Fact]
    public async Task A_shop_that_does_not_answer_leaves_the_screens_as_they_were()
    {
        await using var player = await Everywhere();
        Environment.Server = "http://127.0.0.1:1/";
        await player.Tap("shopToggle");
        await player.WaitFor("btnCancel");
        Assert.StartsWith("start", MainCanvas.Instance.CurrentView!.Node.Name);
    }

    [Fact]
    public async Task A_change_of_scene_that_is_refused_leaves_the_screens_as_they_were()
    {
        await using var player = await Everywhere();
        LevelManager.Instance.ChangeTo(LevelManager.SceneType.Main);
        Header.Instance.SetSection(Section.Gacha, true);
        Assert.StartsWith("start", MainCanvas.Instance.CurrentView!.Node.Name);
        await player.WaitForScene("Main");
        await Arrive(player);
        Assert.Equal("ホーム", Marked);
    }

    [Theory]
    [InlineData("friendButton", AssetPath.VIEW_FRIEND_TOP, "closeButton")]
    [InlineData("playerButton", AssetPath.VIEW_USER_PROFILE, "btn_close")]
    [InlineData("campaignButton", AssetPath.VIEW_HOME_CAMPAIGN, "closeButton")]
    public async Task What_needs_the_server_opens_when_it_has_answered_and_gives_the_header_back(
        string button, string screen, string close)
    {
        await using var player = await Everywhere();
        for (var visit = 0; visit < 2; visit++)
        {
            if (!Header.Instance.IsMenuOpen)
                await player.Tap("menuButton");
            await player.Wait(0.5);
            await player.Tap(button);
            await player.WaitFor(screen);
            await player.Tap($"{screen}/{close}");
            await player.WaitUntilGone(screen);
            await player.Wait(0.5);
            Assert.True(IsShown("menuButton") && !Loading.IsShown);
        }
    }

    [Fact]
    public async Task The_tutorial_leaves_one_section_to_be_tapped()
    {
        await using var player = await Everywhere();
        var taps = 0;
        Header.Instance.EmphasisGrandMenu(Section.MAX, () => taps++);
        Assert.False(Header.Instance.IsEmphasisButton);
        Header.Instance.EmphasisGrandMenu(Section.Quest, () => taps++);
        await player.WaitFor("emphasis_touch_guard/highlightObject");
        await player.TapAt(288, 32);
        Assert.False(Menu.IsChangingSection);
        await player.Tap("emphasis_touch_guard/questToggle");
        await Arrive(player);
        Assert.Equal((1, "Quest", false), (taps, Scenes.Active.Name, Header.Instance.IsEmphasisButton));
    }

    [Fact]
    public async Task Badges_follow_the_flags_and_the_clock_of_the_server()
    {
        await using var player = await Session.LoggedIn();
        var (user, now) = (LocalUser.Instance, TimeEx.NowUnixTime);
        var lessons = new TrainingData { StartTime = now, ChargedTime = 7200 };
        lessons.TrainingFrameDatas[0] = new() { CharacterID = 1, ProgressCount = 3 * 3600 };
        user.UpdateTrainingData(lessons);
        user.UpdateLimitedShopCloseAt(now + 1800);
        Assert.Equal((false, true, false, true), Badges());

        user.UpdateTutorialFlags(-1);
        TimeEx.SetServerTime(now + 3600);
        await player.Wait(1.1);
        Assert.Equal((true, false, true, false), Badges());
        Assert.Equal("10", Text("questToggle/count"));

        static (bool, bool, bool, bool) Badges() => (IsShown("questToggle/badge"),
            IsShown("shopToggle/notice"), IsShown("heroineToggle/notice"), IsShown("heroineToggle/lockIcon"));
    }
}
