using Nerith.Battle.UI;
using Nerith.Game.Tests.Battle;
using Nerith.Robot;
using Nerith.Server;
using Nerith.UI;

namespace Nerith.Game.Tests;

/// <summary>The mark of the keys is always somewhere, and returns to where it was.</summary>
public sealed class KeyFrameTests
{
    static string Marked => Selection.IsReady ? Selection.Current!.Node.Name : "nothing";

    [Fact]
    public async Task A_story_reads_on_after_its_menu_was_left_by_keys()
    {
        await using var player = await Story.Play("TALK name=3 | | | | こんにちは\nTALK name=3 | | | | さようなら");
        var line = await player.WaitForLine();
        await player.ChooseByKeys("menuToggle");
        await player.ChooseByKeys("btnSkip");
        await player.Read("スキップ");
        await player.Wait(1);
        await player.Back();
        await player.Wait(1);
        Assert.Equal("btnSkip", Marked);
        await player.Back();
        await player.Wait(1);
        await player.Press(Key.Enter);
        await player.WaitFor(() => Reader.Line is not null && Reader.Line != line, "the next line");
    }

    [Fact]
    public async Task The_side_menu_has_the_mark_where_it_was_left()
    {
        await using var player = await Session.AtHome();
        await player.ChooseByKeys("menuButton");
        await player.ChooseByKeys("settingButton");
        await player.WaitForFront<GameSettingView>();
        await player.Wait(1);
        await player.Back();
        await player.Wait(1);
        Assert.Equal("settingButton", Marked);
    }

    [Fact]
    public async Task A_battle_marks_the_target_again_after_its_menu_and_the_question_to_give_up()
    {
        await using var player = await HudScenes.Ordinary.Start();
        await player.WaitForTurn();
        await player.Wait(0.5);
        await player.Press((Key)'1');
        await player.Wait(1);
        var target = Selection.Current;
        await player.Press((Key)'m');
        await player.Wait(1);
        Assert.NotEqual("nothing", Marked);
        await player.ChooseByKeys("btnRetire");
        await player.Wait(1);
        Assert.Equal("btnCancel", Marked);
        await player.Back();
        await player.Wait(1);
        Assert.Equal("btnRetire", Marked);
        await player.Back();
        await player.Wait(1);
        Assert.Same(target, Selection.Current);
        Assert.True(Selection.IsReady);
        await player.Press(Key.Enter);
        await player.WaitFor(static () => !Fighting.Manager!.IsUserInput, "the command to be taken");
    }

    [Fact]
    public async Task Enter_leads_through_a_skipped_quest_and_closes_the_level_up_of_the_season_pass()
    {
        var skip = Havoc.Places.Single(static place => place.Name == "skip");
        await using var player = await Session.As(skip.Needs + (static account => account.GainTierXp(GameDefine.BATTLEPASS_RANK_UP_NEED_XP - 1)),
            static player =>
            {
                LevelManager.Instance.ChangeTo(LevelManager.SceneType.Main);
                return player.WaitForHome();
            }, new ServerOptions(ContentFolder.Public, HasResidents: true));
        await skip.Enter(player, new Random(1));
        await Pass<BattlePassGetRewardAnimView>(isThere: true);
        await Pass<BattlePassGetRewardAnimView>(isThere: false);

        async Task Pass<T>(bool isThere)
        {
            for (var press = 0; MainCanvas.Instance.CurrentView is T != isThere; press++)
            {
                Assert.True(press < 20, $"Enter leads no further than {MainCanvas.Instance.CurrentView}.");
                await player.Press(Key.Enter);
                await player.Wait(1);
            }
        }
    }
}
