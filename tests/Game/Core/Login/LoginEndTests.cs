using Nerith.Networking;
using Nerith.Tutorial;
using Nerith.UI;
using static Nerith.General.LevelManager;

namespace Nerith.Game.Tests.Overlays;

/// <summary>What must not follow the player to the title.</summary>
public sealed class LoginEndTests
{
    [Fact]
    public async Task Nothing_of_a_login_acts_at_the_title()
    {
        await using var player = await Session.In(SceneType.Main);
        var mission = MasterData.GetMMissionAll().First().Id;
        Achievement.Instance.AddMission([new() { MissionId = mission, IsClear = 1 }, new() { MissionId = mission, IsClear = 1 }]);
        await player.WaitFor(static () => Achievement.IsShown, "the first mission");
        QuestUtility.StartAutoQuest(3);
        Utility.TutorialReturnToQuestDialog();

        LevelManager.Instance.ResetToFirstScene();
        await player.WaitForTitle();
        Assert.Equal(0, ResumeSettings.Instance.remainAutoQuestTimes.CurrentValue);
        await player.Confirm("クエスト画面に戻りますか");
        await player.Tap("toggleMenu");
        await player.Tap("btnLinkage");
        await player.Wait(1);
        Assert.Equal((SceneType.Title, false), (LevelManager.Instance.CurrentSceneType, Achievement.IsShown));
        await player.Picture("road/after-a-login");
    }

    [Theory]
    [InlineData(0)]
    [InlineData(2)]
    public async Task What_a_scene_asks_the_server_on_the_way_to_the_title_is_never_sent(int framesLater)
    {
        await using var player = await Session.In(SceneType.Main);
        var wire = new Wiretap(player);
        LevelManager.Instance.ResetToFirstScene();
        await player.Frames(framesLater);
        PaxoraPurchase.CommonProccess(ResStatusHandler.SimpleFailed, "").Subscribe();
        await player.WaitForTitle();
        await player.Wait(1);
        Assert.Empty(wire.Sent<Api.Paxora.RequestCheckTransaction>("api/paxora/check_transaction"));
        Assert.Equal(0, Dialog.Instance.DialogCount);
    }
}
