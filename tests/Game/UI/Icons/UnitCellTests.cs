/*
 * Shows a list of a thousand units on a screen of its own and checks that few cells serve it, that
 * reused cells lose their marks and that a tap leads to the right unit. UnitRoster is the
 * presenter of that screen: a tab's name goes to Show, which makes the units and gives the list a
 * callback to fill a cell by index. The test goes through the three tabs, marks some weapon cells
 * by hand, then changes the tab and scrolls so that the same cells have to serve other units.
 */
using Nerith.Api.DataUserInventory;
using Nerith.UI;

namespace Nerith.Game.Tests.Icons;

/// <summary>The cell of long lists with all of its marks, in a list of a thousand units.</summary>
public sealed class UnitCellTests
{
    const int Units = 1000;

    /// <summary>
    /// Names tie this markup to the code. kinds, list and count are the Authored fields of
    /// UnitRoster, and the tabs' names are the strings that Make switches on, so rename them
    /// together.
    /// </summary>
    const string ListScreen = """
        <Screen title="ユニット一覧" overline="UNITS" presenter="UnitRoster">
          <Tabs name="kinds" at="top right" offset="-32 -84" size="540 48">
            <Tab name="characters" isOn="true">キャラクター</Tab><Tab name="cards">サポートカード</Tab><Tab name="weapons">武器</Tab>
          </Tabs>
          <Shape style="sheet" fill="32 148 32 104">
            <List name="list" columns="0" spacing="22 14" padding="22" fill="4 2 8 2"><UnitCell/></List>
          </Shape>
          <Text style="name" color="sub" at="bottom left" offset="32 44" size="64 28">所持数</Text>
          <Text name="count" style="figure" at="bottom left" offset="96 40" size="200 40"/>
          <TextButton look="secondary" at="bottom right" offset="-32 32" size="220 56">並び替え</TextButton>
        </Screen>
        """;

    sealed class UnitRoster : UIPresenter
    {
        [Authored] readonly ToggleGroupEx kinds = null!;
        [Authored] readonly CellList list = null!;
        [Authored] readonly Text count = null!;

        protected override void OnAwake()
        {
            kinds.OnChange += tab => Show(tab!.Node.Name);
            // Fills the first list directly, to agree with the tab that the markup has switched
            // on.
            Show("characters");
        }

        /// <summary>
        /// Makes the same unit for the same n, with an Id of n + 1 so that none has the 0 of an
        /// empty cell. Characters come from the last 24 rows, cards from the first 40. Weapon ids
        /// go through 30 values: n = 0 gives 106, n = 1 gives 206, n = 5 gives 105. Any name other
        /// than the first two gives weapons.
        /// </summary>
        static IInventoryData Make(string kind, int n) => kind switch
        {
            "characters" => new CharacterData(new TUserCharacterInventory
            {
                Id = n + 1, CharacterId = MasterData.GetMCharacterAll()[^(1 + n % 24)].Id,
                Rare = 5 - n / 6 % 5, Level = 200 - n * 6 % 190, SkillLevel = 4
            }),
            "cards" => new CardData(new TUserCardInventory
            {
                Id = n + 1, CardId = MasterData.GetMCardAll()[n % 40].Id, Rare = MasterData.GetMCardAll()[n % 40].Rare,
                Level = 60 - n % 55, LimitBreakTimes = n % 5
            }),
            _ => new WeaponData(new TUserWeaponInventory { Id = n + 1, WeaponId = (n % 5 + 1) * 100 + 6 - n / 5 % 6,
                Level = 40 - n % 40, IsLock = n % 3 })
        };

        void Show(string kind)
        {
            // Made once and kept as a list, so that a cell scrolled away and back gets the same
            // unit.
            var units = Enumerable.Range(0, Units).Select(n => Make(kind, n)).ToList();
            count.Value = $"{units.Count:N0}";
            // Runs again whenever a cell takes over another index, so the unit and the tap handler
            // are both set here.
            list.Show<UnitCell>(units.Count, (cell, i) =>
            {
                cell.Set(units[i]);
                // The cast fits the characters' list, where the test does its tapping.
                cell.OnAwake(units[i], unit => MainCanvas.AddCharacterDetailView(new((CharacterData)unit)));
            });
        }
    }

    /// <summary>
    /// Cells are reused, so their order among the nodes says nothing. By id, and with the list at
    /// its top, the cell at index i shows unit i.
    /// </summary>
    static List<UnitCell> Cells => [.. Scenes.FindAll<UnitCell>().OrderBy(cell => cell.InventoryID)];

    [Fact]
    public async Task A_thousand_units_take_a_few_cells_and_lead_to_their_details()
    {
        await using var player = await Session.LoggedIn();
        MainCanvas.Instance.AddView(CanvasLayer.Content, Templates.Read(new Snippet(ListScreen)));
        async Task Picture(string name)
        {
            await player.Wait(0.8);
            await IconPictures.Settled(player);
            await player.Picture($"icons/{name}");
        }
        await Picture("list-characters");
        // The lower bound makes sure that the view is filled, the upper one that a thousand units
        // do not bring a thousand cells.
        Assert.InRange(Cells.Count, 27, 60);

        await player.Tap("cards");
        await Picture("list-cards");
        await player.Tap("weapons");
        await player.Frames(2);
        // Kept in a local because the marks change what the sorting reads: a cell set empty gets
        // the id 0 and would move to the front.
        var cells = Cells;
        (cells[1].IsSelected, cells[2].IsMultiSelected, cells[3].Count, cells[4].IsWarningFrame, cells[5].IsDisabled) =
            (true, true, 12, true, true);
        (cells[6].IsEquip, cells[7].IsFrontIcon) = (true, AssetPath.ICON_VIEW_FRONT_ICON_SKILL_LEVEL_UP);
        cells[9].SetBearer(49, isSub: false);
        cells[10].SetBearer(50, isSub: true);
        cells[0].SetDetach();
        cells[15].SetUnRelease(2);
        cells[16].SetPlus();
        cells[17].SetEmpty();
        await Picture("list-weapons");

        await player.Tap("characters");
        // Index 999 is the unit with the Id 1000, so the highest id among the cells must equal
        // Units. These cells have served weapons with marks, none of which may still show.
        Scenes.FindFirst<CellList>()!.Content.ScrollTo(Units - 1);
        await player.Frames(3);
        Assert.Equal(Units, Cells[^1].InventoryID);
        Assert.DoesNotContain(Cells, cell => cell.IsSelected || cell.IsDisabled || cell.IsEquipMain || cell.Count > 0);

        Scenes.FindFirst<CellList>()!.Content.ScrollTo(0);
        await player.Frames(3);
        // The cells share one name, so the fourth gets its own for the tap to find. It shows the
        // fourth character from the end of the table, whose heroine is expected to be number 5.
        Cells[3].Node.Name = "fourth";
        await player.Tap("fourth");
        await player.Read(MasterData.GetMHeroine(5)!.Name);
    }
}
