using Nerith.Server;
using Nerith.Tutorial;
using Nerith.UI;
using Nerith.UI.SHOP;
using static Nerith.General.TutorialDefine;

namespace Nerith.Game.Tests;

/// <summary>The game without mouse or finger: arrows choose, Enter presses, Escape goes back.</summary>
public sealed class KeyRoadTests
{
    [Fact]
    public async Task Keys_alone_lead_from_the_title_to_a_purchase_and_a_level_up()
    {
        await using var player = await Session.AtTitle(async player =>
        {
            await player.BeRegular();
            await player.RestartGame();
        });
        await player.Press(Key.Enter);
        await player.WaitForHome();
        TutorialFlag.Instance.SaveFlag(TutorialFlag.Local_Flag.SHOP);
        await player.Become(static account =>
        {
            account.User.Money = 500_000;
            account.Give(eRewardTypes.Item, 131, 12);
        });
        await player.Press(Key.Down);
        await player.Wait(0.3);
        await player.Picture("keys/home");

        await player.ChooseByKeys("shopToggle");
        await player.WaitForFront<ShopListView>();
        await player.Wait(0.5);
        await player.Picture("keys/shop");
        // Two presses of Enter, as of somebody in a hurry, only ask how many.
        await player.Press(Key.Enter);
        await player.Wait(0.3);
        await player.Press(Key.Enter);
        await player.Wait(1);
        Assert.Equal("btnCancel", Selection.Current!.Node.Name);
        await player.Back();
        await player.ChooseByKeys("moneyTab");
        await player.ChooseByKeys("goods304");
        await player.Read("個数選択");
        await player.Wait(0.5);
        await player.Picture("keys/amount");
        var money = LocalUser.Instance.Gold.CurrentValue;
        await player.ChooseByKeys("btnOk");
        await player.Read("しました！");
        await player.WaitForFront<ShopListView>();
        Assert.Equal(money - 1600, LocalUser.Instance.Gold.CurrentValue);

        await player.ChooseByKeys("growupToggle");
        await player.WaitForFront<StrengthenPortalView>();
        await player.ChooseByKeys("charaButton");
        await player.WaitForFront<StrengthenListView>();
        await player.Wait(0.5);
        await player.Picture("keys/list");
        await player.ChooseByKeys("cell0/icon");
        await player.WaitForFront<StrengthenCharaView>();
        await player.ChooseByKeys("material0/increment");
        await player.Wait(0.3);
        await player.Picture("keys/growth");
        await player.ChooseByKeys("growButton");
        await player.ChooseByKeys("okButton");
        await player.WaitFor("buttonEx");
        await player.Press(Key.Enter);
        await player.WaitFor(() => player.CanTap("closeButton"), "the result");
        await player.Wait(0.5);
        await player.Picture("keys/result");
        await player.Press(Key.Enter);
        await player.WaitForFront<StrengthenCharaView>();
        await player.Back();
        await player.WaitForFront<StrengthenListView>();
    }

    [Fact]
    public async Task A_newcomer_without_a_mouse_agrees_to_the_terms_and_comes_to_the_first_line()
    {
        await using var player = await Session.AtTitle();
        await player.Press(Key.Enter);
        await player.ChooseByKeys("btnRead");
        await player.WaitFor("textScroll");
        await player.Wait(0.5);
        for (var page = 0; page < 12; page++)
        {
            await player.Press(Key.PageDown);
            await player.Wait(0.3);
        }
        await player.ChooseByKeys("btnOk");
        await player.ChooseByKeys("btnAgree");
        await player.ChooseByKeys("btnOk");
        await player.ChooseByKeys("btnYes");
        await player.ChooseByKeys("movieSkipButton");
        await player.ChooseByKeys("btnNo");
        var line = await player.WaitForLine();
        await player.Press(Key.Enter);
        await player.WaitFor(() => Reader.Line is not null && Reader.Line != line, "the next line");
    }

    [Fact]
    public async Task Keys_press_only_what_a_tutorial_points_at()
    {
        await using var player = await Session.In(LevelManager.SceneType.Formation, static account => account.User.TutorialFlags |=
                BitOf(eTutorialIds.WEAPON_CREATE_24) | BitOf(eTutorialIds.WEAPON_GROW_PREPARATION_25),
            static arguments => arguments[SendParameter.FORMATION_MAIN_KEY] = "growUp");
        Key[] keys = [Key.Enter, Key.Down, Key.Enter, Key.Right, Key.Up, Key.Enter, Key.Left, Key.Escape];
        for (var press = 0; !TutorialFlag.Instance.IsFlag(eTutorialIds.WEAPON_GROW_26); press++)
        {
            Assert.True(press < 400, $"Keys lead no further than {MainCanvas.Instance.CurrentView}, {Selection.Current}.");
            await player.Press(keys[press % keys.Length]);
            await player.Wait(0.15);
        }
        // The tutorial is noted before the weapon's answer comes.
        await player.WaitFor(static () => OwnedUnitLists.Weapons().Count(static weapon => weapon.Exp > 0) == 1, "one stronger weapon");
    }
}
