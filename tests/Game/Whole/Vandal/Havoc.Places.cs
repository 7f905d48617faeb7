using Nerith.Game.Tests.Matches;
using Nerith.Game.Tests.Outings;
using Nerith.Game.Tests.Quests;
using Nerith.Game.Tests.Rewards;
using Nerith.HeartScope;
using Nerith.Server;
using Nerith.Tutorial;
using Nerith.UI;
using static Nerith.Date.DateStateManager;
using static Nerith.Game.Tests.Place;
using static Nerith.General.ResumeSettings;
using SceneType = Nerith.General.LevelManager.SceneType;

namespace Nerith.Game.Tests;

// Where the vandal begins.
static partial class Havoc
{
    const int StoryQuest = 202, HeartDungeon = 401, StarsEvent = 2;

    /// <summary>Nothing in the game opens them at present.</summary>
    static readonly Func<UIView?>[] withoutWay =
    [
        MainCanvas.AddStrengthCharaSelectView, MainCanvas.AddStrengthCardSelectView, MainCanvas.AddStrengthWeaponSelectView,
        MainCanvas.AddSerialInputView, static () => MainCanvas.AddSerialGetView(new()), static () => MainCanvas.AddExchangeView([]),
        static () => MainCanvas.AddPointRewardView(450), static () => MainCanvas.AddPvPYellListView(YellData.Received),
        static () => MainCanvas.AddWeaponOptionView(102), static () => MainCanvas.AddSupportDetailView(new(OwnedUnitLists.Cards()[0])),
        static () => MainCanvas.AddFormationSortView(
            new([], OwnedUnitLists.Cards(), new FormationCardSortParam(), isFromSortButton: false)),
        static () => MainCanvas.AddMissionPlanSelectView(new()), static () => MainCanvas.AddEventPointGachaView(new(StarsEvent, []))
    ];

    public static readonly Place[] Places =
    [
        new("home", static (_, _) => Task.CompletedTask),
        .. Enum.GetValues<Section>().Where(static section => section is not (Section.MAX or Section.Home))
            .Select(static section => new Place($"{section}", (player, _) => GoTo(player, section))),
        new("cards", null, "growupToggle", "cardButton"),
        new("weapons", null, "growupToggle", "weaponStrengthenButton"),
        new("forge", null, "growupToggle", "weaponCreateButton"),
        new("scope", null, "growupToggle", "heartScopeButton"),
        new("units", null, "growupToggle", "listButton"),
        new("lessons", null, "heroineToggle", "lessonButton"),
        new("outings", null, "heroineToggle", "dateButton"),
        new("notebook", null, "heroineToggle", "profileButton"),
        new("episodes", null, "heroineToggle", "scenarioButton"),
        new("missions", null, "missionButton"),
        new("presents", null, "presentButton"),
        new("pass", null, "battlePassButton"),
        new("friends", null, "menuButton", "friendButton"),
        new("profile", null, "menuButton", "playerButton"),
        new("battle", Fight),
        new("story", Read),
        new("studio", static (player, luck) =>
        {
            Photo.PhotoStudioSceneManager.Enter(luck.Next(1, 4));
            return player.Wait(1);
        }),
        new("dresses", static (player, luck) =>
        {
            new Nerith.DressRoom.DressRoomSceneArgument { HeroineID = luck.Next(1, 4) }.Enter();
            return player.Wait(1);
        }),
        new("events", Event),
        new("dungeons", Quests(static arguments => arguments.AddDungeonQuest())),
        new("tower", Quests(static arguments => arguments.AddTowerQuest())),
        new("raids", Raids),
        new("memories", Quests(static arguments => arguments.AddMemory())),
        new("matches", Matches),

        new("growth", AnyOf(
            By("growupToggle", "charaButton", "cell0/icon", "autoButton", "growButton", "okButton"),
            By("growupToggle", "cardButton", "cell0/icon", "autoButton", "growButton", "okButton"),
            By("growupToggle", "weaponStrengthenButton", "cell0/icon", "autoButton", "growButton", "okButton")), Equipped),
        new("limit", Equipped, "growupToggle", "charaButton", "cell0/icon", "limitBreakToggle", "limitBreakButton", "okButton"),
        new("skill", Equipped, "growupToggle", "cardButton", "cell0/icon", "abilityToggle", "material0/increment", "growButton",
            "okButton"),
        new("board", Equipped, "growupToggle", "heartScopeButton", "cell0/icon", "decisionButton"),
        new("sale", Armed, "growupToggle", "weaponStrengthenButton", "changeModeButton", "cell3/icon", "cell6/icon", "cell9/icon",
            "exchageButton"),
        new("trade", Along(By("growupToggle", "weaponCreateButton", "tabNone"),
            static (player, _) => player.TapRow(0, "selfButton"), By("btnPluses")), Equipped),
        new("lessons' end", Along(
            By("heroineToggle", "lessonButton", "frame1", "cell0/icon", "okButton", "chargeButton", "item402/plusButton", "okButton"),
            static async (player, _) =>
            {
                await player.Wait(3);
                Session.Clock.Advance(TimeSpan.FromHours(9));
                await player.WaitFor(static () => MainCanvas.Instance.CurrentView is not TrainingView, "what they have earned");
            }), Equipped),
        new("outing", Outing, Traveller),
        new("presents on an outing", Along(Outing, Give), Traveller),
        new("outing's end", Along(Outing, Return), Traveller),
        new("voices", Confidante, "heroineToggle", "profileButton", "voiceToggle", "unit[0]/elementButton"),
        new("card stories", Confidante, "heroineToggle", "scenarioButton", "cardScenarioToggle", "unit[0]/elementButton"),
        new("gold pass", Busy, "battlePassButton", "buy_pass", "buy"),
        new("missions' end", Busy, "missionButton", "collectiveReceipt"),
        new("panels", AnyOf(By("beginnerMissionButton", "allReceive"), By("limitedMissionButton", "allReceive")), Busy),
        new("parcels", AnyOf(By("presentButton", "allButton"),
            Along(By("presentButton"), static (player, luck) => player.TapRow(luck.Next(5), "button"))), Busy),
        new("pedlar", With(static account => account.CountForPedlar(LimitedShop.StaminaPerVisit)),
            "shopToggle", "limitedShopBannerObject"),
        new("pieces", Equipped, "shopToggle", "pieceTab", "piece1", "btnOk"),
        new("event shop", static (player, _) =>
        {
            MissionUtility.GoToEventShop(StarsEvent);
            return player.Wait(1);
        }, Equipped),
        new("medal shop", Along(Matches, By("medalShopButton")), Equipped),
        new("skip", Along(Party, By("skipButton", "btnPlus", "btnOk")), Leader),
        new("victory", Along(Party, static (player, _) => player.Win()), Leader),
        new("lantern", Along(Quests(static arguments =>
        {
            Instance.dungeonType.Value = DungeonType.Heart;
            arguments.AddDungeonQuest();
        }), static (player, _) => player.WaitForFront<DungeonQuestSelectView>(), static (player, _) => player.OpenInfo(HeartDungeon),
            By("battleButton", "item-1102/use")),
            With(static account => account.DungeonToday((int)DungeonType.Heart).Challenges = 3)),
        new("raid's spoils", Along(Raids, By("inProgressTargetsListButton", "questEnemyButton")),
            With(static account =>
            {
                Raiding.Veteran(account);
                Raiding.Slain(account, Raiding.NewFinder(account, "みなと"));
            })),
        new("cup's end", static (player, _) =>
        {
            Session.Clock.Advance(TimeSpan.FromDays(21));
            MainCanvas.AddRankingView(new() { RankingType = RankingType.PvPEvent });
            return player.Wait(1);
        }, With(static account => account.Realm.EventScores(6).Set(account, 85_000))),
        new("party's advice", Equipped, "formationToggle", "autoFormationButton", "detailSettingsButton"),
        new("comparison", AnyOf(
            By("formationToggle", "unit[0]", "charaInfo/icon", "cell[2]/icon", "compareButton"),
            By("formationToggle", "unit[0]", "card[0]", "cell[1]/icon", "decisionButton", "card[0]", "cell[2]/icon", "compareButton"),
            By("formationToggle", "unit[0]", "weapon", "cell[1]/icon", "decisionButton", "weapon", "cell[2]/icon", "compareButton")),
            Confidante),
        new("weapon's details", Armed, "growupToggle", "listButton", "weaponToggle", "cell0/icon"),
        new("assists", Along(Party, By("friendCharacterIcon"), static (player, _) => player.Hold("row[1]")), Leader),
        new("home's members", Equipped, "homeSettingButton", "applyFormationToggle", "chara1/icon"),
        new("greeting", Along(By("menuButton", "playerButton", "btn_edit_comment", "templateButton"),
            static (player, _) => player.TapRow(8), By("okButton", "word1Button")), Equipped),
        new("smithy", AnyOf(
            By("growupToggle", "weaponCreateButton", "recipe102", "createButton", "okButton"),
            By("growupToggle", "weaponCreateButton", "recipe103", "createButton")), Armed),
        new("heart's voice", Along(By("growupToggle", "heartScopeButton"), OpenVoice), Confessor),
        new("rivals", Along(Matches, AnyOf(By("battleHistoryButton"), By("rankUpRewardsButton"), By("DefenseParty"),
            By("rivalPlayerInformationList/RivalRow[1]", "decideButton"))), Equipped),
        new("event's rewards", Along(static (_, _) =>
        {
            TutorialFlag.Instance.SaveFlag(TutorialFlag.Local_Flag.LIMITED_QUEST_FIRST, StarsEvent);
            return Task.CompletedTask;
        }, Event, By("rewardListButton")), With(Travel.Before(203, BattleCategory.EventQuest))),
        new("cup's rewards", Equipped, "rankingButton", "rewardButton"),
        new("account", null, "menuButton", "accountButton", "passwordSetButton"),
        new("screens without a way", AnyOf([.. withoutWay.Select(static open => new Func<TestPlayer, Random, Task>((player, _) =>
        {
            open();
            return player.Wait(1);
        }))]), Equipped)
    ];

    static async Task GoTo(TestPlayer player, Section section)
    {
        Header.Instance.SetSection(section, isCallOnValueChanged: true);
        await player.Wait(1);
    }

    static async Task Change(TestPlayer player, SceneType scene, Dictionary<string, object?>? arguments = null)
    {
        LevelManager.Instance.ChangeTo(scene, arguments);
        await player.Wait(1);
    }

    static Func<TestPlayer, Random, Task> Quests(Action<Dictionary<string, object?>> address) => (player, _) =>
    {
        var arguments = new Dictionary<string, object?>();
        address(arguments);
        return Change(player, SceneType.Quest, arguments);
    };

    static Task Event(TestPlayer player, Random luck) => Quests(static arguments =>
    {
        Instance.EventID.Value = StarsEvent;
        arguments.AddEventQuest();
    })(player, luck);

    static Task Raids(TestPlayer player, Random luck) => Quests(static arguments => arguments.AddTarskQuest())(player, luck);

    static Task Matches(TestPlayer player, Random luck) => Quests(static arguments =>
    {
        arguments.AddPvPQuest();
        arguments.AddNeedApi();
    })(player, luck);

    /// <summary>To the party that is about to set out.</summary>
    static async Task Party(TestPlayer player, Random luck)
    {
        Instance.WorldMapChapterID.Value = StoryQuest / 100;
        await Quests(static arguments => arguments.AddMainQuest())(player, luck);
        await player.WaitForFront<QuestSelectView>();
        await player.OpenParty(StoryQuest);
    }

    /// <summary>Releases the part of Riese's board that holds her voice.</summary>
    static async Task OpenVoice(TestPlayer player, Random luck)
    {
        await player.WaitForFront<HeartScopeCharaSelectView>();
        var riese = Scenes.FindFirst<HeartScopeCharaSelectView>()!.ListManager.ElementList
            .First(static cell => cell.Data is CharacterData { Character_ID: 1 });
        await player.Tap($"{riese.Node.Name}/icon");
        await player.Tap("decisionButton");
        await player.WaitForFront<HeartScopeView>();
        var board = Scenes.FindFirst<HeartScopeView>()!;
        var voice = board.Data.MNodeList.First(static node => node.RewardType == (int)eRewardTypes.Voice).NodeId;
        board.Reveal(board.GetNode(voice)!);
        await By($"node{voice}", "releaseButton")(player, luck);
    }

    /// <summary>To the heroine's side on one of her days out.</summary>
    static async Task Outing(TestPlayer player, Random luck)
    {
        await player.SetOut(luck.Next(1, 3), "灯り市場");
        await player.ReadStory(StateType.DateTop);
    }

    static async Task Give(TestPlayer player, Random luck)
    {
        await player.Tap("btnPresent");
        await player.WaitForState(StateType.Present);
        await player.Wait(1);
        await player.Choose(luck.Next(320, 324), 2);
        await player.Tap("presentButton");
    }

    static async Task Return(TestPlayer player, Random luck)
    {
        await player.Back();
        await By("btnOk")(player, luck);
        await player.ReadStory(StateType.Result);
    }

    static async Task Fight(TestPlayer player, Random luck)
    {
        var open = MasterData.GetMMainStoryQuestAll().Where(row => row.BattleId > 0 && Backstage.Own(account =>
            account.HasCleared(BattleCategory.MainQuest, row.Id))).Select(static row => row.Id).ToList();
        if (open.Count > 0)
            await Begin(player, open[luck.Next(open.Count)]);
    }

    static async Task Read(TestPlayer player, Random luck)
    {
        var open = MasterData.GetMMainStoryQuestAll().Where(row => row.ScenarioId > 0 && Backstage.Own(account =>
            account.HasCleared(BattleCategory.MainQuest, row.Id))).Select(static row => row.Id).ToList();
        if (open.Count > 0)
            await Begin(player, open[luck.Next(open.Count)]);
    }

    static async Task Begin(TestPlayer player, int quest)
    {
        GamePlayerPrefs.Instance.SetInt(GamePlayerPrefs.ePlayerPrefsType.BattleAuto, quest % 2);
        GamePlayerPrefs.Instance.SetInt(GamePlayerPrefs.ePlayerPrefsType.BattleSpeed, quest % 3);
        Instance.questType.Value = QuestType.MainQuest;
        Instance.WorldMapEpisodeID.Value = quest;
        QuestUtility.CoStartQuest().Subscribe();
        await player.Wait(1);
    }
}
