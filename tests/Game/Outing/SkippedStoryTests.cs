using Nerith.Date;
using Nerith.Figures;
using Nerith.Game.Tests.Heroine;
using static Nerith.Date.DateStateManager;
using static Nerith.General.LevelManager;
using static Nerith.Server.Inventory;

namespace Nerith.Game.Tests.Outings;

/// <summary>An outing takes over its heroine from a story that was skipped at an awkward moment.</summary>
public sealed class SkippedStoryTests
{
    [Theory]
    [InlineData(11, "こちらを見ている")]     // she has stopped, a hand at her brow
    [InlineData(63, "水になでられてる")]    // she has a pebble in her hand
    public async Task The_heroine_moves_freely_with_empty_hands_and_is_in_focus(int outing, string words)
    {
        await using var player = await Session.AtHome(static account =>
        {
            AtHeroine.Fill(account);
            account.Give(eRewardTypes.Item, OutingRules.TicketItemId, 2);
        });
        GameQualitySettings.Instance.SetQuality(QualityLevels.HIGH);
        var argument = new DateSceneArgument(MasterData.GetDatingData(outing)!);
        Assert.True(LevelManager.Instance.ChangeTo(SceneType.Date, new() { [DateSceneManager.KEY_ARGUMENT] = argument }));
        await player.WaitFor(static () => ADV.ADVCmds.Reference?.Share.ScenarioData is not null && !Story.HasEnded, "a story");
        await player.ReadTo(words);
        await player.Wait(1);
        await player.Picture($"outings/skipped-{outing}-before");
        Assert.True(IsBusy());
        var former = Her;

        await player.SkipScenario();
        await player.WaitFor(static () =>
        {
            Assert.True(Loading.IsShown || Outing.Share.DateScene!.Roots.Any(static root => root.ActiveSelf),
                "Nothing covers the change from the story to her.");
            return Outing.IsIn(StateType.DateTop);
        }, "her");
        await player.Wait(1);
        await player.Picture($"outings/skipped-{outing}");
        Assert.NotSame(former, Her);
        Assert.False(IsBusy());
        Assert.Equal("idle", Her.SimpleAnimatorController!.BodyClip!.Name);
        var lens = Scenes.FindAll<PostProcessManage>().Select(static look => look.GetSetting(PostProcessVolumeType.Stage)!.DepthOfField!).First(static lens => lens.IsOn);
        Assert.Equal(Outing.Share.Date3D.Camera.WorldToViewport(Her.Face!.Position).Z, lens.FocusDistance.Value, 0.1f);

        static bool IsBusy() => Her.Animator!.Speed != 1 || Her.Model.Below<HeldThing>() is not null
            || Her.Position.Tree().Any(static node => node.Name.EndsWith("-right"));
    }

    static ADV.CharaModelInfo Her => (Outing.Share.CharacterModel ?? Story.Host.CharacterModel).ModelInfo[ADV.ScenarioExecutor.CharaModel(Outing.Share.HeroineId)];
}
