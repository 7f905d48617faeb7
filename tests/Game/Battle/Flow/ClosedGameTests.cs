using Nerith.Battle;
using Nerith.Server;
using static Nerith.Game.Tests.Battle.Fighting;
using static Nerith.General.ResumeSettings;

namespace Nerith.Game.Tests.Battle;

/// <summary>The game ends in the midst of a battle, or of what follows it, without being asked.</summary>
public sealed class ClosedGameTests
{
    public enum Moment { LastBlow, Victory, Result, Experience, Drops }

    static Robot.Arrival Ready() => Session.As(static account =>
    {
        Winning.Train(account);
        account.ClearAllBefore(BattleCategory.MainQuest, UsualQuest);
        account.ClearAllBefore(BattleCategory.Dungeon, UsualFloor);
        account.ClearAllBefore(BattleCategory.Tower, 1);
    });

    /// <summary>Begins a quest that is to run twice by itself, up to its first blow.</summary>
    static Task BeginRepeating(TestPlayer player)
    {
        QuestUtility.StartAutoQuest(2);
        Begin(QuestType.MainQuest);
        return player.Until(static () => Manager?.Step is ActionExecuted, "the first blow");
    }

    /// <summary>Kills the game, starts it again and logs in.</summary>
    static async Task Restart(TestPlayer player)
    {
        await Prepare(player);
        await KillAndLogin(player);
    }

    /// <summary>Does what would ask the player something, or take time, after the start.</summary>
    static Task Prepare(TestPlayer player)
    {
        Road.Agree();
        return player.Fetch(Download.eDownloadType.Initialized);
    }

    static async Task KillAndLogin(TestPlayer player)
    {
        player.Kill();
        await player.StartGame();
        await player.Tap("btnTapStart");
    }

    static async Task Reach(TestPlayer player, Moment moment)
    {
        await player.Until(static () => IsOver, "the last blow");
        Assert.IsType<BattleWon>(Manager!.Step);
        if (moment == Moment.Victory)
            await player.Wait(1.5);
        else if (moment == Moment.Result)
            await player.ReachResult();
        else if (moment == Moment.Experience)
            await player.Reach(ResultPresenter.State.Point);
        else if (moment == Moment.Drops)
            await player.ReachDrops();
    }

    static (int Exp, int Money, int Xp, bool IsFighting) Purse(string code) => Session.Server.With(code,
        static account => (account.User.Exp, account.User.Money, account.User.Xp, account.OpenBattle is not null));

    [Theory]
    [InlineData(QuestType.MainQuest, Moment.LastBlow)]
    [InlineData(QuestType.MainQuest, Moment.Victory)]
    [InlineData(QuestType.MainQuest, Moment.Result)]
    [InlineData(QuestType.MainQuest, Moment.Drops)]
    [InlineData(QuestType.Dungeon, Moment.Victory)]
    [InlineData(QuestType.Tower, Moment.Experience)]
    public async Task A_victory_counts_once_whenever_the_game_is_killed_after_it(QuestType kind, Moment moment)
    {
        await using var player = await Ready();
        var (code, before) = (Backstage.OwnCode, Purse(Backstage.OwnCode));
        Winning.FightByThemselves();
        Begin(kind);
        await Reach(player, moment);

        await Restart(player);
        await player.Read("勝利で終わっています");
        await player.Screenshot($"battle/won-before-{kind}");
        var paid = Purse(code);
        Assert.True(paid.Exp > before.Exp && !paid.IsFighting, $"{before} has become {paid}.");
        await player.Confirm("勝利で終わっています");
        await player.WaitForHome();
        await player.Read("クリア報酬を入手しました");
        await player.Screenshot($"battle/won-before-{kind}-spoils");

        // The next start has nothing more to tell.
        await Restart(player);
        await player.WaitForHome();
        Assert.Equal(paid, Purse(code));
    }

    [Fact]
    public async Task What_a_victory_has_brought_is_told_when_the_answer_to_its_report_was_lost()
    {
        const string report = "api/story/end";
        await using var player = await Ready();
        var (code, before) = (Backstage.OwnCode, Purse(Backstage.OwnCode));
        await Prepare(player);
        new Wiretap(player).LoseAnswer(report);
        Winning.FightByThemselves();
        Begin(QuestType.MainQuest);
        // The game would soon ask again.
        await player.Until(() => Purse(code).Exp > before.Exp, "the victory to be booked");
        await KillAndLogin(player);
        await player.Confirm("勝利で終わっています");
        await player.WaitForHome();
        await player.Read("クリア報酬を入手しました");
    }

    [Fact]
    public async Task A_victory_is_not_forgotten_when_the_server_has_other_troubles_at_the_next_login()
    {
        await using var player = await Ready();
        await Prepare(player);
        Winning.FightByThemselves();
        Begin(QuestType.MainQuest);
        await Reach(player, Moment.LastBlow);
        new Wiretap(player).Refuse("api/story/end");
        await KillAndLogin(player);
        await player.WaitForHome();
        Environment.Server = Session.Server.Address;
        await KillAndLogin(player);
        await player.Read("勝利で終わっています");
    }

    [Fact]
    public async Task A_victory_that_was_seen_is_not_told_again()
    {
        await using var player = await Ready();
        Winning.FightByThemselves();
        Begin(QuestType.MainQuest);
        await player.ReachDrops();
        await player.LeaveBattle();
        await player.WaitForMap();
        await Restart(player);
        await player.WaitForHome();
    }

    /// <summary>All that the player can see of a battle, and the missions' figures.</summary>
    static string State() => string.Join('\n',
        Context.Status.Characters.Select(static unit => $"{unit.Data.Name} {unit.HP} {unit.BreakPoint} "
            + $"{string.Join(',', unit.Skills.Select(static skill => skill.SP))} "
            + string.Join(',', unit.States.GetStates().Select(static state => state.Type)))
        .Append($"{Actor.Data.Name} in turn {Context.BattleData.currentTurnNum} of wave {Context.BattleData.currentWaveNum}")
        .Append($"{Context.BattleData.takenTotalDamage} {Context.BattleData.totalDamage} {Context.BattleData.deadNum}")
        .Append(string.Join(',', Context.CharaForecast.Order.Select(static unit => unit.Data.Name))));

    [Theory]
    [InlineData(QuestType.MainQuest)]
    [InlineData(QuestType.Dungeon)]
    [InlineData(QuestType.Tower)]
    public async Task A_battle_goes_on_at_the_command_that_was_due(QuestType kind)
    {
        await using var player = await Ready();
        Begin(kind);
        for (var commands = 0; commands < 3 || kind == QuestType.MainQuest && Context.BattleData.currentWaveNum < 2; commands++)
            await player.Command();
        Assert.True(await player.WaitForTurn());
        await player.Wait(1);
        var (left, turn) = (State(), Context.BattleData.currentTurnNum);
        await player.Screenshot($"battle/cut-short-{kind}");

        await Restart(player);
        await player.WaitForHome();
        await player.Confirm($"{turn}ターン目から再開します");
        await player.WaitForTurn();
        await player.Wait(1);
        await player.Screenshot($"battle/taken-up-{kind}");
        Assert.Equal(left, State());
        await player.FightToEnd();
        await player.ReachResult();
    }

    /// <summary>The tutorial opens the menu at its end, and isn't given again.</summary>
    [Fact]
    public async Task A_battle_that_goes_on_after_the_tutorial_on_assists_has_its_menu()
    {
        const int quest = 104;
        await using var player = await Session.As(static account =>
        {
            account.ClearAllBefore(BattleCategory.MainQuest, quest);
            account.User.TutorialFlags &= ~(1L << (int)TutorialDefine.eTutorialIds.FRIEND_ASSIST_12);
        });
        Begin(QuestType.MainQuest, quest);
        var isClosed = false;
        await player.FollowTutorials(turn: async () =>
        {
            await player.Command();
            if (isClosed)
                return;
            isClosed = true;
            Assert.True(await player.WaitForTurn());
            await Restart(player);
            await player.Confirm("ターン目から再開します");
            await player.WaitForTurn();
            await player.Tap("btnMenu");
            await player.Tap("btnResume");
        });
        Assert.True(isClosed);
    }

    [Fact]
    public async Task Closing_the_game_gives_no_second_chance_in_a_ranked_match()
    {
        await using var player = await Session.As(static account =>
        {
            account.ClearUpTo(BattleCategory.MainQuest, account.Realm.Master.Story().Quests[^1].Id);
            account.HaveReachedEvents();
        });
        var rival = Backstage.Stranger("ユウ").FollowCode;
        Backstage.Change(Backstage.OwnCode, account => account.State<MatchLog>().Rivals = [rival]);
        QuestUtility.StartPvP(rival, LevelManager.SceneType.Main);
        await player.Command();
        await player.Command();
        Assert.True(await player.WaitForTurn());
        await player.Wait(1);
        var left = State();
        await Restart(player);
        await player.WaitForHome();
        await player.Confirm("ターン目から再開します");
        Assert.True(await player.WaitForTurn());
        await player.Wait(1);
        await player.Screenshot("battle/taken-up-match");
        Assert.Equal(left, State());
    }

    [Fact]
    public async Task A_quest_that_repeats_by_itself_goes_on_repeating()
    {
        await using var player = await Ready();
        await BeginRepeating(player);
        await Restart(player);
        await player.WaitForHome();
        Assert.False(QuestUtility.IsRepeating);
        await player.Confirm("バトルを再開しますか");
        await player.Until(static () => Manager?.Step is BattleWon, "the first victory");
        Assert.Equal(2, QuestUtility.RunsLeft);
        await player.Until(static () => QuestUtility.RunsLeft == 1, "the second run");
    }

    [Fact]
    public async Task A_repetition_that_was_stopped_does_not_begin_again()
    {
        await using var player = await Ready();
        await BeginRepeating(player);
        // The next command would write it down, too.
        Time.Scale = 0;
        await player.TapAt(667, 375);
        await player.Confirm("オート周回を終了しますか");
        await Restart(player);
        await player.WaitForHome();
        await player.Confirm("バトルを再開しますか");
        await player.WaitForTurn();
        Assert.False(QuestUtility.IsRepeating);
    }

    [Fact]
    public async Task A_battle_that_was_begun_elsewhere_takes_over_no_repetition()
    {
        await using var player = await Ready();
        await BeginRepeating(player);
        await Restart(player);
        await player.WaitForHome();
        Backstage.Change(Backstage.OwnCode, static account =>
        {
            account.CloseBattle(BattleCategory.MainQuest);
            var quest = Quest.Of(account.Realm.Master, BattleCategory.MainQuest, UsualQuest);
            account.Start(quest, deckNo: 1, Server.Battles.Nobody, retryFlag: 0);
        });
        await player.Confirm("バトルを再開しますか");
        await player.WaitForTurn();
        Assert.False(QuestUtility.IsRepeating || Context.IsAuto);
    }

    sealed class Enough : Exception;

    [Fact]
    public async Task The_first_battle_does_not_repeat_its_tutorials()
    {
        await using var player = await Session.As(static account =>
        {
            account.ClearAllBefore(BattleCategory.MainQuest, 102);
            account.User.TutorialFlags = 1 << (int)TutorialDefine.eTutorialIds.FIRST_SCENARIO_CLEAR_1;
        });
        LevelManager.Instance.ChangeTo(LevelManager.SceneType.Quest);
        await Assert.ThrowsAsync<Enough>(() => player.FollowTutorials(static _ =>
            Context.BattleData.currentWaveNum == 2 ? throw new Enough() : Task.CompletedTask));

        await Restart(player);
        await player.Until(static () => Manager?.Step is not null, "the battle");
        var raised = new List<string>();
        await player.FollowTutorials(shown =>
        {
            if (Dialog.Instance.DialogCount == 0 && raised.LastOrDefault() != shown)
                raised.Add(shown);
            return Task.CompletedTask;
        });
        Assert.Equal(["skill1", "breakLesson", "target", "skill1", "target"], raised.Select(static name => name.Split('(')[0]));
        Assert.IsType<BattleWon>(Manager!.Step);
    }
}
