using Nerith.Api.Deck;
using Nerith.Server;
using Nerith.Tutorial;
using Nerith.UI;
using static Nerith.Game.Tests.Forming;
using static Nerith.UI.AssetPath;

namespace Nerith.Game.Tests;

/// <summary>From the header through the decks and back, and when what is sent to the server.</summary>
public sealed class FormationRoadTests
{
    const string DeckSet = "api/deck/set";

    [Fact]
    public async Task All_that_is_formed_and_the_sort_settings_are_there_again_after_a_restart()
    {
        await using var player = await Session.ThroughTitle();
        await player.Become(Regular);
        await player.Enter("formationToggle", VIEW_FORMATION_TOP);
        await player.Edit(0);
        await player.ChangeMain();
        var free = Listed[..3];
        await player.Tap("orderToggle");
        Assert.Equal(Enumerable.Reverse(free), Listed[..3]);
        await player.Pick(Princess);
        await player.Enter("compareButton", VIEW_CHARACTER_COMPARE);
        Assert.Subset(player.Texts().ToHashSet(), new HashSet<string> { "暁光の誓い", "黎明の剣姫" });
        await player.Enter("closeButton", VIEW_FORMATION_CHARACTER_CHANGE);
        await player.Enter("decisionButton", VIEW_FORMATION_EDIT_UNIT);
        await player.Read("キャラクターを変更しました");
        await player.ChangeCard(4);
        await player.Take(1004);
        await player.ChangeWeapon();
        await player.Take(Sword);
        await player.Enter("backButton", VIEW_FORMATION_TOP);
        await player.Read($"{CharaMenuUtility.DeckPower(1)}");

        await player.Drag("unit[3]", -600, 0);
        await player.RestAtDeck(2);
        await player.Enter("autoFormationButton", VIEW_SIMPLE_AUTO_FORMATION);
        var former = Rows.Select(static row => row.Clone()).ToList();
        await player.Enter("decideButton", VIEW_FORMATION_TOP);
        await player.Confirm("デッキを編成し直しました", "btnUndo");
        await player.Read("元の編成に戻しました");
        Assert.Equal(former, Rows);
        Assert.Equal(former, OnServer(2));
        await player.Enter("autoFormationButton", VIEW_SIMPLE_AUTO_FORMATION);
        await player.Enter("decideButton", VIEW_FORMATION_TOP);
        await player.Confirm("デッキを編成し直しました");
        var formed = Rows.Select(static row => row.Clone()).ToList();
        Assert.Subset(formed.Select(static row => row.CharacterId).ToHashSet(), new HashSet<int> { Princess, Lioness });
        await player.Read($"{CharaMenuUtility.DeckPower(2)}");
        await player.Back();
        await player.WaitForHome();
        Assert.Equal("ホーム", HeaderParts.Marked);

        await player.RestartGame();
        await player.Tap("btnTapStart");
        await player.WaitForHome();
        await player.Enter("formationToggle", VIEW_FORMATION_TOP);
        Assert.Equal(formed, Rows);
        await player.Drag("unit[0]", 600, 0);
        await player.RestAtDeck(1);
        Assert.Equal((Princess, 1004, WeaponOf(Sword)),
            (Rows[0].CharacterId, Rows[0].CardId5, Rows[0].MainUserWeaponInventoryId));
        await player.Edit(0);
        await player.ChangeMain();
        Assert.Contains("降順", player.Texts());
        await player.BackTo(VIEW_FORMATION_EDIT_UNIT);
        await player.ChangeCard(0);
        Assert.Contains("昇順", player.Texts());
    }

    [Fact]
    public async Task The_decks_go_round_and_only_a_long_swipe_turns_them()
    {
        await using var player = await Start(null);
        var wire = new Wiretap(player);
        await player.RestAt(VIEW_FORMATION_TOP);
        await player.Tap("leftArrowButton");
        await player.RestAtDeck(5);
        await player.Read("05");
        await player.Drag("unit[3]", -444, 0);
        await player.Wait(1);
        Assert.Equal(5, Rows[0].DeckNo);
        await player.Drag("unit[3]", -450, 0, seconds: 1);
        await player.RestAtDeck(1);
        Assert.Equal(1, MainCanvas.Instance.ContentViewCount);

        await player.Enter("autoFormationButton", VIEW_SIMPLE_AUTO_FORMATION);
        await player.Drag("detailSettingsButton", -600, 0);
        await player.Wait(1);
        Assert.Equal(1, Rows[0].DeckNo);
        Assert.Empty(wire.Sent<RequestSet>(DeckSet));
    }

    [Theory]
    [InlineData("rightArrowButton")]
    [InlineData("menuButton")]
    [InlineData("homeToggle")]
    [InlineData("the back key")]
    [InlineData("another scene")]
    public async Task An_edit_is_saved_before_the_player_reads_of_it_and_no_way_out_sends_it_again(string way)
    {
        await using var player = await Start(Regular);
        var wire = new Wiretap(player);
        await player.Edit(0);
        await player.ChangeMain();
        await player.Pick(Princess);
        await player.Tap("decisionButton");
        await player.Read("キャラクターを変更しました");
        var power = CharaMenuUtility.DeckPower(1);
        Assert.Equal((power, Princess),
            (Assert.Single(wire.Sent<RequestSet>(DeckSet)).DeckScore, OnServer(1)[0].CharacterId));

        await player.RestAt(VIEW_FORMATION_EDIT_UNIT);
        await player.BackTo(VIEW_FORMATION_TOP);
        if (way == "another scene")
            LevelManager.Instance.ChangeTo(LevelManager.SceneType.Main);
        else
            await (way == "the back key" ? player.Back() : player.Tap(way));
        await player.Wait(1);
        Header.Instance.SetSection(Section.Home, isCallOnValueChanged: true);
        await player.WaitForHome();
        Assert.Single(wire.Sent<RequestSet>(DeckSet));
    }

    [Fact]
    public async Task Edits_made_while_a_save_is_on_its_way_go_together_with_the_next_call()
    {
        await using var player = await Start(Regular);
        var wire = new Wiretap(player);
        var saved = "";
        foreach (var character in (int[])[Princess, Lioness, Boxer, Princess, Lioness])
        {
            LocalUser.Instance.UpdateChara(1, 0, character, isWeaponTypeChange: true);
            DeckSaver.Instance.Save(1, () => saved += $"{character} ");
            await player.Frames(1);
        }
        await player.WaitFor(static () => !DeckSaver.Instance.IsChange, "the saves");
        Assert.Equal((Lioness, $"{Princess} {Lioness} {Boxer} {Princess} {Lioness} "), (OnServer(1)[0].CharacterId, saved));
        Assert.InRange(wire.Sent<RequestSet>(DeckSet).Count, 1, 4);
    }

    [Fact]
    public async Task A_refused_save_is_told_to_its_caller_and_the_next_login_has_the_deck_of_the_server()
    {
        await using var player = await Session.ThroughTitle();
        await player.Become(Regular);
        await player.Enter("formationToggle", VIEW_FORMATION_TOP);
        Backstage.Change(Backstage.OwnCode, static account => account.Characters.Remove(account.Character(Princess)!));
        var (saver, outcome) = (DeckSaver.Instance, "");
        LocalUser.Instance.UpdateChara(1, 0, Princess, isWeaponTypeChange: false);
        saver.Save(1, () => outcome += "told");
        saver.SendAPI(() => outcome += "saved", () => outcome += "failed");
        await player.Read("所持していないものが編成されています");
        Assert.Equal(("failed", true), (outcome, saver.IsChange));
        await player.Confirm("所持していないものが編成されています");
        await player.WaitForTitle();

        await player.Tap("btnTapStart");
        await player.WaitForHome();
        Assert.Equal(1, Rows[0].CharacterId);
    }

    [Fact]
    public async Task The_game_can_end_with_an_edit_on_its_way()
    {
        await using var player = await Start(Regular);
        await player.Edit(0);
        DeckSaver.Instance.Save(1);
        Road.Agree();
        await player.RestartGame();
    }

    [Fact]
    public async Task Opened_over_another_screen_it_shows_the_event_and_saves_when_the_back_key_closes_it()
    {
        await using var player = await Session.AtHome(Regular);
        UIView? top = null;
        top = MainCanvas.AddFormationTopView(
            new(2, HeaderMode.UI, IsChangeBGM: false) { BackButtonAction = () => top!.Close() });
        await player.RestAt(VIEW_FORMATION_TOP);
        Assert.DoesNotContain("特効", player.Texts());
        await ChangeFirstUnit(player, Princess);
        await player.Read("30%");
        await player.Back();
        await player.WaitFor(() => top.IsGone() && OnServer(1)[0].CharacterId == Princess, "the save");
        Assert.Null(HeaderParts.View.GrandMenu.CallBackFuncBeforeButtonAction);
    }

    [Fact]
    public async Task The_detailed_wishes_are_followed_and_an_event_is_asked_about_first()
    {
        await using var player = await Start(Regular);
        await player.RestAt(VIEW_FORMATION_TOP);
        LocalUser.Instance.UpdateEventList([2]);
        await player.Enter("autoFormationButton", VIEW_SIMPLE_AUTO_FORMATION);
        await player.Enter("detailSettingsButton", VIEW_AUTO_FORMATION);
        Assert.False(player.CanTap("raid"));
        foreach (var toggle in (string[])["param[2]", "earth", "marathon", "target[0]"])
            await player.Tap(toggle);
        await player.Tap("decisionButton");
        await player.Confirm("イベント最優先の場合", "btnCancel");
        Assert.Equal(1, OnServer(1)[0].CharacterId);

        await player.Tap("decisionButton");
        await player.Confirm("イベント最優先の場合");
        await player.RestAt(VIEW_FORMATION_TOP);
        // First the event's heroine, who is the only one of earth, then by HP; the archer's weapon and two swords fit.
        Assert.Equal([Princess, 3, Lioness, Boxer], OnServer(1).Filled(DeckSlot.Main));
        Assert.Equal((0, 3), (Rows.Filled(DeckSlot.Cards).Count, Rows.Filled(DeckSlot.Weapon).Count));
    }

    [Fact]
    public async Task A_newcomer_is_led_through_a_character_a_card_and_the_automatic_formation_and_then_home()
    {
        await using var player = await Start(static account =>
        {
            Regular(account);
            account.User.TutorialFlags = 0b11110;
        });
        string[] steps = ["unit", "icon", "icon", "decisionButton", "card", "icon", "decisionButton", "backButton",
            "autoFormationButton", "decideButton", "homeToggle"];
        foreach (var (index, control) in steps.Index())
        {
            await Listen(player, $"emphasis_touch_guard/{control}");
            await player.Picture($"formation/tutorial/{index:00}-{control}");
            await player.Tap($"emphasis_touch_guard/{control}");
            await player.Frames(2);
            if (control == "backButton")
                Assert.Equal((Princess, true), (Rows[0].CharacterId, Rows[0].CardId1 is > 0 and not 1001));
        }
        await player.WaitForHome();
        Assert.Equal((0b111110, true), (Backstage.Own(static account => (int)account.User.TutorialFlags),
            TutorialFlag.Instance.IsFlag(TutorialFlag.Local_Flag.FORMATION_TUTORIAL_END)));
    }

    [Fact]
    public async Task A_tutorial_that_the_end_of_the_game_interrupts_goes_on_where_it_was()
    {
        await using var player = await Session.ThroughTitle();
        await player.Become(static account =>
        {
            Regular(account);
            account.User.TutorialFlags = 0b11110;
        });
        await player.Enter("formationToggle", VIEW_FORMATION_TOP);
        foreach (var control in (string[])["unit", "icon", "icon", "decisionButton"])
            await Follow(control);
        await player.Read("キャラクターを変更しました");
        await Restart();
        foreach (var control in (string[])["formationToggle", "unit", "card", "icon", "decisionButton"])
            await Follow(control);
        await player.Read("サポートカードを変更しました");
        await Restart();
        foreach (var control in (string[])["formationToggle", "autoFormationButton", "decideButton", "homeToggle"])
            await Follow(control);
        await player.WaitForHome();
        Assert.True(TutorialFlag.Instance.IsFlag(TutorialFlag.Local_Flag.FORMATION_TUTORIAL_END));

        async Task Restart()
        {
            player.Kill();
            await player.StartGame();
            await player.Tap("btnTapStart");
            await player.WaitForHome();
            Assert.Equal(Princess, Rows[0].CharacterId);
        }

        async Task Follow(string control)
        {
            await Listen(player, $"emphasis_touch_guard/{control}");
            await player.Tap($"emphasis_touch_guard/{control}");
            await player.Frames(2);
        }
    }

    [Fact]
    public async Task The_question_mark_opens_the_tips_and_the_back_key_does_not_leave_under_them()
    {
        await using var player = await Start(null);
        await player.RestAt(VIEW_FORMATION_TOP);
        await player.Tap("guideButton");
        await player.WaitFor(static () => Dialog.Instance.DialogCount > 0, "the tips");
        await player.Wait(0.8);
        await player.Picture("formation/tips");
        await player.Back();
        await player.Wait(1);
        Assert.Equal(("Formation", "編成"), (Scenes.Active.Name, HeaderParts.Marked));
    }

    static async Task ChangeFirstUnit(TestPlayer player, int characterId)
    {
        await player.Edit(0);
        await player.ChangeMain();
        await player.Take(characterId);
        await player.BackTo(VIEW_FORMATION_TOP);
    }

    /// <summary>
    /// Taps through what the guide says until a control is pointed at. Nothing else answers these taps.
    /// </summary>
    static async Task Listen(TestPlayer player, string control)
    {
        for (var turn = 0; turn < 200 && !player.CanTap(control); turn++)
        {
            await player.Wait(0.4);
            if (Dialog.Instance.DialogCount == 0)
                continue;
            if (Array.Find(["nextButton", "closeButton"], player.CanTap) is { } button)
                await player.Tap(button);
            else
                await player.TapAt(667, 730);
        }
    }
}
