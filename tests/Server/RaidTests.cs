/*
 * Follows raid bosses from their discovery to their rewards, with several devices fighting on one
 * shared server. A raid begins with Find, which also puts the finder into battle; the finder then
 * calls for help, others Join, each tells damage through Report or Tell, and after the boss has
 * fallen each fighter collects with Receive. Call, Receive and Report only build a request, so the
 * same one can be sent, altered or expected to fail. Some tests let the server's residents join
 * in, and the clock decides when a raid ends or is forgotten.
 */
using Nerith.Api.DataRaid;
using Nerith.Api.Raid;

namespace Nerith.Server.Tests;

/// <summary>Raids: the realm's bosses, which several players fight at once.</summary>
public sealed class RaidTests : IDisposable
{
    const int Everybody = (int)eRaidState.HelpRequestForAll, Friends = (int)eRaidState.HelpRequestForFriends;

    readonly Testbed server = new();

    public void Dispose() => server.Dispose();

    /// <summary>
    /// Main quest 214 is left as the next to play; a new player without this progress is refused
    /// raids. The stamina of 200 makes the cost of 10 for a battle easy to read.
    /// </summary>
    Device NewFighter() => server.NewPlayer(static player =>
    {
        player.ClearAllBefore(BattleCategory.MainQuest, 214);
        player.User.Stamina.Stamina_ = 200;
    });

    /// <summary>
    /// Returns the one raid in the answer and leaves its finder in an open battle, so damage can be
    /// told without Join.
    /// </summary>
    static RaidData Find(Device device, int difficulty = 1) => device.Call<ResponseEncounter>(
        "raid/encounter", new RequestEncounter { Difficulty = difficulty, DeckNo = 1 }).RaidDataList.Single();

    static ResponseStartBattle Join(Device device, int raid) => device.Call<ResponseStartBattle>(
        "raid/start_battle", new RequestStartBattle { UserRaidBattleId = raid, DeckNo = 1 });

    static Request Call(int raid, int state = Everybody) =>
        new("raid/request_relief", new RequestRequestRelief { UserRaidBattleId = raid, State = state });

    static Request Receive(int raid) =>
        new("raid/receive_reward", new RequestReceiveReward { UserRaidBattleId = raid });

    /// <summary>
    /// Signs with the values of the battle open at this moment, so it must be built after the
    /// battle has begun and anew for each damage. Without an open battle the signature is empty.
    /// </summary>
    static Request Report(Device device, int damage, BattleEndType end = BattleEndType.Continue) => new("raid/end_battle",
        new RequestEndBattle { EndType = (int)end, Damage = damage },
        device.Read(player => player.OpenBattle is not { } battle ? ""
            : BattleSignature.Text(battle.OtherPlayer, battle.DeckPower, damage, null, battle.Seed)));

    static RaidData Tell(Device device, int damage, BattleEndType end = BattleEndType.Continue) =>
        device.Call<ResponseEndBattle>(Report(device, damage, end)).RaidDataList.Single();

    /// <summary>
    /// Null means that the raid is not in this player's list, be it over, collected or never shown
    /// to them.
    /// </summary>
    static RaidData? Seen(Device device, int raid) => device.Call<ResponseGet>("raid/get", new RequestGet())
        .RaidDataList.SingleOrDefault(seen => seen.UserRaidBattleId == raid);

    /// <summary>How many rewards came for finding the boss, for the most damage, and for the last blow.</summary>
    static int[] Extras(ResponseReceiveReward answer) =>
    [
        answer.DiscovererResultList.DisplayList.Count, answer.MvpResultList.DisplayList.Count, answer.SmashResultList.DisplayList.Count
    ];

    static int HpOf(int difficulty) => Testbed.Master.Find<MRaidBattleEnemy>(9000 + difficulty)!.Hp;

    [Fact]
    public async Task Eight_players_hit_one_boss_at_once_and_every_report_counts_once()
    {
        var finder = NewFighter();
        // Difficulty 2 is otherwise closed until a boss of difficulty 1 has been beaten.
        finder.Change(static player => player.State<Raids.RaidLog>().MaxDifficulty = 2);
        var raid = Find(finder, difficulty: 2).UserRaidBattleId;
        finder.Call<ResponseRequestRelief>(Call(raid));
        Device[] fighters = [finder, .. Enumerable.Range(1, 7).Select(_ => NewFighter())];
        foreach (var device in fighters[1..])
            Join(device, raid);
        // The finder and seven helpers fill the raid, so a ninth player is turned away.
        Assert.NotNull(NewFighter().Refusal(new("raid/start_battle", new RequestStartBattle { UserRaidBattleId = raid, DeckNo = 1 })));

        await Task.WhenAll(fighters.Select((device, who) => Task.Run(() =>
        {
            for (var turn = 1; turn <= 5; turn++)
            {
                // Player number who deals 100 to 500 plus who in five turns, which makes 1500 + 5
                // * who. Different sums reveal damage booked to the wrong player.
                var report = Report(device, 100 * turn + who);
                // One visit for both calls marks the second as a repetition, which must be
                // answered but not counted.
                var visitor = device.Visit(report.Signed);
                // The answer to the first is lost on its way, and the game asks again.
                device.Call<ResponseEndBattle>(report.Path, report.Body, visitor);
                device.Call<ResponseEndBattle>(report.Path, report.Body, visitor);
            }
        })));
        var dealt = fighters.Select(static (_, who) => 1500 + 5 * who).ToList();
        // The eight sums make 12140. A lost or doubled update among the parallel reports would
        // change that.
        Assert.Equal(dealt.Sum(), Seen(finder, raid)!.TotalDamage);
        var detail = finder.Call<ResponseGetDetail>("raid/get_detail", new RequestGetDetail { UserRaidBattleId = raid });
        // The participants are listed in the order in which they joined, finder first, which is
        // why the joins above run one after another.
        Assert.Equal(dealt, detail.UserRaidParticipantDataList.Select(static one => one.Damage));
    }

    [Fact]
    public void A_boss_falls_once_and_pays_each_who_fought_it_once()
    {
        var finder = NewFighter();
        var hitter = NewFighter();
        var idler = NewFighter();
        var late = NewFighter();
        var found = Find(finder);
        var hp = HpOf(1);
        var raid = found.UserRaidBattleId;
        finder.Call<ResponseRequestRelief>(Call(raid));
        Join(hitter, raid);
        Join(idler, raid);
        Assert.Equal(10, Tell(finder, 10).TotalDamage);
        // The hitter's blow is larger than what is left of the boss, so the total must stop at its
        // hit points.
        Assert.Equal((int)eRaidState.Defeated, Tell(hitter, hp + 5).State);
        // The game tells the last turn's damage once more when its battle ends.
        Assert.Equal(hp, Tell(hitter, hp + 5, BattleEndType.Win).TotalDamage);
        // Damage told after the fall is no longer added, so the finder stays at 10.
        Assert.Equal(10, Tell(finder, 7, BattleEndType.Win).Damage);
        // The idler ends the battle without having dealt any damage, and so has no claim to a
        // reward below.
        Tell(idler, 0, BattleEndType.Lose);
        // This player's list is from before the end.
        var fighters = late.Call<ResponseGetDetail>("raid/get_detail", new RequestGetDetail { UserRaidBattleId = raid });
        Assert.Equal(3, fighters.UserRaidParticipantDataList.Count);

        var best = hitter.Call<ResponseReceiveReward>(Receive(raid));
        var first = finder.Call<ResponseReceiveReward>(Receive(raid));
        // The hitter dealt the most and struck last but did not find the boss; the finder gets
        // only the discoverer's share.
        Assert.Equal([0, 1, 1], Extras(best));
        Assert.Equal([1, 0, 0], Extras(first));
        // Both may now try difficulty 2, not just the one who found the boss.
        Assert.Equal((2, 2), (best.MaxDifficulty, first.MaxDifficulty));
        Assert.True(first.UserData.EventStatusList is [{ EventId: 4, EventPoint: 250, EventCurrency: 250 }]);
        Assert.Contains(finder.Read(static player => player.State<PresentBox>().Waiting),
            static present => present.ReasonType == (int)ePresentReasonType.EventPoint);
        // Nobody can collect any more: two have already been paid, one did no damage, and one
        // never joined.
        Assert.All([hitter, finder, idler, late], device => Assert.NotNull(device.Refusal(Receive(raid))));
        Assert.All([hitter, finder, idler, late], device => Assert.Null(Seen(device, raid)));
        Assert.NotEqual(raid, Find(finder, difficulty: 2).UserRaidBattleId);
    }

    [Fact]
    public void Time_runs_out_for_a_boss_and_whoever_still_fights_it()
    {
        var finder = NewFighter();
        var raid = Find(finder).UserRaidBattleId;
        // Just under an hour after the discovery a report still counts; one second later the raid
        // is over.
        server.Now += TimeSpan.FromSeconds(3596);
        Assert.Equal((int)eRaidState.NotHelpRequest, Tell(finder, 10).State);
        server.Now += TimeSpan.FromSeconds(1);
        var over = Tell(finder, 10);
        // The total remains 10, so the second report ended the battle but added no damage.
        Assert.Equal(((int)eRaidState.TimeUp, 10), (over.State, over.TotalDamage));
        Assert.Equal(0, finder.Home().PlayingBattleCategory);
        Assert.Null(Seen(finder, raid));
        // The player was still choosing whom to call.
        Assert.Empty(finder.Call<ResponseRequestRelief>(Call(raid)).RaidDataList);
        server.Now += TimeSpan.FromDays(31);
        // A game that knows nothing of that gives its battle up.
        finder.Call<ResponseEndBattle>("raid/end_battle", new RequestEndBattle { EndType = (int)BattleEndType.Lose });
        Find(finder);
        Assert.Null(finder.Read(player => player.Realm.FindRaid(raid)));
    }

    [Theory]
    [InlineData(Everybody)]
    [InlineData(Friends)]
    public void Residents_answer_a_call_as_time_goes_by_and_bring_down_what_is_too_strong_for_one(int call)
    {
        // Brings the residents into the realm; the tests without this line meet only their own
        // players.
        server.Dispatcher.Prepare(Residents.Settle);
        var finder = NewFighter();
        finder.Change(static player => player.State<Raids.RaidLog>().MaxDifficulty = 6);
        var raid = Find(finder, difficulty: 6).UserRaidBattleId;
        // Follows three residents, so that a call to friends has someone to reach.
        foreach (var friend in finder.Read(static player => player.Realm.ResidentsNear(160).Take(3).ToList()))
            finder.Call<Api.Friend.ResponseFollow>("friend/follow", new Api.Friend.RequestFollow { FollowCode = friend });
        finder.Call<ResponseRequestRelief>(Call(raid, call));
        // Ends the finder's own battle with the boss still standing, so any further damage comes
        // from residents.
        Tell(finder, 10, BattleEndType.Win);
        Assert.Equal(1, Seen(finder, raid)!.ParticipantsNum);
        List<int> damage = [];
        // Looks at minutes 0, 10, 20, 30 and 40. The damage may never fall, and must have grown at
        // least once within these five looks.
        for (var minute = 0; minute < 50; minute += 10)
        {
            damage.Add(Seen(finder, raid)!.TotalDamage);
            server.Now += TimeSpan.FromMinutes(10);
        }
        Assert.Equal(damage.Order(), damage);
        Assert.InRange(damage.Distinct().Count(), 2, 5);
        var last = Seen(finder, raid)!;
        // A call to everybody brings the boss down to its last hit point. Friends alone do not
        // manage it, and then only the state is tested, since the total is compared with itself.
        Assert.Equal(call == Everybody ? ((int)eRaidState.Defeated, HpOf(6)) : (Friends, last.TotalDamage),
            (last.State, last.TotalDamage));
        // The reward is refused as long as the boss stands.
        Assert.Equal(call == Everybody, finder.Refusal(Receive(raid)) is null);
    }

    [Fact]
    public void Residents_call_a_lone_player_as_well_and_help_is_paid_and_costs_nothing_at_first()
    {
        server.Dispatcher.Prepare(Residents.Settle);
        var device = NewFighter();
        // A player who has found nothing still sees exactly one raid, called for by residents.
        var call = device.Call<ResponseGet>("raid/get", new RequestGet()).RaidDataList.Single();
        Assert.Equal((Everybody, false), (call.State, call.IsParticipated));
        // The first battle as a helper is free, so the stamina is still 200.
        Assert.Equal(200, Join(device, call.UserRaidBattleId).UserData.Stamina.Stamina_);
        // Deals the boss's full hit points in one blow, which earns the rewards for most damage
        // and last blow but not the discoverer's.
        Tell(device, HpOf(call.RaidBattleId), BattleEndType.Win);
        Assert.Equal([0, 1, 1], Extras(device.Call<ResponseReceiveReward>(Receive(call.UserRaidBattleId))));
        Assert.Empty(device.Call<ResponseGet>("raid/get", new RequestGet()).RaidDataList);
        server.Now += TimeSpan.FromMinutes(90);
        // After the first call is settled, the next one appears within 90 minutes.
        Assert.Single(device.Call<ResponseGet>("raid/get", new RequestGet()).RaidDataList);
    }

    [Fact]
    public void Who_comes_back_after_a_month_finds_new_calls_in_place_of_an_old_reward()
    {
        server.Dispatcher.Prepare(Residents.Settle);
        var finder = NewFighter();
        var raid = Find(finder).UserRaidBattleId;
        Tell(finder, HpOf(1), BattleEndType.Win);
        server.Now += TimeSpan.FromDays(31);
        // The beaten boss was never collected. After 31 days it no longer stands in the list, and
        // a resident's new call has taken its place.
        var call = finder.Call<ResponseGet>("raid/get", new RequestGet()).RaidDataList.Single();
        Assert.Equal((Everybody, false), (call.State, call.IsParticipated));
        Assert.Null(finder.Read(player => player.Realm.FindRaid(raid)));
    }

    [Fact]
    public void Who_has_no_right_to_something_gets_a_refusal_and_nothing_changes()
    {
        var finder = NewFighter();
        var stranger = NewFighter();
        var novice = server.NewPlayer();
        (Device Who, Request Wish)[] beforehand =
        [
            (finder, new("raid/encounter", new RequestEncounter { Difficulty = 2, DeckNo = 1 })),
            (finder, new("raid/encounter", new RequestEncounter { Difficulty = 0, DeckNo = 1 })),
            (finder, new("raid/encounter", new RequestEncounter { Difficulty = 1, DeckNo = 99 })),
            (finder, Report(finder, 5)),
            (novice, new("raid/encounter", new RequestEncounter { Difficulty = 1, DeckNo = 1 }))
        ];
        // Here no battle is open yet, so the report in the list was built with an empty signature.
        Assert.All(beforehand, static wish => Assert.NotNull(wish.Who.Refusal(wish.Wish)));

        var raid = Find(finder).UserRaidBattleId;
        (Device Who, Request Wish)[] then =
        [
            (stranger, new("raid/start_battle", new RequestStartBattle { UserRaidBattleId = raid, DeckNo = 1 })),
            (stranger, new("raid/start_battle", new RequestStartBattle { UserRaidBattleId = -1, DeckNo = 1 })),
            (stranger, new("raid/get_detail", new RequestGetDetail { UserRaidBattleId = raid })),
            (stranger, Call(raid)),
            (finder, Call(raid, (int)eRaidState.Defeated)),
            (finder, Call(raid + 1)),
            (finder, Report(finder, -1)),
            (finder, Report(finder, 5) with { Signed = "" }),
            (finder, Report(finder, 5, BattleEndType.ForceQuit)),
            (finder, Receive(raid)),
            (finder, new("raid/encounter", new RequestEncounter { Difficulty = 1, DeckNo = 1 }))
        ];
        Assert.All(then, static wish => Assert.NotNull(wish.Who.Refusal(wish.Wish)));
        finder.Call<ResponseRequestRelief>(Call(raid, Friends));
        // A call to friends stays hidden from those who do not follow the finder; following makes
        // the same raid visible below.
        Assert.Null(Seen(stranger, raid));
        stranger.Call<Api.Friend.ResponseFollow>("friend/follow",
            new Api.Friend.RequestFollow { FollowCode = finder.User.FollowCode });
        Assert.Equal(finder.User.FollowCode, Seen(stranger, raid)!.FollowCode);
    }

    [Fact]
    public void A_battle_that_broke_off_goes_on_without_costing_again_and_helpers_pay_from_their_second_battle_on()
    {
        var finder = NewFighter();
        var helper = NewFighter();
        var raid = Find(finder).UserRaidBattleId;
        var home = finder.Home();
        Assert.Equal(((int)BattleCategory.Raid, finder.User.FollowCode),
            (home.PlayingBattleCategory, home.RaidFollowCode));
        // Resuming the broken battle costs nothing: 190 is the 200 from the start less the 10 paid
        // for the encounter.
        var again = finder.Call<ResponseStartBattle>("raid/start_battle",
            new RequestStartBattle { UserRaidBattleId = raid, DeckNo = 1, RetryFlag = true });
        Assert.Equal(190, again.UserData.Stamina.Stamina_);

        finder.Call<ResponseRequestRelief>(Call(raid));
        var stamina = new List<int>();
        for (var battle = 0; battle < 3; battle++)
        {
            stamina.Add(Join(helper, raid).UserData.Stamina.Stamina_);
            // Closes this battle with little damage, so that the helper can join the same raid
            // again.
            Tell(helper, 1, BattleEndType.Win);
        }
        // The first battle is free, the second and third cost 10 each.
        Assert.Equal([200, 190, 180], stamina);
    }
}
