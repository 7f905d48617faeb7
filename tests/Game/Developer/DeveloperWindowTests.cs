using Nerith.ADV;
using Nerith.Auralis;
using Nerith.Date;
using Nerith.Gacha;
using Nerith.Game.Tests.Battle;
using Nerith.Game.Tests.Gacha;
using Nerith.Home;
using Nerith.SkillSystem.Fyrex;
using Nerith.Training;

namespace Nerith.Game.Tests.Developer;

/// <summary>Each window and page is opened where it has something to do, and one thing in it is used.</summary>
public sealed class DeveloperWindowTests
{
    [Fact]
    public async Task Tools_at_home()
    {
        await using var player = await Session.AtHome();

        await Tools.Open(player, "Options:Home");
        await player.Tap("背景表示:OFF");
        await player.Picture("developer/options home");
        Assert.False(HomeManager.Instance.HomeStageManager.GetStageObject!.ActiveSelf);
        await player.Tap("背景表示:ON");
        await player.Tap("カメラ左右反転:ON");
        Assert.Equal(150, HomeManager.Instance.HomeCameraManager.Ratio.X);
        await player.Press(Key.F12);

        await Tools.Open(player, "Options:Fog");
        await player.Tap("Fog（霧）:デバッグGUI呼び出し");
        await player.Press(Key.F12);
        var fog = Scenes.FindFirst<ShaderGlobalPropertyManager>()!;
        var before = fog.FogRate.Value;
        await player.Tap("濃度:+10%");
        await player.Picture("developer/fog");
        Assert.Equal(Math.Min(before + 0.1f, 1), fog.FogRate.Value, 3);
        await player.Tap("ShaderGlobalPropertyDebugWindow:x");

        await Tools.Open(player, "Windows:Performance");
        await player.Tap("FoldPost Process");
        await player.Tap("Bloom:OFF");
        await player.Picture("developer/performance");
        Assert.DoesNotContain(Scenes.FindAll<Volume>(), static volume => volume.Profile?.Get<Bloom>() is { IsOn: true });
        await player.Tap("FoldPost Process");
        await player.Tap("FoldCameras");
        await player.Tap("Cameras:Update");
        await player.Picture("developer/performance cameras");
        await player.Tap("PerformanceTest:x");

        await Tools.Open(player, "Windows:Effects");
        await player.Type("CMN_02", "Name contains");
        await player.Press(Key.Enter);
        await player.Tap("CMN_0202_StatusUp_Offense:Play");
        await player.WaitFor(static () => Scenes.FindFirst<FyrexLevelEditor>()!.IsPlaying(0), "the effect");
        await player.Wait(0.5);
        await player.Picture("developer/effects");
        await player.Tap("CMN_0202_StatusUp_Offense:Stop");
        Assert.False(Scenes.FindFirst<FyrexLevelEditor>()!.IsPlaying(0));
    }

    [Fact]
    public async Task Lessons_on_this_device()
    {
        await using var player = await Session.LoggedIn();
        await Tools.Open(player, "Windows:Lessons");
        await player.Tap("LocalTraining:ON");
        await player.Tap("デバッグ操作:+1h");
        await player.Picture("developer/lessons");
        Assert.Equal(3600, LocalUser.Instance.GetTrainingData().ChargedTime);
        TrainingDebug.Instance.IsLocalTraining = false;
    }

    [Fact]
    public async Task A_scenario_is_held_and_goes_on_row_by_row()
    {
        await using var player = await Session.AtHome();
        await Tools.Open(player, "Windows:Scenario");
        await player.Tap("Number:Play");
        await player.WaitFor(static () => ADVCmds.Reference?.ScenarioExecutor.CurrentRow > 0, "the story");
        await player.Tap("Script:Hold");
        await player.Picture("developer/scenario");
        var row = RowNow();
        await player.Wait(3);
        Assert.Equal(row, RowNow());
        await player.Tap("Script:Step");
        await player.Wait(3);
        Assert.Equal(row + 1, RowNow());

        static int RowNow() => Story.Host.ScenarioExecutor.CurrentRow;
    }

    [Fact]
    public async Task A_battle_without_its_background_and_without_wounds()
    {
        await using var player = await new Fight().Start();
        await player.WaitForTurn();
        await Tools.Open(player, "Options:Battle");
        await player.Tap("背景:OFF");
        await player.Tap("MOB0:OFF");
        await player.Tap("敵無敵:ON");
        await player.Tap("敵AI:OFF");
        await player.Picture("developer/options battle");
        await player.Press(Key.F12);

        static int Left() => Fighting.Context.Status.Characters.Sum(static unit => unit.HP);
        var (before, turn) = (Left(), Fighting.Context.BattleData.currentTurnNum);
        while (Fighting.Context.BattleData.currentTurnNum == turn)
        {
            await player.Command();
            await player.WaitForTurn();
        }
        Assert.Equal(before, Left());
    }

    [Fact]
    public async Task Any_battle_is_fought_without_its_quest()
    {
        await using var player = await Session.AtHome();
        await Tools.Open(player, "Options:Battle");
        BattleDevopts.Instance.BattleId = 204;
        await player.Tap("敵AI:再戦");
        await player.Press(Key.F12);
        await player.WaitForTurn();
        await player.Picture("developer/battle again");
        Assert.Equal(204, Fighting.Context.BattleData.battleId);
    }

    [Fact]
    public async Task A_chosen_formation_fights_the_test_battle_and_shows_any_of_its_skills()
    {
        const int Nobody = 999;
        await using var player = await Session.AtHome();
        var options = FormationDevopts.Instance;
        await Tools.Open(player, "Options:Formation");
        await player.Tap("編成確定:ON");
        options.Proponent2 = Nobody;
        options.Opponent3 = Foe.Dragon;
        options.Opponent4 = Nobody;
        await player.Frames(2);
        await player.Picture("developer/options formation");
        await player.Press(Key.F12);
        await Tools.Open(player, "Options:Battle");
        BattleDevopts.Instance.BattleId = 204;
        await player.Tap("敵AI:再戦");
        await player.Press(Key.F12);
        await player.WaitForTurn();
        var (friends, enemies) = (Fighting.Context.Status.Friends.Statuses, Fighting.Context.Status.Enemies.Statuses);
        Assert.Equal([1, 3, 4], friends.Select(static unit => unit.Data.CharacterID));
        Assert.Equal([Foe.Wolf, Foe.Wolf, Foe.Dragon], enemies.Select(static unit => unit.Data.CharacterID));

        options.DebugSkillEnemyId = enemies[2].Skills[1].Data.SkillID;
        await player.WaitFor(static () => Battle.Rehearsal.Playing is not null, "the dragon's show");
        await player.Picture("developer/battle formation");
        options.IsFormationConfirm = true;
        Assert.False(options.IsFormationConfirm);
    }

    [Fact]
    public async Task A_draw_shows_what_the_window_says()
    {
        const int RieseInSummer = 41;
        await using var player = await Gambler.At(Gambler.Characters, static account => account.User.FreeCrystal = 9000);
        await player.TurnTo(Gambler.Characters);
        await Tools.Open(player, "Windows:Gacha");
        Assert.Equal($"{RieseInSummer}", Scenes.FindFirst<GachaDebugWindow2>()!.GachaFlg.id);
        await player.Tap("ローディング:確定演出あり");
        await player.Tap("ウィンク:ウィンク");
        await player.Tap("Fold");
        await player.Tap("drawOne");
        await player.WaitFor(() => player.CanTap("okButton") || player.CanTap("btnOk"), "the question");
        await player.Tap(player.CanTap("okButton") ? "okButton" : "btnOk");
        await player.WaitFor("openTap");
        await player.TapAt(667, 300);
        await player.WaitFor("namePrefab");
        await player.Wait(1.2);
        await player.Picture("developer/gacha forced");
        await player.Read(MasterData.GetMCharacter(RieseInSummer)!.Name);
    }

    [Fact]
    public async Task An_outing_without_the_server()
    {
        await using var player = await Session.LoggedIn();
        await Tools.Open(player, "Options:Outings");
        await player.Tap("ForceResultRank:SkipAllApi");
        await player.Picture("developer/options outings");
        var tickets = DateDataUtility.DateTicketHavingNum();
        var places = await player.WaitFor(DateDataUtility.Api.DateGet());
        Assert.Equal(MasterData.GetMDatingAll().Count, places.DateSpotList.Count);
        var share = new Scenode("Outing").Add<DateShare>();
        share.DateSceneArgument = new(MasterData.GetDatingData(places.DateSpotList[0].Id));
        await player.WaitFor(DateDataUtility.Api.DateStart(share));
        Assert.True(DateDataUtility.IsExistPlayingDate());
        await player.WaitFor(DateDataUtility.Api.DateEnd(share));
        Assert.InRange(share.Rank, DateResultRank.D, DateResultRank.S);
        Assert.Equal(tickets, DateDataUtility.DateTicketHavingNum());
        Assert.False(DateDataUtility.IsExistPlayingDate());
    }

    [Fact]
    public async Task Loads_are_listed_once()
    {
        await using var player = await Tools.Open("Options:Resources");
        ResourceLoader.Load<SoundClip>("before");
        await player.Tap("Register:ON");
        ResourceLoader.Load<SoundClip>("one");
        ResourceLoader.Load<SoundClip>("two");
        ResourceLoader.Load<SoundClip>("one");
        Assert.Equal(["one", "two"], File.ReadLines(Path.Combine(DataFolder.At("Logs"), "InAppResources.log")));
    }

    [Fact]
    public async Task The_downloads_are_thrown_away()
    {
        await using var player = await Tools.Open("Options:Downloads");
        await player.Picture("developer/options downloads");
        var download = Directory.CreateDirectory(Path.Combine(RemoteAssets.CacheFolders[0], "download"));
        await player.Tap("Addressables Test:全キャッシュ削除");
        Assert.False(Directory.Exists(download.FullName));
    }

    [Fact]
    public async Task The_sound_is_silenced_and_an_area_of_the_log()
    {
        await using var player = await Tools.Open("Options:Sound");
        await player.Picture("developer/options sound");
        await player.Tap("Developer - Sound:Disable");
        Assert.False(SoundManager.IsEnable);

        await player.Press(Key.F12);
        await Tools.Open(player, "Windows:Log");
        await player.Picture("developer/log");
        await player.Tap("Effect:OFF");
        Assert.Equal((false, true), (DebugLog.IsValidMode(LogMode.Effect), DebugLog.IsValidMode(LogMode.Battle)));
        await player.Tap("Effect:ON");
        Assert.True(DebugLog.IsValidMode(LogMode.Effect));
    }
}
