using Nerith.ADV;
using Nerith.Date;
using Nerith.Game.Tests.Quests;
using Nerith.Robot;
using Nerith.UI;
using static Nerith.Date.DateStateManager;
using static Nerith.Server.Belongings;
using Account = Nerith.Server.Player;
using Player = Nerith.Robot.Player;

namespace Nerith.Game.Tests.Outings;

/// <summary>A whole outing, from its first story to its result.</summary>
[Collection("Game")]
public sealed class OutingRoadTests
{
    const int Market = 11;

    static DateShare Share => Scenes.FindFirst<DateShare>(inactive: true)!;

    [Fact]
    public async Task Presents_are_chosen_and_given_and_the_day_has_its_result()
    {
        await using var player = await Outing(Market);
        await player.ReadStory(StateType.DateTop);
        await player.Picture("outings/top");
        await player.Tap("btnPresent");
        await player.WaitForState(StateType.Present);
        await player.Wait(1);
        await player.Picture("outings/presents");
        await player.Choose(320, 2);
        await player.Choose(326, 3);
        await player.Picture("outings/presents-chosen");
        await player.Tap("presentButton");
        await player.Wait(1.5);
        await player.Picture("outings/giving");
        await player.Wait(2.5);
        await player.Picture("outings/given");
        await player.TapAt(300, 300);
        await player.ReadStory(StateType.Result);
        await player.Picture("outings/result");
    }

    static Arrival Outing(int id) => Session.In(LevelManager.SceneType.Date, Traveller, arguments =>
        arguments[DateSceneManager.KEY_ARGUMENT] = new DateSceneArgument(MasterData.GetDatingData(id)));

    static void Traveller(Account account)
    {
        Travel.Before(300)(account);
        account.Give(eRewardTypes.Item, OutingRules.TicketItemId, 10);
        foreach (var present in account.Realm.Master.Rows<Master.MasterData2.Types.MDatingItem>().Take(6))
            account.Give(eRewardTypes.Item, present.ItemId, 5);
    }
}

static class Outing
{
    static DateStateManager States => Scenes.FindFirst<DateStateManager>(inactive: true)!;

    public static Task WaitForState(this Player player, StateType state) =>
        player.WaitFor(() => States.GetState(state)!.Node.ActiveInHierarchy, $"the state {state}");

    public static async Task Choose(this Player player, int present, int count)
    {
        var cell = Scenes.FindFirst<UI.Date.PresentSelect>()!.Elements.First(icon => icon.ItemID == present);
        var middle = ((Quadnode)cell.Transform).ToScreen(((Quadnode)cell.Transform).Rect.Center);
        await player.TapAt(middle.X, Canvas.Reference.Y - middle.Y);
        await player.WaitFor("btnPlus");
        for (var more = 0; more < count; more++)
            await player.Tap("btnPlus");
        await player.Tap("btnOk");
        await player.Wait(0.7);
    }

    /// <summary>Reads the story that leads to a state.</summary>
    public static async Task ReadStory(this Player player, StateType until)
    {
        await player.WaitFor(static () => ADVCmds.Reference?.Share.ScenarioData is not null && !Story.HasEnded, "a story");
        await player.ReadToEnd();
        await player.WaitForState(until);
        await player.Wait(2);
    }
}
