/*
 * Checks single icons and cells closely: which corner texts win, how pictures are shared and let
 * go, what is left after an id that does not exist, and whether the master data's paths lead to
 * real textures. Most tests show one element through Exhibit, set it several times and compare
 * what it holds afterwards, since leftovers from an earlier setting are what they look for.
 * Pictures arrive over later frames, so tests that read a sprite wait with IconPictures.Settled
 * first. Two tests show nothing and compare whole tables of names with the assets.
 */
using Nerith.Api.DataReward;
using Nerith.Api.DataUserInventory;
using Nerith.Game.Tests.Controls;
using Nerith.UI;

namespace Nerith.Game.Tests.Icons;

public sealed class ItemIconTests
{
    /// <summary>
    /// The addition goes inside the tag, so it has to be attributes, such as type='Title'.
    /// </summary>
    static ItemIcon New(string more = "") => Exhibit.Show<ItemIcon>($"<ItemIcon name='icon' {more}/>");

    /// <summary>
    /// Joins the texts in the order of the nodes and drops the empty ones. The filter looks at the
    /// value alone, so a corner counts as blank here when its text is empty.
    /// </summary>
    static string Texts(Component icon) =>
        string.Join(' ', icon.Node.AllBelow<Text>().Select(text => text.Value).Where(text => text.Length > 0));

    [Fact]
    public async Task Corners_say_what_was_set_last()
    {
        await using var player = await Session.Offline();
        (string Shown, Action<ItemIcon> Set)[] cases =
        [
            ("×3", icon => icon.SetQuantity(3, true)),
            ("", icon => icon.SetQuantity(3)),
            ("", icon => icon.SetQuantity(0, true)),
            ("0/10", icon => { icon.SetQuantity(0, true); icon.SetMaxQuantity(10, true); }),
            ("×2～5", icon => icon.SetRangeQuantity(2, 5, true)),
            ("", icon => icon.SetRangeQuantity(0, 5, true)),
            ("7 Lv.", icon => { icon.SetQuantity(3, true); icon.SetLevel(7, true); }),
            ("×3", icon => { icon.SetSkillName("斬", true); icon.SetQuantity(3, true); }),
            ("斬", icon => { icon.SetQuantity(3, true); icon.SetSkillName("斬", true); }),
            ("+15%", icon => icon.SetSpecialRate(15, true)),
            ("", icon => { icon.SetSpecialRate(15, true); icon.SetSpecialRate(0, true); }),
            ("サブ", icon => icon.SetEquipSub(true)),
            ("", icon => { icon.SetDisable(true, "編成中"); icon.SetDisable(true, ""); }),
            ("", icon => { icon.SetQuantity(3, true); icon.SetSpecialRate(15, true); icon.Clear(); })
        ];
        // Each case has a fresh icon, so nothing carries over from one to the next. Without the
        // true flag a quantity is not shown. A quantity of 0 is hidden alone but reads "0/10"
        // beside a maximum, and a range from 0 is hidden. Quantity, level and skill name replace
        // each other: a quantity after the name gives "×3", the other order gives the name.
        Assert.Equal(cases.Select(entry => entry.Shown), cases.Select(entry =>
        {
            var icon = New();
            entry.Set(icon);
            return Texts(icon);
        }));
    }

    /// <summary>
    /// The last three columns are the numbers of the card icon, of its clear form and of the
    /// attribute icon. The cast 9 stands for a kind that has no case of its own: it must still get
    /// pictures, and there the clear form is the same as the card icon.
    /// </summary>
    [Theory]
    [InlineData(SkillLook.Kind.Magical, eElementType.Water, true, 25, 65, 6)]
    [InlineData(SkillLook.Kind.Physical, eElementType.Normal, false, 0, 40, 1)]
    [InlineData(SkillLook.Kind.Buff, eElementType.Wind, true, 19, 51, 14)]
    [InlineData(SkillLook.Kind.Heal, eElementType.Fire, false, 32, 70, 11)]
    [InlineData((SkillLook.Kind)9, eElementType.Earth, false, 6, 6, 7)]
    public void A_skill_chooses_its_pictures(SkillLook.Kind kind, eElementType element, bool hitsAll, int card, int clear, int attribute)
    {
        var look = new SkillLook(kind, element, hitsAll);
        Assert.Equal((card, clear, attribute), ((int)look.CardIcon(false), (int)look.CardIcon(true), (int)look.AttributeIcon));
    }

    [Fact]
    public async Task Icons_share_a_picture_until_the_last_lets_go()
    {
        await using var player = await Session.LoggedIn();
        var (first, second, loads) = (New(), New(), 0);
        first.OnLoaded = () => loads++;
        first.SetItem(1);
        second.SetItem(2);
        // Replaces the request for 2 before any frame has run. The count of 1 below shows that the
        // dropped picture leaves no entry behind in the manager.
        second.SetItem(1);
        await IconPictures.Settled(player);
        // The same id on an icon that already shows it must not load again, so OnLoaded has still
        // been called once.
        first.SetItem(1);
        Assert.Same(first.Image.Sprite, second.Image.Sprite);
        Assert.Equal((1, 1), (loads, ItemIconManager.Instance.Count));

        // Destroying an icon gives up its share as Unset does. The second icon still holds the
        // picture, so the count stays at 1 until that one lets go too.
        first.Node.DestroyNow();
        await player.Picture("icons/shared");
        Assert.Equal(1, ItemIconManager.Instance.Count);
        second.Unset();
        Assert.Equal(0, ItemIconManager.Instance.Count);
        // With the entry gone, the picture has to be loaded anew and not taken from what was
        // released.
        second.SetItem(1);
        await IconPictures.Settled(player);
        Assert.NotNull(second.Image.Sprite);
    }

    [Fact]
    public async Task What_does_not_exist_or_was_called_off_leaves_an_empty_icon()
    {
        await using var player = await Session.LoggedIn();
        // Three ways to end up empty: cleared while its picture is on the way, an id without a
        // row, and a title whose id is accepted but has no picture.
        var (cleared, rowless, pictureless) = (New(), New(), New("type='Title'"));
        cleared.SetItem(1);
        cleared.Clear();
        rowless.SetItem(987654);
        pictureless.SetItem(987654);
        // Time enough for a late picture to arrive, which would wrongly fill the cleared icon.
        await player.Wait(0.5);
        Assert.All([cleared, rowless, pictureless], icon => Assert.False(icon.Image.Enabled));
        // The first two forget their id and hold -1. The title must end as Set and not stay in
        // Loading, or whoever waits for the icons to settle would wait on.
        Assert.Equal((-1, -1, IconBase.State.Set), (cleared.ItemID, rowless.ItemID, pictureless.NowState));
    }

    [Fact]
    public async Task One_icon_shows_one_reward_after_another()
    {
        await using var player = await Session.LoggedIn();
        // One icon for all rewards, because each must take away what the one before has switched
        // on.
        var icon = New();
        bool Shows(string part) => icon.Node.FindBelow(part)!.ActiveInHierarchy;
        void Give(eRewardTypes type, int id) => icon.SetItem(new Reward { RewardType = (int)type, RewardId = id, Quantity = 2 });

        Give(eRewardTypes.Card, 169);
        // A card shows its rank through ICN_Rank and a weapon through rankImage, so going from one
        // to the other has to swap them.
        Assert.Equal((4, "×2", true, false), (icon.Rank, Texts(icon), Shows("ICN_Rank"), Shows("rankImage")));
        Give(eRewardTypes.Weeapon, 103);
        Assert.Equal((3, false, true), (icon.Rank, Shows("ICN_Rank"), Shows("rankImage")));
        Give(eRewardTypes.Character, 49);
        // A character reward turns the icon into the CharacterBUC kind and has no rank, so the
        // weapon's frame must go.
        Assert.Equal((ItemIconType.CharacterBUC, 0, false), (icon.Type, icon.Rank, Shows("rankFrame")));
        Assert.Equal("Ground_Plain", icon.Node.FindBelow("backGround")!.Get<Image>()!.Sprite!.Name);
        Give(eRewardTypes.Item, 222);
        Assert.True(Shows("attributeMark"));
        // Item 222 has an attribute and item 1 has none, so the mark must be taken off again.
        Give(eRewardTypes.Item, 1);
        Assert.False(Shows("attributeMark"));
    }

    /// <summary>
    /// All three kinds get id 1. A voice has no texts to open, so holding it must leave the
    /// callback uncalled, which the null expects.
    /// </summary>
    [Theory]
    [InlineData(ItemIconType.Item, "谷の香草茶")]
    [InlineData(ItemIconType.Money, "Lume")]
    [InlineData(ItemIconType.Voice, null)]
    public async Task Holding_an_icon_opens_what_has_texts(ItemIconType kind, string? opened)
    {
        await using var player = await Session.LoggedIn();
        var (icon, seen) = (New($"type='{kind}'"), (string?)null);
        icon.SetItem(1);
        icon.LongClick = held => seen = held.Name;
        // A short tap comes first, to show that it does not count as holding.
        await player.Tap("icon");
        Assert.Null(seen);
        await player.Hold("icon");
        Assert.Equal(opened, seen);
        Assert.False(icon.Node.FindBelow("longClickAnimation")!.ActiveSelf);
    }

    [Fact]
    public async Task A_heroine_comes_back_after_clearing_and_in_another_kind()
    {
        await using var player = await Session.LoggedIn();
        var face = Exhibit.Show<HeroineIcon>("<HeroineIcon/>");
        face.SetHeroine(3);
        // Clearing must also forget the heroine. Otherwise the same 3 would look like no change
        // and the face would stay empty.
        face.Clear();
        face.SetHeroine(3);
        await IconPictures.Settled(player);
        Assert.Contains("PC_03_IconFace", face.Image.Sprite!.Name);
        face.SetHeroineType(HeroineIconType.BUC);
        // The id is the same again but the kind is not, so a comparison of ids alone would keep
        // the old face. The count of 1 further down shows that the face picture was let go.
        face.SetHeroine(3);
        await IconPictures.Settled(player);
        Assert.Contains("PC_03_BUC", face.Image.Sprite!.Name);
        Assert.Equal(1, HeroineIconManager.Instance.Count);

        // Takes the pictures away from icons that still show them, not just from the manager. The
        // same id must then load once more.
        HeroineIconManager.Release();
        Assert.Null(face.Image.Sprite);
        face.SetHeroine(3);
        await IconPictures.Settled(player);
        Assert.NotNull(face.Image.Sprite);
    }

    [Fact]
    public async Task Every_master_row_has_its_picture()
    {
        await using var player = await Session.LoggedIn();
        var icon = New();
        // Uses one icon to work out paths, and loads nothing. The kind and the id are both set
        // before the display id is asked for, as that depends on them. The sequence is lazy and
        // changes the shared icon as it goes, which works because the list below runs through each
        // one to its end before starting the next.
        IEnumerable<string> Paths(ItemIconType kind, IEnumerable<int> ids, bool clear = false) => ids.Select(id =>
        {
            icon.SetItemType(kind);
            icon.ItemID = id;
            return ItemIconManager.Instance[kind]!.GetPath(icon.GetDisplayIconID(clear));
        });
        var skills = MasterData.GetMSkillAll().Select(row => row.Id).ToList();
        // Rows that name no picture are passed over: scenarios with place image 0 and events with
        // an empty asset. Range takes a start and a count, so the event backgrounds run from
        // Season for as many ids as MarathonB's number. Skills are asked for twice, plain and
        // clear, because the two can lead to different pictures.
        string[] paths =
        [
            .. Paths(ItemIconType.Item, MasterData.GetMItemAll().Select(row => row.Id)),
            .. Paths(ItemIconType.Material, MasterData.GetMWeaponMaterialAll().Select(row => row.Id)),
            .. Paths(ItemIconType.Weapon, MasterData.GetMWeaponAll().Select(row => row.Id)),
            .. Paths(ItemIconType.GachaTicket, MasterData.GetMGachaTicketAll().Select(row => row.Id)),
            .. Paths(ItemIconType.Title, MasterData.GetMTitleAll().Select(row => row.Id)),
            .. Paths(ItemIconType.Charm, MasterData.GetMCharmAll().Select(row => row.Id)),
            .. Paths(ItemIconType.Product, MasterData.GetMProductAll().Select(row => row.Id)),
            .. Paths(ItemIconType.Memoribilia, MasterData.GetMHeroineMemorabiliaAll().Select(row => row.Id)),
            .. Paths(ItemIconType.PassiveSkill, MasterData.GetMPassiveAll().Select(row => row.Id)),
            .. Paths(ItemIconType.Character, MasterData.GetMCharacterAll().Select(row => row.Id)),
            .. Paths(ItemIconType.Card, MasterData.GetMCardAll().Select(row => row.Id)),
            .. Paths(ItemIconType.DatingThumbnail, MasterData.GetMDatingAll().Select(row => row.SpotId)),
            .. Paths(ItemIconType.QuestImage, MasterData.GetMScenarioAll().Select(row => row.PlaceImageId).Where(id => id != 0)),
            .. Paths(ItemIconType.EventBG, Enumerable.Range((int)eEventTypes.Season, (int)eEventTypes.MarathonB)),
            .. Paths(ItemIconType.Skill, skills), .. Paths(ItemIconType.Skill, skills, clear: true),
            .. Paths(ItemIconType.SkillAttribute, skills), .. Paths(ItemIconType.SkillCategory, skills),
            .. skills.Select(AssetPath.ToSkillIconTexturePath),
            .. MasterData.GetMEventAll().Select(row => AssetPath.ToHomeBannerTexturePath(row.Banner)),
            .. MasterData.GetMEventAll().Where(row => row.Asset != "").SelectMany(row =>
                new[] { $"Assets/AssetBundle/UI/EventLoginTitle/{row.Asset}.png", $"Assets/AssetBundle/UI/BG/EventBonus_{row.Asset}.png" }),
            .. MasterData.GetMCampaignAll().Select(row => $"Assets/AssetBundle/UI/Banner/Campaign/{row.ImageName}"),
            .. MasterData.GetMGachaAll().Select(row => $"Assets/AssetBundle/UI/Gacha/gacha_{row.Id}.png"),
            .. MasterData.GetMMainStoryChapterAll()
                .Select(row => LoadingScenarioViewMain.ChapterImagePath(ResumeSettings.QuestType.MainQuest, row.Id)),
            AssetPath.ToMoneyIconTexturePath(), AssetPath.ToCrystalIconTexturePath(), AssetPath.ToCandyIconTexturePath()
        ];
        // Asks whether the address exists, without loading the texture, which keeps a check of
        // this many rows quick. A failure names the path that is missing.
        Assert.DoesNotContain(paths, path => !ResourceLoader.IsExistAddress<Texture>(path));
    }

    [Fact]
    public async Task The_atlas_has_every_sprite_that_the_table_of_paths_names()
    {
        await using var player = await Session.Offline();
        // Picks the fields of AssetPath by name, so a new constant that follows the naming is
        // checked by itself. A field can hold one name or a list of them: a string is no sequence
        // of strings, so the cast gives null and it is wrapped as a list of one. Empty names are
        // dropped.
        var names = typeof(AssetPath).GetFields()
            .Where(field => field.Name.EndsWith("_SPRITE") || field.Name.StartsWith("ICON") || field.Name.StartsWith("FRAME_"))
            .SelectMany(field => field.GetValue(null) as IEnumerable<string> ?? [(string)field.GetValue(null)!])
                .Where(name => name.Length > 0).ToList();
        // If the naming changed and the filter found nothing, the next check would pass without
        // having looked at anything.
        Assert.NotEmpty(names);
        Assert.DoesNotContain(names, name => Assets.Load<SpriteAtlas>("Atlases/Icons")![name] is null);
    }

    [Fact]
    public async Task A_grid_hands_each_cell_its_id()
    {
        await using var player = await Session.Offline();
        // Three columns and two rows make six cells to a page. The offset adds 10 before the third
        // column.
        var grid = Exhibit.Show<ItemSelect>("""
            <ItemSelect at="center" content=".">
              <prefab element="Cell"/><setting element="3 2"><offset column="10 0"/></setting>
              <Node name="Cell" size="100 80"/>
            </ItemSelect>
            """);
        var given = new List<int>();
        grid.OnUpdateElementUI = (_, id) => given.Add(id);
        // Eight ids for six cells: the first page gets 10 to 15, the second gets 16 and 17 and
        // then -1 for its four spare cells.
        Enumerable.Range(10, 8).ToList().ForEach(grid.RegisterItemID);
        await player.Frames(2);
        // Pages count from 0. The expected list has exactly twelve entries, so changing the page
        // must not hand out ids by itself; UpdateUI does that.
        grid.Page = 1;
        grid.UpdateUI();
        Assert.Equal([10, 11, 12, 13, 14, 15, 16, 17, -1, -1, -1, -1], given);
        // Cells are 100 wide, so the third stands at 2 × 100 + 10 = 210. The sixth is in column 2
        // and row 1, one height of 80 further down.
        Assert.Equal([0, 100, 210], grid.Elements.Take(3).Select(cell => cell.Transform.LocalPosition.X));
        Assert.Equal(("Cell[05]_x02_y01", -80), (grid.Elements[5].Name, grid.Elements[5].Transform.LocalPosition.Y));
    }

    [Fact]
    public async Task A_cell_answers_once_and_leaves_a_kept_state_alone()
    {
        await using var player = await Session.LoggedIn();
        var cell = Exhibit.Show<UnitCell>("<UnitCell name='cell'/>");
        var (unit, taps) = (new WeaponData(new TUserWeaponInventory { Id = 7, WeaponId = 101, Level = 3 }), 0);
        bool Framed() => cell.Node.FindBelow("rectTransformSelected")!.ActiveSelf;
        cell.Set(unit);
        cell.OnAwake(unit, _ => taps++);
        // The second call must replace the first handler. If it were added, one tap would count
        // twice.
        cell.OnAwake(unit, _ => taps++);
        await player.Tap("cell");
        cell.Interactable = false;
        // Taps the place and not the name, while the cell does not answer. The count stays at 1.
        await player.TapAt(667, 365);
        Assert.Equal((7, 1), (cell.InventoryID, taps));

        cell.IsSelected = true;
        // The kept state must not change with the cell: setting another unit takes the frame off,
        // while the kept selection stays true and can be put back.
        var kept = cell.GetState();
        cell.Set(new CharacterData(1, 1, 1, 1));
        Assert.Equal((false, true), (Framed(), kept.isSelected.Value));
        cell.ReplaceState(kept);
        Assert.True(Framed());
        // An empty cell has the inventory id 0 and no frame, and its enabled texts are all blank.
        // Disabled texts may keep an old value, so they are not read.
        cell.SetEmpty();
        Assert.Equal((0, false, ""), (cell.InventoryID, Framed(),
            string.Concat(cell.Node.AllBelow<Text>().Where(text => text.Enabled).Select(text => text.Value))));
    }
}
