using Nerith.Auralis;
using Nerith.Battle;
using static Nerith.Game.Tests.Battle.Fighting;

namespace Nerith.Game.Tests.Battle;

public sealed class PlaybackTests
{
    const int RarestRiese = 49, Coralie = 8;

    static readonly Fight fight = new() { Party = [RarestRiese, Coralie], Waves = [[Foe.Wolf, Foe.Wolf + 1]] };

    public enum Ending { PlayedOut, Stopped, Destroyed, DirectorStopped }

    [Fact]
    public async Task A_cut_in_takes_the_place_of_its_skill_s_title()
    {
        await using var player = await fight.Start();
        var stage = await player.TakeOver();
        var user = Context.Friends[0].Status;
        Rehearsal.Use(user.Skills[1], user);
        await player.WaitFor(static () => Context.Effects.SkillCutIn.IsActive, "the cut-in");
        await player.Frames(2);
        Assert.Empty(Context.Effects.Titles.Children);

        // A title whose template is loaded too late must not appear either.
        stage.Play(new ShowSkillTitle(user, user.Skills[1].Data.Name, eElementType.Water));
        await player.Wait(0.3);
        (await player.Picture("shows/cut-in")).Dispose();
        Assert.Empty(Context.Effects.Titles.Children);
    }

    [Theory]
    [InlineData(Ending.PlayedOut, true)]
    [InlineData(Ending.Stopped, true)]
    [InlineData(Ending.Stopped, false)]
    [InlineData(Ending.Destroyed, true)]
    [InlineData(Ending.Destroyed, false)]
    [InlineData(Ending.DirectorStopped, true)]
    public async Task The_stage_is_restored_however_a_finishing_show_ends(Ending ending, bool isSlowed)
    {
        await using var player = await fight.Start();
        var stage = await player.TakeOver();
        var (user, foe) = (Context.Friends[0], Context.Enemies[0]);
        var use = new PlaySkill(user.Status.Skills[1], user.Status, foe.Status);
        Context.AutoType = AutoType.On_SkillOn;
        var (raised, isComplete) = (new List<int>(), false);
        ((IEventDispatcher)stage.Player.ViewOf(use)).OnEvent.Subscribe(happened => raised.Add(happened.EventID), _ => isComplete = true);
        Context.BattleCamera.TimelineMode();
        await player.Frames(2);
        var before = Stage();

        var playing = stage.Play(use);
        await player.WaitFor(() => Rehearsal.Playing?.Time > 1 && (isSlowed ? ParticleEffect.TimeScale < 1 : IsFoeVeiled()), "the middle");
        Assert.All(before.Zip(Stage()).Take(4), pair => Assert.NotEqual(pair.First, pair.Second));
        Action? end = ending switch
        {
            Ending.Stopped => playing.Stop,
            Ending.Destroyed => Context.ClearSkillObjects,
            Ending.DirectorStopped => Rehearsal.Playing!.Stop,
            _ => null
        };
        end?.Invoke();
        await player.WaitFor(() => playing.IsDone, "the show's end");
        await player.Wait(1);

        Assert.True(isComplete);
        Assert.Equal(before, Stage());
        Assert.Equal(ending == Ending.PlayedOut, raised.Contains(1));

        object[] Stage() =>
        [
            Context.Camera.Transform.Position, Shader.Globals.GetColor("_DiffuseRemapColor"), Context.Friends[1].IsDrawn(),
            user.Node.Below<MeshRenderer>()!.Values.GetVector("_DiffuseRemapColor"),
            ParticleEffect.TimeScale, user.Transform.LocalPose, IsFoeVeiled(), Context.Effects.PopUps.Node.Get<CanvasGroup>()?.Alpha ?? 1
        ];

        bool IsFoeVeiled() => foe.Node.Below<MeshRenderer>()!.IsVeiled;
    }

    [Fact]
    public async Task Without_its_show_a_skill_still_fells_its_foes_and_the_battle_goes_on()
    {
        await using var player = await (fight with { Party = [RarestRiese], Level = 60, Prepare = LoseShow }).Start();
        await player.WaitForTurn();
        var foes = Context.Enemies.ToList();

        await player.Command("skill1");
        await player.Until(static () => IsOver, "the victory");

        Assert.Empty(Context.SkillObject);
        Assert.IsType<BattleWon>(Manager!.Step);
        Assert.DoesNotContain(foes, foe => foe.IsDrawn());
        Assert.True(Context.BattleCamera.Brain.Enabled);

        static void LoseShow(BattleData data)
        {
            var skill = data.friends[0].Skills[1];
            skill.SP = skill.Data.SP;
            typeof(SkillData).GetProperty(nameof(SkillData.Motion))!.SetValue(skill.Data, "lost");
        }
    }

    [Theory]
    [InlineData(Team.Friend, 0, false, true)]
    [InlineData(Team.Friend, 0, true, false)]
    [InlineData(Team.Friend, 1, true, true)]
    [InlineData(Team.Enemy, 2, false, false)]
    [InlineData(Team.Enemy, 3, false, true)]
    public async Task Everyday_actions_leave_the_camera_where_it_is(Team team, int skill, bool isAuto, bool moves)
    {
        await using var player = await (fight with { Waves = [[Foe.Alpha]] }).Start();
        var stage = await player.TakeOver();
        var (user, other) = team == Team.Friend ? (Context.Friends[0], Context.Enemies[0]) : (Context.Enemies[0], Context.Friends[0]);
        Context.AutoType = isAuto ? AutoType.On_SkillOn : AutoType.Off;

        stage.Play(new PlaySkill(user.Status.Skills[skill], user.Status, other.Status));
        await player.WaitFor(static () => Rehearsal.Playing is not null, "the show");
        var shot = Context.BattleCamera.Brain.Current!.Transform.Position;
        await player.Frames(3);

        Assert.Equal(moves, System.Numerics.Vector3.Distance(shot, Context.Camera.Transform.Position) > 0.5f);
    }

    /// <summary>An opponent's show is the party's in a mirror, so the party is on the left in both.</summary>
    [Theory]
    [InlineData(BattleType.Normal, Foe.Wolf)]
    [InlineData(BattleType.Normal, Foe.Dragon)]
    [InlineData(BattleType.PvPMock, 1)]
    public async Task A_shot_of_both_holds_both_with_the_party_on_the_left(BattleType type, int foe)
    {
        await using var player = await new Fight { Party = [1, 4, 5, 6], Type = type, Waves = [[foe]] }.Start();
        var stage = await player.TakeOver();

        foreach (var friend in new[] { Context.Friends[0], Context.Friends[3] })
        {
            var (user, target) = type == BattleType.Normal ? (friend, Context.Enemies[0]) : (Context.Enemies[0], friend);
            var playing = stage.Play(new PlaySkill(user.Status.Skills[0], user.Status, target.Status));
            await player.WaitFor(static () => Rehearsal.Playing?.Time > 0.4, "the wind-up");

            var (left, right) = (Context.Camera.WorldToViewport(friend.Middle), Context.Camera.WorldToViewport(Context.Enemies[0].Middle));
            Assert.InRange(left.X, 0.05f, right.X);
            Assert.InRange(right.X, left.X, 0.95f);
            Assert.All([left.Y, right.Y], y => Assert.InRange(y, 0.1f, 0.9f));
            await player.WaitFor(() => playing.IsDone, "the show's end");
        }
        // The battle keeps only the last show, whose sparks may still fade.
        Assert.Single(Context.SkillObject);
    }

    [Fact]
    public async Task The_camera_stays_above_the_waist_of_one_who_leaps()
    {
        await using var player = await fight.Start();
        var stage = await player.TakeOver();
        var user = Context.Friends[0];
        var hips = user.Node.FindBelow("SK_Hips")!.Transform;
        var (highest, least) = (0f, float.MaxValue);

        var playing = stage.Play(new PlaySkill(user.Status.Skills[1], user.Status, Context.Enemies[0].Status));
        await player.WaitFor(static () => Rehearsal.Playing is not null, "the show");
        while (!playing.IsDone)
        {
            await player.Frames();
            highest = MathF.Max(highest, hips.Position.Y);
            least = MathF.Min(least, Context.Camera.Transform.Position.Y - hips.Position.Y);
        }

        Assert.InRange(highest, 1.4f, 4);
        Assert.InRange(least, -0.05f, 1);
    }

    [Theory]
    [InlineData(Foe.Wolf)]
    [InlineData(Foe.Warden)]
    [InlineData(Foe.Dragon)]
    public async Task The_camera_stays_above_the_waist_of_one_who_chooses(int foe)
    {
        await using var player = await new Fight { Party = [1, 2, 3, 4], Waves = [[foe]] }.Start();
        await player.TakeOver();

        for (var slot = 0; slot < Context.Friends.Count; slot++)
        {
            Context.BattleCamera.FocusCharacter(slot, isBoss: foe == Foe.Dragon);
            var waist = Context.Friends[slot].Node.FindBelow("SK_Hips")!.Transform;
            for (var frame = 0; frame < 20; frame++)
            {
                await player.Frames();
                Assert.InRange(Context.Camera.Transform.Position.Y, waist.Position.Y, 4);
            }
        }
    }

    [Theory]
    [InlineData(Team.Friend, 1)]
    [InlineData(Team.Enemy, 0)]
    public async Task A_show_speaks_with_its_heroine_s_voice_but_not_with_a_rival_s(Team team, int lines)
    {
        await using var player = await new Fight { Party = [1, Coralie], Type = BattleType.PvPMock, Waves = [[1]] }.Start();
        var stage = await player.TakeOver();
        var (friend, rival) = (Context.Friends[1].Status, Context.Enemies[0].Status);
        var (user, target) = team == Team.Friend ? (friend, rival) : (rival, friend);
        List<iSound> heard = [];
        SoundManager.Instance.VoicePlayer.OnPlay += heard.Add;

        var playing = stage.Play(new PlaySkill(user.Skills[0], user, target));
        await player.WaitFor(() => playing.IsDone, "the show's end");

        Assert.Equal(lines, heard.Count);
        Assert.All(heard, static line => Assert.Equal(
            (Coralie, (int)BattleVoiceType.NormalAttack), (line.SoundData.HeroineId, line.SoundData.Tag)));
    }

    [Fact]
    public async Task A_body_keeps_the_pace_that_a_show_gives_it_unless_it_is_frozen()
    {
        await using var player = await fight.Start();
        var stage = await player.TakeOver();
        var foe = Context.Enemies[0];
        var animator = foe.Locator.CharacterAnimator.Animator!;
        List<float> speeds = [];

        animator.Speed = 2;
        await Note();
        stage.Hit(AddState.AddStateFreezeImmediately(foe.Status, 3));
        await Note();
        stage.Hit(foe.Status.States.RemoveAllStates());
        await Note();

        Assert.Equal([2, 0, 1], speeds);

        async Task Note()
        {
            await player.Wait(1);
            speeds.Add(animator.Speed);
        }
    }

    [Theory]
    [InlineData(0, new int[0])]
    [InlineData(1, new[] { 0 })]
    [InlineData(3, new[] { 0, 1 })]
    public async Task A_normal_attack_is_seen_through_one_of_its_cameras_but_the_spare(int takes, int[] chosen)
    {
        await using var player = await Session.Offline();
        var tracks = string.Concat(Enumerable.Repeat("<CameraTrack/>", takes));
        var show = Snippet.Read($"""<NormalObject with="Director"><asset length="1">{tracks}</asset></NormalObject>""")
            .Instantiate().Get<SkillObject>()!;

        var seen = Enumerable.Range(0, 60).SelectMany(_ =>
        {
            show.Play(static _ => { }).Dispose();
            return show.Director!.Asset!.Outputs.Index().Where(take => !take.Item.IsMuted).Select(take => take.Index).ToList();
        }).ToList();

        Assert.Equal(chosen, seen.Distinct().Order());
        Assert.Equal(takes == 0 ? 0 : 60, seen.Count);
    }
}
