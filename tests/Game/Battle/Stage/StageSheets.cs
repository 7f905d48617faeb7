/*
 * Renders the battle stage to picture sheets for people to look at, with assertions for what can
 * be checked by number. Except for the film of a fight on auto, the tests start a fight, halt it
 * with TakeOver and then play commands or directors of their own. Shoot takes pictures at chosen
 * frames and adds them to a PictureGrid, which the test saves at its end. A grid's first number
 * must match the pictures taken, so a change to a list of frames needs a change there too.
 */
using Nerith.Battle;
using static Nerith.Battle.AddState;
using static Nerith.Game.Tests.Battle.Fighting;

namespace Nerith.Game.Tests.Battle;

/// <summary>Film strips of the stage, in build/pictures/battle/stage.</summary>
public sealed class StageSheets
{
    const int Width = 500, Height = 281;

    /// <summary>
    /// Tests that need another party, wave or mode take a copy using "with", so this one stays as
    /// it is. The order of the wave gives the indices used below: Foes[1] is Guard + 1 and Foes[2]
    /// is the plain Wolf.
    /// </summary>
    static readonly Fight fight = new() { Party = [49, 50, 51, 52], Waves = [[Foe.Wolf + 3, Foe.Guard + 1, Foe.Wolf]],
        FoeLevel = 30 };

    static ICharacterStatus[] Foes => Context.Status.Enemies.Statuses;
    static ICharacterStatus[] Party => Context.Status.Friends.Statuses;

    [Fact]
    public async Task Pictures_of_blows()
    {
        await using var player = await fight.Start();
        var stage = await player.TakeOver();
        Context.BattleCamera.FocusCharacter(0, isBoss: false);
        await player.Wait(2);
        var foe = Foes[1];
        (NumberEffect Effect, eElementType Element)[] blows =
        [
            (NumberEffect.Resist, eElementType.Fire), (NumberEffect.Normal, eElementType.Normal),
            (NumberEffect.Week, eElementType.Earth), (NumberEffect.Critical, eElementType.Wind),
            (NumberEffect.Break, eElementType.Water)
        ];
        // Five blows of four pictures and eight of the death make 28, in rows of four.
        using var sheet = new PictureGrid(blows.Length * 4 + 8, 4, Width, Height);
        foreach (var (effect, element) in blows)
        {
            // Hit raises its event at once and marks it as the last, so motion, number and spark
            // begin together, and frame 1 of Shoot shows the moment of impact.
            stage.Hit(new PlayMotion(foe, CharacterAnimation.Flinch), new ShowNumberText(foe, 1280, effect),
                new ShowFyrexInstance(foe, element));
            await Shoot(player, sheet, $"{effect}", 1, 7, 12, 22);
            await player.Wait(1);
        }
        // Taking away all the HP there is makes this blow deadly whatever the level of the foe.
        // The number is written separately and has no part in the HP lost.
        stage.Hit(foe.SubtractHP(foe.HP, Party[0], Context).command, new ShowNumberText(foe, 24680,
            NumberEffect.Week) { IsCritical = true },
            new ShowFyrexInstance(foe, eElementType.Earth));
        await Shoot(player, sheet, "Death", 1, 8, 13, 18, 23, 28, 34, 44);
        sheet.Save("battle/stage/blows");
    }

    [Fact]
    public async Task Numbers_of_every_kind_stand_clear_of_each_other()
    {
        await using var player = await fight.Start();
        var stage = await player.TakeOver();
        using var sheet = new PictureGrid(4, 2, 1000, 562);
        // All three commands answer the same event, so three raises give nine numbers. Shares are
        // thousandths: of 36000, two hits show 11988 each and the last shows the remaining 12024.
        var (show, _) = stage.Begin(new ShowNumberText(Foes[0], 960, NumberEffect.Resist),
            new ShowNumberText(Foes[1], 36000, NumberEffect.Critical),
            new ShowNumberText(Foes[2], 4800, NumberEffect.Normal));
        for (var hit = 1; hit <= 3; hit++)
        {
            show.Raise(share: 333, isLast: hit == 3);
            await player.Frames(5);
        }
        await Check("Numbers");
        // The first numbers get time to clear before the second crowd of them is raised.
        await player.Wait(1.5);
        // Four recoveries for the party and two numbers on the same foe make six, the least that
        // Check accepts. The two on Foes[1] are the hard case, as they start from one unit.
        stage.Hit([.. Party.Select(static one => new ParallelViewCommand(new ShowNumberText(one, 1450, NumberEffect.HP),
            new PlayVFX(one, VFXID.RecoveryHP))),
            new ShowNumberText(Foes[1], 8800, NumberEffect.Week) { IsCritical = true }, new ShowNumberText(Foes[1], 3000,
                NumberEffect.Break)]);
        await Check("Recovery");
        sheet.Save("battle/stage/numbers");

        async Task Check(string name)
        {
            await Shoot(player, sheet, name, 1);
            var rooms = Context.PopUps.Rooms;
            Assert.True(rooms.Count >= 6);
            // A room overlaps itself, so a single match means that it overlaps no other. The
            // comparisons are strict: rooms from 0 to 10 and from 10 to 20 may touch.
            Assert.All(rooms, room => Assert.Single(rooms,
                other => room.X < other.Right && other.X < room.Right && room.Y < other.Top && other.Y < room.Top));
            // Shoot counts from its own start, so this is frame 17 after the first picture and the
            // check, not after the hit.
            await Shoot(player, sheet, name, 17);
        }
    }

    [Fact]
    public async Task Every_state_is_seen_to_come_and_to_last()
    {
        await using var player = await fight.Start();
        var stage = await player.TakeOver();
        // Each entry puts its state on the unit at once and returns the command that shows it; the
        // state exists even before that command is played.
        Func<ICharacterStatus, IViewCommand>[] states =
        [
            static one => AddStatePoisonImmediately(one, one, 3, DamageType.Fix, 1),
            static one => AddStateBurnImmediately(one, one, 3, 1),
            static one => AddStateSPPoisonImmediately(one, one, 3, DamageType.Fix, 1, 1),
            static one => AddStateStunImmediately(one, 3),
            static one => AddStateSleepImmediately(one, 1000, 3), static one => AddStateFreezeImmediately(one, 3),
            static one => AddStateParalyzeImmediately(one, 3, 500),
            static one => AddStateSkillSealImmediately(one, 3, SkillCategory.Attack),
            static one => AddStateProvokeImmediately(one, 3, 1000), static one => AddStateBarrierImmediately(one, 3, 500, 0),
            static one => AddStateRegenerateImmediately(one, 3, 1), static one => AddStateSPRegenerateImmediately(one, 3, 1),
            static one => AddStateSPSavingImmediately(one, 3, 500), static one => AddStateSacrificeImmediately(one, one, 3),
            static one => AddStateAbsorptionImmediately(one, 3, 500, 100),
            static one => AddStateCounterAttackImmediately(one, 3, 500, default),
            static one => AddStateReflectionImmediately(one, 3, 500, default),
            static one => AddStateReflectAllImmediately(one, 3, 500, default)
        ];
        ICharacterStatus[] bearers = [Party[0], Party[2], Foes[2]];
        var seen = new HashSet<StateType> { StateType.None, StateType.RecoverSaving };   // no rule makes these
        // The 18 states over three bearers give six rounds, and two pictures a round fill the
        // twelve places of the grid.
        var rounds = states.Chunk(bearers.Length).ToList();
        using var sheet = new PictureGrid(rounds.Count * 2, 2, 1000, 562);
        foreach (var (round, some) in rounds.Index())
        {
            // Zip pairs by position: in the first round Party[0] is poisoned, Party[2] burns and
            // Foes[2] gets the SP poison.
            stage.Hit([.. some.Zip(bearers, static (add, bearer) => add(bearer))]);
            await Shoot(player, sheet, $"States{round}", 14, 70);
            // The picture at frame 70 has been taken by now, so an effect that only flashes up and
            // ends fails here. Take covers a last round with fewer states than bearers.
            Assert.All(bearers.Take(some.Length), static bearer => Assert.NotEmpty(Effects(bearer)));
            // The types are read from the units and not from the list, so an entry that fails to
            // give its state is noticed. This must come before the states are removed.
            seen.UnionWith(bearers.SelectMany(static bearer => bearer.States.GetStates()).Select(static state => state.Type));
            // RemoveAllStates also returns a command, and playing it lets the effects end. Bearers
            // have to be clean before the next round, or its check for effects could pass on old
            // ones.
            stage.Hit([.. bearers.Select(static bearer => bearer.States.RemoveAllStates())]);
            await player.Wait(1);
            Assert.All(bearers, static bearer => Assert.Empty(Effects(bearer)));
        }
        sheet.Save("battle/stage/states");
        // A new state has to be added to the list above.
        Assert.Empty(Enum.GetValues<StateType>().Except(seen));

        // Handles belong to the playground of one unit, so effects on other units don't count.
        static IEnumerable<IVFXPlayHandle> Effects(ICharacterStatus unit) => ((VFXPlayground)Context.GetCharacter(unit)!.Playground).Handles;
    }

    [Fact]
    public async Task Pictures_of_buffs_a_fall_and_a_recovery()
    {
        await using var player = await fight.Start();
        var stage = await player.TakeOver();
        using var sheet = new PictureGrid(12, 4, Width, Height);
        // One effect ID serves several subjects: here a status, an element and a state each choose
        // what the buff or debuff shows.
        stage.Hit(
            new PlayVFX(Party[0], VFXID.Buff) { Subject = new(Status: eStatusType.PATK) },
            new PlayVFX(Party[3], VFXID.Buff) { Subject = new(Element: eElementType.Fire) },
            new PlayVFX(Foes[0], VFXID.Debuff) { Subject = new(Status: eStatusType.SPD) },
            new PlayVFX(Foes[2], VFXID.Debuff) { Subject = new(State: StateType.Poison) });
        await Shoot(player, sheet, "Buffs", 4, 12, 20, 28);
        await player.Wait(1);
        // A heroine and a foe fall in the same hit, so that both ways of falling, and later both
        // returns, are in the same pictures.
        stage.Hit(Party[0].SubtractHP(Party[0].HP, Foes[0]).command, new ShowNumberText(Party[0], 4100, NumberEffect.Normal),
            new ShowFyrexInstance(Party[0]),
            Foes[2].SubtractHP(Foes[2].HP, Party[0]).command);
        await Shoot(player, sheet, "Fall", 1, 10, 20, 50);
        await player.Wait(1);
        stage.Hit(Party[0].AddHP(2000).command, new PlayVFX(Party[0], VFXID.Resuscitation),
            Foes[2].AddHP(2000).command, new PlayVFX(Foes[2], VFXID.Summon));
        await Shoot(player, sheet, "Return", 8, 18, 28, 50);
        // A fallen enemy is no longer drawn, so this proves that regaining HP brought its body
        // back.
        Assert.True(Context.Enemies[2].IsDrawn());
        sheet.Save("battle/stage/buffs");
    }

    [Fact]
    public async Task Pictures_of_a_skills_title_and_cut_in()
    {
        await using var player = await fight.Start();
        var stage = await player.TakeOver();
        var skill = Party[0].Skills[1].Data;
        using var sheet = new PictureGrid(12, 4, Width, Height);
        stage.Play(new ShowSkillTitle(Party[0], skill.Name, eElementType.Water));
        await Shoot(player, sheet, "Title", 2, 5, 20, 43);
        await player.Wait(0.5);
        // The card is given apart from the skill. The name checked below must be that of
        // Party[0]'s heroine, whatever card is shown.
        const int cardOfAnother = 171;
        var walk = stage.Play(new ShowSkillCutIn(cardOfAnother, skill));
        // Frames are counted from when the cut-in is active, since the command may take a while to
        // get there.
        await player.WaitFor(static () => Context.Effects.SkillCutIn.IsActive, "the cut-in");
        Assert.Equal(HeroineUtility.GetPersonalName(Party[0].Data.HeroineID), Context.Effects.SkillCutIn.TextOf("actorName"));
        await Shoot(player, sheet, "CutIn", 1, 4, 7, 11, 24, 38, 43, 50);
        // The last picture is at frame 50, so this also limits how long the cut-in may hold up the
        // battle.
        Assert.True(walk.IsDone);
        sheet.Save("battle/stage/titles");
    }

    [Fact]
    public async Task Pictures_of_a_battle()
    {
        await using var player = await (fight with { Auto = AutoType.On_SkillOff, Level = 30 }).Start();
        // This battle is not taken over: it plays itself, and the film of about seven seconds
        // starts with the first action.
        await player.Until(static () => Manager!.Step is ActionExecuted, "the first action");
        await player.Film("battle/stage/fought", moments: 24, every: 0.3);
    }

    [Theory]
    [InlineData(1)]
    [InlineData(5)]
    public async Task Pictures_of_each_heroines_entrance_and_victory(int first)
    {
        // A first of 1 gives heroines 49 to 52, and 5 gives 53 to 56.
        await using var player = await (fight with { Party = [.. Enumerable.Range(first + 48, 4)] }).Start();
        await player.TakeOver();
        Context.Hud.Canvas.Node.ActiveSelf = false;
        using PictureGrid entrances = new(20, 5, 400, 225), victories = new(20, 5, 400, 225), waits = new(12, 3, 667, 375);
        foreach (var heroine in Context.Friends)
        {
            var id = heroine.Status.Data.HeroineID;
            // Only the portrayed heroine stays visible. Foes are shown for the waiting poses and
            // hidden again before the victory and the entrance.
            Context.Friends.ForEach(one => one.Show(one == heroine));
            Context.Enemies.ForEach(static foe => foe.Show(true));
            for (var number = 1; number <= 3; number++)
                await Portray(Context.Path.ToWaitDirectorPrefab(id, number), waits, $"Wait{number}", 60);
            Context.Enemies.ForEach(static foe => foe.Show(false));
            await Portray(Context.Path.ToResultWinDirectorPrefab(id), victories, $"Victory{id}", 6, 24, 42, 66, 140);

            var entrance = await player.Open<StartObject>(Context.Path.ToStartWaveDirectorPrefab(id));
            entrance.Play(Context.Camera.Node, null, heroine.Locator);
            Routine.Start(entrance.Wait());
            await Shoot(player, entrances, $"Entrance{id}", 12, 28, 44, 60, 82);
            // Destroyed at once, so that this director is gone before the next heroine's begins.
            entrance.Node.DestroyNow();

            async Task Portray(AssetPath path, PictureGrid sheet, string name, params int[] frames)
            {
                var portrayal = await player.Open<ResultObject>(path);
                // The first Play binds the director to the heroine and the stage; the second,
                // without arguments, starts it.
                portrayal.Play(new VirtualScenodeContainer(), heroine, Context);
                portrayal.Play();
                await Shoot(player, sheet, name, frames);
                portrayal.Node.DestroyNow();
            }
        }
        entrances.Save($"battle/stage/entrances-{first}");
        victories.Save($"battle/stage/victories-{first}");
        waits.Save($"battle/stage/waiting-{first}");

        // The loop left only its last heroine visible, and the party's victory needs all four.
        Context.Friends.ForEach(static one => one.Show(true));
        var party = await player.Open<ResultObject>(Context.Path.ToResultWinAllDirectorPrefab());
        party.Play(Context, Context.Friends[2]);
        party.Play();
        using var together = new PictureGrid(6, 3, 667, 375);
        await Shoot(player, together, $"Party{first}", 4, 24, 44, 64, 90, 150);
        together.Save($"battle/stage/party-{first}");
    }

    [Theory]
    [InlineData("wave", Foe.Wolf, Foe.Guard + 1, Foe.Wolf + 2)]
    [InlineData("boss", Foe.Dragon)]
    public async Task A_wave_opens_and_is_surveyed(string name, params int[] foes)
    {
        await using var player = await (fight with { Waves = [foes] }).Start();
        // The opening has to be filmed before TakeOver, which waits for the first turn, when the
        // opening is over.
        await player.WaitFor(static () => Scenes.FindFirst<WaveDirector>() is not null, "the wave");
        await player.Film($"battle/stage/{name}", every: name == "boss" ? 0.4 : 0.27);
        await player.TakeOver();
        using var sheet = new PictureGrid(6, 3, 667, 375);
        for (var pose = 1; pose <= 5; pose++)
        {
            // The second number is the pose that follows, going round: 1 gives 2, and 5 gives 1.
            // The third depends on whether the foe stands alone.
            var survey = await player.Open<ResultObject>(Context.Path.ToWaitDirectorAllPrefab(pose, pose % 5 + 1,
                foes.Length == 1 ? 3 : 1));
            survey.Play(Context, null);
            survey.Play();
            await Shoot(player, sheet, $"Survey{pose}", 120);
            // After 120 frames the middle of every body must lie within 4 to 96 percent of the
            // width and 25 to 85 percent of the height.
            Assert.All(Context.Characters, static body =>
                Assert.True(Context.Camera.WorldToViewport(body.Middle) is { X: > 0.04f and < 0.96f, Y: > 0.25f and < 0.85f }));
            survey.Node.DestroyNow();
        }
        Context.BattleCamera.FocusCharacter(0, isBoss: name == "boss");
        await Shoot(player, sheet, "Choosing", 30);
        sheet.Save($"battle/stage/{name}-surveys");
    }

    /// <summary>Takes pictures so many frames from now. Each is also kept at its full size.</summary>
    static async Task Shoot(TestPlayer player, PictureGrid sheet, string name, params int[] frames)
    {
        var begun = Time.Frame;
        foreach (var frame in frames)
        {
            // Frames are counted from the start, so those spent on earlier pictures are deducted
            // and delays don't add up. Frame 1 waits for nothing; frame 7 waits until six frames
            // after the start. A picture already overdue is taken at once instead of waiting a
            // negative time.
            await player.Frames(Math.Max(begun + frame - 1 - Time.Frame, 0));
            using var picture = await player.Picture($"battle/stage/frames/{name}-{frame}");
            sheet.Add(picture, $"{name} {frame}");
        }
    }
}
