using Nerith.Battle;
using Nerith.Robot;
using Nerith.Rules;
using Nerith.Server;
using static Nerith.Game.Tests.Battle.Fighting;
using static Nerith.General.ResumeSettings;

namespace Nerith.Game.Tests.Battle;

/// <summary>The game ends in the midst of a battle, or of what follows it, without being asked.</summary>
public sealed class ClosedGameTests
{
    const int StoryQuest = 203, DungeonQuest = 101;

    public enum Moment { LastBlow, Victory, Result, Experience, Drops }

    static ResumeSettings Resume => ResumeSettings.Instance;

    static Robot.Arrival Ready() => Session.As(static account =>
    {
        Winning.Train(account);
        account.ClearAllBefore(BattleCategory.MainQuest, StoryQuest);
        account.ClearAllBefore(BattleCategory.Dungeon, DungeonQuest);
        account.ClearAllBefore(BattleCategory.Tower, 1);
    });

    static void Begin(QuestType kind)
    {
        Resume.questType.Value = kind;
        Resume.WorldMapEpisodeID.Value = StoryQuest;
        Resume.DungeonQuestID.Value = DungeonQuest;
        Resume.TowerQuestID.Value = MasterData.GetMTowerHierarchyAll().First().Id;
        QuestUtility.CoStartQuest();
    }

    /// <summary>Kills the game, starts it again and logs in.</summary>
    static async Task Restart(TestPlayer player)
    {
        Road.Agree();
        await player.Fetch(Download.eDownloadType.Initialized);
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

    static (int Exp, int Money, int Xp) Purse() =>
        Backstage.Own(static account => (account.User.Exp, account.User.Money, account.User.Xp));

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
        var before = Purse();
        Winning.FightByThemselves();
        Begin(kind);
        await Reach(player, moment);

        await Restart(player);
        await player.Read("勝利で終わっています");
        await player.Screenshot($"battle/won-before-{kind}");
        var paid = Purse();
        Assert.NotEqual(before, paid);
        Assert.Null(Backstage.Own(static account => account.OpenBattle));
        await player.Confirm("勝利で終わっています");
        await player.WaitForHome();
        await player.Read("クリア報酬を入手しました");
        await player.Screenshot($"battle/won-before-{kind}-spoils");

        // The next start has nothing more to tell.
        await Restart(player);
        await player.WaitForHome();
        Assert.Equal(paid, Purse());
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
}
