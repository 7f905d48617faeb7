using Nerith.UI;
using Contents = Nerith.UI.HeroineProfileUtility.ContentsType;

namespace Nerith.Game.Tests.Heroine;

/// <summary>What levels mean for a visit, and how the notebook reads its tables.</summary>
public sealed class HeroineRuleTests
{
    [Theory]
    [InlineData("2000-04-07", "4月 7日")]
    [InlineData("2000-12-25", "12月 25日")]
    [InlineData("2000-10-10", "10月 10日")]
    [InlineData("", "")]
    public void A_birthday_is_told_without_its_year(string date, string text) =>
        Assert.Equal(text, HeroineProfileView.GetBirthdayText(date));

    [Fact]
    public async Task A_heroine_shows_the_last_of_her_places_that_her_level_has_reached()
    {
        await using var player = await Session.LoggedIn();
        var mireille = LocalUser.Instance.GetTUserHeroineInventoryByHeroineId(2)!;
        List<string> places = [];
        foreach (var level in (int[])[1, 4, 5, 9, 10, 50])
        {
            mireille.Level = level;
            places.Add(MasterData.GetMStage(CommunicateStageManager.StageOf(2))!.Name);
        }
        Assert.Equal(["晶守の館", "晶守の館", "歌の湖畔", "歌の湖畔", "夕暮れのテラス", "夕暮れのテラス"], places);
        // Who is not the player's counts as a stranger.
        Assert.Equal("晶守の館", MasterData.GetMStage(CommunicateStageManager.StageOf(8))!.Name);
    }

    [Fact]
    public async Task The_experience_beside_the_gauge_is_that_of_the_present_level()
    {
        await using var player = await Session.LoggedIn();
        var (third, fourth) = (MasterData.GetExp(3, eExpType.Heroine), MasterData.GetExp(4, eExpType.Heroine));
        Assert.Equal((3, 5, fourth - third), HeroineLevelUtility.CalcExp(third, 5));
        Assert.Equal((4, 0, MasterData.GetExp(5, eExpType.Heroine) - fourth), HeroineLevelUtility.CalcExp(third, fourth - third));
    }

    [Fact]
    public async Task What_opens_a_story_is_told_by_its_kind()
    {
        await using var player = await Session.LoggedIn();
        string TextOf(Contents kind, int story) => ScenarioElement.GetLockText(kind, MasterData.GetMHeroineScenario(story)!);
        Assert.Equal(("ヒロインレベル10で解放", "Ivrelで解放", "限界突破1回目で解放"),
            (TextOf(Contents.HeroineScenario, 12), TextOf(Contents.CharacterScenario, 103), TextOf(Contents.CardScenario, 10332)));
    }

    [Fact]
    public async Task The_last_of_several_heroines_who_are_called_stays()
    {
        await using var player = await Session.In(LevelManager.SceneType.Communicate, AtHeroine.Fill);
        var visit = Scenes.FindFirst<CommunicateManager>()!;
        foreach (var heroine in (int[])[2, 5, 3])
        {
            visit.ChangeHeroine(heroine);
            await player.Frames(2);
        }
        await player.WaitForHeroine(3);
        await player.Wait(1);
        Assert.Equal(3, AtHeroine.Place!.Figure!.HeroineId);
        Assert.Single(Scenes.List, static scene => scene.Name.StartsWith("Map_", StringComparison.Ordinal));
    }
}
