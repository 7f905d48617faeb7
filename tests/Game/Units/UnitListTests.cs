/*
 * Drives the lists of owned units and the popups that sort, refine or select from them, up to the
 * filter dialog. Open clears the canvas, builds a list from markup and binds it to settings in
 * Preferences; a test then edits the popup by taps, awaits Closed, and compares the ids from Shown
 * or the list that was handed over. Awaiting the popup's end matters, since the results are read
 * right afterwards. The popups differ in what leaving them means: the back key keeps the choice in
 * the unit list but cancels it for friends.
 */
using Nerith.Api.DataUserFriend;
using Nerith.UI;
using static Nerith.UI.ListManager;

namespace Nerith.Game.Tests.Units;

public sealed class UnitListTests
{
    /// <summary>
    /// Open puts the type in front and the placeholder survives that, giving
    /// WeaponTestListSettings{0}. The list then fills in the setting, as in
    /// WeaponTestListSettingsSortCategory, so each type keeps its own settings.
    /// </summary>
    const string Format = "TestListSettings{0}";
    /// <summary>
    /// Nine columns and 27 cells per page make three full rows.
    /// </summary>
    const string Wide = """fill="32 148 32 32" columns="9" cell="112" row="138" spacing="26 10" displayElementNum="27" """;
    /// <summary>
    /// Gives only the place and leaves columns and page size to the defaults of UnitList.
    /// </summary>
    const string Narrow = """at="top right" offset="-32 -148" """;

    static ListManager Open(DisplayType type, string list = Wide)
    {
        // Removes earlier lists and popups, so that taps by name can only meet the new list.
        MainCanvas.Instance.DeleteAllView();
        var screen = MainCanvas.Instance.AddView(CanvasLayer.Content,
            Templates.Read(new Snippet($"""<Screen title="ユニット一覧" overline="UNITS"><UnitList {list}/></Screen>""")))!;
        // Searches inactive nodes too, so the manager is found even if it is not active before
        // Open is called on it.
        var manager = screen.Node.Below<ListManager>(inactive: true)!;
        manager.Open(type, $"{type}{Format}");
        return manager;
    }

    /// <summary>
    /// Ids in the order of the cells. A page that is not full leaves cells switched off, and those
    /// are skipped because their data does not belong to the page.
    /// </summary>
    static int[] Shown(ListManager list) =>
        [.. list.ElementList.Where(cell => cell.Node.ActiveSelf).Select(cell => cell.Data!.InventoryID)];

    static Task Closed(TestPlayer player) =>
        player.WaitFor(() => MainCanvas.Instance.GetOverlayCanvas()!.ViewCount == 0, "the popup to close");

    /// <summary>
    /// Opens each list for a newcomer and for a collector, then sorts by a key of its own and
    /// refines by rarity, which has other labels for cards than for the rest.
    /// </summary>
    [Theory]
    [InlineData(DisplayType.Character, "HP")]
    [InlineData(DisplayType.Card, "スキル種")]
    [InlineData(DisplayType.Weapon, "武器種")]
    public async Task Every_list_and_its_popup_can_be_read(DisplayType type, string key)
    {
        await using var player = await Session.LoggedIn();
        Open(type, Narrow);
        await player.Screenshot($"units/list-{type}-new");

        await player.Become(account =>
        {
            Collector.OwnsEverything(account);
            // Puts one weapon into the first deck, so the weapon list has a cell that must carry
            // the equipment mark.
            account.Decks.First().MainUserWeaponInventoryId = account.Weapons.First().Id;
        });
        LocalUser.Instance.UpdateEventList([2]);
        Open(type, Narrow);
        await player.Screenshot($"units/list-{type}-narrow");
        var list = Open(type);
        await player.Frames(2);
        await player.Tap("sortToggle");
        await player.Tap($"sortPage/{key}");
        await player.Screenshot($"units/sort-{type}");
        await player.Tap("refineToggle");
        await player.Tap(type == DisplayType.Card ? "レアリティ/UR" : "レアリティ/★3");
        await player.Screenshot($"units/refine-{type}");
        // Releases the refinement before deciding, while the sort key stays chosen. That is why
        // the key is expected in the setting and IsRefined is expected to be false.
        await player.Tap("filterReleaseButton");
        await player.Tap("decisionButton");
        await Closed(player);
        await player.Screenshot($"units/list-{type}");
        Assert.Equal((key, false),
            (SortUtility.SortCategoryName(list.SortParameter.basicSortCategory), list.SortParameter.IsRefined()));
        int Marked(string mark) => list.ElementList.Count(cell => cell.Node.FindBelow(mark)!.ActiveInHierarchy);
        // Each shown cell must carry exactly one mark in total: weapons either their type or the
        // equipment mark, the other lists a price.
        Assert.Equal(Shown(list).Length,
            type == DisplayType.Weapon ? Marked("weaponTypeMark") + Marked("equipmentMark") : Marked("price"));
    }

    [Fact]
    public async Task The_player_pages_flips_and_refines_and_finds_it_so_after_a_restart()
    {
        await using var player = await Session.ThroughTitle();
        await player.Become(Collector.OwnsEverything);
        var list = Open(DisplayType.Card, "");
        var (tapped, held) = (new List<int>(), new List<int>());
        list.OnClickElement = cell => tapped.Add(cell.Data!.InventoryID);
        list.OnLongClickElement = cell => held.Add(cell.Data!.InventoryID);
        // Ascending ids serve as the reference order. The 40 cards fill two pages, so the default
        // page holds 20.
        var all = list.BaseList.Select(card => card.InventoryID).Order().ToArray();
        Assert.Equal((40, 2), (all.Length, list.GetPageLimit()));

        await player.Tap("nextNumButton");
        await player.Tap("cell1/icon");
        await player.Hold("cell2/icon");
        // Cells count from zero and the second page starts at all[20], so cell1 is all[21] and
        // cell2 is all[22]. A hold that also counted as a click would add a third entry.
        Assert.Equal([all[21], all[22]], [.. tapped, .. held]);
        await player.Tap("orderToggle");
        // The order is flipped on page two and the page stays: its cells now run from all[19] down
        // to all[0].
        Assert.Equal(all[..20].Reverse(), Shown(list));

        await player.Tap("filterToggle");
        await player.Tap("レアリティ/ER");
        await player.Tap("sortToggle/label");
        await player.Tap("基本/レアリティ");
        // In this popup the back key keeps the choice, as the 16 cards below show. They fit one
        // page, so the list must also return from page two to page one.
        await player.Back();
        await Closed(player);
        var chosen = Shown(list);
        Assert.Equal((16, 1, 1), (chosen.Length, list.PageInfo!.PageNum, list.GetPageLimit()));

        // Neither a tap beside the popup nor its cross keeps anything.
        foreach (var cancel in new Func<Task>[] { () => player.TapAt(20, 400), () => player.Tap("btnClose") })
        {
            await player.Tap("filterToggle");
            // Makes an edit that the cancel has to throw away; if it were kept, the refinement
            // would be gone and more cards would show.
            await player.Tap("filterReleaseButton");
            await cancel();
            await Closed(player);
            Assert.Equal(chosen, Shown(list));
        }

        // After the restart nothing but the stored settings can bring back the refinement, the
        // sort label and the descending order; the toggle must also show that a filter is active.
        await player.RestartGame();
        await player.Tap("btnTapStart");
        await player.WaitForHome();
        list = Open(DisplayType.Card, "");
        Assert.Equal(chosen, Shown(list));
        await player.Read("レアリティ");
        await player.Read("降順");
        Assert.True(list.Node.FindBelow("filterToggle")!.Get<Toggle>()!.IsOn);
    }

    [Fact]
    public async Task A_stored_number_without_a_toggle_can_be_released_and_a_shrunk_list_stays_in_sight()
    {
        await using var player = await Session.As(Collector.OwnsEverything);
        // These values must be stored before Open reads them. No toggle stands for rarity 77, the
        // question mark is not a number, and the sort category and order are not valid choices
        // either. The list must open all the same, match nothing, and let the release button clear
        // the unseen 77.
        Preferences.Game.Set("WeaponTestListSettingsRarityRefineParam", "77,?");
        Preferences.Game.Set("WeaponTestListSettingsSortCategory", 99);
        Preferences.Game.Set("WeaponTestListSettingsOrderCategory", "up");
        var list = Open(DisplayType.Weapon);
        await player.Read("該当する武器はありません");
        await player.Screenshot("units/list-refined-away");
        await player.Tap("filterToggle");
        await player.Tap("filterReleaseButton");
        await player.Tap("decisionButton");
        await Closed(player);
        await player.Tap("nextNumButton");

        // Deletes all but the first three weapons while page two is open. The refreshed list must
        // fall back to page one instead of showing an empty page.
        LocalUser.Instance.DeleteTUserWeapon([.. list.BaseList.Skip(3).Select(weapon => weapon.InventoryID)]);
        list.RefleshList();
        Assert.Equal((3, 1), (Shown(list).Length, list.PageInfo!.PageNum));

        // Owning nothing has a text of its own, different from the one for a refinement without a
        // match, and an empty list still counts one page.
        list.Open([], Format);
        await player.Read("所持している武器はありません");
        Assert.Equal(1, list.GetPageLimit());
    }

    [Fact]
    public async Task The_back_key_cancels_the_popup_for_friends_and_leaves_the_screen_below_alone()
    {
        await using var player = await Session.As(Collector.OwnsEverything);
        Open(DisplayType.Character);
        Friend[] friends =
            [.. Enumerable.Range(1, 3).Select(n => new Friend { FriendCharacter = new() { CharacterId = n, Rare = n } })];
        foreach (var decides in new[] { false, true })
        {
            // Both are new in each round, so nothing decided in one can leak into the next.
            var (own, result) = (new FriendSortUtility.SortParam(), new List<Friend>());
            var popup = MainCanvas.AddFriendSortView(new(result, friends, own,
                isFromSortButton: false))!.Node.Get<FriendSortPresenter>()!;
            await player.Tap("レアリティ/★2");
            await player.Screenshot("units/refine-friends");
            await (decides ? player.Tap("decisionButton") : player.Back());
            await Closed(player);
            // Deciding leaves the one friend of rarity 2 and a new setting object. Going back
            // hands over all three friends and the object that was passed in. In both cases the
            // passed setting itself stays unrefined, so the popup works on a copy.
            Assert.Equal((decides ? 1 : 3, !decides, false), (result.Count, popup.GetSortParam() == own, own.IsRefined()));
            // The back key was used up by the popup and did not close the list screen below.
            Assert.Equal(1, MainCanvas.Instance.ContentViewCount);
        }

        foreach (var setting in new FormationSortParam[] { new FormationCardSortParam(), new FormationSkillSortParam() })
        {
            // Starts with one card, and the expected count is the fire cards plus one: the popup
            // adds its result to the list and does not empty it first.
            List<CardData> result = [new(1001)];
            MainCanvas.AddFormationSortView(new(result, OwnedUnitLists.Cards(), setting, isFromSortButton: false));
            await player.Tap("属性/火属性");
            await player.Screenshot($"units/refine-{setting.GetType().Name}");
            await player.Tap("decisionButton");
            await Closed(player);
            Assert.Equal(OwnedUnitLists.Cards().Count(card => card.Attribute == eElementType.Fire) + 1, result.Count);
        }
    }

    [Fact]
    public async Task A_popup_that_selects_hands_over_its_list_and_not_its_setting()
    {
        await using var player = await Session.As(Collector.OwnsEverything);
        Open(DisplayType.Card);
        var (cards, own, selected) = (OwnedUnitLists.Cards(), new FormationCardSortParam(), new List<CardData>());
        var popup = Popup<FormationAutoSelectPresenter>(new FormationSortPresenter.Context(selected, cards, own, false));
        await DecideOnFire();
        Assert.Equal(cards.Where(card => card.Attribute == eElementType.Fire), selected);
        // Unlike the popup for friends, this one still returns the very setting it was given after
        // a decision.
        Assert.Same(own, popup.GetSortParam());

        // Starts with the last card, which must be gone afterwards: this presenter replaces the
        // content of the list.
        List<InventoryData> units = [cards[^1]];
        Popup<FirstThreePresenter>(new UnitElementSortPresenter.Context(units, cards, new(), new(DisplayType.Card), false));
        await DecideOnFire();
        // The fire toggle has no say here; what is handed over is the list that the presenter cut
        // to three.
        Assert.Equal(cards[..3], units);

        // The markup names the presenter by its bare class name, so the nested test class can be
        // used like one of the game.
        static T Popup<T>(object context) where T : Component => MainCanvas.Instance.AddView(CanvasLayer.Overlay,
            Templates.Read(new Snippet($"""<SortPopup presenter="{typeof(T).Name}"/>""")), context)!.Node.Get<T>()!;

        async Task DecideOnFire()
        {
            await player.Tap("属性/火属性");
            await player.Tap("decisionButton");
            await Closed(player);
        }
    }

    /// <summary>
    /// Cuts the sorted list to three after Sort and before the buttons are set up, so the decision
    /// hands over the cut list. At least three cards are needed, as RemoveRange throws on a
    /// negative count.
    /// </summary>
    sealed class FirstThreePresenter : MultiAutoSelectPresenter
    {
        protected override void OnAwake(Context context)
        {
            base.OnAwake(context);
            Sort();
            ListSorted.RemoveRange(3, ListSorted.Count - 3);
            InitBaseButtonEvent();
        }
    }

    [Fact]
    public async Task The_filter_dialog_stores_only_what_is_decided()
    {
        await using var player = await Session.LoggedIn();
        async Task Edit(string last, params string[] taps)
        {
            // The dialog's answer is only awaited after the last tap, since it cannot come
            // earlier. 511 has the nine lowest bits set, and 8 and 2 are taken out; those two are
            // shown by the dialog at the end of the test.
            var answer = player.WaitFor(Dialog.Instance.AddFilterDialog("Test",
                (FilterContent.FilterSeedType)(511 - 8 - 2)));
            await player.Wait(0.5);
            foreach (var tap in taps)
                await player.Tap(tap);
            await player.Screenshot("units/filter");
            await player.Tap(last);
            await answer;
        }

        // The spear is tapped on and off again, so the weapon filter is decided with nothing
        // chosen.
        await Edit("btnOk", "火属性", "無属性", "槍", "槍");
        // Clears everything but cancels, so the two elements stored before must remain.
        await Edit("btnCancel", "水属性", "btnClear");
        await Edit("btnOk", "風属性");
        // The third element joins the two from the first round. The default "none" tells an empty
        // stored value from a missing one: the weapon filter was written, but is empty.
        Assert.Equal(("1,0,4", ""),
            (Preferences.Game.GetString("FS_ElementTest"), Preferences.Game.GetString("FS_WeaponTest", "none")));

        Dialog.Instance.AddFilterDialog("Test", (FilterContent.FilterSeedType)(128 + 8 + 2)).Subscribe();
        await player.Wait(0.5);
        Scenes.FindAll<ScrollView>().Single().VerticalPosition = 0;
        Scenes.FindAll<StatusFilterInput>().Single(input => input.Node.Name == "PATKRate").SetValue(25);
        await player.Screenshot("units/filter-statuses");
        await player.Tap("btnOk");
        // The value 25 that was set on the one input appears as the last part of the stored text.
        Assert.Equal("2l0l25", Preferences.Game.GetString("FS_StatusTest"));
    }
}
