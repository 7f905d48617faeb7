/*
 * Drives the detail screens of one character, card or weapon, and the panels they are built from,
 * through a simulated player. A test opens a session first, because MainCanvas, LocalUser and
 * MasterData are global state that views read from, then adds a view or a snippet of markup and
 * acts on it by taps, the back key or direct calls on the panel. Since views animate and call the
 * server, results are awaited with WaitFor or a fixed wait before text, flags or view counts are
 * compared. Only the theory about option modes needs no session, as it calls a pure function.
 */
using Nerith.Api.DataUserInventory;
using Nerith.Server;
using Nerith.UI;
using static Nerith.UI.WeaponStatusInfo;

namespace Nerith.Game.Tests.Units;

public sealed class UnitDetailTests
{
    /// <summary>
    /// Id of the card that the collector must own exactly once, since it is fetched with Single,
    /// and that has the two episode buttons tapped in the episode test.
    /// </summary>
    const int Festival = 170;

    /// <summary>
    /// Gives the details a content screen to lie over. It counts as one view in ContentViewCount,
    /// which the test of the back key relies on.
    /// </summary>
    static void OpenMenu() => MainCanvas.Instance.AddView(CanvasLayer.Content, Snippet.Read("""<Screen title="強化" overline="GROW"/>"""));

    /// <summary>
    /// Returns the raw value, markup included, so expected strings must contain tags such as the
    /// color tag around a difference. An unknown node name ends in a null reference instead of a
    /// failed comparison.
    /// </summary>
    static string TextOf(Component panel, string name) => panel.Node.FindBelow(name)!.Get<Text>()!.Value;

    /// <summary>
    /// Waits until the view is gone before returning, because the next visit taps a button of the
    /// same name and must not hit the one that is still closing.
    /// </summary>
    static async Task Visit(TestPlayer player, UIView? view, string picture)
    {
        await player.Screenshot($"units/{picture}");
        await player.Tap("closeButton");
        await player.WaitFor(() => view.IsGone(), "the details to close");
    }

    /// <summary>
    /// Walks through the details twice. The newcomer owns characters, but the card and the weapon
    /// come from master rows, which covers the views of units that are not owned; the collector
    /// then opens the same kinds from inventory.
    /// </summary>
    [Fact]
    public async Task All_details_can_be_read_by_a_newcomer_and_by_a_collector()
    {
        await using var player = await Session.LoggedIn();
        OpenMenu();
        await Visit(player, MainCanvas.AddCharacterDetailView(new(OwnedUnitLists.Characters()[0])), "character-new");
        await Visit(player, MainCanvas.AddSupportDetailView(new(MasterData.GetMCard(1001)!)), "card-unowned");
        await Visit(player, MainCanvas.AddWeaponDetailView(new(MasterData.GetMWeapon(102)!)), "weapon-unowned");
        await Visit(player, MainCanvas.AddWeaponOptionView(102), "weapon-options");

        await player.Become(Collector.OwnsEverything);
        Session.Clock.Advance(TimeSpan.FromDays(2));
        var card = OwnedUnitLists.Cards().Single(card => card.Card_ID == Festival);
        // The strongest character by Power is taken, so the screen is pictured with large numbers.
        await Visit(player, MainCanvas.AddCharacterDetailView(new(OwnedUnitLists.Characters().MaxBy(unit => unit.Power)!)),
            "character");
        await Visit(player, MainCanvas.AddSupportDetailView(new(card)), "card");
        await Visit(player, MainCanvas.AddSupportEffectDetail(card), "card-effects");
        // Last accepts several owned copies of weapon 404, where Single would throw.
        await Visit(player,
            MainCanvas.AddWeaponDetailView(new(OwnedUnitLists.Weapons().Last(weapon => weapon.Weapon_ID == 404))), "weapon");

        // Each entry only opens its view when it is called in the loop, so one view exists at a
        // time. The casts give both halves the same element type, without which Concat could not
        // join characters and cards.
        foreach (var open in OwnedUnitLists.Characters()
            .Select(unit => (Func<UIView?>)(() => MainCanvas.AddCharacterDetailView(new(unit))))
            .Concat(OwnedUnitLists.Cards()
            .Select(unit => (Func<UIView?>)(() => MainCanvas.AddSupportDetailView(new(unit))))))
        {
            open();
            // The legibility check reads what is laid out on the screen, so the new view gets two
            // frames to settle first.
            await player.Frames(2);
            Assert.Empty(Legibility.Faults());
            // Clears the view at once instead of tapping it closed; a view left behind would be
            // judged again together with the next one.
            MainCanvas.Instance.DeleteAllOverlayView();
        }
    }

    /// <summary>
    /// Follows one card from its details to the full still and back, and then on to the next
    /// screen, checking at each stop who owns the back button: the header while the details show,
    /// not the header while the still fills the screen.
    /// </summary>
    [Fact]
    public async Task The_still_wipes_in_once_and_the_back_key_leads_out_step_by_step()
    {
        await using var player = await Session.As(Collector.OwnsEverything);
        OpenMenu();
        // A card with Rare 2 is enough here; First is used because the collector has more than one
        // candidate to choose from or at least one, and an empty result would throw.
        var view = MainCanvas.AddSupportDetailView(new(OwnedUnitLists.Cards().First(card => card.Rare == 2)))!;
        var still = view.Node.Get<SkeletalTransition>()!;
        await player.Tap("art");
        await player.Wait(0.2);
        await player.Picture("units/wipe");
        // Pressed 0.2 seconds into the wipe, while it still runs. The assertion after it expects
        // the still to be fully open, so this press must neither turn the wipe round nor close the
        // details.
        await player.Back();
        await player.WaitFor(() => !still.IsWiping, "the wipe");
        Assert.Equal((true, false), (still.IsStillFullView, Header.Instance.IsBackButtonActive));
        // The sparkles appear some time after the wipe has ended, so they are awaited separately
        // before the screenshot.
        await player.WaitFor(() => view.Node.Below<ParticleEffect>() is not null, "the sparkles");
        await player.Screenshot("units/still");

        // With the wipe over, the same key now does work: it wipes the still away and hands the
        // back button to the header again.
        await player.Back();
        await player.WaitFor(() => !still.IsWiping, "the wipe");
        Assert.Equal((false, true), (still.IsStillFullView, Header.Instance.IsBackButtonActive));
        await player.Tap("strengthenButton");
        await player.WaitFor(() => view.IsGone(), "the details to close");
        // One view is the menu from OpenMenu and the other is the screen that the strengthen
        // button led to.
        Assert.Equal(2, MainCanvas.Instance.ContentViewCount);
    }

    /// <summary>
    /// Plays an episode that is started from a card over the home scene. The home must be hidden
    /// while the scenario runs and be the very same scene afterwards, not a rebuilt one.
    /// </summary>
    [Fact]
    public async Task An_episode_plays_over_the_scene_and_comes_back_to_the_card()
    {
        await using var player = await Session.AtHome(account => account.Give(eRewardTypes.Card, Festival, 1));
        var view = MainCanvas.AddSupportDetailView(new(OwnedUnitLists.Cards().Single(card => card.Card_ID == Festival)))!;
        // Kept for the end of the test, where Assert.Same proves that the camera object survived
        // the scenario.
        var home = Camera.Main!;
        await player.Tap("episode2Button");
        // The account was given a single copy of the card, so the second episode is still closed
        // and tapping it only tells that the first limit break opens it.
        await player.Read("限界突破1回目で解放");
        await player.Tap("episode1Button");
        await player.Tap("confirmButton");
        await player.WaitForLine();
        await player.Picture("scenario/over-the-home");
        // The home scene stays loaded under the scenario, so this checks that none of its mesh
        // renderers is active; otherwise its models would show through.
        Assert.DoesNotContain(home.Node.Scene!.Everything(), static node => node.Get<MeshRenderer>() is { IsActive: true });
        await player.ReadScenario();
        // Both conditions are needed: the card view can be active again while the loading cover
        // still lies over it and would catch the next tap.
        await player.WaitFor(() => view.Node.ActiveInHierarchy && !Loading.IsShown, "its end");
        // Main is the active scene again and the scenario scene can no longer be found, so it was
        // unloaded and not just hidden.
        Assert.Equal(("Main", null), (Scenes.Active.Name, Scenes.Find("ADVScenario")));
        await player.Tap("closeButton");
        await player.WaitFor(() => player.CanTap("menuButton"), "the header");
        await player.Picture("scenario/home-again");
        Assert.Same(home, Camera.Main);
    }

    /// <summary>
    /// Locks a weapon with success, then makes the server fail the unlocking, and expects the
    /// model, the local record and the toggle all to return to the locked state.
    /// </summary>
    [Fact]
    public async Task A_lock_is_the_servers_and_is_taken_back_when_the_call_fails()
    {
        await using var player = await Session.As(account => account.Give(eRewardTypes.Weeapon, 105, 1));
        var weapon = OwnedUnitLists.Weapons().Single(weapon => weapon.Weapon_ID == 105);
        var toggle = ((FormationWeaponDetailView)MainCanvas.AddWeaponDetailView(new(weapon))!).LockToggle;
        await player.Tap("lockToggle");
        // Looks at the server's own account and not at the client, so a lock that was only drawn
        // on the toggle would not pass.
        await player.WaitFor(() => Backstage.Own(account => account.Weapons[weapon.InventoryID].IsLock) == 1
            && !Loading.IsShown, "the lock");

        // Removes the weapon on the server alone. The client still lists it, so the next tap sends
        // a request for something that the server no longer has.
        Backstage.Change(Backstage.OwnCode, account => account.Weapons.Remove(account.Weapons[weapon.InventoryID]));
        await player.Tap("lockToggle");
        await player.Read("がありません");
        // While the error dialog is open the model still holds the player's choice, unlocked; the
        // return only comes after the dialog is closed.
        Assert.False(weapon.Is_Lock);
        var isTakenBack = false;
        // The flag turns true only if the local record already says 1 at the moment the change is
        // announced, so the record has to be restored before LockChanged fires. A false value
        // leaves the flag false.
        weapon.LockChanged.Subscribe(isLock => isTakenBack =
            isLock && LocalUser.Instance.GetTUserWeaponInventory(weapon.InventoryID)!.IsLock == 1);
        Dialog.Instance.RemoveCurrentDialog();
        await player.WaitFor(() => isTakenBack, "the lock to come back");
        Assert.True(toggle.IsOn);
    }

    /// <summary>
    /// The cases pin three levels: slot 1 opens at 5, slot 2 opens later than 5, and 15 makes
    /// options grow. Reaching a level counts only when the preview crosses it: 14 to 15 gives Grow,
    /// but 15 to 19 gives Opened. Slot 2 going from 9 to 15 passes its opening and the growth at
    /// once, and Grow wins.
    /// </summary>
    [Theory]
    [InlineData(1, 4, 5, OptionMode.ReadyOpen)]
    [InlineData(2, 4, 5, OptionMode.Lock)]
    [InlineData(1, 5, 5, OptionMode.Opened)]
    [InlineData(0, 14, 15, OptionMode.Grow)]
    [InlineData(0, 15, 19, OptionMode.Opened)]
    [InlineData(2, 9, 15, OptionMode.Grow)]
    public void A_preview_tells_what_happens_to_each_option(int slot, int level, int growLevel, OptionMode mode) =>
        Assert.Equal(mode, ModeAfter(slot, level, growLevel));

    /// <summary>
    /// Checks the delayed opening of the second option three times: with the preview reverted
    /// meanwhile, left to finish, and with the panel destroyed.
    /// </summary>
    [Fact]
    public async Task An_option_opens_after_its_light_unless_the_preview_or_the_panel_has_gone()
    {
        await using var player = await Session.LoggedIn();
        var screen = Templates.Read(new Snippet("""<Screen><WeaponStatusInfo isAnimation="true" size="680 148"/></Screen>"""));
        var panel = MainCanvas.Instance.AddView(CanvasLayer.Content, screen)!.Node.Below<WeaponStatusInfo>()!;
        // Level 4 is one below the opening of the second option, so a preview of level 5 is the
        // smallest step that starts the light.
        var weapon = new WeaponData(new TUserWeaponInventory { Id = 1, WeaponId = 105, Level = 4, WeaponOptionLotId1 = 1,
            WeaponOptionRank1 = 2, WeaponOptionLotId2 = 2, WeaponOptionRank2 = 1 });
        // Braces are the syntax of format strings and templates; the name must reach the screen
        // with them unchanged.
        weapon.OptionStatus[0].Status!.Name = "{HP}アップ";
        // Children[1] is the plate of the second option, the one that opens at level 5.
        string Plate() => panel.Node.FindBelow("options")!.Children[1].FindBelow("lockText")!.Get<Text>()!.Value;
        panel.Set(weapon);
        await player.Read("{HP}アップ");

        panel.SetGrowInfo(weapon, 5);
        await player.Wait(0.5);
        await player.Picture("units/option-opens");
        // Reverts after half a second, while the light is still running. After one more second the
        // plate must show the closed text, so the pending opening may not land any more.
        panel.Revert(weapon);
        await player.Wait(1);
        Assert.Equal("Lv.5で開放", Plate());
        panel.SetGrowInfo(weapon, 5);
        // The same preview left alone: 1.2 seconds are enough for the light to end and the text to
        // change.
        await player.Wait(1.2);
        Assert.Equal("効果開放!", Plate());

        // Destroys the panel with an opening pending. There is nothing left to compare; the wait
        // only passes the moment when the opening is due, so that a step touching the dead panel
        // would surface.
        panel.SetGrowInfo(weapon, 5);
        panel.Node.DestroyNow();
        await player.Wait(1.2);
    }

    [Fact]
    public async Task A_weapon_promises_no_option_that_it_never_gets()
    {
        await using var player = await Session.LoggedIn();
        var panel = MainCanvas.Instance.AddView(CanvasLayer.Content,
            Templates.Read(new Snippet("""<Screen><WeaponStatusInfo size="680 148"/></Screen>""")))!.Node.Below<WeaponStatusInfo>()!;
        foreach (var hasThird in (bool[])[true, false])
        {
            // Comparison binds tighter than equality and equality tighter than the conjunction, so
            // this reads: BookId is positive, and having a second main status equals hasThird. A
            // weapon without a second main status is the kind that never gets a third option.
            var kind = MasterData.GetMWeaponAll().First(row => row.BookId > 0 && row.WeaponMainStatusId2 > 0 == hasThird);
            var weapon = new WeaponData(new TUserWeaponInventory { Id = 1, WeaponId = kind.Id, Level = 4,
                WeaponOptionLotId1 = 1, WeaponOptionRank1 = 1, WeaponOptionLotId2 = 2, WeaponOptionRank2 = 1 });
            panel.Set(weapon);
            Assert.Equal(hasThird ? "Lv.10で開放" : "", Third());
            // From level 4 to 15 the preview passes both 10, where the third option opens, and 15,
            // where it grows, so the growth text is expected; a weapon without the option must
            // stay blank.
            panel.SetGrowInfo(weapon, 15);
            Assert.Equal(hasThird ? Word.WEAPON_OPTION_GROW : "", Third());
            // Leaves the growth preview, so the plate returns to what level 4 allows.
            panel.SetPreviewMode();
            Assert.Equal(hasThird ? "Lv.10で開放" : "", Third());
        }

        string Third() => panel.Node.FindBelow("options")!.Children[2].FindBelow("lockText")!.Get<Text>()!.Value;
    }

    /// <summary>
    /// Builds the panels straight from markup, without their screens, and feeds each one matching
    /// data as well as data of a wrong or blank kind.
    /// </summary>
    [Fact]
    public async Task The_panels_preview_growth_and_stay_empty_for_what_is_not_theirs()
    {
        await using var player = await Session.LoggedIn();
        var screen = MainCanvas.Instance.AddView(CanvasLayer.Content, Templates.Read(new Snippet("""
            <Screen>
              <Shape style="sheet" size="780 620" offset="0 -32" with="StatusInfo VerticalLayout" padding="24" spacing="12" controlsWidth="true" expandsWidth="true">
                <UnitItemInfo type="Chara" isAnimation="true"/><StatusGrid/><CharacterPassiveInfo/><SupportEffectOpenList/>
                <HorizontalLayout size="* 72" spacing="24"><UnitSkillIcon/><SkillSlot/><SkillSlot name="blank"/>
                  <Image atlas="Atlases/Icons" with="SkillFrame" frameImage="." size="72"/>
                  <CardStatus size="160 72"><Text name="hp" fill="0"/></CardStatus>
                </HorizontalLayout>
              </Shape>
            </Screen>
            """)))!.Node;
        var (summary, status) = (screen.Below<FormationCommonItemInfo>()!, screen.Below<StatusInfo>()!);
        var unit = OwnedUnitLists.Characters()[0];
        // The summary is declared for characters but receives a card, so it must show dashes and
        // an empty name in place of the card's values.
        summary.SetItemInfo(new CardData(1001, level: 1, abilityLevel: 1));
        Assert.Equal(["-", " -", "Next -", ""],
            new[] { "currentLevelText", "maxLevelText", "nextExpText", "mainName" }.Select(name => TextOf(summary, name)));

        summary.SetItemInfo(unit);
        status.Set(unit);
        // Far more experience than any level asks for, so the preview has to stop at the maximum
        // level instead of running past it.
        summary.UpdateGrowExpInfo(99_999_999, status);
        await player.Wait(0.5);
        // Called in the middle of the animation; the slider, the MAX text and the level must jump
        // to their final values at once.
        summary.SkipAnimation();
        Assert.Equal((1f, "MAX", $"{unit.Max_Level}"),
            (summary.Node.Below<AnimationSliderEx>()!.Value, TextOf(summary, "nextExpText"),
                TextOf(summary, "updateLevelText")));
        // The difference is the HP at the maximum level minus the present HP, with group
        // separators, inside the markup that colours it.
        Assert.Equal($"(<color=#2595E2>+{unit.GetParam(unit.Max_Level).Hp - unit.Hp:N0}</color>)",
            TextOf(status, "difference"));

        var passives = screen.Below<CharacterPassiveInfo>()!;
        passives.SetInfo(MasterData.GetMCharacter(49)!);
        passives.SetNextGlowStar(true);
        // Joins the last letter of each slot's gray mode into one word, so a single comparison
        // covers five slots in order: three alike, then two that differ from them and from each
        // other.
        Assert.Equal("AAACB", string.Concat(screen.AllBelow<PassiveSlot>().Select(slot => $"{slot.Gray.Mode}"[^1])));

        // At level 35 the first two effects are open and the other two still lie under their
        // shade.
        screen.Below<SupportEffectOpenList>()!.Set(new CardData(1001, level: 35, abilityLevel: 1));
        Assert.Equal([false, false, true, true],
            screen.AllBelow<SupportEffectRow>().Select(row => row.Node.FindBelow("shade")!.ActiveSelf));
        screen.Below<UnitSkillIcon>()!.SetIcon(103);
        screen.AllBelow<SkillSlot>().First().Set(category: 1, frameRank: 6);
        // Category 0 and rank 0 stand for no skill; the slot must accept them and is pictured
        // beside a filled one.
        screen.AllBelow<SkillSlot>().Last().Set(category: 0, frameRank: 0);
        screen.Below<SkillFrame>()!.SetRank(5);
        var (young, grown) = (new CardData(1001, level: 1, abilityLevel: 1), new CardData(1001, level: 30, abilityLevel: 1));
        screen.Below<CardStatus>()!.Set(young, grown);
        // The panel shows the value of the second card followed by its gain over the first.
        Assert.Equal($"{grown.Hp} (+{grown.Hp - young.Hp})", TextOf(screen.Below<CardStatus>()!, "hp"));
        await player.Screenshot("units/panels-preview");
    }
}
