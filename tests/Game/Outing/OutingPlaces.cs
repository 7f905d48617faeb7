using Nerith.Date;
using Nerith.Game.Tests.Heroine;
using static Nerith.Date.DateStateManager;
using static Nerith.General.LevelManager;
using static Nerith.Server.Inventory;

namespace Nerith.Game.Tests.Outings;

/// <summary>Takes a picture of every heroine at one of her places after its first story.</summary>
public sealed class OutingPlaces
{
    [Theory]
    [InlineData(11), InlineData(22), InlineData(33), InlineData(41), InlineData(52), InlineData(63), InlineData(71), InlineData(82)]
    public async Task After_the_first_story_the_heroine_is_in_the_middle_of_the_picture(int outing)
    {
        await using var player = await Session.AtHome(static account =>
        {
            AtHeroine.Fill(account);
            account.Give(eRewardTypes.Item, OutingRules.TicketItemId, 2);
        });
        var argument = new DateSceneArgument(MasterData.GetDatingData(outing)!);
        Assert.True(LevelManager.Instance.ChangeTo(SceneType.Date, new() { [DateSceneManager.KEY_ARGUMENT] = argument }));
        await player.ReadStory(StateType.DateTop);
        await player.Picture($"outings/places/{outing}");

        var head = Outing.Share.CharacterModel!.ModelInfo.Values.Single().Top.FindBelow("SK_Head")!;
        var seen = Outing.Share.Date3D.Camera.WorldToViewport(head.Transform.Position);
        Assert.InRange(seen.X, 0.4f, 0.6f);
        Assert.InRange(seen.Y, 0.5f, 0.95f);
    }
}
