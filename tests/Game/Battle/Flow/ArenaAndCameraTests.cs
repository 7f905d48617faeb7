using System.Numerics;
using Nerith.Battle;
using Nerith.Timeline;
using Qel.Graphics.Lighting;
using static Nerith.Game.Tests.Battle.Fighting;
using static Nerith.General.GameDefine;

namespace Nerith.Game.Tests.Battle;

public sealed class ArenaAndCameraTests
{
    [Fact]
    public void A_fitted_shot_touches_the_edges_of_its_window()
    {
        Vector3[] points = [new(-3, 0, -2), new(-2, 1.8f, 2), new(4, 2, 0), new(3, 0, -3)];
        var window = new Rect(0.1f, 0.2f, 0.7f, 0.6f);
        var cover = new Framing(yaw: 30, pitch: 10, fieldOfView: 30, aspect: 16 / 9f).Fit(points, window).Cover(points);
        Assert.Equal(window.X, cover.X, 0.001f);
        Assert.Equal(window.Right, cover.Right, 0.001f);
        Assert.Equal(window.Center.Y, cover.Center.Y, 0.02f);
    }

    [Fact]
    public void The_fifth_pose_never_meets_the_first() => Assert.All(Enumerable.Range(0, 50), static seed =>
    {
        var round = WaitingPoses.Round(new Chance(seed));
        Assert.Equal([1, 2, 3, 4, 5], round.Order());
        Assert.InRange(Math.Abs(round.IndexOf(1) - round.IndexOf(5)), 2, 3);
    });

    [Fact]
    public async Task A_wave_brings_its_own_place_and_hour_and_the_battle_leaves_nothing_behind()
    {
        await using var player = await new Fight
        {
            Party = [49], Level = 40, Waves = [[Foe.Wolf], [Foe.Dragon]], Speed = SpeedType.Quad,
            Prepare = static data => data.waveDatas[1].backgroundName = "Bmap_06_D"
        }.Start();
        await player.WaitForTurn();
        Assert.Equal(eTimezoneTypes.MORNING, LocalUser.Instance.Timezone.CurrentValue);
        Context.Enemies[0].Status.HP = 1;
        await player.Command();
        await player.WaitForTurn();
        Assert.Equal(["Battle", "Bmap_06_D"], Scenes.List.Select(static scene => scene.Name));
        Assert.Equal("night", Atmosphere.Current!.Mood);

        var (lights, context) = (Assert.Single(Scenes.FindAll<QelLightManager>()), Context);
        context.BlackOuter!.Black(0.25f, false, fadeFog: true);
        context.BlackOuter.Black(0.25f, false, fadeFog: true);
        Assert.Equal((0.75f, 0.75f), (lights.DiffuseReampColor.R, Atmosphere.Current.Sky.GetFloat("_Exposure")));
        context.BlackOuter.DefaultColor();
        Assert.Equal(Color.White, lights.DiffuseReampColor);

        var before = ResumeSettings.Instance.RandomState.Value;
        Manager!.Node.DestroyNow();
        Assert.Equal((before, 1f, 0), (Chance.Game.State, Time.Scale, context.LoadedResourceList.Count));
        await player.Frames(2);
        Assert.Equal("Battle", Assert.Single(Scenes.List).Name);
    }

    [Theory]
    [InlineData(Foe.Dragon)]
    [InlineData(Foe.Wolf, Foe.Guard, Foe.Warden, Foe.Wolf)]
    public async Task No_shot_leaves_the_room_that_stages_keep_free(params int[] foes)
    {
        await using var player = await new Fight { Party = [1, 2, 3, 4], Waves = [foes] }.Start();
        await player.WaitForTurn();
        await player.TakeOver();
        var camera = Context.BattleCamera;
        Action[] shots = [.. Enumerable.Range(0, 4).Select(slot => (Action)(() => camera.FocusCharacter(slot, isBoss: true))),
            () => camera.BirdEye(Team.Friend, isBoss: true), () => camera.BirdEye(Team.Enemy, isBoss: true)];
        foreach (var take in shots)
        {
            take();
            await player.Frames(2);
            AssertInRoom();
        }
        for (var pose = 1; pose <= 5; pose++)
        {
            var survey = await player.Open<ResultObject>(Context.Path.ToWaitDirectorAllPrefab(pose, pose % 5 + 1, size: 1));
            survey.Play(Context, lastCharacter: null);
            survey.Play();
            await player.Frames(2);
            AssertInRoom();
            survey.Node.DestroyNow();
        }
    }

    [Fact]
    public async Task The_camera_moves_while_nothing_is_chosen_and_returns_at_a_choice()
    {
        await using var player = await new Fight { Party = [49], Waves = [[Foe.Wolf]] }.Start();
        await player.WaitForTurn();
        await player.Wait(2);
        var choosing = Context.Camera.Transform.Position;
        await player.Wait(17);
        await player.Wait(17);
        Assert.True(Vector3.Distance(choosing, Context.Camera.Transform.Position) > 1);
        await player.Tap("btnAttack");
        await player.Wait(2);
        Assert.True(Vector3.Distance(choosing, Context.Camera.Transform.Position) < 0.1f);
    }

    [Fact]
    public async Task The_next_turn_is_one_cut_away_and_in_focus()
    {
        await using var player = await new Fight { Party = [49, 50], Level = 1, Waves = [[Foe.Guard]] }.Start();
        await player.Command();
        await player.WaitForTurn();
        var first = Context.Camera.Transform.Position;
        await player.Frames(2);
        Assert.InRange(Vector3.Distance(first, Context.Camera.Transform.Position), 0, 0.5f);

        await player.Tap("tglAuto");
        await player.Frames(5);
        var depths = Context.Characters.Select(static body => Context.Camera.WorldToViewport(body.Middle).Z).ToList();
        var lens = Context.BattleCamera.CameraSR.Volume_stage!.Profile!.Get<DepthOfField>()!;
        Assert.InRange(lens.FocusDistance.Value, depths.Min(), depths.Max());
    }

    [Fact]
    public void A_signal_holds_the_latest_value_once_it_knows_how_to_read_it()
    {
        var taps = new R3.Subject<int>();
        var signal = taps.AsSignal<int, char>();
        taps.OnNext(0);
        Assert.False(signal.IsSignaled);
        signal.Reset(static button => "abc"[button]);
        taps.OnNext(1);
        taps.OnNext(2);
        signal.Dispose();
        taps.OnNext(0);
        Assert.Equal((true, 'c'), (signal.IsSignaled, signal.Result));
    }
}
