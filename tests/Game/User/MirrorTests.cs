/*
 * Merges records into LocalUser and checks what it then holds, what its properties and lists
 * reported on the way, and what it works out from them. Tables of named cases feed the theories: a
 * test receives only the name and looks up the action and the expected text itself. Tests that
 * touch LocalUser first open an offline session, as the record and the clock are shared statics.
 * Listeners are attached between the starting merge and the change, or they would hear the set-up
 * too.
 */
using Nerith.Api.DataUserDating;
using Nerith.Api.DataUserDeck;
using Nerith.Api.DataUserInventory;
using Nerith.Api.DataUserLesson;
using Nerith.Api.User;
using Nerith.Date;

namespace Nerith.Game.Tests;

/// <summary>How answers are merged into the player's record, and which changes its properties report.</summary>
public sealed class MirrorTests
{
    /// <summary>
    /// Unix seconds, fixed so that expected texts can be exact. The lesson test prints Noon + 600
    /// as 17:10:00, nine hours ahead of UTC.
    /// </summary>
    const long Noon = 1_800_000_000;

    static LocalUser User => LocalUser.Instance;

    static UserData Account() => new()
    {
        Name = "アオバ", Level = 3, Money = 100, FreeCrystal = 50, Stamina = new() { Stamina_ = 20, StaminaMax = 60 }, OfferLimitAtList = { 7 }
    };

    /// <summary>
    /// Heard lists the reports in the order they arrive. A closing time equal to Noon is reported
    /// but does not open the shop; Noon + 60 reports both. A missing stamina record reports
    /// nothing, whereas a zero in a plain number counts as a real value.
    /// </summary>
    static readonly Dictionary<string, (Action<UserData> Change, string Heard)> accounts = new()
    {
        ["the same record"] = (_ => { }, ""),
        ["gold alone"] = (user => user.Money = 99, "Gold=99"),
        ["a level with its stamina"] =
            (user => (user.Level, user.Stamina.Stamina_, user.Stamina.StaminaMax) = (4, 82, 62), "PlayerLv=4 Stamina=82 StaminaMax=62"),
        ["no stamina record"] = (user => user.Stamina = null, ""),
        ["absent numbers are zero"] = (user => (user.Money, user.FreeCrystal) = (0, 0), "Gold=0 FreeCrystal=0"),
        ["a shop that closes now"] = (user => user.CloseLimitedAt = Noon, $"CloseAtLimitedShop={Noon}"),
        ["a shop that closes later"] = (user => user.CloseLimitedAt = Noon + 60, $"CloseAtLimitedShop={Noon + 60} IsOpenLimitedShop=True"),
        ["a flag beyond 32"] = (user => user.TutorialFlags = 1L << 40, $"TutorialFlags={1L << 40}")
    };

    public static TheoryData<string> Accounts => [.. accounts.Keys];

    [Theory, MemberData(nameof(Accounts))]
    public async Task An_account_record_tells_of_exactly_what_has_changed(string what)
    {
        await using var player = await Session.Offline();
        TimeEx.SetServerTime(Noon);
        User.UpdateUser(Account());
        var (heard, offers) = (HearEveryValue(), Hear(User.ValidSpecialOfferIdList, end => $"{end}"));
        var next = Account();
        accounts[what].Change(next);
        User.UpdateUser(next);
        Assert.Equal(accounts[what].Heard, string.Join(' ', heard));
        // The offers are the same in both records, yet a merge empties and refills their list, so
        // these two reports are expected in all cases.
        Assert.Equal(["cleared", "+7"], offers);
    }

    /// <summary>
    /// Heard writes an addition as +item×quantity and a replacement as old&gt;new; Held is the list
    /// afterwards, in its own order. A new record goes to the end even with a lower id. Spending
    /// alters the held object itself: 13×2 less 2 stays listed as 13×0, and the list reports
    /// nothing.
    /// </summary>
    static readonly Dictionary<string, (Action Merge, string Heard, string Held)> items = new()
    {
        ["a held record"] = (() => User.UpdateTUserItemInventory(Item(5, 13, 9)), "13×2>13×9", "13×9 17×1"),
        ["a new record with a lower id"] = (() => User.UpdateTUserItemInventory(Item(2, 11, 4)), "+11×4", "13×2 17×1 11×4"),
        ["one record twice"] = (() => User.UpdateTUserItemInventory([Item(9, 20, 1), Item(9, 20, 3)]), "+20×1 20×1>20×3", "13×2 17×1 20×3"),
        ["no records"] = (() => User.UpdateTUserItemInventory([]), "", "13×2 17×1"),
        ["spending in place"] = (() => User.SubTUserItemInventoryByItemId(13, 2), "", "13×0 17×1"),
        ["a full load"] = (() => User.UpdateInventory(new() { TUserItemInventoryList = { Item(6, 17, 8) } }), "cleared +17×8", "17×8")
    };

    public static TheoryData<string> Items => [.. items.Keys];

    [Theory, MemberData(nameof(Items))]
    public async Task Records_replace_their_like_and_are_found_afterwards(string what)
    {
        await using var player = await Session.Offline();
        User.UpdateTUserItemInventory([Item(5, 13, 2), Item(6, 17, 1)]);
        Assert.Equal(2, User.GetTUserItemMaterialQuantity(13));
        // Taken before the merge and read after it, so this must be the live list and not a
        // snapshot.
        var held = User.GetTUserItemInventoryAll();
        var heard = Hear(held, Describe);
        items[what].Merge();
        Assert.Equal((items[what].Heard, items[what].Held), (string.Join(' ', heard), string.Join(' ', held.Select(Describe))));
        // The lookup must give the very object that the list holds, or null where the item is
        // absent, so an outdated index fails here.
        foreach (var id in (int[])[11, 13, 17, 20])
            Assert.Same(held.FirstOrDefault(item => item.ItemId == id), User.GetTUserItemInventoryFromItemID(id));

        static string Describe(TUserItemInventory item) => $"{item.ItemId}×{item.Quantity}";
    }

    [Fact]
    public async Task The_limited_shop_closes_at_a_date_as_at_its_seconds()
    {
        await using var player = await Session.Offline();
        TimeEx.SetServerTime(Noon);
        // The fraction is cut off, not rounded: 60.9 becomes 60.
        User.UpdateLimitedShopCloseAt(DateTime.UnixEpoch.AddSeconds(Noon + 60.9));
        Assert.Equal((Noon + 60, true), (User.CloseAtLimitedShop.CurrentValue, User.IsOpenLimitedShop.CurrentValue));
    }

    [Fact]
    public async Task A_full_load_keeps_what_it_does_not_carry()
    {
        await using var player = await Session.Offline();
        User.UpdateTUserWeaponMaterialInventory(new TUserWeaponMaterialInventory { Id = 1, WeaponMaterialId = 4, Quantity = 6 });
        // This load has voices but no weapon materials. A list that is empty must leave its part
        // of the record alone, while a filled item list replaces what was held.
        User.UpdateInventory(new() { TUserVoiceInventoryList = { new TUserVoiceInventory { Id = 1, VoiceId = 77 } } });
        Assert.Equal(6, User.GetTUserWeaponMaterialInventoryByMaterialId(4)?.Quantity);
        Assert.NotNull(User.GetTUserVoiceInventory(77));
    }

    /// <summary>Each row is written character/first sub-character/first card/weapon.</summary>
    static readonly Dictionary<string, (Action Edit, string Rows)> edits = new()
    {
        ["the leader of another slot keeps cards and weapon"] =
            (() => User.UpdateChara(1, 0, 201, isWeaponTypeChange: true), "201/301/12/2 101/0/11/1"),
        ["a sub-character and the leader change places"] =
            (() => User.UpdateChara(1, 0, 301, isWeaponTypeChange: false), "301/0/11/1 201/101/12/2"),
        ["another kind of weapon is put away"] = (() => User.UpdateChara(1, 0, 401, isWeaponTypeChange: true), "401/0/11/0 201/301/12/2"),
        ["an emptied slot keeps card and weapon"] = (() => User.UpdateChara(1, 1, 0, isWeaponTypeChange: false), "101/0/11/1 0/0/12/2"),
        ["weapons change hands"] = (() => User.UpdateWeapon(1, 1, 1), "101/0/11/2 201/301/12/1"),
        ["cards change hands"] = (() => User.UpdateSupportCard(1, 0, 0, 12), "101/0/12/1 201/301/11/2"),
        ["a card for no place leaves the deck"] = (() => User.UpdateSupportCard(1, 0, 9, 12), "101/0/11/1 201/301/0/2")
    };

    public static TheoryData<string> Edits => [.. edits.Keys];

    [Theory, MemberData(nameof(Edits))]
    public async Task Nothing_stands_in_a_deck_twice(string what)
    {
        await using var player = await Session.Offline();
        // Edits are read against these rows: 101/0/11/1 and 201/301/12/2. Choosing 201 for slot 0
        // swaps the whole rows; choosing 301 swaps only it and 101, and cards and weapons stay in
        // their slots. Card 12 sent to place 9 leaves slot 1 and goes nowhere.
        User.UpdateDeckSet(new DeckSet
        {
            DeckList =
            {
                new Deck { DeckNo = 1, Idx = 0, CharacterId = 101, CardId1 = 11, MainUserWeaponInventoryId = 1 },
                new Deck { DeckNo = 1, Idx = 1, CharacterId = 201, SubCharacterId1 = 301, CardId1 = 12, MainUserWeaponInventoryId = 2 }
            }
        });
        edits[what].Edit();
        Assert.Equal(edits[what].Rows, string.Join(' ', User.GetDeckCharactersByNumber(1)
            .Select(row => $"{row.CharacterId}/{row.SubCharacterId1}/{row.CardId1}/{row.MainUserWeaponInventoryId}")));
    }

    /// <summary>
    /// Three tickets are missing and the last returns after 700 seconds. At 300 seconds each, the
    /// first is due at 700 - 2 × 300 = 100, so 99 still gives 2 and 101 gives 3. The maximum of 5
    /// caps the rest.
    /// </summary>
    [Theory]
    [InlineData(-400, 2)]  // never fewer than the server has told
    [InlineData(99, 2)]
    [InlineData(101, 3)]
    [InlineData(9000, 5)]
    public async Task Tickets_come_back_by_the_clock_of_the_server(int seconds, int tickets)
    {
        await using var player = await Session.Offline();
        TimeEx.SetServerTime(Noon);
        // The clock is stopped after each setting, so that the test's own running time cannot
        // carry 99 past 100.
        TimeEx.Pause();
        User.UpdatePvPChallengeTicket(new() { Num = 2, Max = 5, RecoveryTime = 300, RecoveryMaxTime = 700 });
        TimeEx.SetServerTime(Noon + seconds);
        TimeEx.Pause();
        Assert.Equal(tickets, User.GetPvPChallengeTicket());
    }

    [Fact]
    public async Task The_device_knows_a_finished_lesson_after_the_login_has_ended()
    {
        await using var player = await Session.Offline();
        TimeEx.SetServerTime(Noon);
        User.UpdateLessonData(new UserLessonFrame { FrameSetNo = 1, HeroineId = 4, LessonId = 1, FinishAt = Noon + 600 });
        var hasEnded = false;
        User.Gold.Subscribe(_ => { }, _ => hasEnded = true);
        Assert.Equal("SpaceData( ID:1, LessonID:1, CharacterID:4, At:2027-01-15 17:10:00, Liberation:0 )", User.GetUserLessonFrame(1).Str());
        LocalUser.Reset();
        Assert.True(hasEnded);
        // The lesson has to outlive the reset above. It is unfinished at Noon, and finished from
        // exactly FinishAt on, for heroine 4 but not for 5.
        Assert.False(User.IsCompleteLesson());
        TimeEx.SetServerTime(Noon + 600);
        Assert.Equal((true, false), (User.IsCompleteLesson(4), User.IsCompleteLesson(5)));
    }

    /// <summary>
    /// Outer brackets may be missing or doubled, and the empty place in S,A,,B is not counted.
    /// After one greeting of C,S,A the best is still C; a done count beyond the list does not fail.
    /// 0 and X add to the count but rank no higher than D.
    /// </summary>
    [Theory]
    [InlineData("[S,A,,B]", 0, 3, DateResultRank.S)]
    [InlineData("C,S,A", 1, 3, DateResultRank.C)]
    [InlineData("[[A]]", 5, 1, DateResultRank.A)]
    [InlineData("[0,X,3]", 2, 3, DateResultRank.D)]
    [InlineData("[]", 0, 0, DateResultRank.D)]
    [InlineData("", 0, 0, DateResultRank.D)]
    public void The_drawn_greetings_of_an_outing_are_read(string drawn, int done, int count, DateResultRank best)
    {
        var spot = new DateSpot { LotResult = drawn };
        Assert.Equal((count, best), (spot.ResultCount(), spot.BestResult(done)));
    }

    static TUserItemInventory Item(int id, int itemId, int quantity) => new() { Id = id, ItemId = itemId, Quantity = quantity };

    /// <summary>Listens to every property of the record that holds one value.</summary>
    static List<string> HearEveryValue()
    {
        var heard = new List<string>();
        // Reflection finds the properties, so one added to LocalUser is heard without a change
        // here. Its declared type must be exactly ReadOnlyReactiveProperty; a derived type is
        // passed over. The dynamic cast lets the runtime choose T for Listen.
        foreach (var view in typeof(LocalUser).GetProperties())
            if (view.PropertyType.IsGenericType && view.PropertyType.GetGenericTypeDefinition() == typeof(ReadOnlyReactiveProperty<>))
                Listen(view.Name, (dynamic)view.GetValue(User)!, heard);
        return heard;
    }

    /// <summary>
    /// A reactive property sends its current value on subscribing; Skip(1) drops that and leaves
    /// the changes.
    /// </summary>
    static void Listen<T>(string name, Observable<T> view, List<string> heard) =>
        view.Skip(1).Subscribe(value => heard.Add($"{name}={value}"));

    /// <summary>
    /// One list takes all four kinds of report, so their order among each other can be checked too.
    /// </summary>
    static List<string> Hear<T>(ReactiveCollection<T> list, Func<T, string> describe)
    {
        var heard = new List<string>();
        list.Added.Subscribe(change => heard.Add($"+{describe(change.Item)}"));
        list.Removed.Subscribe(change => heard.Add($"-{describe(change.Item)}"));
        list.Replaced.Subscribe(change => heard.Add($"{describe(change.Old)}>{describe(change.New)}"));
        list.Cleared.Subscribe(_ => heard.Add("cleared"));
        return heard;
    }
}
