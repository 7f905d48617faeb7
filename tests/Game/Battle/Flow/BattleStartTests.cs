using Nerith.Battle;
using Nerith.Networking;
using Nerith.Server;
using static Nerith.Game.Tests.Battle.Fighting;
using static Nerith.General.LevelManager;
using static Nerith.General.ResumeSettings;

namespace Nerith.Game.Tests.Battle;

/// <summary>The start of battles, with refusals by the server and battles that were cut short.</summary>
public sealed class BattleStartTests
{
    /// <summary>More than the maximum, so that no stamina comes back during a battle.</summary>
    const int Plenty = 900;

    static ResumeSettings Resume => ResumeSettings.Instance;

    static int Stamina => Backstage.Own(static account => account.User.Stamina.Stamina_);

    static Robot.Arrival Ready(Action<Server.Player>? seed = null) => Session.As(account =>
    {
        account.ClearUpTo(BattleCategory.MainQuest, account.Realm.Master.Story().Quests[^1].Id);
        account.User.Stamina.Stamina_ = Plenty;
        seed?.Invoke(account);
    });

    static async Task KillAndComeHome(TestPlayer player)
    {
        Road.Agree();
        await player.Fetch(Download.eDownloadType.Initialized);
        await player.RestartGame();
        await player.Tap("btnTapStart");
        await player.WaitForHome();
    }

    [Theory]
    [InlineData(QuestType.MainQuest, "森の入口")]
    [InlineData(QuestType.Dungeon, "強化クエスト")]
    [InlineData(QuestType.Tower, "タワー")]
    public async Task A_battle_is_resumed_without_costs_after_the_game_was_killed(QuestType kind, string label)
    {
        await using var player = await Ready();
        Begin(kind);
        await player.WaitForTurn();
        var (seed, stamina) = (Context.BattleData.seed, Stamina);
        await KillAndComeHome(player);
        await player.Confirm(label);
        await player.WaitForTurn();
        Assert.Equal((seed, stamina, 1), (Context.BattleData.seed, Stamina, Context.RetryFlag));
    }

    [Fact]
    public async Task A_story_battle_that_the_closed_window_cut_short_keeps_its_title_and_missions_and_leads_back_to_its_map()
    {
        await using var player = await Ready();
        var quest = MasterData.GetMMainStoryQuest(UsualQuest)!;
        var missions = new Api.DataUserBattle.BattleMission { MissionList = { QuestUtility.GetBattleMission(quest.BattleId) } };
        missions.MissionList[0].IsCleared = 1;
        Assert.True(QuestUtility.PrepareBattle(quest.BattleId, missions, "QUEST 3", quest.Name));
        Resume.SaveToPlayerPrefs();
        Begin(QuestType.MainQuest);
        await player.WaitForTurn();
        var (title, noted) = (Context.BattleData.questData, Context.BattleData.missionDatas);
        Assert.Equal(quest.Name, title.Title);

        await KillAndComeHome(player);
        // It goes on from its beginning, or from the first turn if an enemy was faster.
        await player.Read("再開しない場合");
        await player.Screenshot("battle/resume");
        await player.Confirm(quest.Name);
        await player.WaitForTurn();
        Assert.Equal(title, Context.BattleData.questData);
        Assert.Equal(noted, Context.BattleData.missionDatas);
        Assert.True(Context.BattleData.missionDatas[0].IsCleared);

        Context.Retire!();
        await player.Until(static () => IsOver, "the defeat");
        await player.LeaveBattle();
        await player.WaitForMap();
        Assert.Empty(Resume.BattleData.Value.ToBattleData()!.missionDatas);
    }

    [Fact]
    public async Task A_battle_that_is_not_resumed_is_closed_even_if_its_record_is_unreadable()
    {
        await using var player = await Ready();
        Begin(QuestType.MainQuest);
        await player.WaitForTurn();
        await KillAndComeHome(player);
        Resume.BattleData.Value = "{\"currentWaveNum\":";
        await player.Read("消費したスタミナも戻りません");
        await player.Confirm("バトルを再開しますか", "btnCancel");
        await player.Read("消費したスタミナも戻りません");
        await player.Screenshot("battle/give-up-kept");
        // The way back for a wrong press.
        await player.Confirm("バトルを終了します", "btnCancel");
        Assert.NotNull(Backstage.Own(static account => account.OpenBattle));
        await player.Confirm("バトルを再開しますか", "btnCancel");
        await player.Confirm("バトルを終了します");
        await player.WaitFor(static () => Backstage.Own(static account => account.OpenBattle) is null, "the battle's end");
        Assert.Equal((0, "", SceneType.Main), (Resume.IsRetry.Value, Resume.BattleData.Value, LevelManager.Instance.CurrentSceneType));
    }

    [Fact]
    public async Task A_battle_that_is_put_aside_comes_back_from_its_file_unless_that_is_spoiled()
    {
        await using var player = await Session.LoggedIn();
        var (first, second) = (PresetBattle.Create(MasterData.Tables, 1), PresetBattle.Create(MasterData.Tables, 1));
        first.currentWaveNum = 1;
        first.friends[0].HP = 7;
        File.WriteAllText(DataFolder.At(Interrupt.Filename), "spoiled");
        Interrupt.Restore(second);
        Assert.Equal(second.friends[0].Params.MaxHP.Value, second.friends[0].HP);
        Interrupt.Store(first);
        Interrupt.Restore(second);
        Assert.Equal(7, second.friends[0].HP);
        Interrupt.Delete();
        Assert.False(Interrupt.IsStore());
    }

    [Fact]
    public async Task A_raid_that_has_expired_leaves_no_mark_on_the_next_battle()
    {
        await using var player = await Ready();
        var wire = new Wiretap(player);
        wire.Answer("api/raid/get", static () => new Api.Raid.ResponseGet());
        wire.Answer("api/raid/end_battle", static () => new Api.Raid.ResponseEndBattle());
        var retry = new Retry();
        retry.Init(new() { PlayingBattleCategory = (int)BattleCategory.Raid, BattleDeckNo = 1 });
        var asking = Routine.Start(retry.ConfirmRetry());
        await player.Confirm("Tarsk");
        await player.Confirm("Tarskを再開できませんでした");
        await player.WaitFor(() => asking.IsDone, "the raid's end");
        Assert.Equal((false, 0), (retry.IsBattle, Resume.IsRetry.Value));
        Assert.Single(wire.Sent<Api.Raid.RequestEndBattle>("api/raid/end_battle"));
    }

    [Fact]
    public async Task A_start_that_meets_an_open_battle_closes_that_in_its_own_mode()
    {
        await using var player = await Ready();
        await player.WaitFor(API.DungeonStart(UsualFloor, MasterData.GetMDungeonQuest(UsualFloor)!.BattleId, 1, "", 0));
        Resume.RandomState.Value = (1, 2, 3, 4);
        Begin(QuestType.Dungeon);
        await player.Confirm("ダンジョンクエストエラー");
        await player.WaitForHome();
        Assert.Null(Backstage.Own(static account => account.OpenBattle));
        Assert.NotEqual((1u, 2u, 3u, 4u), Chance.Game.State);
    }

    [Fact]
    public async Task A_start_with_an_empty_party_leads_home()
    {
        await using var player = await Ready();
        Backstage.Change(Backstage.OwnCode, static account => account.Party(1).ForEach(static row => row.CharacterId = 0));
        Begin(QuestType.MainQuest);
        await player.Confirm("マイホームに戻ります");
        await player.WaitForHome();
    }

    [Fact]
    public async Task A_start_with_an_unknown_helper_closes_the_battle_on_the_server()
    {
        await using var player = await Ready();
        Resume.FriendAssist.Value = new() { FollowCode = "nobody" };
        Begin(QuestType.MainQuest);
        await player.Confirm("ワールドマップに戻ります");
        await player.Confirm("バトルを強制終了しました");
        await player.WaitForMap();
    }

    [Fact]
    public async Task A_battle_whose_scene_cannot_be_loaded_leads_to_the_title()
    {
        await using var player = await Ready();
        var usual = Scenes.Source!;
        Scenes.Source = new WithoutBattle(usual);
        Begin(QuestType.MainQuest);
        await player.Read("読み込みエラーが発生しました");
        await player.Screenshot("battle/not-loaded");
        Scenes.Source = usual;
        await player.Confirm("タイトルに戻ります");
        await player.WaitForTitle();
        Assert.NotEmpty(Logged.TakeErrors());
    }

    sealed class WithoutBattle(ISceneSource usual) : ISceneSource
    {
        public Pending<IReadOnlyList<Scenode>> Find(string scene)
        {
            if (scene != nameof(SceneType.Battle))
                return usual.Find(scene);
            var pending = new Pending<IReadOnlyList<Scenode>>();
            pending.Fail(new InvalidDataException("The scene names a component that doesn't exist."));
            return pending;
        }
    }

    [Fact]
    public async Task Any_other_refusal_leads_to_the_title()
    {
        await using var player = await Ready();
        new Wiretap(player).Refuse("api/raid/encounter");
        QuestUtility.StartRaid(0, "", scenarioId: 0, SceneType.Main);
        await player.Confirm("タイトルに戻ります");
        await player.WaitForTitle();
    }

    [Fact]
    public async Task A_rematch_after_a_resumed_battle_is_a_new_one_with_its_missions_and_without_those_left_out()
    {
        await using var player = await Ready();
        Resume.IsRetry.Value = 1;
        Begin(QuestType.MainQuest);
        await player.WaitForTurn();
        var (first, party, missions) = (Manager!, Context.Friends.ConvertAll(static friend => friend.Status.Data.CharacterID),
            Context.BattleData.missionDatas);
        await player.WaitFor(API.MainquestTerminate());
        Resume.IsCharaNone.Value = 0b0101;
        QuestUtility.RetryBattle();
        await player.WaitFor(() => !first.IsAlive, "the rematch");
        await player.WaitForTurn();
        Assert.Equal(0, Context.RetryFlag);
        Assert.NotEmpty(missions);
        Assert.Equal(missions, Context.BattleData.missionDatas);
        Assert.Equal(party.Where((_, slot) => slot % 2 == 0), Context.Friends.Select(static friend => friend.Status.Data.CharacterID));
    }
}
