using Nerith.Api.Story;
using static Nerith.General.BattleCategory;
using static Nerith.Server.Tests.Fighting;

namespace Nerith.Server.Tests;

/// <summary>Who may start a battle, and who may end it.</summary>
public sealed class BattleTests : IDisposable
{
    const int FirstBattle = 102, HardBattle = 252, EventBattle = 202, FirstDungeon = 101;

    readonly Testbed server = new();
    readonly Device device;

    public BattleTests() => device = server.NewPlayer(static player =>
    {
        player.ClearAllBefore(MainQuest, FirstBattle);
        player.ClearAllBefore(EventQuest, EventBattle);
        player.ClearAllBefore(Dungeon, FirstDungeon);
        player.ClearAllBefore(Tower, 1);
    });

    public static TheoryData<BattleCategory, int> Kinds =>
        new() { { MainQuest, FirstBattle }, { EventQuest, EventBattle }, { Dungeon, FirstDungeon }, { Tower, 1 } };

    public void Dispose() => server.Dispose();

    [Theory]
    [MemberData(nameof(Kinds))]
    public void A_battle_is_paid_once_offered_again_at_home_and_begins_again_as_it_was(BattleCategory category, int id)
    {
        var helper = server.NewPlayer().User.FollowCode;
        // The first visit of the day changes the player's record.
        device.Home();
        var first = device.Begin(category, id, helper);
        Assert.Equal(100 - QuestOf(category, id).Stamina, first.UserData.Stamina.Stamina_);
        Assert.True(first is { WaveList.Count: > 0, BattleDeck.BattleCharacterList.Count: 4, FriendData.Hp: > 0, BattleSeed: > 0 });

        var home = device.Home();
        Assert.Equal(((int)category, id, 1, helper),
            (home.PlayingBattleCategory, home.QuestId, home.BattleDeckNo, home.TargetFollowCode));
        Assert.Equal(category == Tower ? (1, 1) : (0, 0), (home.TowerId, home.Hierarchy));

        device.Change(static player => player.Characters.First().Level = 30);
        Assert.Equal(first, device.Begin(category, id, helper, retry: 1));
        Assert.Equal(ErrorCode.QuestAlreadyStarted, device.Refusal(Start(category, id))?.Code);
        Assert.Equal(ErrorCode.QuestAlreadyStarted, device.Refusal(Start(Dungeon, 201, retry: 1))?.Code);

        var end = device.End(category, BattleEndType.Win);
        Assert.Null(device.Refusal(end));
        Assert.Equal(ErrorCode.BattleDataNotFound, device.Refusal(end)?.Code);
        Assert.Equal(0, device.Home().PlayingBattleCategory);
    }

    [Theory]
    [MemberData(nameof(Kinds))]
    public void A_battle_that_is_lost_or_broken_off_brings_nothing(BattleCategory category, int id)
    {
        foreach (var type in (BattleEndType[])[BattleEndType.Lose, BattleEndType.ForceQuit])
        {
            var before = device.Begin(category, id).UserData;
            var end = device.End(category, type, category == Tower ? [] : [1, 1, 1]);
            Assert.Null(device.Refusal(type == BattleEndType.ForceQuit ? end with { Signed = "" } : end));
            Assert.Equal(before, device.User);
            Assert.False(device.Read(player => player.HasCleared(category, id) || player.OpenBattle is not null));
        }
    }

    [Theory]
    [InlineData("locked", ErrorCode.InvalidBattleStart, "挑戦できません")]
    [InlineData("locked story", ErrorCode.InvalidBattleStart, "挑戦できません")]
    [InlineData("locked dungeon", ErrorCode.InvalidBattleStart, "挑戦できません")]
    [InlineData("floor above", ErrorCode.InvalidBattleStart, "挑戦できません")]
    [InlineData("floor below", ErrorCode.InvalidBattleStart, "挑戦できません")]
    [InlineData("event over", ErrorCode.InvalidBattleStart, "挑戦できません")]
    [InlineData("tired", ErrorCode.InvalidBattleStart, "スタミナ")]
    [InlineData("no hard try", ErrorCode.InvalidBattleStart, "挑戦回数")]
    [InlineData("no dungeon try", ErrorCode.InvalidBattleStart, "挑戦回数")]
    [InlineData("no such quest", ErrorCode.BattleDataNotFound, "クエスト")]
    [InlineData("no such floor", ErrorCode.BattleDataNotFound, "クエスト")]
    [InlineData("no such kind", ErrorCode.RequestParameterIsIncomplete, "種類")]
    [InlineData("battle as a story", ErrorCode.BattleDataNotFound, "バトルデータ")]
    [InlineData("no such deck", ErrorCode.BattleUserDataNotFound, "編成")]
    [InlineData("only pieces of her", ErrorCode.BattleUserDataNotFound, "編成")]
    [InlineData("helps the own party", ErrorCode.InvalidBattleStart, "アシスト")]
    [InlineData("helper unknown", ErrorCode.InvalidBattleStart, "アシスト")]
    [InlineData("helper not offered", ErrorCode.InvalidBattleStart, "アシスト")]
    [InlineData("skips none", ErrorCode.RequestParameterIsIncomplete, "回数")]
    [InlineData("skips a hundred", ErrorCode.RequestParameterIsIncomplete, "回数")]
    [InlineData("skips before it is unlocked", ErrorCode.InvalidBattleStart, "解放")]
    [InlineData("skips a story", ErrorCode.InvalidBattleStart, "コンプリート")]
    [InlineData("skips with two stars", ErrorCode.InvalidBattleStart, "コンプリート")]
    [InlineData("skips beyond the tickets", ErrorCode.InvalidInventoryOperation, "足りません")]
    [InlineData("skips beyond the stamina", ErrorCode.InvalidBattleStart, "スタミナ")]
    [InlineData("skips beyond the dungeon's tries", ErrorCode.InvalidBattleStart, "挑戦回数")]
    [InlineData("skips beyond the hard tries", ErrorCode.InvalidBattleStart, "挑戦回数")]
    [InlineData("skips a locked dungeon", ErrorCode.InvalidBattleStart, "挑戦できません")]
    [InlineData("skips without a deck", ErrorCode.BattleUserDataNotFound, "編成")]
    [InlineData("skips during a battle", ErrorCode.QuestAlreadyStarted, "進行中")]
    public void A_start_or_skip_without_the_right_is_refused_and_takes_nothing(string fault, ErrorCode code, string word)
    {
        var request = fault switch
        {
            "locked" => Start(MainQuest, 214),
            "locked story" => Start(MainQuest, 215),
            "locked dungeon" => Start(Dungeon, 102),
            "floor above" => Start(Tower, 2),
            "floor below" => After(static player => player.ClearAllBefore(Tower, 2), Start(Tower, 1)),
            "event over" => Start(EventQuest, 301),
            "tired" => After(static player => player.User.Stamina.Stamina_ = 2, Start(MainQuest, FirstBattle)),
            "no hard try" => After(static player =>
            {
                player.ClearAllBefore(MainQuest, HardBattle);
                player.User.HardQuestRights = 0;
            }, Start(MainQuest, HardBattle)),
            "no dungeon try" => After(static player => player.DungeonToday(1).Challenges = 3, Start(Dungeon, FirstDungeon)),
            "no such quest" => Start(MainQuest, 999),
            "no such floor" => Start(Tower, 0),
            "no such kind" => new("story/start", new RequestStart { QuestId = FirstDungeon, QuestType = (int)Dungeon }),
            "battle as a story" => new("story/start", new RequestStart { QuestId = FirstBattle, QuestType = 1, DeckNo = 1 }),
            "no such deck" => Start(MainQuest, FirstBattle, deckNo: 6),
            "only pieces of her" => After(static player => player.Characters.First().GetAt = "", Start(MainQuest, FirstBattle)),
            "helps the own party" => Start(MainQuest, FirstBattle, device.User.FollowCode),
            "helper unknown" => Start(MainQuest, FirstBattle, "nobody"),
            "skips none" => Mastered(Dungeon, FirstDungeon, runs: 0),
            "skips a hundred" => Mastered(MainQuest, FirstBattle, runs: 100),
            "skips before it is unlocked" =>
                After(static player => player.Enter(QuestOf(MainQuest, 204)).Clears = 0, Mastered(Dungeon, FirstDungeon, runs: 1)),
            "skips a story" => Mastered(MainQuest, 101, runs: 1),
            "skips with two stars" =>
                After(static player => player.Enter(QuestOf(Dungeon, FirstDungeon)).Stars.Remove(1),
                    Mastered(Dungeon, FirstDungeon, runs: 1)),
            "skips beyond the tickets" => Mastered(MainQuest, FirstBattle, runs: 11),
            "skips beyond the stamina" =>
                After(static player => player.User.Stamina.Stamina_ = 29, Mastered(Dungeon, FirstDungeon, runs: 3)),
            "skips beyond the dungeon's tries" => Mastered(Dungeon, FirstDungeon, runs: 4),
            "skips beyond the hard tries" =>
                After(static player => player.User.HardQuestRights = 1, Mastered(MainQuest, HardBattle, runs: 2)),
            "skips a locked dungeon" => After(static player => player.Enter(QuestOf(MainQuest, 202)).Clears = 0,
                Mastered(Dungeon, FirstDungeon, runs: 1)),
            "skips without a deck" => Mastered(Dungeon, FirstDungeon, runs: 1, deckNo: 6),
            "skips during a battle" => After(static player => player.Start(QuestOf(Dungeon, FirstDungeon), 1, "", retryFlag: 0),
                Mastered(Dungeon, FirstDungeon, runs: 3)),
            _ => Start(MainQuest, FirstBattle, Enumerable.Range(0, 21).Select(_ => server.NewPlayer()).ToList()[0].User.FollowCode)
        };
        var refusal = device.Refusal(request);
        Assert.Equal(code, refusal?.Code);
        Assert.Contains(word, refusal!.Message);

        Request After(Action<Player> change, Request start)
        {
            device.Change(change);
            return start;
        }

        Request Mastered(BattleCategory category, int id, int runs, int deckNo = 1) =>
            After(player => player.MakeSkippable(category, id), Skip(category, id, runs, deckNo));
    }

    [Theory]
    [InlineData("unsigned", ErrorCode.InvalidBattleEnd)]
    [InlineData("signed as lost", ErrorCode.InvalidBattleEnd)]
    [InlineData("signed with fewer stars", ErrorCode.InvalidBattleEnd)]
    [InlineData("signed for the battle before", ErrorCode.InvalidBattleEnd)]
    [InlineData("another kind", ErrorCode.BattleDataNotFound)]
    [InlineData("no end type", ErrorCode.UndefinedQuestTerminationTypeWasSpecified)]
    public void An_end_that_does_not_fit_is_refused_and_leaves_the_battle_open(string fault, ErrorCode code)
    {
        device.Begin(MainQuest, FirstBattle);
        var earlier = device.End(MainQuest, BattleEndType.Win, 1, 1, 1);
        Assert.Null(device.Refusal(earlier));
        device.Begin(MainQuest, FirstBattle);
        var honest = device.End(MainQuest, BattleEndType.Win, 1, 1, 1);
        Assert.Equal(code, device.Refusal(fault switch
        {
            "unsigned" => honest with { Signed = "" },
            "signed as lost" => honest with { Signed = device.End(MainQuest, BattleEndType.Lose, 1, 1, 1).Signed },
            "signed with fewer stars" => honest with { Signed = device.End(MainQuest, BattleEndType.Win, 1, -1, 1).Signed },
            "signed for the battle before" => earlier,
            "another kind" => device.End(EventQuest, BattleEndType.Win, 1, 1, 1),
            _ => device.End(MainQuest, BattleEndType.Continue)
        })?.Code);
        Assert.Null(device.Refusal(honest));
    }

    [Fact]
    public void Breaking_off_always_succeeds_but_closes_only_its_own_kind()
    {
        Assert.Null(device.Refusal(device.End(MainQuest, BattleEndType.ForceQuit)));
        device.Begin(Tower, 1, helper: "", retry: 1);
        Assert.Null(device.Refusal(device.End(MainQuest, BattleEndType.ForceQuit)));
        Assert.Equal((int)Tower, device.Home().PlayingBattleCategory);
    }

    [Fact]
    public void A_battle_outlasts_its_event_and_the_offer_of_its_helper()
    {
        var helper = server.NewPlayer().User.FollowCode;
        device.Call<Api.Quest.ResponseAssist>("quest/assist", new Api.Quest.RequestAssist());
        for (var i = 0; i < 20; i++)
            server.NewPlayer();
        device.Begin(EventQuest, EventBattle, helper);
        server.Now = server.Now.AddYears(12);
        device.Begin(EventQuest, EventBattle, helper, retry: 1);
        Assert.Null(device.Refusal(device.End(EventQuest, BattleEndType.Win)));
    }

    [Fact]
    public void A_helper_strikes_a_little_less_than_the_strongest_of_the_party_and_is_never_the_player()
    {
        Assert.DoesNotContain(device.User.FollowCode, device.Read(static player => player.Strangers().ToList()));
        Assert.Equal(ErrorCode.InvalidBattleStart, device.Refusal(Start(MainQuest, FirstBattle, device.User.FollowCode))?.Code);

        var battle = device.Begin(MainQuest, FirstBattle, helper: server.NewPlayer().User.FollowCode);
        Assert.InRange(Attack(battle.FriendData) / (double)battle.BattleDeck.BattleCharacterList.Max(Attack), .69, .86);

        static int Attack(Api.DataUserBattle.BattleCharacter character) => Math.Max(character.Atk, character.Int);
    }

    [Fact]
    public void Who_helped_last_can_help_again_however_many_others_were_offered()
    {
        var helper = server.NewPlayer().User.FollowCode;
        device.Begin(MainQuest, FirstBattle, helper);
        Assert.Null(device.Refusal(device.End(MainQuest, BattleEndType.Win)));
        for (var i = 0; i < 90; i++)
        {
            server.NewPlayer();
            if (i % 5 == 0)
                device.Call<Api.Quest.ResponseAssist>("quest/assist", new Api.Quest.RequestAssist());
        }
        device.Begin(MainQuest, FirstBattle, helper);
        Assert.Null(device.Refusal(device.End(MainQuest, BattleEndType.Win)));
    }

    [Fact]
    public void Who_helped_last_is_offered_first()
    {
        var followed = Enumerable.Range(0, 3).Select(_ => server.NewPlayer().User.FollowCode).ToList();
        foreach (var code in followed)
            Assert.Null(device.Refusal("friend/follow", new Api.Friend.RequestFollow { FollowCode = code }));
        foreach (var helper in followed)
        {
            device.Begin(MainQuest, FirstBattle, helper);
            Assert.Null(device.Refusal(device.End(MainQuest, BattleEndType.Win)));
            var offered = device.Call<Api.Quest.ResponseAssist>("quest/assist", new Api.Quest.RequestAssist()).FriendData.FollowList;
            Assert.Equal((helper, 3), (offered[0].FollowCode, offered.Count));
        }
    }

    [Theory]
    [InlineData("battle/start")]
    [InlineData("debugbattle/start")]
    public void A_test_battle_costs_nothing_brings_nothing_and_is_in_nobodys_way(string path)
    {
        var before = device.User;
        var start = new Api.Battle.RequestStart { BattleId = 314, DeckNo = 2 };
        var end = new Api.Battle.RequestEnd { EndType = (int)BattleEndType.Win };
        Assert.True(device.Call<Api.Battle.ResponseStart>(path, start) is { WaveList.Count: 2, BattleDeck.BattleCharacterList.Count: 4 });
        Assert.Equal(ErrorCode.BattleDataNotFound, device.Refusal(device.End(MainQuest, BattleEndType.Win))?.Code);
        Assert.Null(device.Refusal("battle/end", end));
        Assert.Equal(before, device.User);

        Assert.Null(device.Refusal(path, start));
        device.Begin(MainQuest, FirstBattle);
        Assert.Equal(ErrorCode.QuestAlreadyStarted, device.Refusal(path, start)?.Code);
        Assert.Equal(ErrorCode.BattleDataNotFound, device.Refusal("battle/end", end)?.Code);
    }

    [Fact]
    public void Nobody_ends_or_breaks_off_anothers_battle()
    {
        var other = server.NewPlayer(static player => player.ClearAllBefore(MainQuest, FirstBattle));
        device.Begin(MainQuest, FirstBattle);
        var end = device.End(MainQuest, BattleEndType.Win, 1, 1, 1);

        Assert.Equal(ErrorCode.BattleDataNotFound, other.Refusal(end)?.Code);
        other.Begin(MainQuest, FirstBattle);
        Assert.Equal(ErrorCode.InvalidBattleEnd, other.Refusal(end)?.Code);
        Assert.Null(other.Refusal(device.End(MainQuest, BattleEndType.ForceQuit)));
        Assert.Null(device.Refusal(end));
    }

    [Fact]
    public void A_retry_of_a_battle_that_has_ended_is_paid_like_any_start()
    {
        var paidOnce = device.Win(MainQuest, FirstBattle).UserData.Stamina.Stamina_;
        var again = device.Begin(MainQuest, FirstBattle, retry: 1);
        Assert.Equal(paidOnce - QuestOf(MainQuest, FirstBattle).Stamina, again.UserData.Stamina.Stamina_);
    }
}
