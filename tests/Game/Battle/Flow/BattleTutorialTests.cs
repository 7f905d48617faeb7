using Nerith.Battle;
using Nerith.Server;
using static Nerith.Game.Tests.Battle.Fighting;
using static Nerith.General.TutorialDefine;

namespace Nerith.Game.Tests.Battle;

/// <summary>Each step of the first battle's tutorials is in build/pictures/battle/tutorials.png.</summary>
public sealed class BattleTutorialTests
{
    [Fact]
    public async Task The_first_battle_can_be_won_by_following_the_guide_and_needs_only_the_first_download()
    {
        await using var player = await Session.As(static account =>
        {
            account.ClearAllBefore(BattleCategory.MainQuest, 102);
            account.User.TutorialFlags = 1 << (int)eTutorialIds.FIRST_SCENARIO_CLEAR_1;
        });
        var loaded = new HashSet<string>();
        Action<string> note = path => loaded.Add(path);
        ResourceLoader.OnStart += note;
        LevelManager.Instance.ChangeTo(LevelManager.SceneType.Quest);
        var raised = new List<string>();
        using var sheet = new PictureGrid(9, 3, 667, 375);
        await player.FollowTutorials(async shown =>
        {
            if (Dialog.Instance.DialogCount > 0 || raised.LastOrDefault() == shown)
                return;
            raised.Add(shown);
            var control = (Quadnode)Scenes.FindNode(shown)!.Transform;
            Assert.InRange(control.ToScreen(control.Rect.Center).Y, 0, Canvas.Reference.Y);
            Assert.Equal(0, Scenes.FindNode("Header(Clone)")!.Transform.LocalPosition.Y);
            using var picture = await player.Picture("battle/tutorials");
            sheet.Add(picture, shown);
        });
        sheet.Save("battle/tutorials");
        ResourceLoader.OnStart -= note;
        Assert.IsType<BattleWon>(Manager!.Step);
        Assert.Equal(["nextMoveCharaForecast", "btnAttack", "target", "skill1", "breakLesson", "target", "skill1", "target"],
            raised.Select(static name => name.Split('(')[0]));

        var needed = Catalog.Read(File.ReadAllBytes(Path.Combine(ContentFolder.Public, "catalog"))).Bundles
            .Where(bundle => bundle.Assets.Keys.Any(loaded.Contains)).ToList();
        Assert.NotEmpty(needed);
        Assert.Empty(from bundle in needed where !bundle.Labels.Contains("inApp") select bundle.File);
    }

    [Fact]
    public async Task The_first_assist_is_explained_before_auto_play_may_begin()
    {
        await using var player = await Session.As(static account =>
        {
            account.ClearAllBefore(BattleCategory.MainQuest, 104);
            account.User.TutorialFlags &= ~(1L << (int)eTutorialIds.FRIEND_ASSIST_12);
        });
        await new Fight
        {
            Quest = 104, Party = [49], Assist = 50, Waves = [[Foe.Wolf]], Auto = AutoType.On_SkillOn
        }.Enter(player);
        var shown = new List<string>();
        await player.FollowTutorials(name =>
        {
            shown.Add(name);
            return Task.CompletedTask;
        });
        Assert.Contains(shown, static name => name.StartsWith("btnAssist", StringComparison.Ordinal));
    }
}
