using Nerith.Battle;
using Nerith.Game.Tests.Battle;
using Nerith.Server;
using Nerith.Tutorial;
using Nerith.UI;
using static Nerith.Game.Tests.Battle.Fighting;
using static Nerith.Game.Tests.Quests.Outset;

namespace Nerith.Game.Tests.Matches;

/// <summary>The raid event, played by taps from the home on, in a world that has its residents.</summary>
public sealed class RaidRoadTests
{
    static int MyDamage => Backstage.Own(static own => own.OwnRaid()!.Of(own.User.FollowCode)!.Damage);

    static async Task GoToRaids(TestPlayer player)
    {
        await player.Tap("questToggle");
        await player.WaitForFront<QuestPortalView>();
        await player.Tap("tarskGrellBattleButton/button");
    }

    /// <summary>Fights the chosen boss until the party has fallen, or the boss.</summary>
    static async Task Fight(TestPlayer player, string? picture = null)
    {
        await player.Tap("questEnemyButton");
        await player.WaitForFront<QuestEnemyView>();
        if (picture is not null)
            await player.Screenshot("raids/party");
        Winning.FightByThemselves(AutoType.On_SkillOff);
        await player.Tap("battleButton");
        if (picture is not null)
        {
            await player.Until(static () => Manager?.Context.BattleData?.currentTurnNum == 2, "the second turn");
            await player.Picture("raids/" + picture);
        }
        await player.Until(static () => IsOver, "the end of the battle");
        await player.LeaveBattle();
        await player.WaitForFront<TarskTopView>();
    }

    static void OthersStrike(double share) => Backstage.Own(own =>
    {
        var (raid, now) = (own.OwnRaid()!, own.Realm.Now);
        raid.Strike(raid.Join("another") ?? throw new InvalidOperationException(), (int)(share * raid.Hp), now);
        return raid;
    });

    /// <summary>Finds a boss and lets the party fight it until a turn has begun.</summary>
    static async Task FightNewBoss(TestPlayer player, int untilTurn)
    {
        await player.Tap("newTargetsListButton");
        await player.WaitForFront<TarskTargetsView>();
        await player.Tap("questEnemyButton");
        await player.WaitForFront<QuestEnemyView>();
        Winning.FightByThemselves(AutoType.On_SkillOff);
        await player.Tap("battleButton");
        await player.Until(() => Manager?.Context.BattleData?.currentTurnNum == untilTurn, $"turn {untilTurn}");
    }

    [Fact]
    public async Task A_player_finds_a_boss_that_is_too_strong_calls_for_help_and_collects_what_it_leaves()
    {
        await using var player = await Session.In(LevelManager.SceneType.Main, static account =>
        {
            Raiding.Veteran(account);
            // Else the boss sometimes fells the party in the first turn.
            Winning.Train(account);
            (account.State<Raids.RaidLog>().HasSeenOpening, account.State<Raids.RaidLog>().MaxDifficulty) = (false, 2);
        }, options: new(ContentFolder.Public, HasResidents: true));
        await player.WaitForHome();

        await GoToRaids(player);
        var opening = await player.ReadScenario();
        Assert.Equal((20400, "晶竜討伐戦", "火口に集う想い"),
            (opening.id, opening.flashParameters!["$chapter_name$"], opening.flashParameters["$episode$"]));
        await player.WaitForFront<TarskTopView>();
        await player.HearGuide("救援を頼む");
        await player.Tap("newTargetsListButton");
        await player.WaitForFront<TarskTargetsView>();
        await player.TapAt(300, 560);   // a boss that is too hard as yet
        await player.Read("ひとつ前の難易度を討伐すると");
        await player.Screenshot("raids/locked");
        await Fight(player, "battle");
        var first = MyDamage;
        Assert.True(first > 0);

        await player.Tap("newTargetsListButton");
        await player.WaitForFront<TarskTargetsView>();
        await player.Tap("questEnemyButton");
        await player.Confirm("挑戦中のバトルがあります");
        await player.Back();
        await player.WaitForFront<TarskTopView>();
        await player.Tap("inProgressTargetsListButton");
        await player.WaitForFront<TarskTargetsView>();
        await player.Tap("helpButton");
        await player.Tap("allUserToggle");
        await player.Tap("btnOk");
        await player.WaitFor(static () => Dialog.Instance.DialogCount == 0, "the dialog to close");
        Session.Clock.Advance(TimeSpan.FromMinutes(15));
        await Fight(player);
        Assert.True(MyDamage >= first);

        Session.Clock.Advance(TimeSpan.FromMinutes(32));
        await player.Back();
        await player.WaitForFront<QuestPortalView>();
        await player.Tap("tarskGrellBattleButton/button");
        await player.WaitForFront<TarskTopView>();
        await player.Read("報酬受取可能");
        await player.Tap("inProgressTargetsListButton");
        await player.WaitForFront<TarskTargetsView>();
        await player.Tap("questEnemyButton");
        await player.Read("戦闘結果");
        await player.Wait(0.7);
        await player.Picture("raids/result-participants");
        await player.Tap("okButton");
        await player.Read("発見者");
        // What the points have earned.
        await player.Read("一部報酬はプレゼントボックスに送られました");
        await player.Wait(3);
        await player.Picture("raids/result");
        Assert.Empty(Legibility.Faults());
        await player.Tap("closeButton");
        await player.WaitForFront<TarskTargetsView>();
        Assert.DoesNotContain("報酬受取可能", player.Texts());
        await player.Back();
        await player.WaitForFront<TarskTopView>();
        Assert.Equal("375", Says("eventPointNumText"));
        await player.Tap("newTargetsListButton");
        await player.WaitForFront<TarskTargetsView>();
        await player.Read("涙を呑む蒼冠竜ラズリート");
        Assert.Equal("-20", Says("detail", "stamina", "need"));
    }

    [Fact]
    public async Task The_result_that_opens_by_itself_is_that_of_the_raid_just_fought()
    {
        var helped = 0;
        await using var player = await Session.In(LevelManager.SceneType.Quest, account =>
        {
            Raiding.Veteran(account);
            Raiding.Slain(account, account);
            helped = Raiding.Slain(account, Raiding.NewFinder(account, "みなと")).Id;
        }, arguments =>
        {
            TutorialFlag.Instance.SaveFlag(TutorialFlag.Local_Flag.TARSK_GRELL_FIRST, 4);
            ResumeSettings.Instance.questType.Value = ResumeSettings.QuestType.Tarsk;
            ResumeSettings.Instance.UserRaidBattleID.Value = helped;
            arguments.AddTarskQuest();
            arguments.AddBattleResult(1);
        });
        await player.Read("報酬を受け取る");
        await player.Tap("okButton");
        await player.Read("発見者");
        await player.Read("みなと");
    }

    [Fact]
    public async Task A_boss_whose_time_runs_out_is_left_and_gone()
    {
        await using var player = await Raiding.AtRaids(Raiding.Veteran);
        await FightNewBoss(player, untilTurn: 1);
        Session.Clock.Advance(TimeSpan.FromHours(1));
        await player.Until(static () => Dialog.Instance.DialogCount > 0, "the notice");
        await player.Confirm("Tarskトップ画面に戻ります");
        await player.WaitForFront<TarskTopView>();
        await player.Tap("inProgressTargetsListButton");
        await player.Read("進行中のバトルはありません");
    }

    [Fact]
    public async Task A_list_that_has_outlived_its_battles_says_so_and_begins_anew()
    {
        await using var player = await Raiding.AtRaids(static account =>
        {
            Raiding.Veteran(account);
            Raiding.FoughtBy(account, account, difficulty: 1, seats: 2, share: 0.5);
        });
        await player.Tap("inProgressTargetsListButton");
        await player.WaitForFront<TarskTargetsView>();
        Session.Clock.Advance(TimeSpan.FromHours(1));
        await player.Tap("questEnemyButton");
        await player.Confirm("既に戦闘が終了しています");
        await player.Read("進行中のバトルはありません");
    }

    [Fact]
    public async Task A_battle_that_broke_off_is_taken_up_again_from_the_home_and_a_banner_leads_to_the_event()
    {
        await using var player = await Session.AtHome(static account =>
        {
            Raiding.Veteran(account);
            account.State<Raids.RaidLog>().HasSeenOpening = false;
        });
        TutorialFlag.Instance.SaveFlag(TutorialFlag.Local_Flag.TARSK_GRELL_FIRST, 4);
        MasterData.CampaignTransition(CampaignType.TarskGrell, eventId: 4, value: 0, url: "");
        await player.ReadScenario();
        await player.WaitForFront<TarskTopView>();
        await FightNewBoss(player, untilTurn: 2);
        var dealt = MyDamage;

        LevelManager.Instance.ChangeTo(LevelManager.SceneType.Main);
        await player.Confirm("バトルを再開しますか");
        await player.Until(static () => Manager?.Context.BattleData?.currentTurnNum == 2, "the battle to go on");
        Assert.True(MyDamage > dealt);
        var boss = Context.Enemies[0].Status;
        // The turn may have begun with a blow that is not reported yet.
        Assert.Equal(boss.Params.MaxHP.Value - MyDamage - Context.BattleData.raidDamage, boss.HP);
    }

    [Fact]
    public async Task Closing_the_window_in_a_raid_heals_nobody()
    {
        await using var player = await Raiding.AtRaids(Raiding.Veteran);
        await FightNewBoss(player, untilTurn: 3);
        Road.Agree();
        await player.Fetch(Download.eDownloadType.Initialized);
        // The party has fought on meanwhile.
        Assert.Contains(Context.Friends, static friend => friend.Status.HP < friend.Status.Params.MaxHP.Value);
        await player.RestartGame();
        var stored = ResumeSettings.Instance.BattleData.Value.ToBattleData()!;
        Assert.True(stored.currentTurnNum > 1, "Nothing has been kept.");
        await player.Tap("btnTapStart");
        await player.WaitForHome();
        await player.Read($"{stored.currentTurnNum}ターン目から");
        await player.Confirm("バトルを再開しますか");
        await player.Until(static () => Manager?.Step is not null, "the battle to go on");
        Assert.Equal(stored.friendDatas.Select(static friend => friend.HP),
            Context.Friends.Select(static friend => friend.Status.HP));
        Assert.Equal(stored.friendDatas.SelectMany(static friend => friend.SP),
            Context.Friends.SelectMany(static friend => friend.Status.Skills).Select(static skill => skill.SP));
        await player.Until(() => Context.BattleData.currentTurnNum == stored.currentTurnNum, "the same turn");
    }

    [Fact]
    public async Task The_last_blow_of_others_wins_the_battle_and_the_result_follows_by_itself()
    {
        await using var player = await Raiding.AtRaids(Raiding.Veteran);
        await FightNewBoss(player, untilTurn: 1);
        OthersStrike(0.6);
        await player.Until(static () =>
            Context.Enemies[0].Status is var boss && boss.HP < boss.Params.MaxHP.Value / 2, "their damage");
        await player.Film("raids/others-strike", moments: 9, every: 0.1, columns: 3);
        await player.Until(static () => Manager?.Context.BattleData?.currentTurnNum == 2, "the next turn");
        OthersStrike(1);
        await player.Until(static () => IsOver, "the victory");
        Assert.IsType<BattleWon>(Manager!.Step);
        await player.Film("raids/victory", moments: 9, every: 0.4);
        await player.LeaveBattle();
        await player.Read("報酬を受け取る");
        await player.Read($"{MyDamage:N0}");
        await player.Tap("okButton");
        await player.Read("発見者");
        await player.Tap("closeButton");
        await player.WaitForFront<TarskTopView>();
        await player.WaitFor(() => !player.Texts().Contains("報酬受取可能"), "the raid to be settled");
    }

    [Fact]
    public async Task A_victory_whose_result_was_not_seen_tells_where_its_reward_waits()
    {
        await using var player = await Raiding.AtRaids(Raiding.Veteran);
        await FightNewBoss(player, untilTurn: 1);
        Road.Agree();
        await player.Fetch(Download.eDownloadType.Initialized);
        OthersStrike(1);
        await player.Until(static () => IsOver, "the victory");
        player.Kill();
        await player.StartGame();
        await player.Tap("btnTapStart");
        await player.Confirm("報酬は、レイドイベントの「進行中のバトル」で受け取れます");
        await player.WaitForHome();
        await GoToRaids(player);
        await player.WaitForFront<TarskTopView>();
        await player.ReadAll("進行中のバトル", "報酬受取可能");
    }
}
