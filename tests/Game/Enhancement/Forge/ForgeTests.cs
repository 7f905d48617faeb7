using Nerith.Game.Tests.Battle;
using Nerith.Game.Tests.Quests;
using Nerith.Server;
using Nerith.Tutorial;
using Nerith.UI;
using static Nerith.General.TutorialDefine;
using static Nerith.Master.MasterData0.Types;

namespace Nerith.Game.Tests.Boards;

public sealed class ForgeTests
{
    static LocalUser User => LocalUser.Instance;

    static int Owned(int kind) => User.GetTUserWeaponInventoryAll().Count(weapon => weapon.WeaponId == kind);

    [Fact]
    public async Task A_weapon_is_forged_from_a_lesser_one_and_sold_for_what_was_promised()
    {
        await using var player = await Session.AtHome(static account =>
        {
            Travel.Before(301)(account);
            account.GiveWeapon(102).IsLock = 1;
            account.GiveWeapon(102);
            account.Give(eRewardTypes.Weeapon, 201, 41);
            foreach (var (type, id, quantity) in account.Realm.Master.Get<MWeapon>(103).Materials())
                account.Give(type, id, quantity + 1 - account.Quantity(id));
        });
        await player.Tap("growupToggle");
        await player.WaitForFront<StrengthenPortalView>();
        await player.Tap("weaponCreateButton");
        await player.WaitForFront<WeaponCreateViewNew>();
        await player.Tap("tabBit");
        await player.Tap("recipe406");
        await player.Screenshot("board/forge-lacking");
        await player.Tap("tabSword");
        await player.Tap("recipe103");
        await player.Screenshot("board/forge");

        await player.Tap("createButton");
        await player.WaitForFront<WeaponCreateMaterialSelectView>();
        var picker = Scenes.FindFirst<WeaponCreateMaterialSelectView>()!;
        await player.Tap(Cell(picker.ListManager, static weapon => weapon.Is_Lock));
        Assert.False(picker.Node.FindBelow("okButton")!.Get<Button>()!.Interactable);
        await player.Screenshot("board/forge-picker");
        await player.Tap(Cell(picker.ListManager, static weapon => !weapon.Is_Lock));
        await player.Tap("okButton");
        await player.Confirm("この武器を作成します", "okButton");
        await player.WaitForFront<WeaponCreateCompleteView>();
        await player.Film("units/board/forging", every: 0.2, columns: 3);
        await player.Confirm("作成完了", "closeButton");
        Assert.Equal((1, 1), (Owned(102), Owned(103)));
        await player.Read("1/6");
        Assert.False(Scenes.FindFirst<WeaponCreateViewNew>()!.CreateButton.Interactable);

        await player.Tap("growButton");
        await player.WaitForFront<StrengthenListView>();
        await player.Tap("changeModeButton");
        var list = Scenes.FindFirst<StrengthenListView>()!.WeaponListManager;
        var (gold, spears) = (User.Gold.CurrentValue, Owned(201));
        list.Impose(SortUtility.SortCategory.Rarity, SortUtility.OrderCategory.Descending);
        await player.Tap(Cell(list, static weapon => weapon.Is_Lock));
        await player.Tap(Cell(list, static weapon => weapon.Weapon_ID == 103));
        // More than can be sold at once, over two pages.
        for (var page = 1; page <= 2; page++)
        {
            list.RefreshPageInfo(page);
            foreach (var cell in list.ElementList.Where(static cell => cell is { Node.ActiveSelf: true, Data: WeaponData { Weapon_ID: 201 } }))
                await player.Tap($"weaponListManager/{cell.Node.Name}/icon");
        }
        const int price = 1800 + 39 * 200;
        await player.Read($"{price:N0}");
        await player.Screenshot("board/sell");
        // Held, a weapon shows its details, from which the first press of the key comes back to what was marked.
        await player.Hold(Cell(list, static _ => true));
        await player.WaitForFront<FormationWeaponDetailView>();
        await player.BackTo<StrengthenListView>();
        await player.Read($"{price:N0}");
        await player.OpenFromMenu("playerButton");
        await player.WaitForFront<PlayerProfileView>();
        await player.Back();
        await player.WaitForFront<StrengthenListView>();
        await player.Read($"{price:N0}");
        await player.Tap("exchageButton");
        await player.WaitForFront<SellWeaponConfirmView>();
        await player.Read($"{gold + price:N0}");
        await player.Screenshot("board/sell-confirm");
        await player.Tap("okButton");
        await player.WaitForFront<SellWeaponResultView>();
        await player.Wait(1.2);
        await player.Screenshot("board/sell-result");
        Assert.Equal((gold + price, gold + price), (User.Gold.CurrentValue, Backstage.Own(static account => account.User.Money)));
        Assert.Equal((1, 0, spears - 39), (Owned(102), Owned(103), Owned(201)));
        await player.Tap("closeButton");
        await player.WaitForFront<StrengthenListView>();

        await player.Back();
        await player.Tap(Cell(list, static _ => true));
        await player.WaitForFront<StrengthenWeaponView>();
    }

    [Fact]
    public async Task The_guide_leads_to_the_first_weapon()
    {
        await using var player = await Session.AtHome(static account =>
        {
            Travel.Before(301)(account);
            // With the iron from the beginning of the game: the guide lets nobody go on before the weapon is made.
            account.User.TutorialFlags &= ~(BitOf(eTutorialIds.WEAPON_GROW_PREPARATION_25) | BitOf(eTutorialIds.WEAPON_GROW_26));
        });
        var before = Owned(101);
        await player.ObeyGuide(() => Owned(101) > before);
        await player.Confirm("作成完了", "closeButton");
        await player.ObeyGuide(static () => MainCanvas.Instance.CurrentView is StrengthenPortalView);
        Assert.True(TutorialFlag.Instance.IsFlag(eTutorialIds.WEAPON_GROW_PREPARATION_25));
    }

    [Fact]
    public async Task Who_has_something_else_in_mind_leaves_the_tutorial_for_good()
    {
        await using var player = await Session.AtHome(static account =>
        {
            Travel.Before(301)(account);
            account.User.TutorialFlags &= ~(BitOf(eTutorialIds.WEAPON_GROW_PREPARATION_25) | BitOf(eTutorialIds.WEAPON_GROW_26));
        });
        // The home points at the section, which may be left as well.
        await player.WaitFor(static () => Header.Instance.GetPresenter.IsEmphasisButton(), "the way to the tutorial");
        await player.Tap("growupToggle");
        await player.WaitForFront<StrengthenPortalView>();
        await player.WaitFor(static () => Header.Instance.GetPresenter.IsEmphasisButton(), "the tutorial");
        await player.Back();
        await player.WaitFor(static () => !Header.Instance.GetPresenter.IsGuarding, "the end of the tutorial");

        await player.Tap("charaButton");
        await player.WaitForFront<StrengthenListView>();
        await player.Back();
        await player.WaitForFront<StrengthenPortalView>();
        await player.Wait(2);
        Assert.False(Header.Instance.GetPresenter.IsEmphasisButton());
        await player.Tap("weaponCreateButton");
        await player.WaitForFront<WeaponCreateViewNew>();
        await player.Wait(2);
        Assert.False(Header.Instance.GetPresenter.IsEmphasisButton() || Dialog.Instance.DialogCount > 0);
    }

    static string Cell(ListManager list, Func<WeaponData, bool> fits) =>
        $"{list.Node.Name}/{list.ElementList.First(cell => fits((WeaponData)cell.Data!)).Node.Name}/icon";
}
