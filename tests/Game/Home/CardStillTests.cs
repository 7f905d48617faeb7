using Nerith.Home;
using Nerith.UI;
using static Nerith.Game.Tests.Home.AtHome;
using static Nerith.Server.Inventory;

namespace Nerith.Game.Tests.Home;

/// <summary>What the home shows in place of its eight places.</summary>
public sealed class CardStillTests
{
    const int Plain = 1001, Moving = 170;

    static int Sparkling => MasterData.GetMCardAll().First(static card => card.Rare == 2).Id;

    static int ShownCard => Still!.Node.Below<ItemIcon>()!.ItemID;

    [Fact]
    public async Task The_arrows_go_round_the_cards_of_which_the_rarer_sparkle_and_the_rarest_move()
    {
        await using var player = await Session.AtHome();
        await player.Become(static account =>
        {
            account.Give(eRewardTypes.Card, Sparkling, 1);
            account.Give(eRewardTypes.Card, Moving, 1);
        });
        await player.Tap("displaySwitchButton");
        await player.Read("カードを設定すると");
        Assert.Null(Still);

        await player.ChooseCards(Plain, -1, Sparkling, Moving);
        await player.SwitchDisplay();
        Assert.Equal((Plain, Manager.HomeCamera), (ShownCard, Camera.Main));
        await player.Tap("leftArrowButton");
        await player.TurnStill("leftArrowButton");
        Assert.Equal((Moving, true, 2), Looks());
        await player.Picture("home/still-moving");
        await player.TurnStill("leftArrowButton");
        Assert.Equal((Sparkling, false, 1), Looks());
        await player.Picture("home/still-sparkling");

        Assert.True(HomeDevopts.Instance.ShowCardHome);
        HomeDevopts.Instance.ShowCardHome = false;
        await player.Wait(1);
        Assert.Equal((null, Manager.StageCamera), (Still, Camera.Main));
        await player.SwitchDisplay();
        Assert.Equal((Plain, false, 0), Looks());

        // An index that is out of range, and then a display without any card.
        GamePlayerPrefs.Instance.SetInt(HomeLayoutSettingPresenter.DisplayIndexKey, 9);
        await player.ComeHome();
        Assert.Equal(Moving, ShownCard);
        await player.ChooseCards();
        Assert.Equal((false, Manager.StageCamera), (Manager.IsIllustMode, Camera.Main));

        static (int Card, bool Moves, int Effects) Looks() => (ShownCard, Still!.IsSkeletal, Still.Node.AllBelow<ParticleEffect>().Count());
    }

    [Fact]
    public async Task The_details_of_a_rarest_card_show_its_moving_still_until_a_tap()
    {
        await using var player = await Session.AtHome(static account => account.Give(eRewardTypes.Card, Moving, 1));
        var view = MainCanvas.AddSupportDetailView(new(MasterData.GetMCard(Moving)!))!;
        var transition = view.Node.Get<SkeletalTransition>()!;
        await player.Tap("art");
        await player.Wait(1);
        await player.Picture("units/moving-still-comes");
        await player.WaitFor(() => !transition.IsWiping && view.Node.Below<FullStill>()!.IsSkeletal, "the still");
        var first = await player.Picture("units/moving-still");
        var follower = view.Node.FindBelow("head_STL_CMN_Layer01_00_b")!;
        var position = follower.Transform.Position;
        await player.Wait(1);
        Assert.Equal("backgroundImage", follower.Parent!.Name);
        Assert.NotEqual(position, follower.Transform.Position);
        Assert.True(Picture.ContactSheet.Difference(first, await player.Picture("units/moving-still-later")) > 0.01);
        await player.TapAt(600, 400);
        await player.WaitFor(() => transition is { IsWiping: false, IsStillFullView: false }, "the details");
    }

    [Fact]
    public async Task A_drag_goes_round_the_costume_on_the_turntable()
    {
        await using var player = await Session.AtHome();
        Manager.DressRoomCamera(true);
        await player.WaitFor(Manager.ChangeDressRoomChara(49));
        await player.DragAt(500, 400, 200, 0);
        await player.Wait(2);
        Assert.InRange(Manager.HomeStageManager.GetDoressRoomLocator!.GetCameraAngle().Y, 20, 25);
        await player.Picture("home/turntable");
    }
}
