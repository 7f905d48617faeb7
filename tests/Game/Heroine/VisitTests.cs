using Nerith.Game.Tests.Picture;
using Nerith.Home;
using Nerith.Tutorial;
using Nerith.UI;
using static Nerith.General.TutorialDefine;
using SceneType = Nerith.General.LevelManager.SceneType;

namespace Nerith.Game.Tests.Heroine;

/// <summary>What the player does on a visit to a heroine.</summary>
public sealed class VisitTests
{
    static CommunicateManager Scene => Scenes.FindFirst<CommunicateManager>()!;

    [Fact]
    public async Task Every_heroine_receives_the_player_where_her_level_has_led()
    {
        await using var player = await Session.In(SceneType.Communicate, AtHeroine.Fill);
        GameQualitySettings.Instance.SetQuality(QualityLevels.HIGH);
        var sheet = new ContactSheet(player, "heroine/stages", columns: 3);
        for (var heroine = 1; heroine <= 8; heroine++)
            foreach (var level in (int[])[1, 5, 10])
            {
                LocalUser.Instance.GetTUserHeroineInventoryByHeroineId(heroine)!.Level = level;
                Header.Instance.UpdateRingHeroineLevel();
                await player.CallByRing(heroine);
                await player.Wait(1);
                Assert.Empty(Legibility.Faults());
                await sheet.Take($"{heroine}-{level}");
            }
        sheet.SaveAndCompare();
    }

    [Fact]
    public async Task From_her_the_player_reaches_all_that_they_do_together_and_comes_back_to_her()
    {
        await using var player = await Session.AtHome(AtHeroine.Fill);
        await player.Visit(3);
        foreach (var (way, arrived) in ((string, string)[])
        [
            ("profileButton", "profileToggle"), ("scenarioButton", "cardScenarioToggle"), ("dateButton", "scenarioListButton"),
            ("ivrelButton", "decisionButton")
        ])
        {
            await player.Tap(way);
            await player.WaitFor(arrived);
            await player.Wait(0.5);
            await player.Back();
            await player.WaitForHeroine(3);
        }

        await player.Tap("dressRoomButton");
        await player.WaitFor(static () => Scenes.Active.Name == "DressRoom" && !Loading.IsShown, "the dress room");
        await player.Wait(0.6);
        await player.Back();
        await player.WaitForHeroine(3);
        await player.Tap("hideUIButton");
        await player.Back();
        await player.Tap("hideUIButton");
        await player.TapAt(600, 300);
        await player.Tap("profileButton");
        await player.WaitFor("profileToggle");
        await player.Wait(0.5);
        await player.Back();
        await player.WaitForHeroine(3);
        await player.Back();
        await player.WaitForHome();
    }

    [Theory]
    [InlineData("lessonButton")]
    [InlineData("lessonButton", TutorialFlag.CustomFlag.NonForced_LessonCharaSet)]
    [InlineData("ivrelButton", TutorialFlag.CustomFlag.NonForced_LessonCharaSet, TutorialFlag.CustomFlag.NonForced_Ivrel)]
    public async Task The_guide_leads_to_what_she_has_announced_last(string button, params TutorialFlag.CustomFlag[] announced)
    {
        await using var player = await Session.AtHome(static account =>
        {
            AtHeroine.Fill(account);
            account.User.TutorialFlags &= ~(BitOf(eTutorialIds.LESSON_SET_CHARACTER_17) | BitOf(eTutorialIds.IVREL_MASS_RELEASE_21));
        });
        foreach (var tutorial in announced)
        {
            new Suggestion(tutorial, Section.Heroine).PointAtSection();
            await player.Wait(0.3);
            await player.Back();
        }
        await player.Tap("heroineToggle");
        var pointed = await player.ObeyGuide(static () => MainCanvas.Instance.CurrentView is TrainingView or HeartScopeCharaSelectView);
        Assert.Equal([button], pointed);
    }

    [Fact]
    public async Task Over_the_home_a_notebook_changes_its_heroine_in_place_and_leads_to_her_when_it_closes()
    {
        await using var player = await Session.AtHome(AtHeroine.Fill);
        HomeManager.Instance.OpenHomeCharacterTop();
        await player.WaitForFront<HeroineTopView>();
        await player.Tap("profileButton");
        await player.WaitForFront<HeroineProfileView>();
        await player.Tap("showToggle");
        await player.Wait(0.4);
        await player.Tap("3/button");
        await player.Read("カリン");
        await player.Wait(0.5);
        await player.WaitForFront<HeroineProfileView>();
        Assert.Equal("Main", Scenes.Active.Name);
        await player.Back();
        await player.WaitForHeroine(3);
    }

    [Fact]
    public async Task A_visit_leaves_the_favourite_of_the_profile_alone()
    {
        const int Favourite = 44;
        await using var player = await Session.AtHome(static account =>
        {
            AtHeroine.Fill(account);
            account.User.FavoriteCharacterId = Favourite;
        });
        await player.Visit(3);
        await player.WaitFor(ProfileEdit.Save(static profile => profile.Nickname = "ルル"), "the new name");
        Assert.Equal(("ルル", Favourite), Backstage.Own(static account => (account.User.Nickname, account.User.FavoriteCharacterId)));
        Assert.Equal(Favourite, LocalUser.Instance.FavoriteCharacterId.CurrentValue);
        Assert.Equal(3, CommunicateManager.HeroineId);
    }

    [Fact]
    public async Task She_answers_a_touch_with_a_word_and_a_gesture_and_speaks_when_she_is_left_alone()
    {
        await using var player = await Session.AtHome(AtHeroine.Fill);
        await player.Visit(1);
        await player.Wait(0.5);
        var (place, leading) = (AtHeroine.Place!, AtHeroine.Place!.Controller!);
        using var strip = new PictureGrid(24, 4, 500, 281);
        for (var reaction = 1; reaction <= 6; reaction++)
        {
            leading.Reaction = reaction;
            await player.WaitFor("balloon");
            for (var moment = 0; moment < 4; moment++)
            {
                await player.Wait(0.45);
                strip.Add(await player.Look(), $"{reaction}");
            }
            await player.WaitFor(() => place.Animator!.Current().Name == "Default" && !leading.AutoMouth, "her rest");
        }
        strip.Save("heroine/reactions");

        var face = place.Figure!.Face;
        await player.TouchHer();
        await player.WaitFor(() => place.Animator!.Next()?.Name.StartsWith("Touch", StringComparison.Ordinal) == true
            || place.Animator.Current().Name.StartsWith("Touch", StringComparison.Ordinal), "her answer");
        await player.WaitFor(() => face.Says != Vowel.Closed, "her lips");
        await player.WaitFor(() => leading is { AutoMouth: false, VoiceID: 0 }, "the end of her words");
        await player.WaitFor(() => place.Animator!.Current().Name == "Neglect", "her to pass the time");
    }

    [Fact]
    public async Task A_drag_turns_a_little_around_her_and_is_no_touch()
    {
        await using var player = await Session.In(SceneType.Communicate);
        await player.Wait(0.6);
        float Yaw() => MapLocator.Calibration(Scenes.FindFirst<MapLocator>()!.GetCameraAngle(1), 180, 360).Y;
        await player.DragAt(700, 500, 300, 0, seconds: 0.5);
        Assert.InRange(Yaw(), 10, 15.01);
        await player.Picture("heroine/turned");
        await player.DragAt(700, 500, -500, 0, seconds: 0.8);
        Assert.InRange(Yaw(), -15.01, -10);
        Assert.Equal("Default", AtHeroine.Place!.Animator!.Current().Name);
    }
}
