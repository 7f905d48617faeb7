using Nerith.Battle;
using Nerith.Game.Tests.Battle;
using Nerith.Game.Tests.Quests;
using Nerith.UI;

namespace Nerith.Game.Tests.Evening;

sealed partial class Beginner
{
    /// <summary>Whoever has lost so often to the same enemies gives up, and the game is too hard.</summary>
    const int MostDefeats = 9;

    /// <summary>Plays what a chapter's map offers next, until all of it is cleared. After a defeat the party comes back stronger.</summary>
    public async Task PlayChapter(int chapter)
    {
        await OpenMap(chapter);
        for (var (last, defeats) = ("", 0); NextQuest is { } quest; await OpenMap(chapter))
        {
            var name = quest.Node.Name;
            defeats = name == last ? defeats + 1 : 0;
            Assert.True(defeats <= MostDefeats, $"Quest {name} is too hard for the party.");
            if (defeats > 0)
            {
                Note("has lost");
                if (defeats > 1)
                    await ComeBackTomorrow();
                for (var tries = 0; tries < 3; tries++)
                    await TryDungeon();
                await GetStronger(CounterTo(int.Parse(name)));
                await OpenMap(chapter);
            }
            await Play(name, NextQuest is ScenarioObject);
            last = name;
        }
        await Remember($"chapter-{chapter}");
    }

    /// <summary>A tutorial may have led elsewhere since the last quest.</summary>
    async Task OpenMap(int chapter)
    {
        if (Front is not QuestSelectView)
        {
            await GoTo("quest");
            await player.Tap("mainQuestButton");
            await GoOn();
        }
        if (ResumeSettings.Instance.WorldMapChapterID.Value < chapter)
        {
            await player.Tap("mapEnd");
            await GoOn();
        }
    }

    async Task Play(string quest, bool isScene)
    {
        await Refresh();
        if (isScene)
        {
            await player.Tap($"strip/{quest}");
            await player.Tap("confirmButton");
            await GoOn();
        }
        else
            await FightFrom($"strip/{quest}", "battleButton");
        Note(quest);
    }

    /// <summary>The element that a quest's boss fears; none without a boss.</summary>
    static eElementType? CounterTo(int quest)
    {
        var battle = MasterData.GetMBattle(MasterData.GetMMainStoryQuest(quest)!.BattleId)!;
        var last = MasterData.GetMBattleWave(battle.BattleWaveIdsArray[^1])!;
        var boss = last.AccentHpBarFlagArray.IndexOf(1);
        return boss < 0 ? null : ((eElementType)MasterData.GetMBattleEnemy(last.BattleEnemyIdsArray[boss])!.Attribute).Counter();
    }

    /// <summary>The first place on the map that is open and not cleared.</summary>
    static QuestNode? NextQuest => Travel.Strip.Node.AllBelow<QuestNode>()
        .FirstOrDefault(static place => place.SwitchMode is QuestNode.New or QuestNode.Open);

    /// <summary>Lets the party fight by itself, as fast as it goes. The game remembers that for the next battle.</summary>
    Task Fight() => player.FollowTutorials(turn: async () =>
    {
        while (Time.Scale < 4)
            await player.Tap("tglX2");
        while (Fighting.Context.AutoType != AutoType.On_SkillOn)
            await player.Tap("tglAuto");
    });
}
