/*
 * Checks the home screen: which members it shows, which events and campaigns it announces, and
 * which choices of members it refuses. The constructor makes one player who also owns character
 * 49, and each test case works on its own instance. Set sends a choice and returns the refusal or
 * null, and Members asks the server again, so a test sees what was stored and not what was sent.
 */
using Nerith.Api.Myhome;
using static Nerith.General.ErrorCode;

namespace Nerith.Server.Tests;

public sealed class HomeTests : IDisposable
{
    readonly Testbed server = new();
    readonly Device device;

    // A newcomer has the characters 1, 2, 3 and 7, and a card of each.
    public HomeTests() => device = server.NewPlayer(static player => player.Give(eRewardTypes.Character, 49, 1));

    public void Dispose() => server.Dispose();

    [Fact]
    public void The_members_are_the_first_party_until_others_are_chosen_and_those_are_kept_slot_by_slot()
    {
        // Four characters come first and their four cards after them, with 0 for a slot without a
        // card.
        Assert.Equal([3, 2, 1, 7, 0, 0, 0, 0], Members());
        Assert.NotEmpty(device.Home().CampaignList);

        // In a request -1 stands for no card. It comes back as 0, and the cards 1002 and 1001 stay
        // in the second and fourth slots instead of moving up.
        Assert.Null(Set([7, 49, 1, 2], [-1, 1002, -1, 1001]));

        Assert.Equal([7, 49, 1, 2, 0, 1002, 0, 1001], Members());
    }

    [Fact]
    public void Events_and_campaigns_are_announced_as_soon_as_the_player_may_enter()
    {
        // Each text lists numbers in the order of the answer, so a changed order fails as well as
        // a missing entry.
        Assert.Equal(("1 7 9", "8"), Announced());
        device.Change(static player => player.Pass(TutorialDefine.eTutorialIds.COMMUNICATION_13));
        Assert.Equal(("1 2 5 7 9 10", "8 10"), Announced());
        device.Change(static player => player.Pass(TutorialDefine.eTutorialIds.RANKMATCH_PREPARATION_32));
        Assert.Equal(("1 2 4 5 6 7 9 10", "8 10"), Announced());
        // Campaigns open a window at home, so they are only news on one day.
        server.Now += TimeSpan.FromDays(1);
        Assert.Equal(("1 2 4 5 6 7 9 10", ""), Announced());

        (string Events, string Campaigns) Announced()
        {
            var home = device.Home();
            return (string.Join(' ', home.EventList),
                string.Join(' ', home.CampaignList.Select(static campaign => campaign.Type)));
        }
    }

    /// <summary>
    /// The first three rows are malformed: three characters, -1 as a character, five cards. The
    /// other four have the right shape but name a character or card twice, or one that the player
    /// does not own.
    /// </summary>
    [Theory]
    [InlineData(new[] { 1, 2, 3 }, new[] { -1, -1, -1, -1 }, RequestParameterIsIncomplete)]
    [InlineData(new[] { 1, 2, 3, -1 }, new[] { -1, -1, -1, -1 }, RequestParameterIsIncomplete)]
    [InlineData(new[] { 1, 2, 3, 49 }, new[] { -1, -1, -1, -1, 1001 }, RequestParameterIsIncomplete)]
    [InlineData(new[] { 1, 2, 49, 49 }, new[] { -1, -1, -1, -1 }, InvalidInventoryOperation)]
    [InlineData(new[] { 1, 2, 3, 8 }, new[] { -1, -1, -1, -1 }, InvalidInventoryOperation)]
    [InlineData(new[] { 1, 2, 3, 49 }, new[] { 1001, -1, 1001, -1 }, InvalidInventoryOperation)]
    [InlineData(new[] { 1, 2, 3, 49 }, new[] { 1004, -1, -1, -1 }, InvalidInventoryOperation)]
    public void Members_that_are_missing_doubled_or_not_owned_are_refused(int[] characters, int[] cards, ErrorCode code)
    {
        Assert.Equal(code, Set(characters, cards)?.Code);
        // A refused choice must leave the default members in place.
        Assert.Equal([3, 2, 1, 7, 0, 0, 0, 0], Members());
    }

    GameError? Set(int[] characters, int[] cards) =>
        device.Refusal("myhome/set_member",
            new RequestSetMember { CharacterIdList = { characters }, CardIdList = { cards } });

    int[] Members()
    {
        var home = device.Home().HomeMember;
        return
        [
            home.CharacterId1, home.CharacterId2, home.CharacterId3, home.CharacterId4,
            home.CardId1, home.CardId2, home.CardId3, home.CardId4
        ];
    }
}
