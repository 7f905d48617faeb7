using Nerith.Game.Tests.Battle;
using Nerith.Robot;
using Nerith.Server;
using Nerith.Tutorial;
using Nerith.UI;
using static Nerith.General.ResumeSettings;

namespace Nerith.Game.Tests.Quests;

/// <summary>The steps from a map into a battle and back, on a server with other players.</summary>
static class Outset
{
    public static int Stamina => LocalUser.Instance.Stamina.CurrentValue;

    public static string Assist => Instance.FriendAssist.Value.FollowCode;

    /// <summary>An account after the first chapter, with a party that wins the early battles in a turn.</summary>
    /// <param name="section">Adds the arguments of the quest scene.</param>
    public static Arrival In(Action<Dictionary<string, object?>> section, Action<Account>? seed = null, int before = 301) =>
        Session.In(LevelManager.SceneType.Quest, account =>
        {
            Travel.Before(before)(account);
            foreach (var character in account.Characters)
                account.GainExp(character, 1_000_000);
            seed?.Invoke(account);
        }, section, new(ContentFolder.Public, HasResidents: true));

    public static Arrival InChapter(int chapter, Action<Account>? seed = null, int before = 301) => In(arguments =>
    {
        Instance.WorldMapChapterID.Value = chapter;
        arguments.AddMainQuest();
    }, seed, before);

    public static Arrival InEvent(int eventId, Action<Account>? seed = null) => In(arguments =>
    {
        Instance.EventID.Value = eventId;
        TutorialFlag.Instance.SaveFlag(TutorialFlag.Local_Flag.LIMITED_QUEST_FIRST, eventId);
        arguments.AddEventQuest();
    }, seed);

    public static Arrival InDungeon(DungeonType type, Action<Account>? seed = null) => In(arguments =>
    {
        Instance.dungeonType.Value = type;
        arguments.AddDungeonQuest();
    }, seed);

    /// <summary>A text of the front screen.</summary>
    public static string Says(params string[] path) =>
        path.Aggregate(MainCanvas.Instance.CurrentView!.Node, static (node, name) => node.FindBelow(name)!).Get<Text>()!.Value;

    public static async Task OpenInfo(this TestPlayer player, int questId)
    {
        await player.Frames(2);
        Travel.Strip.ScrollTo(questId);
        await player.Tap($"strip/{questId}");
        await player.WaitForFront<QuestInfoView>();
    }

    public static async Task OpenParty(this TestPlayer player, int? questId = null, string button = "battleButton")
    {
        if (questId is { } id)
            await player.OpenInfo(id);
        await player.Tap(button);
        await player.WaitForFront<QuestEnemyView>();
        await player.WaitFor(static () => LocalUser.Instance.GetAssistsData().RecommendList.Count > 0, "those who assist");
    }

    /// <summary>Starts from the party screen, and waits for the first panel of the result.</summary>
    public static async Task Win(this TestPlayer player)
    {
        GamePlayerPrefs.Instance.SetInt(GamePlayerPrefs.ePlayerPrefsType.BattleAuto, 1);
        await player.Tap("battleButton");
        await player.Until(static () => Fighting.IsOver, "the end of the battle");
        await player.Until(() => player.CanTap("experienceView/btnClose"), "its result");
    }

    /// <summary>Taps repeatedly until a condition holds, by default on the main button of a result.</summary>
    public static async Task TapUntil(this TestPlayer player, Func<bool> condition, float x = 1200, float y = 690)
    {
        for (var taps = 0; !condition(); taps++)
        {
            Assert.True(taps < 100, "Tapping leads no further.");
            await player.TapAt(x, y);
            await player.Wait(0.3);
        }
    }

    public static async Task BackTo<T>(this TestPlayer player) where T : UIView
    {
        await player.Back();
        await player.WaitForFront<T>();
    }
}
