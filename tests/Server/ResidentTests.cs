/*
 * Checks the residents that Residents.Settle puts into a server, which the constructor runs before
 * each test. Census looks at them through the eyes of a new player, as Friend rows, while the
 * second test receives them as helpers from "quest/assist" and takes one into a battle.
 */
using Nerith.Api.DataUserFriend;
using static Nerith.General.BattleCategory;

namespace Nerith.Server.Tests;

/// <summary>The residents, whom nobody plays.</summary>
public sealed class ResidentTests : IDisposable
{
    readonly Testbed server = new();

    public ResidentTests() => server.Dispatcher.Prepare(Residents.Settle);

    public void Dispose() => server.Dispose();

    [Fact]
    public void Residents_are_made_once_alike_on_every_server_and_span_all_strengths_with_profiles_and_decks_that_a_player_could_have()
    {
        // This server is now settled twice and the other one once. Distinct names alone would hide
        // residents made double; the comparison of both lists below would show them.
        server.Dispatcher.Prepare(Residents.Settle);
        using var other = new Testbed();
        other.Dispatcher.Prepare(Residents.Settle);
        var all = Census(server);

        Assert.Equal(60, all.DistinctBy(static resident => resident.Name).Count());
        Assert.Equal(all.Select(static one => (one.Name, one.DeckScore)),
            Census(other).Select(static one => (one.Name, one.DeckScore)));
        var floors = Testbed.Master.Rows<MTowerHierarchy>();
        Assert.InRange(all.Min(static resident => resident.DeckScore), 1, floors[0].RecommendParam * 2);
        Assert.True(all.Max(static resident => resident.DeckScore) > floors[^1].RecommendParam);
        Assert.All(all, resident => server.Dispatcher.With(resident.FollowCode, player =>
        {
            // A name that Short returns unchanged is one that needs no shortening.
            Assert.Equal(resident.Name, ProfileTexts.Short(resident.Name));
            Assert.True(Testbed.Master.IsDecent(resident.Name));
            Assert.Equal(4, player.Units.ToBattleDeck(player.Party(1)).BattleCharacterList.Count);
            Assert.All(player.Characters,
                static unit => Assert.InRange(unit.Level, 1, GameDefine.GetCharacterMaxLevel(unit.Rare)));
            return player;
        }));

        static List<Friend> Census(Testbed server) => server.NewPlayer().Read(static player =>
            player.Realm.ResidentsNear(0).Select(code => player.Sees(player.Realm.ByFollowCode(code)!)).ToList());
    }

    [Theory]
    [InlineData(1)]
    [InlineData(80)]
    public void Residents_near_the_players_level_are_offered_and_a_choice_outlasts_asking_again(int level)
    {
        // A year passes after the settling, yet each helper must have logged in within the last
        // day, so a login time fixed at the settling would fail.
        server.Now = server.Now.AddYears(1);
        var device = server.NewPlayer(player =>
        {
            player.User.Level = level;
            player.ClearAllBefore(MainQuest, 102);
        });
        var first = Offer();
        var second = Offer();
        Assert.Equal(10, first.Count);
        Assert.NotEqual(first, second);
        // For level 80 this allows 45 to 115; for level 1 the lower bound of -34 has no effect.
        Assert.All(first, helper => Assert.InRange(helper.Level, level - 35, level + 35));
        Assert.All(first,
            helper => Assert.InRange(server.Now.ToUnixTimeSeconds() - helper.LoginAt, 0, GameDefine.SECOND_OF_DAY));

        // The new level and another asking bring a new offer, but a helper from the first list
        // must still be accepted, with the same character.
        device.Change(static player => player.User.Level = 150);
        Offer();
        Assert.Equal(first[0].FriendCharacter.CharacterId,
            device.Begin(MainQuest, 102, first[0].FollowCode).FriendData.CharacterId);

        List<Friend> Offer() =>
            [.. device.Call<Api.Quest.ResponseAssist>("quest/assist", new Api.Quest.RequestAssist()).FriendData.RecommendList];
    }
}
