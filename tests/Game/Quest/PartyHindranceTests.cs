/*
 * Brings a party to its start while something stands in the way, or changes the account while the
 * party is open. The seed given to Outset prepares the hindrance, OpenParty leads to the buttons,
 * and HasStarted asks the server whether a battle was opened after all. Where Backstage.Own
 * changes the account after the party screen has opened, the client still holds the old values,
 * and the refusal comes from the server. The last tests move the clock under open windows, which
 * then have to follow.
 */
using Nerith.Server;
using Nerith.UI;
using static Nerith.Game.Tests.Quests.Outset;
using static Nerith.General.ResumeSettings;

namespace Nerith.Game.Tests.Quests;

/// <summary>Reasons why a quest cannot start. Each opens a dialog, costs nothing and leaves the screens usable.</summary>
public sealed class PartyHindranceTests
{
    const int Lantern = 1102;

    /// <summary>
    /// Asks the server's account and not the client, which could show a map although a battle had
    /// been opened.
    /// </summary>
    static bool HasStarted => Backstage.Own(static account => account.OpenBattle is not null);

    [Fact]
    public async Task Too_little_stamina_opens_the_recovery_and_a_missing_assist_is_confirmed()
    {
        await using var player = await InChapter(2, static account => account.User.Stamina.Stamina_ = 1);
        await player.OpenParty(202);
        // The stamina left after the start is shown below zero and not cut to it.
        Assert.StartsWith("-", Says("stamina", "after"));
        await player.Tap("battleButton");
        await player.Tap("item-1/use");
        await player.Confirm("アイテム選択");
        // The local stamina may change later than the dialog closes, so it is awaited before the
        // texts are compared.
        await player.WaitFor(static () => Stamina > 1, "the recovery");
        await player.Back();
        await player.WaitFor(static () => Dialog.Instance.DialogCount == 0, "the list to close");
        // The party screen lay under the list and must have taken over the recovered amount.
        Assert.Equal($"{Stamina}", Says("stamina", "before"));

        await player.Hold("friendCharacterIcon");
        await player.Tap("removeButton");
        await player.Tap("battleButton");
        // The question is answered with cancel, so this tap starts nothing and the other two
        // buttons can be tried.
        await player.Confirm("フレンドアシストが選択されていません", "btnCancel");
        // The seed did not make 202 skippable, so both the skip and the repeated battle are
        // refused.
        await player.Tap("skipButton");
        await player.Confirm("クエストのみスキップ可能です");
        await player.Tap("autoBattleButton");
        await player.Confirm("クエストのみオート周回可能です");
        Assert.False(HasStarted);
        await player.BackTo<QuestInfoView>();
    }

    [Fact]
    public async Task Out_of_a_dungeons_tries_a_lantern_brings_one_back()
    {
        await using var player = await InDungeon(DungeonType.Heart, static account =>
        {
            // Three challenges use up the day. The single lantern then gives back one, which the
            // party screen shows as 1 before and 0 after.
            account.DungeonToday((int)DungeonType.Heart).Challenges = 3;
            account.Give(eRewardTypes.Item, Lantern, 1);
        });
        await player.OpenInfo(401);
        await player.Tap("battleButton");
        await player.Read("挑戦回数回復");
        await player.Tap($"item-{Lantern}/use");
        await player.Confirm("アイテム選択");
        await player.WaitForFront<AddChallengeAnimView>();
        await player.WaitForFront<QuestInfoView>();
        await player.OpenParty();
        Assert.Equal(("1", "0"), (Says("tries", "before"), Says("tries", "after")));
        Assert.False(HasStarted);
    }

    [Fact]
    public async Task A_hard_quest_does_not_start_without_a_try()
    {
        await using var player = await InChapter(2, static account =>
        {
            Travel.Before(253, isHard: true)(account);
            // Skipping is made possible so that the missing try is the one hindrance left for all
            // three buttons.
            account.MakeSkippable(BattleCategory.MainQuest, 252);
            account.User.HardQuestRights = 0;
        });
        await player.Tap("hardToggle");
        await player.OpenParty(252);
        // Unlike the stamina, the tries stay at zero here and do not fall below it.
        Assert.Equal("0", Says("tries", "after"));
        await player.Screenshot("quests/party-no-try");
        foreach (var button in (string[])["battleButton", "skipButton", "autoBattleButton"])
        {
            await player.Tap(button);
            await player.Confirm("ハードクエストの挑戦回数の上限に達しています");
        }
        Assert.False(HasStarted);
        await player.BackTo<QuestInfoView>();
    }

    [Fact]
    public async Task A_start_that_the_server_refuses_leads_to_the_map_with_nothing_taken()
    {
        await using var player = await InDungeon(DungeonType.Exp);
        await player.OpenParty(101);
        // The tries are used up on the server once the party is open. The client knows nothing of
        // it and sends the start.
        Backstage.Own(static account => account.DungeonToday((int)DungeonType.Exp).Challenges = 3);
        await player.Tap("battleButton");
        await player.Confirm("本日の挑戦回数が残っていません");
        await player.Confirm("バトルを強制終了しました");
        await player.WaitForMap();
        Assert.False(HasStarted);
        // The stamina is compared on both sides, as the client could differ from the server after
        // a refused start.
        Assert.Equal((100, 100), (Stamina, Backstage.Own(static account => account.User.Stamina.Stamina_)));
    }

    [Fact]
    public async Task A_skip_that_the_server_refuses_leads_to_the_title_with_nothing_taken()
    {
        await using var player = await InChapter(2, static account => account.MakeSkippable(BattleCategory.MainQuest, 202));
        await player.OpenParty(202);
        // Noted while the player is logged in, because after the return to the title the account
        // is looked up by this code.
        var code = Backstage.OwnCode;
        // Emptied on the server alone, so the client still offers the skip and lets the number be
        // chosen.
        Backstage.Own(static account => account.User.Stamina.Stamina_ = 0);
        await player.Tap("skipButton");
        await player.Tap("btnPlus");
        await player.Confirm("1回スキップ");
        await player.Confirm("タイトルに戻ります");
        await player.WaitFor("btnTapStart");
        Assert.Equal(10, Session.Server.With(code, static account => account.Quantity(GameDefine.SKIP_TICKET_ITEM_ID)));
    }

    [Fact]
    public async Task The_way_to_the_formation_leads_back_to_both_windows_with_the_deck_chosen_there()
    {
        await using var player = await InChapter(2);
        await player.OpenParty(202);
        var assist = Assist;
        await player.Tap("member[0]");
        await player.WaitForFront<FormationTopView>();
        await player.Tap("rightArrowButton");
        await player.Wait(1);
        await player.BackTo<QuestEnemyView>();
        // The deck has changed to the second one, but the assist chosen before the detour must be
        // the same.
        Assert.Equal(("02", assist), (Says("deckPointer", "number"), Assist));
        // The quest window under the party must show the power of the new deck, not of the one it
        // was opened with.
        var power = Says("totalPowerText");
        await player.BackTo<QuestInfoView>();
        Assert.Equal(power, Says("cuurentPartyPowerText"));
        await player.BackTo<QuestSelectView>();

        // Through the header there is no way back to the windows.
        await player.OpenParty(202);
        await player.Tap("member[0]");
        await player.Tap("questToggle");
        await player.WaitForFront<QuestPortalView>();
        await player.Wait(1);
        // Neither window may be left on the overlay, where it would lie over the portal.
        Assert.Equal(0, MainCanvas.Instance.GetOverlayCanvas()!.ViewCount);
    }

    [Fact]
    public async Task Tries_come_back_to_the_open_screens_when_the_day_begins()
    {
        await using var player = await InDungeon(DungeonType.Exp, static account =>
        {
            // Two of three tries are used, which leaves one. A new day has to bring back all
            // three.
            account.DungeonToday((int)DungeonType.Exp).Challenges = 2;
            account.User.HardQuestRights = 0;
        });
        await player.OpenParty(101);
        Assert.Equal("1", Says("tries", "before"));

        // One second more than the remaining time puts the clock just past the change of day.
        Session.Clock.Advance(TimeSpan.FromSeconds(TimeUtility.GetRemainingSecondToNextLogin() + 1));
        await player.WaitFor(static () => Says("tries", "before") == "3", "the new day's tries");
        Assert.Equal(GameDefine.HARD_QUEST_CHALLENGE_RIGHTS, LocalUser.Instance.HardQuestChallengeRights.CurrentValue);
        // Going back one window at a time shows the screens that lay below when the day changed.
        // The dungeon portal is then opened anew.
        await player.BackTo<QuestInfoView>();
        await player.BackTo<DungeonQuestSelectView>();
        Assert.Equal("3", Says("remainChallengeNumText"));
        await player.BackTo<DungeonPortalView>();
        await player.BackTo<QuestPortalView>();
        await player.Tap("dailyQuestButton");
        await player.WaitForFront<DungeonPortalView>();
        Assert.Equal("3", Says("exp", "remainChallengeNumText"));
    }

    /// <summary>
    /// Skip and repeated battle first ask for a number, so for them the refusal comes after that
    /// dialog is confirmed.
    /// </summary>
    [Theory]
    [InlineData("battleButton", false)]
    [InlineData("skipButton", true)]
    [InlineData("autoBattleButton", true)]
    public async Task An_event_that_ends_under_the_party_leads_back_to_its_map(string button, bool asksHowOften)
    {
        const int stars = 2;
        // Quest 202 is made skippable, so all three buttons work until the event ends.
        await using var player = await InEvent(stars,
            Travel.Before(203, BattleCategory.EventQuest) + (static account => account.MakeSkippable(BattleCategory.EventQuest, 202)));
        await player.OpenParty(202);
        var end = TimeUtility.GetDateTimeFromString(MasterData.GetMEvent(stars)!.EndAt);
        Session.Clock.Advance(end - TimeEx.NowDateTime + TimeSpan.FromSeconds(2));

        await player.Tap(button);
        if (asksHowOften)
        {
            await player.Tap("btnPlus");
            await player.Tap("btnOk");
        }
        await player.Confirm("イベントの開催期間が終了しました");
        await player.WaitForFront<LimitedQuestSelectView>();
        await player.Tap("rewardListButton");
        await player.WaitForFront<LimitedQuestRewardView>();
        Assert.False(HasStarted);
        // The ten tickets are all still there, so the refused skip has used none.
        Assert.Equal(10, Backstage.Own(static account => account.Quantity(GameDefine.SKIP_TICKET_ITEM_ID)));
    }
}
