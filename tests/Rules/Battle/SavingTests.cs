/*
 * Checks that a battle can be saved and carried on in another arena, by two routes: the bytes of
 * InterruptDataManager and the JSON text of BattleData. A test plays in one arena, saves it, lays
 * the record over a second one from the same Fresh call and compares the two. The arenas must
 * match, because a record is applied to an existing battle and does not build one. The last two
 * tests look at the text itself and at input that cannot be read.
 */
using static Nerith.Battle.AddState;
using static Nerith.Battle.Tests.Arena;

namespace Nerith.Battle.Tests;

public sealed class SavingTests
{
    static readonly CharacterData skilled = Plain with { Skills = [Attack, Skill(Hit(1)) with { SP = 30, CoolTime = 3 }] };

    static Arena Fresh()
    {
        var arena = new Arena();
        arena.Friend(skilled);
        arena.Friend(skilled);
        arena.Enemy(skilled);
        arena.Data.currentWaveNum = 1;
        return arena;
    }

    [Fact]
    public void An_interrupted_battle_comes_back_as_it_was()
    {
        var played = Fresh();
        var resumed = Fresh();
        var friend = played.Data.friends[0];
        var ally = played.Data.friends[1];
        var enemy = played.Data.FoughtWave.enemies[0];
        // Good states go to the friend and the others to the enemy, so the friend can still use a
        // skill below. With 40 turns they do not run out when a turn passes.
        foreach (var state in StateTests.EveryState.Cast<StateType>().Except([StateType.Paralyze, StateType.Provoke]))
            played.Use(ally, Inflict(state, 1000, 1, 10, 2) with { Turn = 40 },
                state.GetStateCategory() == StateCategory.Good ? friend : enemy);
        played.Use(friend, friend.Skills[1], ally);
        PassTurn(friend);
        Buff(enemy, eStatusType.Sleep, -200);
        Buff(ally, eStatusType.PATK, 300);
        ally.Resists.Fire.Set(2, new(-150));
        ally.Resists.RES.Set(2, new(400));
        played.Data.currentTurnNum = 4;
        var bytes = InterruptDataManager.CreateData(played.Data).ToBytes();

        InterruptDataManager.ApplyData(resumed.Data, InterruptData.FromBytes(bytes)!);

        // Equal bytes alone would not reveal a value that both records leave out, so the asserts
        // below look at the units themselves.
        Assert.Equal(bytes, InterruptDataManager.CreateData(resumed.Data).ToBytes());
        var back = resumed.Data.friends[0];
        var foe = resumed.Data.FoughtWave.enemies[0];
        Assert.Equal([.. StatesOf(friend), .. StatesOf(enemy)], (StateType[])[.. StatesOf(back), .. StatesOf(foe)]);
        // The CoolTime began at 3, and the one turn passed before saving leaves 2.
        Assert.Equal((false, 2, 3),
            (back.Skills[1].CoolTime.HasExpired, back.Skills[1].CoolTime.RemainingTurn, back.Skills[1].CoolTime.duration));
        Assert.Equal((-200, -150), (foe.Params.Sleep.Value.Int, resumed.Data.friends[1].Resists.Fire.Value.Int));
    }

    [Fact]
    public void What_does_not_fit_the_battle_is_passed_over()
    {
        var played = Fresh();
        var resumed = Fresh();
        played.Data.friends[0].HP = 5;
        // The poison comes from an enemy of another arena, who has no place in this battle. The HP
        // of 5 is restored all the same, but the state is not.
        AddStatePoisonImmediately(played.Data.friends[0], user: new Arena().Enemy(), 2, DamageType.Fix, 1);
        var record = InterruptDataManager.CreateData(played.Data);

        InterruptDataManager.ApplyData(resumed.Data, record with { version = 2 });
        Assert.Equal(0, resumed.Data.friends[0].Lost());
        InterruptDataManager.ApplyData(resumed.Data, record with { friends = record.friends[..1] });
        Assert.Equal((5, false), (resumed.Data.friends[0].HP, resumed.Data.friends[0].IsBadStatus()));
    }

    [Fact]
    public void A_raid_is_resumed_from_its_text_but_the_boss_keeps_the_servers_HP()
    {
        var played = Fresh();
        var resumed = Fresh();
        var friend = played.Data.friends[0];
        // This debuff runs out before the save and must not come back. The PATK buff is given
        // after the turn has passed, so it still has its one turn when it is saved.
        Buff(friend, eStatusType.SPD, -500, turns: 1);
        PassTurn(friend);
        Buff(friend, eStatusType.PATK, 500, turns: 1);
        friend.AddSP(12);
        friend.HP = played.Data.FoughtWave.enemies[0].HP = 700;
        played.Data.CreateCharaData();

        resumed.Data.ApplyCharaState(played.Data.ToJson().ToBattleData()!);

        var back = resumed.Data.friends[0];
        Assert.Equal(
            (700, 12, 1500, false), (back.HP, back.Skills[1].SP, back.Params.PATK.Value, back.Params.GetHasDebuff()));
        Assert.Equal(0, resumed.Data.FoughtWave.enemies[0].Lost());
        // The remaining turn was restored with the buff, so one more turn takes PATK from 1500
        // back to 1000.
        PassTurn(back);
        Assert.Equal(1000, back.Params.PATK.Value);
    }

    [Fact]
    public void The_text_of_a_battle_has_its_keys_in_their_order()
    {
        const string text = """
            {"friendDatas":[{"SP":[1],"Buffs":[{"IsBuff":true,"Id":2,"Type":3,"Rate":4,"Turn":5}],"HP":6}],"enemyDatas":[],
            "waveDatas":[{"boxNums":[1,0,0,0]},{"boxNums":[2,1,0,0]}],"battleId":7,"deckNo":8,"seed":9,"currentWaveNum":5,
            "currentTurnNum":2,"deadNum":3,"missionDatas":[{"Title":"a","ConditionType":1,"ConditionValue":2,"IsCleared":false,
            "Type":9999,"Id":0,"Num":5,"WinCondition":1}],"questData":{"QuestNo":"1-1","Title":"b"},"lastAttack":3,"overkill":0,
            "recover":true,"totalDamage":0,"takenTotalDamage":0,"totalEnemyAttack":0,"badState":false,"raidDamage":0,
            "discovererFollowCode":null}
            """;
        var data = text.ToBattleData()!;
        Assert.Equal(text.ReplaceLineEndings(""), data.ToJson());
        // Boxes add up over the waves: 1 + 2 and 0 + 1 make 3 and 1. A count of 9 stops at the two
        // waves there are, and currentWaveNum 5 likewise gives the last one.
        Assert.Equal([[0, 0, 0, 0], [3, 1, 0, 0]], [data.GetTotalBoxNums(0), data.GetTotalBoxNums(9)]);
        Assert.Same(data.waveDatas[1], data.WaveData);
    }

    /// <summary>
    /// Both readers answer null and do not throw. The last two texts are well-formed JSON and are
    /// refused too: one has a unit with nothing but HP, the other null in place of a list.
    /// </summary>
    [Theory]
    [InlineData("")]
    [InlineData("[1]")]
    [InlineData("{\"friendDatas\":[{\"HP\":")]
    [InlineData("{\"friendDatas\":[{\"HP\":1}]}")]
    [InlineData("{\"missionDatas\":null}")]
    public void Unreadable_records_are_none(string text)
    {
        Assert.Null(text.ToBattleData());
        Assert.Null(InterruptData.FromBytes(System.Text.Encoding.UTF8.GetBytes(text)));
    }
}
