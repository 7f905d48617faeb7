using Nerith.Date;
using Nerith.Home;
using Nerith.Tutorial;
using Nerith.UI;
using static Nerith.General.TutorialDefine;
using SceneType = Nerith.General.LevelManager.SceneType;

namespace Nerith.Game.Tests.Heroine;

/// <summary>The ways to a heroine from elsewhere, and what outings celebrate.</summary>
public sealed class WayTests
{
    [Theory]
    [InlineData(CommunicateUIManager.SubView.Profile, "voiceToggle")]
    [InlineData(CommunicateUIManager.SubView.Dating, "scenarioListButton")]
    [InlineData(CommunicateUIManager.SubView.HeartScope, "decisionButton")]
    [InlineData(CommunicateUIManager.SubView.Lesson, null)]
    public async Task A_mission_leads_to_a_screen_of_the_heroine_whom_it_names(CommunicateUIManager.SubView view, string? control)
    {
        await using var player = await Session.AtHome(AtHeroine.Fill);
        LocalUser.Instance.UpdateTutorialFlags(-1);
        MissionUtility.GoToCommunicate(view, heroineId: 4);
        await player.WaitForScene("Communicate");
        await player.WaitFor(static () => !Loading.IsShown
            && MainCanvas.Instance is { ContentViewCount: 2, CurrentView.IsAnimation: false }, "the screen");
        if (control is not null)
            await player.WaitFor(control);
        await player.Wait(0.6);
        await player.Picture($"heroine/way-{view}");
        await player.Back();
        await player.WaitForHeroine(4);
    }

    [Fact]
    public async Task Over_the_home_her_screen_opens_too_and_the_back_key_leads_home()
    {
        await using var player = await Session.In(SceneType.Main, AtHeroine.Fill,
            static arguments => arguments.AddSubView(HomeManager.RestoreView.Character_Date));
        await player.WaitFor("scenarioListButton");
        await player.Wait(2);
        await player.Picture("heroine/over-home-places");
        await player.Back();
        await player.WaitFor("dateButton");
        await player.Wait(0.6);
        await player.Picture("heroine/over-home");
        await player.Back();
        await player.WaitForHome();
    }

    [Fact]
    public async Task Celebrations_of_outings()
    {
        await using var player = await Session.LoggedIn();
        Loading.Instance.Hide();
        var outing = new DatingData(MasterData.GetMDating(11));
        var share = new Scenode("outing").Add<DateShare>();
        share.DateSceneArgument = new(outing);
        share.DatingData = outing;
        share.Memorabilia = MasterData.GetMHeroineMemorabilia(13);
        foreach (var (name, open) in ((string, Func<UIView?>)[])
        [
            ("rank-up", () => MainCanvas.AddDateSpotRankUp(new(share, 3))),
            ("open", () => MainCanvas.AddDateSpotOpen(new(share))),
            ("complete", () => MainCanvas.AddDateSpotComplete(new(share))),
            ("memento", () => MainCanvas.AddGetMemorabilia(new(share)))
        ])
        {
            var screen = open()!;
            await player.Wait(1.6);
            await player.Picture($"heroine/celebrates-{name}");
            Assert.Empty(Legibility.Faults());
            await player.Tap("buttonEx");
            await player.WaitFor(() => !screen.IsAlive, "it to close");
        }
    }

    [Fact]
    public async Task The_guide_leads_a_newcomer_to_the_first_place()
    {
        await using var player = await Session.AtHome(
            static account => account.User.TutorialFlags |= BitOf(eTutorialIds.COMMUNICATION_13));
        var pointed = await player.ObeyGuide(static () => MainCanvas.Instance.CurrentView is DateView { IsAnimation: false });
        Assert.Equal(["heroineToggle", "showToggle", "dateButton"], pointed.Distinct());
        await player.Picture("heroine/guide");
    }

    [Fact]
    public async Task Who_opens_the_stories_for_the_first_time_is_told_about_them_once()
    {
        await using var player = await Session.AtHome(AtHeroine.Fill);
        await player.Visit(1);
        TutorialFlag.Instance.DeleteFlag(TutorialFlag.Local_Flag.HEROINE_PROFILE_FIRST);
        await player.Tap("scenarioButton");
        await player.ObeyGuide(static () => TutorialFlag.Instance.IsFlag(TutorialFlag.Local_Flag.HEROINE_PROFILE_FIRST));
        await player.Back();
        await player.WaitForHeroine(1);
        await player.Tap("scenarioButton");
        await player.Wait(1);
        Assert.Equal(0, Dialog.Instance.DialogCount);
    }
}
