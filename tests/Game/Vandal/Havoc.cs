/*
 * Supplies the starting points for a random player: the accounts she may have and the places she
 * may begin at. A seed fills the account on the server before play, while an Enter function moves
 * the running game from the home to its place, by taps, by a change of scene or by starting a
 * quest. Choices within a place are drawn from the Random passed in, so the same seed and account
 * lead to the same choice. A place that is not open to her leaves her where she got to, without an
 * error.
 */
using Nerith.Api.DataUserDating;
using Nerith.Game.Tests.Quests;
using Nerith.Game.Tests.Units;
using Nerith.Robot;
using Nerith.Server;
using Nerith.UI;
using static Nerith.Master.MasterData0.Types;
using static Nerith.Master.MasterData1.Types;
using static Nerith.Master.MasterData2.Types;
using Account = Nerith.Server.Player;
using Player = Nerith.Robot.Player;
using SceneType = Nerith.General.LevelManager.SceneType;

namespace Nerith.Game.Tests;

/// <summary>Who the vandal is, and where she begins.</summary>
static class Havoc
{
    /// <summary>
    /// The new account has a null seed, so callers must expect null and leave that account as it
    /// is.
    /// </summary>
    public static readonly (string Name, Action<Account>? Seed)[] Accounts = [("new", null), ("middle", Middle), ("rich", Rich)];

    /// <summary>
    /// Names identify the places. Home needs no step, as she is there already, and the sections
    /// come from the enum, so a new section becomes a place by itself; MAX is left out.
    /// </summary>
    public static readonly (string Name, Func<Player, Random, Task> Enter)[] Places =
    [
        ("home", static (_, _) => Task.CompletedTask),
        .. Enum.GetValues<Section>().Where(static section => section is not (Section.MAX or Section.Home))
            .Select(static section => ($"{section}", new Func<Player, Random, Task>((player, _) => GoTo(player, section)))),
        ("cards", By("growupToggle", "cardButton")), ("weapons", By("growupToggle", "weaponStrengthenButton")),
        ("forge", By("growupToggle", "weaponCreateButton")), ("scope", By("growupToggle", "heartScopeButton")),
        ("units", By("growupToggle", "listButton")), ("lessons", By("heroineToggle", "lessonButton")),
        ("outings", By("heroineToggle", "dateButton")), ("notebook", By("heroineToggle", "profileButton")),
        ("episodes", By("heroineToggle", "scenarioButton")), ("missions", By("missionButton")), ("presents", By("presentButton")),
        ("pass", By("battlePassButton")), ("friends", By("menuButton", "friendButton")), ("profile", By("menuButton", "playerButton")),
        ("battle", Fight), ("story", Read), ("studio", static (player, _) =>
        {
            Photo.PhotoStudioSceneManager.Enter();
            return player.Wait(1);
        }),
        ("dresses", static (player, luck) =>
        {
            // The upper bound is exclusive, so the heroine is 1, 2 or 3.
            new Nerith.DressRoom.DressRoomSceneArgument { HeroineID = luck.Next(1, 4) }.Enter();
            return player.Wait(1);
        }),
        ("events", Quests(static arguments =>
        {
            // The address function runs on entering, not when the table is built, so this setting
            // is made just before the scene changes.
            ResumeSettings.Instance.EventID.Value = 2;
            arguments.AddEventQuest();
        })),
        ("dungeons", Quests(static arguments => arguments.AddDungeonQuest())),
        ("tower", Quests(static arguments => arguments.AddTowerQuest())),
        ("raids", Quests(static arguments => arguments.AddTarskQuest())),
        ("memories", Quests(static arguments => arguments.AddMemory())),
        ("matches", Quests(static arguments =>
        {
            arguments.AddPvPQuest();
            arguments.AddNeedApi();
        }))
    ];

    static async Task GoTo(Player player, Section section)
    {
        Header.Instance.SetSection(section, isCallOnValueChanged: true);
        await player.Wait(1);
    }

    /// <summary>Taps that lead from the home to a place, as far as they go for this player.</summary>
    static Func<Player, Random, Task> By(params string[] controls) => async (player, _) =>
    {
        // Each control gets up to 20 waits of 0.5 to become tappable with no loading shown. If it
        // still cannot be tapped, the walk ends quietly: with cardButton locked, she stays where
        // growupToggle led. The other places can therefore be tried with any account.
        foreach (var control in controls)
        {
            for (var wait = 0; wait < 20 && (Loading.IsShown || !player.CanTap(control)); wait++)
                await player.Wait(0.5);
            if (!player.CanTap(control))
                return;
            await player.Tap(control);
        }
        await player.Wait(1);
    };

    static async Task Change(Player player, SceneType scene, Dictionary<string, object?>? arguments = null)
    {
        LevelManager.Instance.ChangeTo(scene, arguments);
        await player.Wait(1);
    }

    /// <summary>
    /// Makes a new dictionary on each entry, so arguments from one visit do not leak into the next.
    /// </summary>
    static Func<Player, Random, Task> Quests(Action<Dictionary<string, object?>> address) => (player, _) =>
    {
        var arguments = new Dictionary<string, object?>();
        address(arguments);
        return Change(player, SceneType.Quest, arguments);
    };

    /// <summary>
    /// Draws among the main quests that have a battle and that the server counts as cleared. An
    /// account without any stays at home; the check on Count is needed because an index into an
    /// empty list would throw.
    /// </summary>
    static async Task Fight(Player player, Random luck)
    {
        var open = MasterData.GetMMainStoryQuestAll().Where(row => row.BattleId > 0 && Backstage.Own(account =>
            account.HasCleared(BattleCategory.MainQuest, row.Id))).Select(static row => row.Id).ToList();
        if (open.Count > 0)
            await Begin(player, open[luck.Next(open.Count)]);
    }

    /// <summary>
    /// Works as Fight does, but over the quests that have a scenario.
    /// </summary>
    static async Task Read(Player player, Random luck)
    {
        var open = MasterData.GetMMainStoryQuestAll().Where(row => row.ScenarioId > 0 && Backstage.Own(account =>
            account.HasCleared(BattleCategory.MainQuest, row.Id))).Select(static row => row.Id).ToList();
        if (open.Count > 0)
            await Begin(player, open[luck.Next(open.Count)]);
    }

    static async Task Begin(Player player, int quest)
    {
        // Auto and speed follow from the quest's id, so runs vary and yet repeat: 301 gives 1 and
        // 1, 302 gives 0 and 2.
        GamePlayerPrefs.Instance.SetInt(GamePlayerPrefs.ePlayerPrefsType.BattleAuto, quest % 2);
        GamePlayerPrefs.Instance.SetInt(GamePlayerPrefs.ePlayerPrefsType.BattleSpeed, quest % 3);
        // CoStartQuest takes no arguments, so the quest's type and id have to be in the settings
        // before it is called.
        ResumeSettings.Instance.questType.Value = ResumeSettings.QuestType.MainQuest;
        ResumeSettings.Instance.WorldMapEpisodeID.Value = quest;
        QuestUtility.CoStartQuest();
        await player.Wait(1);
    }

    /// <summary>She has played the first chapters, and has something of most things.</summary>
    static void Middle(Account account)
    {
        Travel.Before(301)(account);
        account.User.Level = 25;
        foreach (var character in account.Characters)
            account.GainExp(character, 100_000);
        Stock(account, 30);
    }

    /// <summary>Everything is open to her, and she has all there is.</summary>
    static void Rich(Account account)
    {
        // Comes first, because the loops over heroines below and over characters in Stock reach
        // only what the account owns by then.
        Collector.OwnsEverything(account);
        foreach (var category in Enum.GetValues<BattleCategory>())
            foreach (var quest in Server.Quest.All(account.Realm.Master, category))
            {
                account.Enter(quest).Clears = 1;
                account.Enter(quest).Stars.UnionWith([0, 1, 2]);
            }
        // -1 has all bits set, so each tutorial flag counts as done.
        account.User.TutorialFlags = -1;
        account.User.Level = 90;
        foreach (var heroine in account.Heroines)
            heroine.Level = 20;
        // Adds only the outings that are missing, which keeps one DateSpot for each id and leaves
        // existing ones with their own experience.
        foreach (var outing in account.Realm.Master.Rows<MDating>())
            if (account.All<DateSpot>().All(spot => spot.Id != outing.Id))
                account.All<DateSpot>().Add(new() { Id = outing.Id, SpotExp = 500 });
        Stock(account, 5000);
    }

    /// <summary>
    /// One share scales all the gifts. A share of 30 gives 30 of each item, 3 fragments for each
    /// character, 300,000 money and 3,000 crystals. Tickets stop at 50, which matters for the share
    /// of 5000. Fragments use whole division, so a share below 10 would give 0.
    /// </summary>
    static void Stock(Account account, int share)
    {
        foreach (var item in account.Realm.Master.Rows<MItem>())
            account.Give(eRewardTypes.Item, item.Id, share);
        foreach (var material in account.Realm.Master.Rows<MWeaponMaterial>())
            account.Give(eRewardTypes.WeaponMaterial, material.Id, share);
        foreach (var ticket in account.Realm.Master.Rows<MGachaTicket>())
            account.Give(eRewardTypes.GachaTicket, ticket.Id, Math.Min(share, 50));
        foreach (var character in account.Characters)
            account.Give(eRewardTypes.Fragment, character.CharacterId, share / 10);
        account.Give(eRewardTypes.Money, 0, share * 10_000);
        account.Give(eRewardTypes.Crystal, GameDefine.FREE_CRYSTAL_ID, share * 100);
        account.Give(eRewardTypes.FriendPoint, 0, share * 100);
        account.Give(eRewardTypes.RankMedal, 0, share * 10);
        // Set directly and not scaled by the share, so both stocked accounts begin with the same
        // 900.
        account.User.Stamina.Stamina_ = 900;
    }
}
