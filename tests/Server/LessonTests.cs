/*
 * Checks lessons, in which seated characters earn fragments and experience while a charge lasts.
 * Pupil prepares a player who has unlocked lessons and owns both frames and charging items;
 * Charge, Seat and Get then send the requests, and Pass moves the server's clock between them.
 * What was earned is paid out in answers, so the order of seating, waiting and asking decides what
 * a test sees. Times are compared exactly in seconds, and Left turns the end of the charge into
 * seconds from now.
 */
using Nerith.Api.Training;
using static Nerith.General.TutorialDefine;

namespace Nerith.Server.Tests;

public sealed class LessonTests : IDisposable
{
    /// <summary>
    /// Riese and RieseInSummer are two characters of the same heroine, so they may not be seated
    /// together.
    /// </summary>
    const int Riese = 1, RieseInSummer = 41, Mireille = 2, Karin = 3;
    const int HalfHour = 400, TwoHours = 401, EightHours = 402, Frame = 410;

    readonly Testbed server = new();

    public void Dispose() => server.Dispose();

    [Fact]
    public void Time_pays_pieces_and_experience_until_the_charge_is_used_up()
    {
        var device = Pupil();
        Charge(device, (EightHours, 1));
        Seat(device, Riese, Mireille);
        var (before, level) = device.Read(
            static player => (player.Character(Riese)!.Fragment, player.Heroines.First().Level));
        Pass(hours: 5);
        // The home tells how lessons stood, so that the game can count from there.
        var home = device.Call<Api.Myhome.ResponseGet>("myhome/get", new Api.Myhome.RequestGet());
        Assert.Equal(5 * 3600, server.Now.ToUnixTimeSeconds() - home.LastEnergyUpdateAt);

        var answer = Get(device);
        // Both pupils are paid in one answer. PlayingSecond keeps the time that has not been paid
        // yet: one hour is left of the five.
        Assert.Equal([Riese, Mireille],
            answer.TUserCharacterInventoryList.Select(static character => character.CharacterId));
        Assert.InRange(answer.TUserCharacterInventoryList[0].Fragment - before, 1, 3);
        Assert.Equal([3600, 3600], answer.TrainingData.CharacterList.Select(static pupil => pupil.PlayingSecond));
        // Five of the eight charged hours are used, which leaves three.
        Assert.Equal(server.Now.ToUnixTimeSeconds() + 3 * 3600, answer.TrainingData.ChargeLimitAt);
        // Asking again at the same moment must not pay twice.
        Assert.Empty(Get(device).TUserCharacterInventoryList);

        // Two days later, only the three hours that were left have counted.
        Pass(hours: 48);
        answer = Get(device);
        // Of the 48 hours, three count. Together with the five before they make eight, which are
        // paid without a remainder.
        Assert.Equal([0, 0], answer.TrainingData.CharacterList.Select(static pupil => pupil.PlayingSecond));
        // A used up charge ends now, not in the past, so that the next charge counts from the
        // present.
        Assert.Equal(server.Now.ToUnixTimeSeconds(), answer.TrainingData.ChargeLimitAt);
        Assert.True(answer.TUserHeroineInventoryList[0].Level > level);
        Assert.NotEmpty(answer.HeroineRewardList);
    }

    [Fact]
    public void An_empty_room_uses_no_charge_and_who_leaves_late_is_still_paid()
    {
        var device = Pupil();
        Charge(device, (TwoHours, 3));
        Pass(hours: 30);
        // Three items of two hours make six, and after 30 hours in an empty room six are still
        // left: the end of the charge moves along with the clock.
        Assert.Equal(6 * 3600, Left(Get(device)));
        Seat(device, Riese, 0);
        var before = device.Read(static player => player.Character(Riese)!.Fragment);
        Pass(hours: 5);
        // Riese is replaced before anybody has asked for her pay, so the server must keep account
        // of her five hours.
        Seat(device, Karin, 0);
        Pass(hours: 1);
        var answer = Get(device);
        // The single character paid is Riese. Karin's one hour is not enough for a payment, and it
        // starts from zero instead of continuing Riese's time.
        Assert.True(Assert.Single(answer.TUserCharacterInventoryList).Fragment > before);
        Assert.Equal((Karin, 3600),
            (answer.TrainingData.CharacterList[0].CharacterId, answer.TrainingData.CharacterList[0].PlayingSecond));
    }

    [Theory]
    [InlineData(false, 12)]
    [InlineData(true, 24)]
    public void The_growth_pass_doubles_what_items_charge_and_the_most_that_is_held(bool isBoosted, int most)
    {
        var device = Pupil(player => player.User.AccelerationLimitAt = isBoosted ? player.Realm.Now + 3600 : 0);
        Charge(device, (HalfHour, 2), (TwoHours, 0));
        // Two half hours charge one hour, or two with the pass. The zero beside them is accepted,
        // though an order of nothing but zero is refused elsewhere.
        Assert.Equal(most / 12 * 3600, Left(Get(device)));
        // Sixteen more hours would make 17, or 34 with the pass; the charge stops at 12 or 24
        // instead of being refused. Only a charge that is already full refuses an item.
        Charge(device, (EightHours, 2));
        Assert.Equal(most * 3600, Left(Get(device)));
        Assert.Contains("これ以上", device.Refusal("training/charge", Order((HalfHour, 1)))!.Message);
    }

    [Fact]
    public void What_a_player_cannot_have_is_refused_without_a_trace()
    {
        var device = Pupil();
        // The player owns five of each item. Counts must be positive, paired one to one with ids,
        // and name an id once. In the last row one good entry does not save an order whose other
        // entry exceeds the stock.
        foreach (var (request, words) in new (RequestCharge, string)[]
        {
            (Order((HalfHour, 0)), "個数"), (Order((HalfHour, -1)), "個数"), (Order((HalfHour, int.MaxValue)), "所持数"),
            (Order((HalfHour, 1), (HalfHour, 1)), "個数"), (new() { ItemIdList = { HalfHour } }, "個数"), (Order((1, 1)), "使えません"),
            (Order((HalfHour, 1), (EightHours, 99)), "所持数")
        })
            Assert.Contains(words, device.Refusal("training/charge", request)!.Message);
        // Exactly two seats have to be named, with 0 for an empty one.
        foreach (var (members, words) in new (int[], string)[]
        {
            ([Riese], "枠"), ([Riese, Mireille, Karin], "枠"), ([Riese, RieseInSummer], "同じヒロイン"), ([Riese, Riese], "同じヒロイン"),
            ([99999, 0], "所持して"), ([8, 0], "所持して")
        })
            Assert.Contains(words, device.Refusal("training/set_member", new RequestSetMember { CharacterIdList = { members } })!.Message);
        Assert.Contains("まだ", server.NewPlayer().Refusal("training/get", new RequestGet())!.Message);
    }

    [Fact]
    public void A_ticket_from_the_shop_opens_the_second_frame_once()
    {
        // The number of frames follows from the item, so taking it away closes the second frame
        // again.
        var device = Pupil(static player => player.Items.Remove(player.Items.First(static item => item.ItemId == Frame)));
        Assert.Equal(1, Get(device).TrainingData.FrameReleaseCnt);
        var order = new Api.Shop.RequestBuy { ShopId = 1, BuyCount = 1 };
        device.Call<Api.Shop.ResponseBuy>("shop/buy", order);
        Assert.Equal(2, Get(device).TrainingData.FrameReleaseCnt);
        Assert.NotNull(device.Refusal("shop/buy", order));
    }

    /// <summary>
    /// The two lists are matched by position, so both are filled from the same array.
    /// </summary>
    static RequestCharge Order(params (int Id, int Count)[] items) => new()
    {
        ItemIdList = { items.Select(static item => item.Id) }, ItemQuantityList = { items.Select(static item => item.Count) }
    };

    static ResponseGet Get(Device device) => device.Call<ResponseGet>("training/get", new RequestGet());

    static void Charge(Device device, params (int, int)[] items) =>
        device.Call<ResponseCharge>("training/charge", Order(items));

    static void Seat(Device device, params int[] members) =>
        device.Call<ResponseSetMember>("training/set_member", new RequestSetMember { CharacterIdList = { members } });

    long Left(ResponseGet answer) => answer.TrainingData.ChargeLimitAt - server.Now.ToUnixTimeSeconds();

    void Pass(int hours) => server.Now += TimeSpan.FromHours(hours);

    /// <summary>Somebody who has both frames, some to fill them with, and something to charge them.</summary>
    Device Pupil(Action<Player>? change = null) => server.NewPlayer(player =>
    {
        player.ClearUpTo(BattleCategory.MainQuest, StoryUnlocks.Quests[eTutorialIds.LESSON_PREPARATION_14]);
        foreach (var id in new[] { Riese, RieseInSummer, Mireille, Karin })
            if (player.Character(id) is not { GetAt: not "" })
                player.Give(eRewardTypes.Character, id, 1);
        foreach (var id in new[] { HalfHour, TwoHours, EightHours })
            player.Give(eRewardTypes.Item, id, 5);
        player.Give(eRewardTypes.Item, Frame, 1);
        player.Give(eRewardTypes.Crystal, GameDefine.FREE_CRYSTAL_ID, 1000);
        // The change runs last, so a test can take away or overwrite what the setup has given.
        change?.Invoke(player);
    });
}
