using Nerith.Developer;
using Nerith.Motion;
using Nerith.UI;
using SceneType = Nerith.General.LevelManager.SceneType;

namespace Nerith.Game.Tests.Developer;

/// <summary>The robot opens each of the developers' scenes, uses it and takes its picture.</summary>
public sealed class TestSceneTests
{
    [Fact]
    public async Task A_story_begins_at_any_row_with_the_stage_set_and_leads_back()
    {
        await using var player = await Session.In(SceneType.EventConfirm);
        Assert.False(player.CanTap("again"));
        await player.Tap("fromRow");
        await Pick(player, "scenarios", "10105");
        await player.WaitFor("rows/row[0]");
        await Pick(player, "rows", "TALK", index: 12);
        await player.WaitForLine();
        await player.Wait(2);
        await player.Picture("developer/story from a row");
        Assert.True(Story.Host.ScenarioExecutor.Rows.First(static row => row.Command == "TALK").Index > 10);
        Assert.NotNull(Scenes.FindFirst<Figures.LiveFigure>());

        Story.Host.EndScenario();
        await player.WaitFor(static () => LevelManager.Instance.CurrentSceneType == SceneType.EventConfirm && !Loading.IsShown, "the list");
        await player.Tap("fromRow");
        await Pick(player, "scenarios", "10105");
        await player.WaitFor("rows/row[0]");
        await player.Picture("developer/stories");
        Assert.True(player.CanTap("again"));
    }

    [Fact]
    public async Task Any_figure_shows_any_motion_and_face()
    {
        await using var player = await Session.In(SceneType.MotionTest);
        foreach (var (figure, motion) in new[] { ("em001", "attack1"), ("NPC_00", "talk1"), ("PC_101", "wave") })
        {
            await Pick(player, "figures", figure);
            await player.WaitFor(() => Scenes.FindFirst<SimpleAnimatorController>() is { AnimatorOverride: not null } motions
                && motions.Node.Name.Contains(figure), figure);
            await player.Frames(2);
            await Pick(player, "motions", motion);
            await player.Wait(0.6);
            Assert.Equal(motion, Scenes.FindFirst<SimpleAnimatorController>()!.BodyClip?.Name);
            if (figure != "em001")
                await Pick(player, "faces", "joy");
            await player.Wait(0.4);
            await player.Picture($"developer/motion {figure}");
        }
        Assert.Equal("joy", Scenes.FindFirst<FigureFace>()!.Eyes);
    }

    [Fact]
    public async Task Effects_play_on_a_figure_or_over_the_interface_and_can_be_cleared()
    {
        await using var player = await Session.In(SceneType.EffectTest);
        await player.WaitFor(static () => Scenes.FindFirst<Figures.LiveFigure>() is not null, "the figure");
        await Pick(player, "list", "CMN");
        await player.Frames(2);
        await player.Picture("developer/effect groups");
        await Pick(player, "list", "CMN_02");
        await Pick(player, "list", "StatusUp_Offense");
        await player.WaitFor(static () => Playing == 1, "the effect");
        await player.Tap("replayButton");
        await player.WaitFor(static () => Playing == 2, "its second play");
        await player.Wait(0.4);
        await player.Picture("developer/effect");
        await player.Tap("clearEffectButton");
        await player.Frames(2);
        Assert.Equal(0, Playing);

        await player.Tap("changeRotationToggle");
        await player.Frames(2);
        Assert.Equal(11.1f, Camera.Main!.Transform.Position.Y, 0.01f);
        await player.Tap("changeRotationToggle");
        await player.Tap("backToTopButton");
        await Pick(player, "list", "すべて");
        await Pick(player, "list", "UI_17");
    }

    [Fact]
    public async Task Stills_are_turned_through_and_their_effects_turned_round()
    {
        await using var player = await Session.In(SceneType.SkeletalTest);
        await Pick(player, "cards", "* ");
        await player.WaitFor(static () => Scenes.FindFirst<FullStill>()?.IsSkeletal == true, "the moving still");
        await player.Tap("turnEffectButton");
        await player.Wait(0.5);
        await player.Picture("developer/still");
        await player.Tap("next");
        await player.WaitFor(static () => Scenes.FindFirst<FullStill>()?.IsSkeletal == true, "the next one");
    }

    [Theory]
    [InlineData("cardGrowButton")]
    [InlineData("cardLimitBreakButton")]
    [InlineData("charaLevelUpButton")]
    [InlineData("charaRarityUpButton")]
    [InlineData("charaScopeOpenButton")]
    [InlineData("acquirePassiveButton")]
    [InlineData("weaponGrowButton")]
    public async Task Each_presentation_opens_and_gives_the_buttons_back_as_it_closes(string button)
    {
        await using var player = await Session.In(SceneType.CardDirectionTest);
        if (button == "cardGrowButton")
            await player.Picture("developer/presentations");
        await player.Tap(button);
        await player.Wait(2.5);
        Assert.False(player.CanTap(button));
        await player.Picture($"developer/presentation {button}");
        await player.Tap("newsButton");
        await player.WaitFor(() => player.CanTap(button), "the buttons");
    }

    [Fact]
    public async Task The_guide_takes_the_pose_that_is_tapped()
    {
        await using var player = await Session.In(SceneType.GuideTest);
        await player.Wait(0.5);
        var before = await player.Picture("developer/guide at first");
        await Pick(player, "emotes", "Happy");
        await Pick(player, "mouths", "HappyB");
        await player.Wait(0.5);
        Assert.True(Picture.ContactSheet.Difference(before, await player.Picture("developer/guide")) > 0.01f);
    }

    [Fact]
    public async Task Places_of_a_stage_are_measured()
    {
        await using var player = await Session.In(SceneType.StageOffset);
        await player.Tap("stages/row[0]");
        await player.WaitFor("from/row[1]");
        await player.Tap("from/row[0]");
        await player.Tap("to/row[0]");
        await player.Read("offset position:<0.00, 0.00, 0.00> rotate:<0.00, 0.00, 0.00>");
        await player.Tap("to/row[1]");
        await player.Picture("developer/stage places");
        var positions = PositionReplacer.Instance.GetDatas(MasterData.GetMStageAll()[0].Id)
            .Where(static entry => entry.Key.Trim().Length > 0).Select(static entry => entry.Value.Position).ToList();
        var offset = positions[1] - positions[0];
        Assert.NotEqual(default, offset);
        await player.Read(FormattableString.Invariant($"offset position:{offset:0.00}"));
    }

    [Fact]
    public async Task A_request_is_sent_with_what_is_written_and_a_refusal_frees_its_area()
    {
        await using var player = await Session.In(SceneType.NetworkTest, static account => account.User.Money = 0);
        await player.Tap("Requests:User");
        await player.Tap("Operation:Nickname");
        await player.Type("ミナ", "nickname");
        await player.Press(Key.Enter);
        await player.Tap("Request:Send");
        await player.WaitFor(static () => Backstage.Own(static account => account.User.Nickname) == "ミナ", "the name to arrive");
        await player.Picture("developer/network");

        await player.Tap("Requests:Weapon");
        for (var attempt = 0; attempt < 2; attempt++)
        {
            await player.Tap("Request:Send");
            await player.WaitFor(static () => Dialog.Instance.DialogCount > 0, "the refusal");
            Dialog.Instance.RemoveCurrentDialog();
            await player.Frames(2);
        }
    }

    [Fact]
    public async Task Any_battle_is_fought_and_any_show_tried_in_it()
    {
        await using var player = await Session.In(SceneType.Test);
        await Pick(player, "characters", "カリン");
        await player.Picture("developer/battles");
        await player.Tap("battles/row[2]");
        await Battle.Fighting.WaitForTurn(player);
        await player.Frames(2);
        var (heroine, skill) = (Battle.Fighting.Actor, Battle.Fighting.Actor.Skills[0].Data.Name);
        await player.Tap($"{heroine.Data.Name}:{skill}");
        await player.WaitFor(static () => Battle.Rehearsal.Playing is not null, "the show");
        await player.Wait(0.5);
        await player.Picture("developer/battle");
    }

    [Fact]
    public async Task A_battle_that_is_won_leads_back_to_the_choice()
    {
        await using var player = await Session.In(SceneType.Test);
        await player.Tap("battles/row[1]");
        await Battle.Fighting.FightToEnd(player);
        await Battle.Fighting.LeaveBattle(player);
        await player.WaitFor("battles/row[1]");
    }

    [Fact]
    public async Task The_menu_leads_to_every_scene()
    {
        await using var player = await Session.LoggedIn();
        foreach (var tool in DeveloperMenu.TestScenes.SkipLast(1))
        {
            await Tools.Open(player, $"Test scenes:{tool.Name}");
            await player.WaitFor(static () => LevelManager.Instance.CurrentSceneType > SceneType.PhotoStudio && !Loading.IsShown, tool.Name);
            await player.WaitFor("titleButtonEx");
        }
    }

    [Fact]
    public async Task The_server_that_is_chosen_is_spoken_to()
    {
        await using var player = await Session.LoggedIn();
        var server = Environment.Server;
        var answered = false;
        Dialog.Instance.AddHostSelectDialog("サーバー選択").Subscribe(_ => answered = true);
        await player.WaitFor("Local");
        await player.Wait(0.5);
        await player.Picture("developer/servers");
        Assert.False(player.CanTap("Dev"));
        await player.Tap("Local");
        await player.WaitFor(() => answered, "the answer");
        Assert.Equal((server, server), (Environment.GameServerURLRoot, Environment.ImageServerURLRoot));
    }

    static int Playing => Scenes.FindAll<ParticleEffect>()
        .Count(static effect => effect.IsPlaying && effect.Node.Name.Contains("StatusUp_Offense"));

    /// <summary>Writes into the search of a list, and taps one of the rows that are left.</summary>
    static async Task Pick(TestPlayer player, string list, string words, int index = 0)
    {
        await player.WaitFor($"{list}/search");
        await player.Tap($"{list}/search");
        await player.Press(Key.A, KeyModifiers.Command);
        await player.Type(words);
        await player.Press(Key.Enter);
        await player.WaitFor($"{list}/row[{index}]");
        await player.Tap($"{list}/row[{index}]");
    }
}
