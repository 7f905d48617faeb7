using Nerith.Api.DataRaid;
using Nerith.Api.Raid;
using Nerith.Battle;
using Nerith.Server;
using static Nerith.Game.Tests.Battle.Fighting;
using static Nerith.General.LevelManager;

namespace Nerith.Game.Tests.Battle;

/// <summary>Raids and matches, with answers that the test writes.</summary>
public sealed class RaidAndMatchTests
{
    const string Report = "api/raid/end_battle";
    const int RaidId = 7;

    static ICharacterStatus Boss => Context.Enemies[0].Status;

    static Api.DataUserBattle.BattleDeck Deck => Backstage.Own(static account => account.Units.ToBattleDeck(account.Party(1)));

    static Wiretap Join(TestPlayer player, Func<RaidData?> raid)
    {
        var (wire, deck) = (new Wiretap(player), Deck);
        var wave = new Api.DataUserBattle.Wave { EnemyList = { MasterData.Tables.EnemyOf(Foe.Dragon, 1) }, BattleBackgroundId = 1 };
        wire.Answer("api/raid/start_battle", () => new ResponseStartBattle { BattleDeck = deck, WaveList = { wave }, BattleSeed = 1 });
        wire.Answer(Report, () => new ResponseEndBattle { RaidDataList = { raid() is { } known ? [known] : Array.Empty<RaidData>() } });
        GamePlayerPrefs.Instance.SetInt(GamePlayerPrefs.ePlayerPrefsType.BattleSpeed, (int)SpeedType.Quad);
        GamePlayerPrefs.Instance.SetInt(GamePlayerPrefs.ePlayerPrefsType.BattleAuto, (int)AutoType.On_SkillOff);
        ResumeSettings.Instance.questType.Value = ResumeSettings.QuestType.Tarsk;
        QuestUtility.StartRaid(RaidId, "finder", scenarioId: 0, SceneType.Main);
        return wire;
    }

    static Task UntilTurn(TestPlayer player, int turn) =>
        player.Until(() => Manager?.Context.BattleData?.currentTurnNum == turn && Manager.Step is not null, $"turn {turn}");

    [Fact]
    public async Task A_raid_reports_each_turns_damage_and_takes_over_that_of_the_others()
    {
        await using var player = await Session.LoggedIn();
        RaidData? raid = null;
        var wire = Join(player, () => raid);
        await UntilTurn(player, 2);
        raid = new() { UserRaidBattleId = RaidId, TotalDamage = Boss.Params.MaxHP.Value - 3000 };
        await UntilTurn(player, 3);
        var reports = wire.Sent<RequestEndBattle>(Report);
        Assert.All(reports, static report => Assert.Equal((int)BattleEndType.Continue, report.EndType));
        var stored = ResumeSettings.Instance.BattleData.Value.ToBattleData()!;
        Assert.Equal((2, stored.totalDamage), (reports.Count, reports.Sum(static report => report.Damage)));
        Assert.Equal(3000, stored.enemyDatas[0].HP);

        raid = new() { UserRaidBattleId = RaidId, State = (int)eRaidState.Defeated };
        await player.Until(static () => IsOver, "the others' victory");
        Assert.IsType<BattleWon>(Manager!.Step);
        await player.WaitForHome();
        Assert.Equal((int)BattleEndType.Win, wire.Sent<RequestEndBattle>(Report)[^1].EndType);
    }

    [Fact]
    public async Task A_raid_that_is_given_up_tells_what_it_has_achieved()
    {
        await using var player = await Session.LoggedIn();
        Join(player, static () => null);
        await UntilTurn(player, 2);
        await player.Screenshot("battle/raid");
        await player.Tap("btnMenu");
        await player.Wait(1);
        await player.Screenshot("battle/raid-menu");
        await player.Tap("btnResume");
        Context.Retire!();
        await player.Read($"与えたダメージ　{Context.BattleData.totalDamage:N0}");
        Assert.True(Context.BattleData.totalDamage > 0);
        await player.Wait(1);
        await player.Screenshot("battle/raid-lost");
    }

    [Fact]
    public async Task What_poison_takes_from_a_raids_boss_is_reported_like_a_blow()
    {
        await using var player = await Session.LoggedIn();
        var wire = Join(player, static () => null);
        await UntilTurn(player, 1);
        AddState.AddStatePoisonImmediately(Boss, Context.Friends[0].Status, 9, DamageType.Fix, 555);
        await UntilTurn(player, 3);
        var told = wire.Sent<RequestEndBattle>(Report).Sum(static report => report.Damage) + Context.BattleData.raidDamage;
        Assert.Equal(Boss.Params.MaxHP.Value - Boss.HP, told);
        Assert.True(told >= Context.BattleData.totalDamage + 2 * 555, "The poison is missing.");
    }

    [Fact]
    public async Task A_raid_whose_time_is_up_stands_still_and_is_left()
    {
        await using var player = await Session.LoggedIn();
        var wire = Join(player, static () => new() { UserRaidBattleId = RaidId, State = (int)eRaidState.TimeUp });
        await player.Until(static () => Dialog.Instance.DialogCount > 0, "the notice");
        await player.Wait(5);
        Assert.IsType<TurnCompleted>(Manager!.Step);
        await player.Confirm("Tarskトップ画面に戻ります");
        await player.WaitForHome();
        Assert.Equal([4, 2], wire.Sent<RequestEndBattle>(Report).Select(static report => report.EndType));
    }

    [Fact]
    public async Task A_practice_match_is_fought_against_a_party_and_ends_without_a_result()
    {
        await using var player = await Session.LoggedIn();
        var (wire, deck) = (new Wiretap(player), Deck);
        wire.Answer("api/pvp/start", () => new Api.Pvp.ResponseStart
        {
            BattleDeck = deck, RivalDeck = new() { RivalBattleCharacterList = { deck.BattleCharacterList[0] } }, UserName = "ユウ"
        });
        GamePlayerPrefs.Instance.SetInt(GamePlayerPrefs.ePlayerPrefsType.BattleSpeed, (int)SpeedType.Quad);
        QuestUtility.StartPvPMock(SceneType.Main);
        await player.FightToEnd();
        Assert.Equal("ユウ", ResumeSettings.Instance.RivalName.Value);
        await player.LeaveBattle();
        await player.WaitForHome();
    }
}
