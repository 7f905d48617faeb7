using Nerith.Battle;
using Nerith.Server;
using static Nerith.Game.Tests.Battle.Fighting;
using RequestEnd = Nerith.Api.Story.RequestEnd;

namespace Nerith.Game.Tests.Battle;

/// <summary>Whole battles, from the start request to the way home.</summary>
public sealed class BattleRoadTests
{
    const string End = "api/story/end";

    static readonly Fight Doomed = new()
    {
        Party = [1], Level = 1, Waves = [[Foe.Dragon]], FoeLevel = 50, Speed = SpeedType.Quad, Auto = AutoType.On_SkillOff
    };

    static async Task LeaveForMap(TestPlayer player)
    {
        await player.Until(static () => IsOver, "the battle's end");
        await player.LeaveBattle();
        await player.WaitForMap();
        Assert.Null(Backstage.Own(static account => account.OpenBattle));
        Assert.Equal((1, 0), (Time.Scale, Dialog.Instance.DialogCount));
    }

    [Theory]
    [InlineData("won")]
    [InlineData("won by keys")]
    [InlineData("given up")]
    [InlineData("given up by keys")]
    [InlineData("left in its midst")]
    public async Task Nothing_of_a_battle_stays_in_memory_once_it_is_left(string exit)
    {
        await using var player = await new Fight { Party = [49, 50], Assist = 52, Level = 60, Waves = [[Foe.Wolf]], Speed = SpeedType.Quad }.Start();
        await player.WaitForTurn();
        switch (exit)
        {
            case "won":
                await player.FightToEnd();
                break;
            case "won by keys":
                while (await player.WaitForTurn())
                {
                    await player.Press((Key)'1');
                    await player.Wait(0.3);
                    await player.Press(Key.Enter);
                    await player.Wait(0.3);
                }
                break;
            case "given up by keys":
                await player.Press((Key)'5');
                await player.Wait(0.3);
                // The first leads back to the commands.
                await player.Back();
                await player.Back();
                await player.Read("バトルをリタイアしますか");
                await player.ChooseByKeys("btnOk");
                await player.Until(static () => IsOver, "the defeat");
                break;
            case "given up":
                await player.Tap("btnMenu");
                await player.Tap("btnRetire");
                await player.Confirm("バトルをリタイアしますか");
                await player.Until(static () => IsOver, "the defeat");
                break;
            default:
                await player.Command();
                break;
        }
        var battle = Watch();
        if (IsOver)
            await player.LeaveBattle();
        else
            QuestUtility.ExitBattle();
        await player.WaitFor(static () => Manager is null && !Loading.IsShown, "the next scene");
        // What is drawn last is held until the next picture.
        (await player.Picture("battle/left")).Dispose();
        UnusedMemory.Release();
        Assert.Equal([], battle.Where(static thing => thing.IsAlive).Select(static thing => thing.Target?.GetType().Name).Distinct());

        static List<WeakReference> Watch() => [.. Scenes.All.Where(static scene => scene != Scenes.Kept)
            .SelectMany(static scene => scene.Everything()).SelectMany(static node => node.GetAll<Component>())
            .Cast<object>().Append(Context).Select(static thing => new WeakReference(thing))];
    }

    [Theory]
    [InlineData(AutoType.Off, SpeedType.Normal)]
    [InlineData(AutoType.Off, SpeedType.Quad)]
    [InlineData(AutoType.On_SkillOff, SpeedType.Double)]
    [InlineData(AutoType.On_SkillOn, SpeedType.Normal)]
    [InlineData(AutoType.On_SkillOn, SpeedType.Quad)]
    public async Task Three_waves_with_a_boss_are_won_and_told_once(AutoType auto, SpeedType speed)
    {
        await using var player = await new Fight
        {
            Party = [49, 50, 51, 52], Waves = [[Foe.Wolf, Foe.Wolf + 1], [Foe.Guard], [Foe.Wolf, Foe.Alpha]], Auto = auto, Speed = speed
        }.Start();
        var wire = new Wiretap(player);
        await player.Until(static () => Manager!.Step is ActionExecuted or CommandWanted, "the first turn");
        Assert.Equal(1 << (int)speed, Time.Scale);
        await player.FightToEnd();
        Assert.IsType<BattleWon>(Manager!.Step);
        Assert.Equal(3, Context.BattleData.currentWaveNum);
        await LeaveForMap(player);
        Assert.Equal((int)BattleEndType.Win, Assert.Single(wire.Sent<RequestEnd>(End)).EndType);
    }

    [Fact]
    public async Task An_action_whose_rule_fails_is_told_of_and_the_battle_goes_on_or_is_given_up()
    {
        await using var player = await new Fight
        {
            Party = [1], Waves = [[Foe.Dragon]], Speed = SpeedType.Quad,
            Prepare = static data => data.friends.Recast(0, static unit => unit with
            {
                Skills = [.. unit.Skills.Cast<SkillData>().Select(static skill => skill with
                {
                    Effects = [.. skill.Effects, new SkillEffect(SkillEffectType.RecoverByDamage, SkillEffectTargetType.Opponent, SkillEffectRangeType.Select)]
                })]
            })
        }.Start();
        await player.Command();
        await player.Read("行動を中断しました");
        await player.Screenshot("battle/failed-action");
        await player.Confirm("バトルを続けますか");
        Assert.True(await player.WaitForTurn());
        await player.Command();
        await player.Confirm("バトルを続けますか", "btnCancel");
        Assert.Equal(2, Logged.TakeErrors().Count);
        await LeaveForMap(player);
    }

    [Fact]
    public async Task A_battle_has_the_same_result_at_every_speed()
    {
        var fight = new Fight { Party = [49, 42, 3], Level = 5, Waves = [[Foe.Wolf, Foe.Guard + 2]], Auto = AutoType.On_SkillOn };
        var outcomes = new List<string>();
        foreach (var speed in new[] { SpeedType.Double, SpeedType.Quad })
        {
            await using var player = await (fight with { Speed = speed }).Start();
            await player.FightToEnd();
            var data = Context.BattleData;
            outcomes.Add($"{data.currentTurnNum} {data.totalDamage} {string.Join(' ', data.friends.Select(static friend => friend.HP))}");
        }
        Assert.Equal(outcomes[0], outcomes[1]);
    }

    [Fact]
    public async Task The_assist_acts_once_and_does_not_use_up_the_turn()
    {
        await using var player = await new Fight { Party = [1, 2], Assist = 52, Waves = [[Foe.Dragon]], Speed = SpeedType.Quad }.Start();
        await player.WaitForTurn();
        var (heroine, dragon) = (Actor, Context.Enemies[0].Status);
        await player.Command("btnAssist");
        Assert.True(Context.Assist!.Node.ActiveInHierarchy);
        await player.WaitForTurn();
        Assert.Equal((heroine, FriendAssistType.Expired), (Actor, Context.Assist.Status.AssistType));
        Assert.True(dragon.HP < dragon.Params.MaxHP.Value);
        Assert.False(Context.Assist.Node.ActiveInHierarchy);
    }

    [Fact]
    public async Task A_choice_can_be_changed_and_the_camera_turns_to_the_side_that_is_meant()
    {
        await using var player = await new Fight
        {
            Party = [2], Waves = [[Foe.Guard, Foe.Guard + 1]], Prepare = static data => data.friends[0].AddSP(999)
        }.Start();
        await player.WaitForTurn();
        await player.Tap("skill1");
        await player.Frames(3);
        Assert.Equal("CenterPlayerAll", Context.BattleCamera.Animator.Current().Name);
        Assert.All(Context.Enemies, static foe => Assert.False(foe.IsVisible));
        await player.Command("btnAttack", slot: 1);
        Assert.Equal([true, false], Context.Status.Enemies.Statuses.Select(static foe => foe.HP == foe.Params.MaxHP.Value));
    }

    [Fact]
    public async Task Auto_play_takes_over_a_choice_that_is_half_made()
    {
        await using var player = await new Fight { Party = [49], Waves = [[Foe.Wolf]], Speed = SpeedType.Quad }.Start();
        await player.WaitForTurn();
        await player.Tap("btnAttack");
        await player.Tap("tglAuto");
        await player.Until(static () => IsOver, "the victory");
        Assert.All(Context.Hud.Binding.SelectorPlates, static mark => Assert.False(mark.Node.ActiveInHierarchy));
    }

    [Theory]
    [InlineData(Defeat.Wiped)]
    [InlineData(Defeat.TurnLimit)]
    [InlineData(Defeat.Retired)]
    public async Task A_defeat_is_told_once_however_it_comes(Defeat reason)
    {
        await using var player = await (reason switch
        {
            Defeat.Wiped => Doomed,
            Defeat.Retired => Doomed with { Level = 40, FoeLevel = 1, Auto = AutoType.Off },
            _ => Doomed with { Level = 40, FoeLevel = 1, Prepare = static data => data.currentTurnNum = BattleLoop.MaxTurnNum - 1 }
        }).Start();
        var wire = new Wiretap(player);
        if (reason == Defeat.Retired)
        {
            await player.WaitForTurn();
            await player.Back();
            await player.Confirm("リタイアしますか");
        }
        await player.Until(static () => IsOver, "the defeat");
        Assert.Equal(new BattleLost(reason), Manager!.Step);
        await player.Back();
        await player.Wait(0.5);
        Assert.Equal(0, Dialog.Instance.DialogCount);
        await player.WaitFor(static () => Context.Hud.WaveLoseTipsView.Node.ActiveInHierarchy, "the advice");
        // Only there has an AUTO lost that uses no skills.
        Assert.Equal(reason == Defeat.Wiped, Context.Hud.AutoTip.ActiveSelf);
        await LeaveForMap(player);
        Assert.Equal((int)BattleEndType.Lose, Assert.Single(wire.Sent<RequestEnd>(End)).EndType);
    }

    [Fact]
    public async Task Retiring_from_the_menu_while_a_foe_acts_ends_the_battle_after_its_action()
    {
        await using var player = await (Doomed with { Level = 40, FoeLevel = 1, Speed = SpeedType.Normal }).Start();
        await player.Until(static () => Manager!.Step is ActionExecuted { Actor.Team: Team.Enemy }, "the dragon's action");
        Time.Scale = 0.01f;
        await player.Tap("btnMenu");
        await player.Tap("btnRetire");
        await player.Confirm("リタイアしますか");
        Assert.IsType<ActionExecuted>(Manager!.Step);
        Time.Scale = 4;
        await LeaveForMap(player);
    }

    [Fact]
    public async Task A_battle_waits_under_its_menu_which_has_the_back_key_and_a_still_camera()
    {
        await using var player = await (Doomed with { Level = 40, FoeLevel = 1, Speed = SpeedType.Normal }).Start();
        await player.Until(static () => Manager!.Step is ActionExecuted, "an action");
        await player.Back();
        await player.Tap("btnMenu");
        await player.Wait(12);
        var resting = Context.Camera.Transform.Position;
        await player.Wait(12);
        Assert.Equal(resting, Context.Camera.Transform.Position);
        Assert.False(Manager!.IsUserInput);
        await player.Back();
        await player.WaitUntilGone("btnRetire");
        Assert.Equal(0, Dialog.Instance.DialogCount);

        await player.Tap("btnMenu");
        await player.Tap("btnRetire");
        await player.Confirm("リタイアしますか");
        await player.Until(static () => IsOver, "the defeat");
        Assert.Equal(1, Context.BattleCamera.Animator.Speed);
    }

    [Fact]
    public async Task Lost_answers_to_the_start_and_to_the_defeat_cost_nothing()
    {
        await using var player = await Session.As(static account =>
        {
            account.ClearAllBefore(BattleCategory.MainQuest, 202);
            // More than the maximum, so that no stamina comes back meanwhile.
            account.User.Stamina.Stamina_ = 900;
        });
        var (wire, stamina) = (new Wiretap(player), Stamina());
        wire.LoseAnswer("api/story/start");
        wire.LoseAnswer(End);
        await Doomed.Enter(player);
        Assert.Equal(stamina - MasterData.GetMMainStoryQuest(202)!.NeedStamina, Stamina());
        await LeaveForMap(player);
        Assert.Equal(2, wire.Sent<RequestEnd>(End).Count);

        static int Stamina() => Backstage.Own(static account => account.User.Stamina.Stamina_);
    }

    [Theory]
    [InlineData(0, "を達成！")]
    [InlineData(14, "失敗")]
    public async Task An_aim_is_named_before_the_battle_kept_in_sight_and_judged_after_it(int turnsLost, string verdict)
    {
        const string Aim = "14ターン以内の討伐";
        await using var player = await new Fight
        {
            Quest = 364, Party = [49, 50, 51, 52], Level = 60, Waves = [[Foe.Dragon]], Speed = SpeedType.Quad,
            Auto = AutoType.On_SkillOn, Prepare = data => data.currentTurnNum = turnsLost
        }.Start();
        await player.Read(Aim);
        await Look("named");
        await player.Until(static () => Manager!.Step is ActionExecuted, "an action");
        await player.Read($"{turnsLost + 1:D2}/14");
        await Look("kept");
        await player.FightToEnd();
        await player.Wait(1);
        await player.TapAt(667, 375);
        await player.Read(Aim + verdict);
        await Look("judged");
        await LeaveForMap(player);

        async Task Look(string name)
        {
            await player.Wait(0.6);
            (await player.Picture($"battle/aim-{turnsLost}-{name}")).Dispose();
        }
    }

    [Fact]
    public async Task A_defeat_ends_the_repetition_of_a_quest()
    {
        await using var player = await Doomed.Start();
        QuestUtility.StartAutoQuest(3);
        await player.Until(static () => Dialog.Instance.DialogCount > 0, "the notice");
        await player.Confirm("オート周回を終了します");
        Assert.Equal(0, ResumeSettings.Instance.remainAutoQuestTimes.Value);
        await LeaveForMap(player);
    }

    [Fact]
    public async Task A_foe_without_a_model_leads_to_the_title()
    {
        await using var player = await Session.As(static account => account.ClearAllBefore(BattleCategory.MainQuest, 202));
        _ = new Fight
        {
            Prepare = static data => data.waveDatas[0].enemies[0] = new CharacterStatus(Team.Enemy, 1,
                (CharacterData)data.waveDatas[0].enemies[0].Data with { PrefabName = "MOBs/none/none" }, data.friends[0].Random)
        }.Enter(player);
        await player.Confirm("読み込みエラー");
        await player.WaitForTitle();
    }
}
