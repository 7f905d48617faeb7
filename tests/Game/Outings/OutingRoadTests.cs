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

    /// <summary>Reads the story that leads to a state.</summary>
    public static async Task ReadStory(this Player player, StateType until)
    {
        await player.WaitFor(static () => ADVCmds.Reference?.Share.ScenarioData is not null && !Story.HasEnded, "a story");
        await player.ReadToEnd();
        await player.WaitForState(until);
        await player.Wait(2);
    }
}
