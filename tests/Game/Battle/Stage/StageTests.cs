/*
 * Checks the rules of the battle stage that can be measured: numbers, camera, falls, impacts,
 * motions, effects, weapons and the victory. Each test starts a fight of its own and halts it with
 * TakeOver, so that nothing but the test moves the stage. Commands are then played through
 * Scripted, whose events the test raises and ends by hand, and the scene is read back through
 * Context. Timing matters: several checks stand before the first await because the result must be
 * there in the same frame.
 */
using Nerith.Battle;
using static Nerith.Game.Tests.Battle.Fighting;

namespace Nerith.Game.Tests.Battle;

public sealed class StageTests
{
    static readonly Fight fight = new() { Party = [49, 50], Waves = [[Foe.Wolf, Foe.Guard]], FoeLevel = 30 };

    /// <summary>
    /// Read from Context at each use, because every test starts another battle.
    /// </summary>
    static BattleCharacter Wolf => Context.Enemies[0];

    /// <summary>
    /// The numbers on screen at this moment, in the order of the nodes; those that have gone are no
    /// longer counted.
    /// </summary>
    static IEnumerable<int> Numbers => Context.PopUps.Node.AllBelow<NumberText>().Select(static text => text.Number);

    /// <summary>
    /// Shares are thousandths of the number, and the hit marked as last takes whatever is left. For
    /// 7, a share of 333 gives 2, so the last shows 7 - 2 - 2 = 3; with no last hit marked, three
    /// show 2 and the end of the show adds 1. Once shares have used up the number, the last shows
    /// 0. The case above two thousand million guards against overflow and lost digits.
    /// </summary>
    [Fact]
    public async Task The_hits_of_a_skill_share_its_number_and_lose_nothing_of_it()
    {
        (int Number, float[] Shares, bool MarksLast, int[] Shown)[] cases =
        [
            (1000, [300, 300, 400], true, [300, 300, 400]),
            (7, [333, 333, 334], true, [2, 2, 3]),
            (7, [333, 333, 334], false, [2, 2, 2, 1]),    // the rest follows when the show ends
            (1000, [500, 500, 500], true, [500, 500, 0]),
            (2_000_000_001, [500, 500], true, [1_000_000_000, 1_000_000_001]),
            (90, [0], false, [90]),
        ];
        await using var player = await fight.Start();
        var stage = await player.TakeOver();
        foreach (var (number, shares, marksLast, shown) in cases)
        {
            var (show, _) = stage.Begin(new ShowNumberText(Wolf.Status, number, NumberEffect.Normal));
            foreach (var (hit, share) in shares.Index())
                show.Raise(share: share, isLast: marksLast && hit == shares.Length - 1);
            // Ending the show releases any rest, so it must come before the numbers are read.
            show.End();
            Assert.Equal(shown, Numbers);
            // Numbers reads all that is on screen, so leftovers would be counted in the next case.
            await player.WaitFor(static () => !Numbers.Any(), "the numbers to go");
        }
    }

    [Theory]
    [InlineData(Foe.Biter, Foe.Biter, Foe.Biter, Foe.Biter)]
    [InlineData(Foe.Wolf, Foe.Alpha, Foe.Wolf)]
    [InlineData(Foe.Dragon)]
    public async Task Whoever_chooses_is_in_the_picture_beside_all_foes_that_are_left(params int[] foes)
    {
        await using var player = await new Fight { Party = [49, 50, 51, 52], Waves = [foes] }.Start();
        await player.TakeOver();
        var camera = Context.BattleCamera.Camera;
        List<string> missing = [];
        // Each bit stands for one foe left alive. It starts at 1 because at least one must remain;
        // four foes give the 15 combinations from 1 to 15.
        for (var left = 1; left < 1 << foes.Length; left++)
        {
            // With left at 5, binary 0101, foes 0 and 2 have full HP and the others none. HP is
            // set directly, so no command plays a fall.
            foreach (var (index, foe) in Context.Enemies.Index())
                foe.Status.HP = (left >> index & 1) * foe.Status.Params.MaxHP.Value;
            for (var index = 0; index < Context.Friends.Count; index++)
            {
                Context.BattleCamera.FocusCharacter(index, isBoss: false);
                await player.Wait(0.6);
                var seen = camera.WorldToViewport(Context.Friends[index].Middle);
                // The heroine's middle must be in the left half and, by Z, in front of the camera,
                // since a point behind it can also give X and Y within range. Misses are
                // collected, so one run reports every bad combination.
                if (seen is not { X: > 0.04f and < 0.5f, Y: > 0 and < 0.9f, Z: > 0 })
                    missing.Add($"{index} with {left:b4}: {seen.X:0.00}, {seen.Y:0.00}");
            }
        }
        Assert.Empty(missing);
    }

    [Theory]
    [InlineData(true)]
    [InlineData(false)]
    public async Task An_enemy_beaten_by_the_first_hit_falls_at_the_last_or_when_the_show_ends(bool marksLast)
    {
        await using var player = await fight.Start();
        var stage = await player.TakeOver();
        // The command takes all the HP but waits for event 1. The first raise is not marked as
        // last, so the body must still stand after it; it falls with a marked second raise, or
        // otherwise when the show ends.
        var (show, walk) = stage.Begin([(1, Wolf.Status.SubtractHP(Wolf.Status.HP, Context.Friends[0].Status, Context).command)]);
        show.Raise(1);
        await player.Wait(1.5);
        Assert.True(Wolf.IsDrawn());
        show.Raise(1, isLast: marksLast);
        await player.Wait(1.5);
        Assert.Equal(!marksLast, Wolf.IsDrawn());
        show.End();
        await player.WaitFor(() => walk.IsDone, "the action to end");
        // Show must not bring back a body that has fallen.
        Wolf.Show(true);
        Assert.False(Wolf.IsDrawn());
    }

    [Fact]
    public async Task All_of_an_impact_is_one_frame_and_a_heavier_blow_holds_it_longer()
    {
        await using var player = await fight.Start();
        var stage = await player.TakeOver();
        List<int> held = [];
        foreach (var effect in new[] { NumberEffect.Resist, NumberEffect.Normal, NumberEffect.Week, NumberEffect.Critical,
            NumberEffect.Break })
        {
            // No frame passes between the hit and the next two checks, so the number and a loaded,
            // playing spark must be there at once.
            stage.Hit(new ShowNumberText(Wolf.Status, 5, effect), new ShowFyrexInstance(Wolf.Status, eElementType.Water));
            Assert.Equal([5], Numbers);
            Assert.Contains(Context.Effects.Node.AllBelow<ParticleEffect>(),
                static spark => spark is { IsPlaying: true, IsLoaded: true });
            await player.Frames();
            Assert.True(Wolf.Node.Below<MeshRenderer>()!.Values.GetColor("_Flash").A > 0.5f);
            // Stage time stands still during the hold while frames go on. The frame in which time
            // moves again is not part of it: from frame 100 to movement at 103, the hold is 2.
            var (frame, now) = (Time.Frame, Time.Now);
            await player.WaitFor(() => Time.Now > now, "the stage to move");
            held.Add(Time.Frame - frame - 1);
            // The number and flash of this blow must be gone before the next, which expects a
            // single 5 on screen.
            await player.Wait(1.5);
        }
        Assert.Equal([1, 2, 3, 4, 7], held);
        // After the last blow nothing may linger: time runs at full speed and the flash has faded
        // completely.
        Assert.Equal((1, 0), (Time.Scale, Wolf.Node.Below<MeshRenderer>()!.Values.GetColor("_Flash").A));
    }

    [Fact]
    public async Task A_number_leaves_the_picture_with_its_unit()
    {
        await using var player = await fight.Start();
        var stage = await player.TakeOver();
        var heroine = Context.Friends[0];
        stage.Hit(new ShowNumberText(Wolf.Status, 1, NumberEffect.HP), new ShowNumberText(heroine.Status, 2, NumberEffect.HP));
        await player.Frames(2);
        // A blend of no seconds, placed first, makes the change to the new camera a cut, so three
        // frames are enough.
        Context.BattleCamera.Brain.Blends.Insert(0, new() { Seconds = 0 });
        var lens = new Scenode("Close").Add<VirtualCamera>();
        // Two units in front of the heroine and looking back at her, the camera keeps her in view
        // and leaves the wolf out, so only her number may remain.
        lens.Transform.Position = heroine.Middle + heroine.Transform.Forward * 2;
        lens.Transform.LookAt(heroine.Middle);
        await player.Frames(3);
        Assert.Equal([2], Numbers);
    }

    [Fact]
    public async Task A_heroine_tires_recovers_falls_and_rises()
    {
        await using var player = await fight.Start();
        var stage = await player.TakeOver();
        var (heroine, animator) = (Context.Friends[0].Status, Context.Friends[0].Locator.CharacterAnimator.Animator!);
        (CharacterAnimation Motion, string State, float Weary)[] motions =
        [
            (CharacterAnimation.Fainting, "Idle", 1), (CharacterAnimation.FaintingToIdle, "Idle", 0),
            (CharacterAnimation.FlinchCritical, "Idle", 0), (CharacterAnimation.Down, "DownLoop", 0),
            (CharacterAnimation.WakeUpFainting, "Idle", 1)
        ];
        // The motions build on each other: recovery needs the weariness before it, and waking
        // needs the fall. The two idle weights always add up to 1, so weary 1 means IdleFNT 1 and
        // Idle 0.
        foreach (var (motion, state, weary) in motions)
        {
            var (begun, walk) = (Time.Now, stage.Play(new PlayMotion(heroine, motion)));
            await player.WaitFor(() => walk.IsDone, $"{motion} to end");
            Assert.Equal((state, weary, 1 - weary),
                (animator.Current().Name, animator.GetFloat("IdleFNT"), animator.GetFloat("Idle")));
            // A motion that never reaches its state also ends, but only at the timeout; finishing
            // sooner shows that the state was really reached.
            Assert.True(Time.Now - begun < AnimatorUtility.StateWaitTimeout, $"{motion} was given up.");
        }
    }

    /// <summary>The marks of states that enemies have had since their first actions, such as that of a guard.</summary>
    static async Task<List<VFXObjectBase>> Lasting(TestPlayer player)
    {
        // Marks of states from the opening may still be on their way; a second lets them arrive,
        // so that callers can leave them out of their comparison.
        await player.Wait(1);
        return [.. Context.Effects.Node.AllBelow<VFXObjectBase>()];
    }

    [Fact]
    public async Task A_state_that_ends_before_its_effect_has_come_leaves_none_behind()
    {
        await using var player = await fight.Start();
        var stage = await player.TakeOver();
        var earlier = await Lasting(player);
        // Two moments of stopping: the first effect is stopped alongside its start, the second
        // right after its play command is done.
        var (loading, beginning) = (new PlayVFX(Wolf.Status, VFXID.Sleep), new PlayVFX(Wolf.Status, VFXID.Sleep));
        stage.Play(new ParallelViewCommand(loading, new StopVFX(loading)));
        await player.Wait(1);
        stage.Play(new SerialViewCommand(beginning, new StopVFX(beginning)));
        await player.Wait(3);
        Assert.Empty(Context.Effects.Node.AllBelow<VFXObjectBase>().Except(earlier));
    }

    [Fact]
    public async Task Every_named_effect_exists_and_many_blows_load_nothing_anew()
    {
        await using var player = await fight.Start();
        var stage = await player.TakeOver();
        var earlier = await Lasting(player);
        // The IDs are read from the fields of VFXID, so a new one is tested without a change here.
        var ids = typeof(VFXID).GetFields().Select(static field => (VFXID)field.GetValue(null)!).Except([VFXID.NumberText,
            VFXID.SkillTitle]);
        foreach (var id in ids)
        {
            var command = new PlayVFX(Wolf.Status, id);
            var walk = stage.Play(command);
            await player.WaitFor(() => walk.IsDone, $"the effect {id}");
            // The newest effect is the last child, so this looks at the one just played and not at
            // an earlier one.
            Assert.True(Context.Effects.Node.Children[^1].Below<ParticleEffect>() is { IsLoaded: true, IsPlaying: true }, id);
            stage.Play(new StopVFX(command));
        }
        // Counted after every effect has been played once; the five blows must manage with what is
        // loaded.
        var loaded = Context.LoadedResourceList.Count;
        for (var blow = 0; blow < 5; blow++)
            stage.Hit(new ShowNumberText(Wolf.Status, 5, NumberEffect.Critical), new ShowFyrexInstance(Wolf.Status));
        await player.Wait(4);
        Assert.Equal(loaded, Context.LoadedResourceList.Count);
        Assert.Empty(Context.Effects.Node.AllBelow<VFXObjectBase>().Except(earlier));
    }

    [Fact]
    public async Task A_heroine_whose_weapon_has_no_model_fights_all_the_same()
    {
        await using var player = await fight.Start();
        await player.TakeOver();
        var (riese, mireille) = (Context.Friends[0], Context.Friends[1]);
        Assert.Equal((false, true, true), (riese.Locator.WeaponL is not null, riese.Locator.WeaponR is not null,
            mireille.Locator.WeaponL is not null));

        // A copy of the heroine's data whose only weapon has a path that leads to no model.
        var data = (CharacterData)riese.Status.Data with { Weapons = [new WeaponData(1, 9, "nothing/like/it")] };
        var bare = Context.Loaded<Scenode>(Context.Path.ToCharacterPrefab(data.PrefabName))!.Instantiate().Add<BattleCharacter>();
        var calls = 0;
        // Loading is asked for once before Initialize and once after it. Both must answer even
        // though no model is found, or whoever waits for the answer would wait forever.
        bare.Run(bare.LoadWeapon(Context, () => calls++));
        bare.Initialize(Context, new CharacterStatus(Team.Friend, 1, data, riese.Status.Random), null, 0);
        bare.Run(bare.LoadWeapon(Context, () => calls++));
        await player.WaitFor(() => calls == 2, "both answers");
        Assert.Same(bare.Status.Skills[0], bare.SelectedSkill);
    }

    [Fact]
    public async Task A_victory_is_complete_once_and_a_tap_takes_it_to_its_last_picture()
    {
        await using var player = await fight.Start();
        await player.TakeOver();
        Context.Hud.Canvas.Node.ActiveSelf = false;
        var victory = await player.Open<ResultObject>(Context.Path.ToResultWinAllDirectorPrefab());
        var completions = 0;
        victory.OnComplete = () => completions++;
        // The same director plays twice, first left alone and then tapped, so it must also start
        // afresh after an end.
        foreach (var taps in new[] { false, true })
        {
            // Two heroines, and places for four.
            victory.Play(Context, Context.Friends[1]);
            var front = victory.Node.Find("RootPos/Positions/0")!.Transform.Position;
            Assert.Equal(0, (front - Context.Friends[1].Transform.Position).Length(), tolerance: 1e-3);
            var (begun, wait) = (Time.Now, Routine.Start(victory.Wait()));
            if (taps)
                await player.TapAt(600, 300);
            await player.WaitFor(() => wait.IsDone, "the victory to end");
            // Left alone, the victory takes at least a second; a tap must finish it in less.
            Assert.Equal(taps, Time.Now - begun < 1);
            // Another second gives a repeated completion time to show up in the count.
            await player.Wait(1);
            Assert.True(victory.HasEnd);
        }
        Assert.Equal(2, completions);
    }
}
