using Nerith.Api.DataUserFriend;
using Nerith.Api.DataUserInventory;
using Nerith.UI;
using static Nerith.UI.FilterContent;
using static Nerith.UI.ListManager;
using static Nerith.UI.SortUtility;
using static Nerith.UI.SortUtility.SortCategory;

namespace Nerith.Game.Tests.Units;

public sealed class SortingTests
{
    const string Format = "CharaListSettings{0}";
    const int StarFestival = 2;

    /// <summary>
    /// Riese with one star and at her cap, Mireille of the festival, Sylvie with pieces for a star, Adele with five.
    /// </summary>
    static List<InventoryData> Characters() =>
    [
        new CharacterData(new TUserCharacterInventory { Id = 4, CharacterId = 1, Rare = 1, Level = 40 }),
        new CharacterData(new TUserCharacterInventory { Id = 3, CharacterId = 50, Rare = 3, Level = 10 }),
        new CharacterData(new TUserCharacterInventory { Id = 1, CharacterId = 5, Rare = 2, Level = 20, Fragment = 999 }),
        new CharacterData(new TUserCharacterInventory { Id = 2, CharacterId = 4, Rare = 5, Level = 150, Fragment = 999 })
    ];

    static List<CardData> Cards() =>
    [
        new(new TUserCardInventory { Id = 1, CardId = 170, Rare = 4, Level = 5, LimitBreakTimes = 1, SkillLevel = 10 }),
        new(new TUserCardInventory { Id = 2, CardId = 1001, Rare = 1, Level = 50, LimitBreakTimes = 4, SkillLevel = 1 }),
        new(new TUserCardInventory { Id = 3, CardId = 1010, Rare = 2, Level = 9, SkillLevel = 3 })
    ];

    /// <summary>
    /// A plain sword at its cap, a spear of MAG with a share of MGR, two swords of ATK with a share of DEF.
    /// </summary>
    static List<InventoryData> Weapons()
    {
        TUserWeaponInventory[] owned =
        [
            new() { Id = 901, WeaponId = 103, Level = 1 }, new() { Id = 902, WeaponId = 205, Level = 7 },
            new() { Id = 903, WeaponId = 102, Level = GameDefine.GetWeaponMaxLevel(2) },
                new() { Id = 904, WeaponId = 103, Level = 2 }
        ];
        LocalUser.Instance.DeleteTUserWeapon([.. LocalUser.Instance.GetTUserWeaponInventoryAll()
            .Select(weapon => weapon.Id)]);
        LocalUser.Instance.UpdateTUserWeaponInventory(owned);
        return [.. OwnedUnitLists.Weapons()];
    }

    static string Ids(IEnumerable<InventoryData> units) => string.Join(' ', units.Select(unit => unit.InventoryID));

    static void Check<T>(Func<T, string> actual, params (T Case, string Expected)[] table) =>
        Assert.Equal(table.Select(row => $"{row.Case}: {row.Expected}"),
            table.Select(row => $"{row.Case}: {actual(row.Case)}"));

    [Fact]
    public async Task Units_are_sorted_by_one_key_and_then_by_the_book()
    {
        await using var player = await Session.LoggedIn();
        LocalUser.Instance.UpdateEventList([StarFestival]);
        static Func<SortCategory, string> Order(List<InventoryData> units) => key =>
            Ids(UnitSort.Arrange(units, new() { basicSortCategory = key }));

        var book = Ids(Characters().OrderBy(unit => ((CharacterData)unit).Book_ID));
        Check(Order(Characters()), (GetTime, "1 2 3 4"), (ID, "4 3 2 1"), (Lv, "3 1 4 2"), (Rarity, "4 1 3 2"),
            (WeaponType, "4 2 3 1"), (EventEffect, "4 2 1 3"), (LimitBreak, book), ((SortCategory)99, book));
        Check(Order([.. Cards()]), (LimitBreak, "3 1 2"), (Rarity, "2 3 1"), (PossessionNum, "2 3 1"), (Lv, "1 3 2"));
        Check(Order(Weapons()), (ID, "903 901 904 902"), (Lv, "901 904 902 903"), (PossessionNum, "903 902 901 904"),
            (HP, "903 901 904 902"));

        foreach (var (key, value) in new (SortCategory, Func<CharacterData, int>)[]
            { (StruggleForce, c => c.Power), (HP, c => c.Hp), (Atk, c => c.Atk), (Def, c => c.Def), (MAtk, c => c.Int),
                (MDef, c => c.Mgr), (Spd, c => c.Agi) })
        {
            var falling =
                UnitSort.Arrange(Characters(), new() { basicSortCategory = key, orderCategory = OrderCategory.Descending });
            Assert.Equal(falling.Cast<CharacterData>().Select(value).OrderDescending(),
                falling.Cast<CharacterData>().Select(value));
        }
    }

    [Fact]
    public async Task A_unit_must_pass_every_group_and_one_entry_of_each()
    {
        await using var player = await Session.LoggedIn();
        LocalUser.Instance.UpdateEventList([StarFestival]);
        static Func<string, string> Left(List<InventoryData> units) => groups =>
        {
            var setting = new SortParam();
            foreach (var group in groups.Split(' ', StringSplitOptions.RemoveEmptyEntries).Select(text => text.Split('=')))
                setting[Enum.Parse<RefineCategory>(group[0])].AddRange(NumberList.Read(group[1]));
            return Ids(UnitSort.Arrange(units, setting));
        };

        Check(Left(Characters()), ("", "1 2 3 4"), ("Rarity=4", "2"), ("Rarity=4,-1", "1 2 3 4"), ("Rarity=0,1", "1 4"),
            ("Heroine=1", "3"), ("WeaponType=0", "2 4"), ("WeaponType=0 Rarity=0", "4"), ("Element=1 Heroine=0", "4"),
            ("Element=2 Heroine=0", ""), ("MainSkillType=0 Heroine=0", "4"), ("CardRarity=3", "1 2 3 4"),
            ("ExcludeRefine=0", "1 2 3"), ("ExcludeRefine=0,3", "1"), ("ExcludeRefine=-1,0", "1 2 3 4"),
            ("ExcludeRefine=1", "1 2 3 4"), ("ExcludeRefine=2", "3"));
        Check(Left([.. Cards()]), ("CardRarity=3", "1"), ("Rarity=3", "1 2 3"), ("Heroine=0", "2"),
            ("ExcludeRefine=0", "1 3"), ("ExcludeRefine=1", "1 3"), ("ExcludeRefine=2", "1"), ("ExcludeRefine=3", "1 2 3"));
        Check(Left(Weapons()), ("Param=0", "901 903 904"), ("Param=1,2", "902"), ("Param_Rate=0", ""),
            ("Param_Rate=1", "901 904"), ("Param_Rate=-1", "901 902 903 904"), ("WeaponType=1", "902"),
            ("Rarity=2", "901 904"), ("ExcludeRefine=0", "901 902 904"));
    }

    [Fact]
    public async Task Friends_cards_abilities_and_the_book_have_their_own_rules()
    {
        await using var player = await Session.LoggedIn();
        LocalUser.Instance.UpdateEventList([]);
        static Friend Lending(int id, int level, int rare) =>
            new() { FriendCharacter = new() { CharacterId = id, CharacterLevel = level, Rare = rare, SkillLevel = 1 } };
        Friend[] friends = [Lending(50, 30, 5), Lending(1, 20, 1), new(), Lending(4, 10, 5)];
        int[] Levels(FriendSortUtility.SortParam setting) =>
            [.. FriendSortModel.Sort([.. FriendSortModel.Refine(friends, setting)], setting)
                .Select(friend => FriendSortModel.CharaData(friend).Level)];
        Assert.Equal([0, 10, 20, 30], Levels(new()));
        Assert.Equal([30, 10], Levels(new() { rarityRefineParam = { 4 }, orderCategory = OrderCategory.Descending }));
        Assert.Empty(Levels(new() { excludeRefineParam = { 0 } }));

        static string Left(FormationSortParam setting) =>
            Ids(FormationSortModel.Sort([.. FormationSortModel.Refine(Cards(), setting)], setting));
        Assert.Equal("2 3 1", Left(new FormationCardSortParam { basicSortType = FormationSortModel.SortType.Rarity }));
        Assert.Equal("1 2 3", Left(new FormationCardSortParam { basicSortType = FormationSortModel.SortType.SkillType,
            excludeRefineType = { -1, 1 } }));
        Assert.Equal("2", Left(new FormationCardSortParam { excludeRefineType = { 1, 2 } }));
        Assert.Equal("2 3 1", Left(new FormationSkillSortParam { basicSortType = FormationSortModel.SortType.Lv }));
        Assert.Equal("1", Left(new FormationSkillSortParam { rankRefineType = { 5 } }));

        var rarest = new SortParam { basicSortCategory = Rarity, orderCategory = OrderCategory.Descending,
            heroineRefineParam = { 0 } };
        rarest.excludeRefineParam.Add(2);
        Assert.Equal([4, 3, 3, 2, 1], FixedCardDataSort.SortAndRefine([.. MasterData.GetMCardAll(),
            new() { HeroineId = 1 }], rarest).Select(row => row.Rare));
        Assert.Equal([49, 41, 1],
            FixedCharaDataSort.SortAndRefine([.. MasterData.GetMCharacterAll()], rarest).Select(row => row.Id));
    }

    [Fact]
    public async Task The_popup_offers_what_fits_the_list_and_the_season()
    {
        await using var player = await Session.LoggedIn();
        LocalUser.Instance.UpdateEventList([1, 99]);
        static string Offer(DisplayType type)
        {
            var offer = new DisplayCategory(type);
            offer.SetSortDisplay(LimitBreak, true);
            return string.Join(" | ", string.Join(' ', offer.SortKeys.Select(key => (int)key)),
                string.Join(' ', offer.RefineGroups.Select(group => (int)group)),
                    string.Join(' ', offer.Exclusions.Select(entry => (int)entry)));
        }

        Check<DisplayType>(Offer, (DisplayType.Character, "0 1 2 4 5 6 7 10 11 12 13 14 15 16 | 0 2 3 4 7 8 | 0 3"),
            (DisplayType.Card, "0 1 2 3 4 6 7 10 11 12 13 14 15 16 | 1 2 4 7 8 | 0 1"),
                (DisplayType.SelectedWeapon, "0 1 2 5 7 9 | 0 3 5 6 8 | 0"));
        LocalUser.Instance.UpdateEventList([StarFestival]);
        Check<DisplayType>(Offer, (DisplayType.Card, "0 1 2 3 4 6 7 8 10 11 12 13 14 15 16 | 1 2 4 7 8 | 0 1 2"),
            (DisplayType.Weapon, "0 1 2 5 7 9 | 0 3 5 6 8 | 0"));
    }

    [Fact]
    public async Task What_is_stored_is_read_as_far_as_it_makes_sense()
    {
        await using var player = await Session.LoggedIn();
        static string Loaded((string Text, int Event) stored)
        {
            LocalUser.Instance.UpdateEventList([stored.Event]);
            Preferences.Game.Set("CharaListSettingsSortCategory", (int)EventEffect);
            Preferences.Game.Set("CharaListSettingsExcludeRefineParam", stored.Text);
            var setting = new SortParam { basicSortCategory = Rarity, excludeRefineParam = { 3 } };
            setting.LocalLoad(Format);
            return $"{setting.basicSortCategory} {NumberList.Write(setting.excludeRefineParam)}";
        }

        Check<(string, int)>(Loaded, (("2,0", StarFestival), "EventEffect 2,0"), (("2,0", 0), "Rarity 0"),
            (("", 0), "Rarity 3"), (("0,x,,1.5,99999999999,-1", 0), "Rarity 0,-1"), (("壊れた", 0), "Rarity "));

        new FriendSortUtility.SortParam { elementRefineParam = { 0, 3 } }.LocalSave("Friends{0}");
        Assert.Equal("0,3", Preferences.Game.GetString("FriendsElementRefineParam"));
        new FriendSortUtility.SortParam().DeleteLocalSave("Friends{0}");
        Assert.False(Preferences.Game.Has("FriendsElementRefineParam") || Preferences.Game.Has("FriendsSortCategory"));
    }

    [Theory]
    [InlineData(true, "+2 +3 +2", "2,3")]
    [InlineData(true, "+2 +3 -2 -3", "-1")]
    [InlineData(true, "+2 -2 +4 -1", "4")]
    [InlineData(false, "+2 -2", "")]
    public void Toggles_keep_their_order_and_the_last_leaves_the_mark_for_all(bool marksEmpty, string taps, string left)
    {
        var list = new RefineList("", marksEmpty);
        foreach (var tap in taps.Split(' '))
            list.Toggle(tap[1] - '0', isOn: tap[0] == '+');
        Assert.Equal(left, NumberList.Write(list));
    }

    [Fact]
    public async Task A_filter_asks_each_active_seed_that_can_judge_the_record()
    {
        await using var player = await Session.LoggedIn();
        static string Matches((string Seed, object Stored) choice)
        {
            var (filter, key) = (new FilterContentBase(), Guid.NewGuid().ToString());
            filter.CreateSeeds((FilterSeedType)511);
            if (choice.Stored is int number)
                Preferences.Game.Set(choice.Seed + key, number);
            else
                Preferences.Game.Set(choice.Seed + key, (string)choice.Stored);
            filter.Load(key);
            filter.Save("again");
            filter.ResetFilters();
            filter.Load("again");
            bool[] matches =
            [
                filter.IsMatch(new TUserWeaponInventory { WeaponId = 103, Level = 1 }),
                filter.IsMatch(new TUserWeaponInventory { WeaponId = 205, Level = 70 }),
                filter.IsMatch(new TUserCardInventory { CardId = 1001, Rare = 1, Level = 1, LimitBreakTimes = 3 }),
                filter.IsMatch(new TUserCharacterInventory { CharacterId = 1, Rare = 5 })
            ];
            return string.Concat(matches.Select(isMatch => isMatch ? 'x' : '-'));
        }

        Check<(string, object)>(Matches, (("FS_Weapon", ""), "xxxx"), (("FS_Weapon", "3,a,2"), "-xxx"),
            (("FS_LimitBreak", "3"), "xxx-"), (("FS_LimitBreak", "5"), "xx-x"), (("FS_Chara", "2"), "xxx-"),
            (("FS_LevelMax", 1), "x-xx"), (("FS_LevelMax", 2), "-x-x"), (("FS_Status", "2l40l0,junk,xl1l1"), "x-xx"),
            (("FS_Status", "2l41l0"), "--xx"), (("FS_Status", "4lnol30"), "x-xx"));
    }
}
