/*
 * Lays out icons on two sheets for a logged-in player, one with a cell for nearly each kind and
 * one with the corner marks, looks and sizes, and hands both to player.Picture. Show clones a
 * hidden model cell for each entry and lets the entry's action fill it; Of builds such entries
 * from a kind and an id. Settled must come between filling and the picture, as icons load over
 * several frames. Each test ends by looking for icons left without a sprite. Settled also serves
 * the other icon tests.
 */
using Nerith.Api.DataUserInventory;
using Nerith.Game.Tests.Controls;
using Nerith.UI;

namespace Nerith.Game.Tests.Icons;

/// <summary>Every kind and state of icon, side by side.</summary>
public sealed class IconPictures
{
    /// <summary>
    /// The one ItemIcon is the model for the clones and stays inactive. Its note hangs below the
    /// icon, in the 46 left between rows. The slot mark is plain text that Show replaces before the
    /// page is read, so a sheet can add its own elements beside the grid.
    /// </summary>
    const string Page = """
        <Shape style="backdrop" fill="0">
          <GridLayout name="grid" fill="24 24 0 0" cellSize="96 96" spacing="22 46">
            <ItemIcon active="false">
              <Text name="note" style="note" alignment="middleCenter" wraps="false" at="bottom" offset="0 -30" size="130 20"/>
            </ItemIcon>
          </GridLayout>
          <slot/>
        </Shape>
        """;

    /// <summary>
    /// Looks through all icons of the scenes, so a single one stuck in loading holds it up. Unit
    /// cells are judged by their active raw images, which must have a texture. With no icons at all
    /// the condition is true at once, so call it after they have been filled.
    /// </summary>
    internal static Task Settled(TestPlayer player) => player.WaitFor(static () =>
        Scenes.FindAll<IconBase>().All(icon => icon.NowState != IconBase.State.Loading)
        && Scenes.FindAll<UnitCell>().SelectMany(cell => cell.Node.AllBelow<RawImage>())
            .All(image => !image.IsActive || image.Texture is not null),
        "the pictures");

    static void Show(string more, params (string Note, Action<ItemIcon> Fill)[] icons)
    {
        // The model itself is never filled or shown. The checks for missing sprites count on that,
        // since it has no picture and must not turn up among the icons they find.
        var model = Exhibit.Show(Page.Replace("<slot/>", more)).FindBelow("grid")!.Children[0];
        foreach (var (note, fill) in icons)
        {
            var copy = model.Clone();
            copy.ActiveSelf = true;
            copy.FindBelow("note")!.Get<Text>()!.Value = note;
            fill(copy.Get<ItemIcon>()!);
        }
    }

    /// <summary>
    /// The kind is set before the id, because the same number means another thing in another kind.
    /// Passive skills and armor take their id through ReflectUI, the others through SetItem. The
    /// extra action runs last, so that its mark goes on top of a filled icon. Without a note, the
    /// name of the kind is written below.
    /// </summary>
    static (string, Action<ItemIcon>) Of(ItemIconType kind, int id, string? note = null, Action<ItemIcon>? then = null) =>
        (note ?? $"{kind}", icon =>
    {
        icon.SetItemType(kind);
        if (kind is ItemIconType.PassiveSkill or ItemIconType.Armor)
            icon.ReflectUI(id);
        else
            icon.SetItem(id);
        then?.Invoke(icon);
    });

    [Fact]
    public async Task Every_kind_of_thing_finds_its_picture()
    {
        await using var player = await Session.LoggedIn();
        var skill = MasterData.GetMCharacter(49)!.SkillId;
        // Kinds whose id has to exist in a table of their own. The three skill kinds share the
        // skill of character 49, and several others take the first row of their table, so they
        // keep working when its ids change.
        var ids = new Dictionary<ItemIconType, int>
        {
            [ItemIconType.Weapon] = 104, [ItemIconType.Item] = 3, [ItemIconType.Armor] = 1, [ItemIconType.PassiveSkill] = 21,
            [ItemIconType.Skill] = skill, [ItemIconType.SkillCategory] = skill, [ItemIconType.SkillAttribute] = skill,
            [ItemIconType.CharacterFragment] = 42, [ItemIconType.Memoribilia] = MasterData.GetMHeroineMemorabiliaAll()[0].Id,
            [ItemIconType.Title] = MasterData.GetMTitleAll()[0].Id, [ItemIconType.Product] = MasterData.GetMProductAll()[0].Id,
            [ItemIconType.Charm] = MasterData.GetMCharmAll()[0].Id, [ItemIconType.Enemy] = 1021, [ItemIconType.EnemyBattle] = 2012,
            [ItemIconType.LimitedCrystalShop] = 101
        };
        // Falls back by family: cards are spread over 1001 to 1032 by the kind's own number, so
        // that a kind with the number 40 gets 1009. Character kinds take 51, and whatever is left
        // takes 1.
        int IdOf(ItemIconType kind) =>
            ids.GetValueOrDefault(kind, ItemIcon.IsCardIcon(kind) ? 1001 + (int)kind % 32 : ItemIcon.IsCharaIcon(kind) ? 51 : 1);
        ItemIconType[] withoutArt =
        [
            ItemIconType.ChapterImage, ItemIconType.EventEntrance, ItemIconType.EventMemory, ItemIconType.EventMissionIcon,
            ItemIconType.TarskBanner, ItemIconType.TutorialImage, ItemIconType.TutorialComic
        ];
        // Built from the enum, so a new kind joins the sheet by itself. It then needs a picture
        // for the id that IdOf gives it, an entry in ids, or a place among those left out.
        Show("", [.. Enum.GetValues<ItemIconType>().Except([.. withoutArt, ItemIconType.Material, ItemIconType.None])
            .Select(kind => Of(kind, IdOf(kind)))]);
        await Settled(player);
        await player.Picture("icons/kinds");
        // Collects the kinds and not a count, so a failure names those without a picture.
        Assert.Empty(Scenes.FindAll<ItemIcon>().Where(icon => icon.Image.Sprite is null).Select(icon => icon.Type));
    }

    [Fact]
    public async Task Corners_looks_and_sizes_can_be_looked_at()
    {
        await using var player = await Session.LoggedIn();
        const ItemIconType item = ItemIconType.Item, weapon = ItemIconType.Weapon, character = ItemIconType.Character,
            card = ItemIconType.Card;
        // The named elements go in with the page and are filled further down; the entries after
        // the markup become cells of the grid. Ids are made to fit the rarity where they can be:
        // weapons are 101, 202 and so on to 505, and each limit break takes the first card of its
        // rarity. The last entry is cleared on purpose and is the one the final check expects to
        // be empty.
        Show("""
            <Node name="sizes" at="bottom left" offset="24 20" size="600 160">
              <ItemIcon size="48" at="bottom left"/><ItemIcon size="64" at="bottom left" offset="64 0"/>
              <ItemIcon size="144" at="bottom left" offset="144 0"/>
              <ItemIcon type="CharacterView" size="116 144" at="bottom left" offset="304 0"/>
            </Node>
            <ItemIconAmount name="chosen" at="bottom left" offset="468 52"/>
            <CharaStars name="stars" at="bottom left" offset="590 110"/><RareIcon name="rare" at="bottom left" offset="590 76"/>
            <HorizontalLayout name="faces" at="bottom right" offset="-16 44" size="560 96" spacing="8">
              <HeroineIcon each="Face, DiaFace, DiaOnFace, BUC, Charm" type="{each}"/>
            </HorizontalLayout>
            """,
        [
            .. Enumerable.Range(1, 5).Select(rare => ($"★{rare}", (Action<ItemIcon>)(icon =>
                icon.SetItem(new TUserCharacterInventory { CharacterId = 40 + rare, Rare = rare, Level = rare * 40 })))),
            .. Enumerable.Range(1, 4).Select(rare => ($"限界突破 {rare}", (Action<ItemIcon>)(icon =>
                icon.SetItem(new TUserCardInventory { CardId = MasterData.GetMCardAll().First(row => row.Rare == rare).Id,
                    Level = rare * 15, LimitBreakTimes = rare })))),
            Of(card, 1020, "アビリティ", icon => icon.SetEquipAbility(true)), Of(character, 5, "メイン", icon => icon.SetEquipMain(true)),
            .. Enumerable.Range(1, 5)
                .Select(rare => Of(weapon, rare * 101, $"★{rare}", icon => icon.SetWeaponType((eWeaponType)rare, true))),
            Of(weapon, 103, "ロック", icon => icon.SetLockMark(true, true)), Of(weapon, 206, "装備中", icon => icon.SetEquip(null, true)),
            Of(weapon, 405, "装備者", icon => icon.SetEquip(2, true)), Of(character, 54, "ボーナス", icon => icon.SetSpecialRate(150, true)),
            Of(character, 56, "ステータス", icon => icon.SetStatusParameter(14280, true)),
            Of(card, 171, "スキル名", icon => icon.SetSkillName("月下の舞", true)),
            Of(item, 1, "個数", icon => icon.SetQuantity(12, true)),
            Of(ItemIconType.Money, 0, "大きな数", icon => icon.SetQuantity(1284500, true)),
            Of(item, 152, "必要数", icon => icon.SetMaxQuantity(10, true)), Of(item, 157, "範囲", icon => icon.SetRangeQuantity(2, 5, true)),
            Of(item, 213, "属性"), Of(item, 222, "属性"), Of(item, 326, "価格", icon => icon.SetPrice("1,200", true)),
            Of(item, 503, "選択", icon => icon.SetSelected(true)), Of(character, 41, "選べない", icon => icon.SetDisable(true, "編成中")),
            Of(item, 142, "数値", icon => icon.SetParameter(true, 3)), ("なし", icon => icon.Clear())
        ]);
        // Paired by order in the markup: 48 gets 700, 64 gets 132, 144 gets 502 and the
        // CharacterView gets 55. Zip stops at the shorter side, so a fifth icon would stay empty
        // unless it had an id here.
        foreach (var (icon, id) in Exhibit.Find<Quadnode>("sizes").Node.AllBelow<ItemIcon>().Zip([700, 132, 502, 55]))
            icon.SetItem(id);
        Exhibit.Find<ItemIconAmount>("chosen").SetItem(new TUserItemInventory { ItemId = 23, Quantity = 128 });
        Exhibit.Find<ItemIconAmount>("chosen").Amount = 12;
        Exhibit.Find<CharaStarManager>("stars").SetRarityAndGlowStar(3);
        Exhibit.Find<RareIcon>("rare").SetRareImage(4);
        // Index counts from 0 and heroines from 1, so the five kinds of face show heroines 1 to 5.
        foreach (var (index, face) in Exhibit.Find<Quadnode>("faces").Node.AllBelow<HeroineIcon>().Index())
            face.SetHeroine(index + 1);
        await Settled(player);
        await player.Picture("icons/states");
        // Single throws on none and on more than one, so this also proves that all the other icons
        // found, those beside the grid included, have a sprite.
        Assert.Equal("なし", Scenes.FindAll<IconBase>().Single(icon => icon.Image.Sprite is null).Node.FindBelow("note")!.Get<Text>()!.Value);
    }
}
