using Nerith.Battle;
using Nerith.Game.Tests.Battle;
using Nerith.Game.Tests.Quests;
using Nerith.Robot;
using Nerith.UI;

namespace Nerith.Game.Tests.Evening;

sealed partial class Beginner
{
    /// <summary>Plays what a chapter's map offers next, until all of it is cleared.</summary>
    public async Task PlayChapter(int chapter)
    {
        await OpenMap(chapter);
        while (NextQuest is { } quest)
        {
            await Play(quest);
            await OpenMap(chapter);
        }
        await Remember($"chapter-{chapter}");
    }

    /// <summary>A lesson may have led her elsewhere since the last quest.</summary>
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

    async Task Play(QuestNode quest)
    {
        await Refresh();
        var name = quest.Node.Name;
        await player.Tap($"strip/{name}");
        if (quest is ScenarioObject)
            await player.Tap("confirmButton");
        else
        {
            await player.Tap("battleButton");
            await player.ObeyGuide(() => IsInBattle || Front is QuestEnemyView && player.CanTap("battleButton"));
            if (!IsInBattle)
                await player.Tap("battleButton");
        }
        await GoOn();
        Note(name);
    }

    /// <summary>The first place on the map that is open and not cleared.</summary>
    static QuestNode? NextQuest => Travel.Strip.Node.AllBelow<QuestNode>()
        .FirstOrDefault(static place => place.SwitchMode is QuestNode.New or QuestNode.Open);

    /// <summary>Lets the party fight by itself, as fast as it goes. The game remembers that for the next battle.</summary>
    Task Fight() => player.FollowLessons(turn: async () =>
    {
        while (Time.Scale < 4)
            await player.Tap("tglX2");
        while (Fighting.Context.AutoType != AutoType.On_SkillOn)
            await player.Tap("tglAuto");
    });
}
