using Nerith.Server;
using Nerith.UI;
using static Nerith.Game.Tests.Forming;
using static Nerith.UI.AssetPath;

namespace Nerith.Game.Tests;

/// <summary>The unit editor and the lists that it opens.</summary>
public sealed class ChangeScreenTests
{
    [Fact]
    public async Task The_editor_goes_round_names_the_stars_that_a_slot_waits_for_and_tells_each_change_once()
    {
        await using var player = await Start(Regular);
        var changes = 0;
        MainCanvas.AddFormationEditUnitView(new(1, 0, 0, () => changes++));
        await player.RestAt(VIEW_FORMATION_EDIT_UNIT);
        await player.Tap("preview");
        await player.Read("風詠みの司書");
        await player.Tap("next");
        await player.Read("暁光の誓い");
        (string Slot, int Stars)[] locked =
            [("sub[0]", 3), ("sub[1]", 4), ("sub[2]", 5), ("card[2]", 2), ("card[3]", 4), ("card[4]", 5)];
        foreach (var (slot, stars) in locked)
        {
            await player.Tap(slot);
            await player.WaitFor(() => player.Texts().Contains($"{new string('★', stars)}に限界突破で解放"), $"the toast of {slot}");
        }

        await player.ChangeMain();
        await player.Enter("decisionButton", VIEW_FORMATION_EDIT_UNIT);
        Assert.Equal(0, changes);
        await player.ChangeMain();
        await player.Take(Lioness);
        await player.ChangeSub(0);
        await player.BackTo(VIEW_FORMATION_EDIT_UNIT);
        Assert.Equal(1, changes);
    }

    [Fact]
    public async Task Free_characters_come_first_and_no_main_character_becomes_a_sub()
    {
        await using var player = await Start(Equipped);
        await player.Edit(0);
        await player.ChangeMain();
        Assert.Equal([1, Lioness, 2, 3, 7, Princess, Boxer], Listed);
        await player.Tap("compareButton");
        await player.Read("キャラクターが選択されていないため、比較できません");
        await player.BackTo(VIEW_FORMATION_EDIT_UNIT);

        await player.ChangeSub(0);
        Assert.Equal([0, 1, Lioness, Boxer, 2, 3, 7, Princess], Listed);
        await player.Hold("cell[0]/icon");
        await player.Pick(2);
        await player.Tap("decisionButton");
        await player.Confirm("現在このキャラはメインキャラに編成中です");
        Assert.Equal(Boxer, Rows[0].SubCharacterId1);
        await player.Take(0);
        Assert.Equal(0, Rows[0].SubCharacterId1);
    }

    [Theory]
    [InlineData(Lioness)]   // keeps the sword and one sub, loses the last card
    [InlineData(Boxer)]     // the sub of this row, with another weapon
    [InlineData(2)]         // brings the whole row of the character
    public async Task The_preview_tells_the_power_that_deciding_brings(int characterId)
    {
        await using var player = await Start(Equipped);
        var before = new DeckCharacterData(Rows[0]).Power;
        await player.Edit(0);
        await player.ChangeMain();
        await player.Pick(characterId);
        var shown = player.Texts();
        Assert.Equal(Princess, Rows[0].CharacterId);
        await player.Enter("decisionButton", VIEW_FORMATION_EDIT_UNIT);
        Assert.Contains(StatusInfo.GetDifferenceString(before, new DeckCharacterData(Rows[0]).Power), shown);
        Assert.Null(LocalUser.Instance.Units.FaultOf(Rows));
    }

    [Fact]
    public async Task A_card_of_another_row_changes_places_with_the_one_here()
    {
        await using var player = await Start(Equipped);
        await player.Edit(0);
        await player.ChangeCard(4);
        Assert.Equal([0, 1005, 1001, 1004, 1002, 1003, 1007], Listed);
        await player.Take(1002);
        await player.Read("サポートカードを変更しました");
        Assert.Equal((1002, 1004), (Rows[0].CardId5, Rows[1].CardId1));
    }

    [Fact]
    public async Task Weapons_of_another_type_come_last_and_can_be_compared_but_not_taken()
    {
        await using var player = await Start(Equipped);
        await player.Edit(0);
        await player.ChangeWeapon();
        Assert.Equal([0, Sword + 1, Sword], Listed.Take(3));
        await player.Tap("compareButton");
        await player.Read("武器が選択されていないため、比較できません");
        await player.Pick(Spear);
        await player.Enter("compareButton", VIEW_WEAPON_COMPARE);
        await player.BackTo(VIEW_FORMATION_WEAPON_CHANGE);
        await player.Tap("decisionButton");
        await player.Confirm("武器種が一致していないため装備できません");
        Assert.Equal(WeaponOf(Sword), Rows[0].MainUserWeaponInventoryId);

        // The filter's button drops the pick, which shows before the player decides.
        await player.Enter("filterToggle", VIEW_FORMATION_SORT_MULTI);
        await player.BackTo(VIEW_FORMATION_WEAPON_CHANGE);
        await player.Read("武器は未設定です");
        await player.Enter("decisionButton", VIEW_FORMATION_EDIT_UNIT);
        await player.ChangeWeapon();
        await player.Tap("compareButton");
        await player.Read("武器がセットされていないため、比較できません");
    }

    [Fact]
    public async Task After_enhancing_the_list_is_without_what_has_gone_and_on_the_page_of_the_pressed_weapon()
    {
        await using var player = await Start(static account => account.Give(eRewardTypes.Weeapon, Sword, 21));
        await player.Edit(0);
        await player.ChangeWeapon();
        await player.Tap("nextNumButton");
        var pressed = Cells[0].Data!.InventoryID;
        await player.Hold("cell[0]/icon");
        await player.WaitFor(static () => MainCanvas.Instance.ContentViewCount == 4, "the enhancement");
        await player.Become(static account =>
            account.Weapons.Remove(account.Weapons.First(static weapon => weapon.WeaponId == Sword)));
        MainCanvas.Instance.CurrentView!.Close();
        await player.RestAt(VIEW_FORMATION_WEAPON_CHANGE);
        Assert.Equal((pressed, true), (Cells[19].Data!.InventoryID, Cells[19].Icon.IsSelected()));
    }

    [Fact]
    public async Task Equipment_tells_of_a_weapon_and_locks_it_in_the_mirror()
    {
        await using var player = await Session.LoggedIn();
        var sword = new EquipData(LocalUser.Instance.GetTUserWeaponInventory(WeaponOf(Sword)));
        sword.SetLockState(true);
        Assert.Equal((MasterData.GetMWeapon(Sword)!.Name, "1", "+0"), (sword.Name, sword.Category, sword.MainStatusValue));
        Assert.Equal(1, LocalUser.Instance.GetTUserWeaponInventory(sword.InventoryId)!.IsLock);
        var outfit = new EquipData(LocalUser.Instance.GetTUserCharacterInventoryByCharaId(7));
        Assert.Equal((7, "", "", ToArmorIconTexturePath(7)), (outfit.Id, outfit.Name, outfit.SetEffect, outfit.IconPath));
    }

    [Fact]
    public async Task A_thumbnail_names_the_deck_only_of_a_card_that_is_in_one()
    {
        await using var player = await Session.LoggedIn();
        var screen = MainCanvas.Instance.AddView(CanvasLayer.Content,
            Snippet.Read("<Screen><CharaCardThumbnail/></Screen>"))!;
        var thumbnail = screen.Node.Below<CharaCardThumbnail>()!;
        thumbnail.Set(3);
        Assert.Equal("3", thumbnail.Node.Below<Text>()?.Value);
        thumbnail.Set(0);
        Assert.Null(thumbnail.Node.Below<Text>());
    }

    /// <summary>
    /// The first row is led by a character of five stars, with a sub, a first and a last card and a sword.
    /// </summary>
    static void Equipped(Account account)
    {
        Regular(account);
        var row = account.Decks[1, 0];
        (row.CharacterId, row.SubCharacterId1, row.CardId1, row.CardId5) = (Princess, Boxer, FirstCard, 1004);
        row.MainUserWeaponInventoryId = account.Weapons.First(static weapon => weapon.WeaponId == Sword).Id;
    }
}
