using Nerith.Api.DataUserInventory;
using Nerith.Game.Tests.Controls;
using Nerith.UI;

namespace Nerith.Game.Tests.Icons;

/// <summary>A list of a thousand units and the details of one, built as any feature builds its screens.</summary>
[Collection("Game")]
public sealed class UnitScreens
{
    const int Units = 1000;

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

    const string DetailScreen = """
        <Screen title="キャラクター詳細" overline="CHARACTER" presenter="UnitDetail">
          <Shape style="backdropFacet" at="left" offset="24 -40" size="600 520"/>
          <IconBase name="art" with="ImageEx" image="." keepsAspect="true" at="bottom left" offset="0 16" size="640 610"/>
          <Shape style="sheet" at="top right" offset="-32 -92" size="660 554">
            <ItemIcon name="face" at="top left" offset="24 -24"/>
            <Text name="epithet" style="label" color="sub" at="top left" offset="140 -22" size="320 25"/>
            <Text name="heroine" style="title" at="top left" offset="140 -48" size="330 36"/>
            <CharaStars name="stars" at="top left" offset="140 -92"/>
            <Text style="name" color="sub" alignment="middleRight" at="top right" offset="-24 -26" size="120 25">戦闘力</Text>
            <Text name="power" style="figure" Text.size="40" alignment="middleRight" at="top right" offset="-28 -52" size="170 52"/>
            <Text name="level" style="name" at="top left" offset="24 -136" size="140 25"/>
            <Gauge name="exp" look="gaugeExperience" at="top right" offset="-24 -143" size="490 12"/>
            <GridLayout name="statuses" at="top" offset="0 -170" size="612 114" cellSize="294 38" spacing="24 0">
              <Row each="HP, 物理攻撃力, 物理防御力, 魔法攻撃力, 魔法防御力, 速度" text="{each}">
                <Text name="value" style="heading" alignment="middleRight" fill="4 0"/>
              </Row>
            </GridLayout>
            <Shape style="well" at="top" offset="0 -304" size="612 120">
              <ItemIcon name="skill" at="left" offset="16 0" size="88"/>
              <Text name="skillTitle" style="heading" at="top left" offset="120 -14" size="380 30"/>
              <Shape style="ribbonNight" at="top right" offset="-16 -16" size="84 26">
                <Text name="cost" style="name" alignment="middleCenter" fill="0"/>
              </Shape>
              <Text name="skillText" style="label" alignment="upperLeft" fill="120 50 16 8"/>
            </Shape>
            <HorizontalLayout name="passives" at="bottom" offset="0 16" size="612 96" spacing="3">
              <Node each="1..5" size="120 96">
                <ItemIcon type="PassiveSkill" at="top" size="68"/>
                <Text name="title" style="note" alignment="middleCenter" at="bottom" size="* 22"/>
              </Node>
            </HorizontalLayout>
          </Shape>
          <TextButton look="secondary" at="bottom right" offset="-288 32" size="200 56">戻る</TextButton>
          <TextButton at="bottom right" offset="-32 32" size="240 56">強化する</TextButton>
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
            Show("characters");
        }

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
            var units = Enumerable.Range(0, Units).Select(n => Make(kind, n)).ToList();
            count.Value = $"{units.Count:N0}";
            list.Show<UnitCell>(units.Count, (cell, i) =>
            {
                cell.Set(units[i]);
                cell.OnAwake(units[i], unit =>
                    MainCanvas.Instance.AddView(CanvasLayer.Content, Templates.Read(new Exhibit(DetailScreen)), unit));
            });
        }
    }

    sealed class UnitDetail : UIPresenter<CharacterData>
    {
        [Authored] readonly IconBase art = null!;
        [Authored] readonly ItemIcon face = null!, skill = null!;
        [Authored] readonly CharaStarManager stars = null!;
        [Authored] readonly SliderEx exp = null!;
        [Authored] readonly Text epithet = null!, heroine = null!, power = null!, level = null!,
            skillTitle = null!, skillText = null!, cost = null!;
        [Authored] readonly List<Scenode> statuses = [], passives = [];

        protected override void OnAwake(CharacterData unit)
        {
            ItemIconManager.LoadSprite(ItemIconType.CharacterFull, unit.Character_ID, art)
                .Subscribe(sprite => art.SetTexture(sprite?.Texture));
            face.SetItem(unit.MCharacter);
            face.SetRank(unit.Rare, true);
            face.SetBackGround(unit.Rare, true);
            face.DisableLevel();
            stars.SetRarity(unit.Rare);
            (epithet.Value, heroine.Value) = (unit.Name, MasterData.GetMHeroine(unit.Heroine_ID)!.Name);
            (power.Value, level.Value, exp.Value) =
                ($"{unit.Power}", $"Lv.{unit.Level} / {unit.Max_Level}", (float)unit.Level / unit.Max_Level);
            foreach (var (row, value) in statuses.Zip(StatusUtil.AsEnumerableStatus(unit)))
                row.FindBelow("value")!.Get<Text>()!.Value = $"{value:N0}";
            skill.SetItem(unit.MainSkill);
            (skillTitle.Value, skillText.Value, cost.Value) =
                (skill.Name, unit.MainSkill.GetCurrentDescription()!, $"SP {unit.MainSkill.Sp}");
            foreach (var (index, place) in passives.Index())
            {
                place.ActiveSelf = unit.GetPassive(index) is not null;
                place.Below<ItemIcon>(inactive: true)!.ReflectUI(unit.GetPassive(index)?.Id ?? 0);
                place.FindBelow("title")!.Get<Text>()!.Value = unit.GetPassive(index)?.Name ?? "";
            }
        }
    }

    static List<UnitCell> Cells => [.. Scenes.FindAll<UnitCell>().OrderBy(cell => cell.InventoryID)];

    [Fact]
    public async Task A_thousand_units_take_a_few_cells_and_lead_to_their_details()
    {
        await using var player = await Session.LoggedIn();
        MainCanvas.Instance.AddView(CanvasLayer.Content, Templates.Read(new Exhibit(ListScreen)));
        async Task Picture(string name)
        {
            await player.Wait(0.8);
            await IconPictures.Settled(player);
            await player.Picture($"icons/{name}");
        }
        await Picture("list-characters");
        Assert.InRange(Cells.Count, 27, 60);

        await player.Tap("cards");
        await Picture("list-cards");
        await player.Tap("weapons");
        await player.Frames(2);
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
        Scenes.FindFirst<CellList>()!.Content.ScrollTo(Units - 1);
        await player.Frames(3);
        Assert.Equal(Units, Cells[^1].InventoryID);
        Assert.DoesNotContain(Cells, cell => cell.IsSelected || cell.IsDisabled || cell.IsEquipMain || cell.Count > 0);

        Scenes.FindFirst<CellList>()!.Content.ScrollTo(0);
        await player.Frames(3);
        Cells[3].Node.Name = "fourth";
        await player.Tap("fourth");
        await Picture("detail");
        Assert.Equal(MasterData.GetMHeroine(4)!.Name, Scenes.FindFirst<UnitDetail>()!.Node.FindBelow("heroine")!.Get<Text>()!.Value);
    }
}
