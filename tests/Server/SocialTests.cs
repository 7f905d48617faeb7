/*
 * Checks the present box, the exchange, the letters of heroines and the following of other
 * players. Each test prepares a player on the Testbed, sends the calls a device would send and
 * compares the answers with what the player then holds. Receive and Trade build the two requests
 * that are used most, and Trader makes a player with enough goods for the exchange. The tests of
 * offers and followers also move server.Now.
 */
using Nerith.Api.Exchange;
using Nerith.Api.Friend;
using Nerith.Api.Presentbox;

namespace Nerith.Server.Tests;

public sealed class SocialTests : IDisposable
{
    /// <summary>
    /// The first five are ids of items, the last two are ids of exchange offers.
    /// </summary>
    const int Tea = 1, Bronze = 500, Silver = 501, Gold = 502, Stamp = 170, SilverOffer = 1, RainbowOffer = 3;
    const int Full = GameDefine.ITEM_LIMIT_CAPACITY;

    readonly Testbed server = new();

    public void Dispose() => server.Dispose();

    [Fact]
    public void What_does_not_fit_stays_in_the_box_and_nothing_comes_twice()
    {
        // Gives ten more than there is room for, so the bag is full and ten wait in the box.
        var device = server.NewPlayer(
            static player => player.Give(eRewardTypes.Item, Tea, Full - player.Quantity(Tea) + 10));
        Assert.Equal((int)eNotReceiveType.AllNotReceived, Receive(device).NotReceiveType);

        // Room for 4 splits the present of 10: four are received and six stay as the rest.
        device.Change(static player => player.Take(eRewardTypes.Item, Tea, 4));
        var part = Receive(device);
        Assert.Equal((int)eNotReceiveType.PartNotReceived, part.NotReceiveType);
        Assert.Equal((4, 6),
            (part.PresentReceivedList.Single().RewardList.Quantity, part.PresentList.Single().RewardList.Quantity));

        device.Change(static player => player.Take(eRewardTypes.Item, Tea, 100));
        var id = part.PresentList[0].Id;
        // An id belongs to one player's box, so another player gets nothing for it.
        Assert.Empty(Receive(server.NewPlayer(), id).PresentReceivedList);
        // The same id is sent twice in one call and then once more, but may count only once.
        Assert.Equal((int)eNotReceiveType.AllReceived, Receive(device, id, id).NotReceiveType);
        Assert.Empty(Receive(device, id).PresentReceivedList);
        // The bag was full, lost 100 and gained 6. Had the rest been given twice, this would be
        // Full - 88.
        Assert.Equal(Full - 94, device.Read(static player => player.Quantity(Tea)));
        // The history tells the latest receipt first.
        Assert.Equal([6, 4], device.Call<ResponseHistory>("presentbox/history", new RequestHistory { Page = 1 })
            .PresentList.Select(static present => present.RewardList.Quantity));
    }

    [Fact]
    public void Weapons_beyond_the_armoury_wait_in_the_box()
    {
        const int most = GameDefine.MAX_WEAPON_POSSESSION_NUM;
        var weaponId = Testbed.Master.Rows<MWeapon>()[0].Id;
        // Two weapons too many are given, and asking for them while the armoury is full leaves
        // both in the box.
        var device = server.NewPlayer(
            player => player.Give(eRewardTypes.Weeapon, weaponId, most - player.Weapons.Count() + 2));
        Assert.Equal(2, Receive(device).PresentList.Single().RewardList.Quantity);
        Assert.Equal(most, device.Read(static player => player.Weapons.Count()));
    }

    [Fact]
    public void An_exchange_takes_its_costs_and_counts_towards_its_limit()
    {
        var device = Trader();
        var before = device.Read(static player => player.Quantity(Gold));
        // Seven of ten are taken at 5 gold each. Trader hands out 500 gold, so the refusals of 4
        // and of 1 below come from the limit and not from poverty.
        Assert.Equal(3,
            device.Call<ResponseChange>("exchange/change", Trade(RainbowOffer, 7)).ExchangeList.Single().LimitCount);
        Assert.Equal(before - 35, device.Read(static player => player.Quantity(Gold)));
        Assert.NotNull(device.Refusal("exchange/change", Trade(RainbowOffer, 4)));
        Assert.Equal(0,
            device.Call<ResponseChange>("exchange/change", Trade(RainbowOffer, 3)).ExchangeList.Single().LimitCount);
        Assert.NotNull(device.Refusal("exchange/change", Trade(RainbowOffer, 1)));
    }

    [Theory]
    [InlineData(SilverOffer, 0, 0)]
    [InlineData(SilverOffer, -1, 0)]
    [InlineData(SilverOffer, 30, 0)]    // hearts enough, but not the gold
    [InlineData(9999, 1, 0)]
    [InlineData(SilverOffer, 1, 200)]   // after its end
    public void An_exchange_that_cannot_be_had_changes_nothing(int offer, int count, int yearsLater)
    {
        var device = Trader();
        // The clock moves only after the trader was made, so just the exchange itself happens
        // after the offer's end.
        server.Now = server.Now.AddYears(yearsLater);
        Assert.NotNull(device.Refusal("exchange/change", Trade(offer, count)));
    }

    [Fact]
    public void Every_heroine_whom_a_player_has_met_has_written()
    {
        var device = server.NewPlayer(static player => player.Give(eRewardTypes.Character, 4, 1));
        var page = device.Call<Api.Profile.ResponseGetLetter>("profile/get_letter",
            new Api.Profile.RequestGetLetter { PageNo = 1 });
        Assert.Equal((1, device.Read(static player => player.Heroines.Count)),
            (page.LetterTotalPage, page.LetterList.Count));
        Assert.All(page.LetterList, letter => Assert.NotEmpty(device.Call<Api.Profile.ResponseGetLetterDetails>(
            "profile/get_letter_details", new Api.Profile.RequestGetLetterDetails { UserLetterId = letter.UserLetterId }).Message));
        // Letter 8 must not be among those above, as each of them has to open.
        Assert.NotNull(
            device.Refusal("profile/get_letter_details", new Api.Profile.RequestGetLetterDetails { UserLetterId = 8 }));
    }

    [Fact]
    public void Residents_follow_back_after_a_while_unless_they_were_left_and_people_never_by_themselves()
    {
        // Here nobody settles the residents in a constructor, so it has to happen before
        // ResidentsNear can name any.
        server.Dispatcher.Prepare(Residents.Settle);
        var device = server.NewPlayer();
        var residents = device.Read(static player => player.Realm.ResidentsNear(1));
        // Follows two residents and one real player. The second resident is left again at once, so
        // after three hours only the first may have followed back.
        foreach (var code in new[] { residents[0], residents[1], server.NewPlayer().User.FollowCode })
            device.Call<ResponseFollow>("friend/follow", new RequestFollow { FollowCode = code });
        device.Call<ResponseFollowRelease>("friend/follow_release",
            new RequestFollowRelease { FollowCode = residents[1] });
        Assert.Empty(Followers());

        server.Now = server.Now.AddHours(3);
        Assert.Equal([residents[0]], Followers());
        device.Call<ResponseFollowerRelease>("friend/follower_release",
            new RequestFollowerRelease { FollowCode = residents[0] });
        // A follower who was sent away stays away, although the player still follows him.
        Assert.Empty(Followers());

        IEnumerable<string> Followers() => device.Call<Api.Friend.ResponseGet>("friend/get", new Api.Friend.RequestGet())
            .FriendData.FollowerList.Select(static friend => friend.FollowCode);
    }

    Device Trader() => server.NewPlayer(static player =>
    {
        player.User.Money = 10_000;
        foreach (var item in new[] { Bronze, Silver, Gold, Stamp })
            player.Give(eRewardTypes.Item, item, 500);
    });

    static RequestChange Trade(int offer, int count) => new() { ExchangeId = offer, ChangeCount = count };

    /// <summary>
    /// Without ids the call asks for everything in the box; the initializer adds the given ids to
    /// the request's list.
    /// </summary>
    static ResponseReceive Receive(Device device, params int[] ids) =>
        device.Call<ResponseReceive>("presentbox/receive", new RequestReceive { Page = 1, IdList = { ids } });
}
