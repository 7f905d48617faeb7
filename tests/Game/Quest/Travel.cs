using Nerith.ADV;
using Nerith.Home;
using Nerith.Robot;
using Nerith.Server;
using Nerith.Tutorial;
using Nerith.UI;
using static Nerith.General.TutorialDefine;

namespace Nerith.Game.Tests.Quests;

/// <summary>Accounts with a certain progress in the quests, and the steps on a map.</summary>
static class Travel
{
    /// <summary>Used in place of a quest id: after the last quest of its kind.</summary>
    public const int End = 0;

    public static QuestStrip Strip => MainCanvas.Instance.GetTopContentView()!.Node.Below<QuestStrip>()!;

    public static SwitchMode LookOf(int questId) => Strip.Find(questId)!.SwitchMode;

    public static bool IsInMiddle(int questId) =>
        MathF.Abs(((Quadnode)Strip.Find(questId)!.Transform).ToScreen(default).X - Canvas.Reference.X / 2) < 1;

    /// <summary>
    /// An account that has cleared all quests before the given one, with one to three stars each, and has no open tutorials.
    /// </summary>
    public static Action<Account> Before(int questId, BattleCategory category = BattleCategory.MainQuest,
        bool isHard = false) => account =>
    {
        var quests = Server.Quest.All(account.Realm.Master, category).ToList();
        Assert.True(questId == End || quests.Exists(quest => quest.Id == questId), $"There is no {category} {questId}.");
        foreach (var quest in quests.TakeWhile(quest => quest.Id != questId))
            if (isHard || quest is not MainStoryQuest { IsHard: true })
            {
                account.Enter(quest).Clears = 1;
                account.Enter(quest).Stars.UnionWith(Enumerable.Range(0, 3 - quest.Id % 3));
            }
        foreach (var step in Enum.GetValues<eTutorialIds>())
            account.Pass(step);
    };

    public static Arrival OnStoryMap(Action<Account> seed, int chapter = 0) =>
        Session.In(LevelManager.SceneType.Quest, seed, arguments =>
        {
            ResumeSettings.Instance.WorldMapChapterID.Value = chapter;
            arguments.AddMainQuest();
        });

    public static Arrival OnEventMap(int eventId, Action<Account> seed) =>
        Session.In(LevelManager.SceneType.Quest, seed, arguments =>
        {
            ResumeSettings.Instance.EventID.Value = eventId;
            TutorialFlag.Instance.SaveFlag(TutorialFlag.Local_Flag.LIMITED_QUEST_FIRST, eventId);
            arguments.AddEventQuest();
        });
}
