using Nerith.Battle;
using Nerith.Battle.UI;
using Nerith.Server;
using static Nerith.Game.Tests.Battle.HudScenes;

namespace Nerith.Game.Tests.Battle;

public sealed class UnitDisplayTests
{
    static ICharacterStatus[] Friends => Fighting.Context.Status.Friends.Statuses;

    static ICharacterStatus[] Foes => Fighting.Context.Status.Enemies.Statuses;

    static List<CharacterIcon> Cards => [.. Hud.StatusView.Node.AllBelow<CharacterIcon>()];

    static float Filled(Component part) => part.Node.FindBelow("sldGaugeHp")!.Get<Slider>()!.Value;

    [Fact]
    public async Task Cards_begin_with_the_true_hit_points_and_mark_who_acts_is_in_danger_or_down()
    {
        await using var player = await (Ordinary with
        {
            Prepare = static battle =>
            {
                foreach (var (slot, hp) in new[] { 1000, 301, 300, 0 }.Index())
                {
                    battle.friends.Recast(slot, static data => data with { MaxHP = 1000, PassiveSkills = [] });
                    battle.friends[slot].HP = hp;
                }
                Charge(battle);
            }
        }).Start();
        await player.Command();
        await player.WaitForTurn();
        await player.Wait(2);

        Assert.Equal([1, 0.301f, 0.3f, 0], Cards.Select(Filled));
        Assert.Equal(["unitCard", "unitCard", "unitLow", "unitDown"], Cards.Select(static card => card.Button.Node.Get<Shape>()!.Style));
        Assert.Same(Fighting.Actor, Cards.Single(static card => card.Shows("imgTurn")).Unit);
    }

    [Fact]
    public async Task A_gain_of_SP_never_covers_the_hit_points()
    {
        await using var player = await Ordinary.Start();
        await player.WaitForTurn();
        var card = Cards[0];
        var (gain, hp) = ((Quadnode)card.Node.FindBelow("amount")!.Transform, (Quadnode)card.Node.FindBelow("txtHp")!.Transform);
        card.InitSp(5);
        card.Render(card.Unit!, isHeroine: true, animate: false);
        for (var frame = 0; frame < 10; frame++)
        {
            await player.Frames(1);
            Assert.True(HeightOf(gain, share: 0) >= HeightOf(hp, share: 1), $"It does in frame {frame}.");
        }
        (await player.Picture("battle/hud/gain")).Dispose();

        static float HeightOf(Quadnode quad, float share) => quad.ToWorld(new(quad.Rect.At(new(0, share)), 0)).Y;
    }

    [Fact]
    public async Task Effects_are_listed_in_one_order_on_the_card_and_in_the_popup()
    {
        await using var player = await Ordinary.Start(Taught);
        await player.WaitForTurn();
        var unit = (CharacterStatus)Friends[0];
        unit.EnablePassiveList.Clear();
        unit.Resists.Water.Set(2, new(-305));
        unit.Put(new Provoke(unit, 4, 100));
        unit.Put(new SkillSeal(unit, 2, SkillCategory.Attack));
        unit.Buff(eStatusType.PATK, -150, turns: 1);
        unit.Buff(eStatusType.PATK, 250);
        foreach (var (name, lastTurn) in new[] { ("先手", 3), ("昨日の勢い", 0) })
            unit.AddPassive(new(
                new PassiveSkillData(1, name, SkillPassiveTriggerType.Within, lastTurn, default, default, default, 0), lastTurn));

        Hud.StatusView.RenderCharacters(unit, isChangeActiveChara: true);
        await player.Tap("statusView/ally[0]/button");

        Assert.Equal(["blade boost", "blade drain", "wing boost", "anger blessing", "lock ailment", "e2 exposed"],
            Cards[0].Node.Below<BuffRow>()!.Shown.Select(static icon => $"{icon.Entry!.Sign} {icon.Entry.Style}"));
        Assert.Equal(
        [
            "バフ\n物理攻撃力 25％アップ あと3ターン", "デバフ\n物理攻撃力 15％ダウン あと1ターン", "バフ\n速度 300％アップ あと9ターン",
            "状態変化　挑発\n敵の攻撃を引きつける あと4ターン", "状態変化　スキル封じ\nAttackスキルを使えない あと2ターン",
            "属性耐性\n水属性 30％ダウン あと2ターン", "バフ(パッシブ)\n先手 あと3ターン"
        ], Hud.Binding.StatusChangeView.Node.AllBelow<StatusPlate>()
            .Select(static row => $"{row.TextOf("description")} {row.TextOf("turn")}"));
        await player.Back();
        await player.WaitUntilGone("statusChangeView");
        await player.Tap("enemyStatusBarPlates/enemy[1]/body");
        await player.Read("状態変化はありません");
    }

    [Fact]
    public void Passive_skills_with_one_effect_are_told_together_the_strongest_first()
    {
        Assert.Equal(["ATK +17%", "いたわりⅡ", "DEF +6%", "不屈"], PassiveGain.Of(
        [
            Passive("堅守Ⅰ", SkillPassiveEffectType.AddDef, 60), Passive("剛力Ⅰ", SkillPassiveEffectType.AddAtk, 50),
            Passive("先手必勝Ⅰ", SkillPassiveEffectType.AddAtk, 120, SkillPassiveTriggerType.Within),
            Passive("不屈", SkillPassiveEffectType.LastStand, 1),
            Passive("いたわりⅡ", SkillPassiveEffectType.Recover, 100, SkillPassiveTriggerType.After)
        ]).Select(static gain => gain.Text));

        static PassiveSkillData Passive(
            string name, SkillPassiveEffectType effect, int value, SkillPassiveTriggerType trigger = SkillPassiveTriggerType.Always) =>
            new(1, name, trigger, 3, SkillEffectTargetType.Self, SkillEffectRangeType.Self, effect, value);
    }

    [Fact]
    public async Task An_emptied_plate_goes_but_does_not_take_its_next_owner_along_or_pile_up_icons()
    {
        await using var player = await WithBoss.Start();
        await player.WaitForTurn();
        var (plate, boss) = (Hud.Binding.RaidStatusBarPlate, Foes[1]);
        boss.Buff(eStatusType.PATK, 100);

        plate.RenderHP(0, 100, animate: true);
        await player.Wait(0.5);
        plate.Render(boss, animate: true);
        var nodes = plate.Node.Tree().Count();
        plate.Render(boss, animate: true);
        await player.Wait(2);
        Assert.Equal((true, 1f, nodes), (plate.IsShow, Filled(plate), plate.Node.Tree().Count()));

        plate.RenderBreakGauge(0, 100, animate: true);
        plate.RenderHP(0, 100, animate: true);
        await player.WaitFor(() => !plate.IsShow, "the plate to go");
        Assert.True(plate.Node.FindBelow("breakIcon")!.ActiveSelf);
    }

    [Fact]
    public async Task A_boss_shows_its_charge_only_when_it_has_a_count()
    {
        await using var player = await WithBoss.Start();
        await player.WaitForTurn();
        using var bar = new RaidStatusBarView(Fighting.Context, Hud.Binding);

        foreach (var (values, pips) in new (int[], string)[] { ([4], "●●○"), ([1], ""), ([0], ""), ([], "") })
        {
            Foes[1].EnemyPassive = new(SkillEnemyPassiveEffectType.SpecialAction_Turn, values) { count = 6 };
            bar.Show(level: 12);
            Assert.Equal(pips, string.Concat(Part("chargeIcons").AllBelow<ChargeIcon>().Where(static pip => pip.IsActive)
                .Select(static pip => pip.Shows("objOn") ? '●' : '○')));
        }
        await player.Read("LV12");
    }

    [Fact]
    public async Task Only_a_raids_boss_has_a_level_before_its_name_whatever_raid_was_chosen_before()
    {
        await using var player = await Session.As(Taught);
        await player.Become(static account => account.ClearAllBefore(BattleCategory.MainQuest, WithBoss.Quest));
        ResumeSettings.Instance.RaidBattleDifficulty.Value = 3;
        await WithBoss.Enter(player);
        await player.WaitForTurn();
        Assert.True(Part("raidStatusBarPlate").ActiveInHierarchy);
        Assert.False(Part("textLv").ActiveInHierarchy);
    }

    [Fact]
    public async Task Marks_on_a_boss_life_show_when_it_does_what_it_is_known_for()
    {
        await using var player = await WithBoss.Start();
        await player.WaitForTurn();
        using var bar = new RaidStatusBarView(Fighting.Context, Hud.Binding);

        foreach (var (passed, marks) in new (int, float[])[] { (0, [0.95f, 0.65f, 0.35f]), (2, [0.35f]), (3, []) })
        {
            Foes[1].EnemyPassive = new(SkillEnemyPassiveEffectType.SpecialAction_HP, 950, 3, 650, 3, 350, 3) { count = passed };
            bar.Show(level: 0);
            Assert.Equal(marks, Part("stages").Children.Where(static mark => mark.ActiveSelf)
                .Select(static mark => ((Quadnode)mark.Transform).AnchorMin.X));
            if (passed == 0)
                await player.PortrayHud("boss-stages");
        }
    }

    [Fact]
    public async Task A_line_tells_what_a_boss_is_known_for_as_long_as_that_can_come()
    {
        await using var player = await WithBoss.Start(Taught);
        await player.WaitForTurn();
        using var bar = new RaidStatusBarView(Fighting.Context, Hud.Binding);
        var boss = Foes[1];
        var known = boss.EnemyPassive;

        foreach (var times in new[] { 0, 1, 9 })
        {
            known.count = times * known.values[0];
            Assert.Equal((known.name, known.description), Told());
        }
        AddState.AddStateSPPoisonImmediately(Friends[0], boss, 1, DamageType.Rate, 500, 4);
        Assert.Equal(("SPが食べられる", "行動すると半分に減る。満ちたスキルは今使おう"), Told());
        await player.PortrayHud("boss-thief", after: 1);
        Friends[0].States.RemoveAllStates();

        AddState.AddStateReflectAllImmediately(boss, 2, 350, DurationType.Times);
        var helper = Fighting.Context.Status.Assist!;
        foreach (var (type, answer) in new[]
        {
            (FriendAssistType.Available, "通常攻撃で崩すか、助っ人で越えよう"), (FriendAssistType.Expired, "通常攻撃で崩そう。スキルはそのあとで")
        })
        {
            helper.AssistType = type;
            Assert.Equal(("あと2回はね返す", answer), Told());
        }
        Assert.True(Part("trickHint").ActiveInHierarchy);
        Assert.False(Part("wallLine").Get<Reveal>()!.IsShown);

        // What it is about to do doesn't hide what helps against the wall.
        boss.EnemyPassive.count = 3 * known.values[0] - 1;
        Assert.StartsWith("次の行動で", Told()?.Name);
        Assert.Equal(("あと2回はね返す", "通常攻撃で崩そう。スキルはそのあとで"),
            (Part("wallLine").Get<TrickLine>()!.TextOf("trickName"), Part("wallLine").Get<TrickLine>()!.TextOf("trickText")));
        Assert.True(Part("wallLine").Get<Reveal>()!.IsShown);
        await player.PortrayHud("boss-wall", after: 1);
        boss.States.RemoveAllStates();

        // Its three walls have come, and what it charges for has not.
        boss.EnemyPassive = EnemyPassive.Of(Fighting.Context.Master, Foe.Warden);
        boss.EnemyPassive.count = 3;
        Assert.EndsWith("回に1回放つ。ブレイクすれば止まる", Told()?.Text);

        (string? Name, string? Text)? Told()
        {
            bar.Show(level: 0);
            var line = Part("trick").Get<TrickLine>()!;
            return line.Node.Get<Reveal>()!.IsShown ? (line.TextOf("trickName"), line.TextOf("trickText")) : null;
        }
    }

    [Fact]
    public async Task A_line_warns_of_a_great_attack_until_a_break_has_stopped_it()
    {
        await using var player = await WithBoss.Start(Taught);
        await player.WaitForTurn();
        using var bar = new RaidStatusBarView(Fighting.Context, Hud.Binding);
        var boss = Foes[1];
        var name = boss.Skills[boss.EnemyPassive.ChargedSlot].Data.Name;

        // What nobody has been warned of can't be stopped.
        boss.EnemyPassive.count = 3 * boss.EnemyPassive.values[0] - 1;
        boss.SubtractBreakPoint(int.MaxValue, null);
        bar.Show(level: 0);
        Assert.Equal("ブレイク！", Part("trickName").Get<Text>()!.Value);
        boss.Events.TurnEnd.Execute();
        boss.Events.CharacterInputBegin.Execute();

        boss.EnemyPassive.count = 3 * boss.EnemyPassive.values[0] - 1;
        bar.Show(level: 0);
        Assert.True(Part("trick").Get<Reveal>()!.IsShown);
        Assert.Equal($"次の行動で{name}！", Part("trickName").Get<Text>()!.Value);
        await player.PortrayHud("boss-warns", after: 1);

        boss.SubtractBreakPoint(int.MaxValue, null);
        bar.Show(level: 0);
        Assert.Equal($"「{name}」を止めた！", Part("trickName").Get<Text>()!.Value);
        await player.PortrayHud("boss-stopped", after: 1);

        // Skills sink into what another has wrapped it in meanwhile.
        boss.Put(new Nerith.Battle.Barrier(boss, actions: 2, rate: 500, fix: 0, isSoft: true));
        bar.Show(level: 0);
        Assert.Equal("つつまれた。いまは通常攻撃が効く", Part("trickText").Get<Text>()!.Value);
    }

    [Fact]
    public async Task A_line_tells_of_the_ordinary_enemy_that_is_about_to_act_and_a_wall_is_seen_on_its_body()
    {
        await using var player = await (Ordinary with
        {
            Waves = [[Foe.Wolf, Foe.Alpha + 3, Foe.Warden + 2]],
            Prepare = static battle =>
            {
                Charge(battle);
                foreach (var slot in new[] { 1, 2 })
                    battle.waveDatas[0].enemies.Recast(slot, static data => data with { IsAccentHpBar = false });
            }
        }).Start(Taught);
        await player.WaitForTurn();
        var (leader, warden) = (Foes[1], Foes[2]);
        Assert.Equal(($"Ⅱ　{leader.EnemyPassive.name}", leader.EnemyPassive.description), Told());
        await player.PortrayHud("wave-trick", after: 1);

        leader.EnemyPassive.count = 1;
        AddState.AddStateReflectAllImmediately(warden, 2, 350, DurationType.Times);
        await player.Command();
        await player.WaitForTurn();
        Assert.Equal(("Ⅱ　次の行動で呼び戻す遠吠え！", "ブレイクすれば止まる"), Told());
        Assert.Equal([false, true, false], Hud.Binding.EnemyStatusBarPlates.Take(3).Select(static plate => plate.Shows("warning")));
        await player.PortrayHud("wave-warns", after: 1);

        AddState.AddStateSacrificeImmediately(Foes[0], warden, 2);
        await player.Tap("btnAttack");
        await player.Tap("target[0]/body");
        await player.Until(static () => Fighting.Context.PopUps.Node.Tree().Any(static word => word is { Name: "covered", ActiveInHierarchy: true }),
            "the word for a hit that another took");
        await player.PortrayHud("covered", after: 0.2);

        static (string, string) Told() => (Hud.WaveTrick.TextOf("trickName"), Hud.WaveTrick.TextOf("trickText"));
    }

    [Fact]
    public async Task A_line_names_the_heroines_at_whom_great_blows_are_aimed()
    {
        const int diver = 1272;
        await using var player = await (Ordinary with { Waves = [[diver, diver]] }).Start(Taught);
        await player.WaitForTurn();
        var aim = Friends[2];
        (Foes[0].EnemyPassive.count, Foes[0].EnemyPassive.Aim) = (1, aim);
        Hud.WaveTrick.Tell(Fighting.Context.Status);

        var name = MasterData.GetMHeroineAll().First(heroine => heroine.Id == aim.Data.HeroineID).Name.Split('・')[0];
        Assert.Equal(("Ⅰ　次の行動で名指しの急降下！", $"狙いは{name}。HPの4割を失う"), Told());

        var other = Friends[1];
        (Foes[1].EnemyPassive.count, Foes[1].EnemyPassive.Aim) = (1, other);
        Hud.WaveTrick.Tell(Fighting.Context.Status);
        var otherName = MasterData.GetMHeroineAll().First(heroine => heroine.Id == other.Data.HeroineID).Name.Split('・')[0];
        Assert.Equal(("Ⅰ Ⅱ　次の行動で名指しの急降下！", $"狙いは{name}と{otherName}"), Told());
        await player.PortrayHud("wave-names", after: 1);

        Foes[1].HP = 0;
        Foes[0].SubtractBreakPoint(100, null);
        Hud.WaveTrick.Tell(Fighting.Context.Status);
        Assert.Equal(("起き上がると名指しの急降下！", $"狙いは{name}。今が攻めどき"), Told());

        static (string, string) Told() => (Hud.WaveTrick.TextOf("trickName"), Hud.WaveTrick.TextOf("trickText"));
    }

    [Fact]
    public async Task The_forecast_moves_with_the_actor_keeps_the_latest_order_and_has_room_for_eight()
    {
        int[] speeds = [120, 90, 90, 60, 90, 100, 50, 40, 30];
        await using var player = await (Ordinary with
        {
            Waves = [[Foe.Wolf, Foe.Wolf, Foe.Wolf, Foe.Wolf, Foe.Wolf]],
            Prepare = battle =>
            {
                foreach (var (index, speed) in speeds.Index())
                    (index < 4 ? battle.friends : battle.waveDatas[0].enemies)
                        .Recast(index < 4 ? index : index - 4, data => data with { Agility = speed });
            }
        }).Start();
        await player.WaitForTurn();
        var (forecast, units) = (Fighting.Context.CharaForecast, Fighting.Context.Status.Characters.ToList());
        Assert.Equal([0, 5, 1, 2, 4, 3, 6, 7], await Seen());

        Await(5, 1, 2, 4, 3, 6, 7, 8, 0);
        await player.Frames(2);
        Await(3, 6, 7, 8, 0, 5, 1, 2, 4);
        Assert.Equal([3, 6, 7, 8, 0, 5, 1, 2], await Seen());

        units[6].HP = 0;
        Routine.Start(forecast.RemoveChara(units[6]));
        Assert.Equal([3, 7, 8, 0, 5, 1, 2, 4], await Seen());

        // Who has become twice as fast comes twice.
        Await(7, 8, 0, 5, 0, 1, 2, 4, 3);
        Assert.Equal([7, 8, 0, 5, 0, 1, 2, 4], await Seen());

        void Await(params int[] order)
        {
            Fighting.Context.Ahead = () => order.Select(index => units[index]).Where(static unit => unit.IsAlive());
            forecast.UpdateForecast(animate: true);
        }

        // From right to left, as the icons stand when they have come to rest.
        async Task<IEnumerable<int>> Seen()
        {
            await player.Wait(1);
            var slots = forecast.Node.AllBelow<CharaForecast>().OrderByDescending(static slot => slot.Transform.LocalPosition.X).ToList();
            Assert.Equal(Enumerable.Range(1, 8).Select(static number => $"{number}"), slots.Select(static slot => slot.TextOf("orderNum")));
            return [.. slots.Select(slot => units.FindIndex(slot.Match))];
        }
    }

    [Fact]
    public async Task A_line_tells_that_a_broken_enemy_does_it_once_it_rises_and_first_of_who_is_about_to()
    {
        const int dam = 1152;
        await using var player = await (Ordinary with { Waves = [[dam, dam]] }).Start(Taught);
        await player.WaitForTurn();
        var name = Foes[0].Skills[1].Data.Name;
        Foes[0].SubtractHP(Foes[0].HP * 6 / 10, null);
        Foes[0].SubtractBreakPoint(int.MaxValue, null);
        Assert.Equal($"Ⅰ　起き上がると{name}！", Told());
        Foes[1].SubtractHP(Foes[1].HP * 6 / 10, null);
        Assert.Equal($"Ⅱ　次の行動で{name}！", Told());

        Foes[0].Events.TurnEnd.Execute();
        Foes[1].SubtractHP(Foes[1].HP, null);
        Assert.Equal($"次の行動で{name}！", Told());

        static string Told()
        {
            Hud.WaveTrick.Tell(Fighting.Context.Status);
            return Hud.WaveTrick.TextOf("trickName");
        }
    }

    [Fact]
    public async Task The_forecast_is_true_again_before_she_acts_whose_assist_has_changed_it()
    {
        await using var player = await (Ordinary with
        {
            Prepare = static battle =>
            {
                Charge(battle);
                foreach (var slot in new[] { 0, 1, 2 })
                    battle.waveDatas[0].enemies.Recast(slot, static data => data with { MaxHP = 1_000_000 });
            }
        }).Start();
        await player.WaitForTurn();
        var (forecast, actor) = (Fighting.Context.CharaForecast, Fighting.Actor);
        var fastest = Foes[2];
        Assert.NotSame(fastest, forecast.Order[1]);
        Assert.NotSame(fastest, forecast.Order[^1]);
        Foes[0].SubtractBreakPoint(int.MaxValue, null);
        fastest.Buff(eStatusType.SPD, 9000);
        forecast.UpdateForecast(animate: true);
        // It has yet to act in this turn.
        Assert.Same(fastest, forecast.Order[1]);

        await player.Command("btnAssist", slot: 0);
        await player.WaitForTurn();

        Assert.Same(actor, Fighting.Actor);
        Assert.True(Foes[0].IsBroken());
        Assert.Equal(Foes.Where(static foe => foe.IsBroken()), Marked());
        // It has overtaken her, and is the first again in the next turn.
        Assert.Same(fastest, forecast.Order[^1]);
        await player.PortrayHud("forecast-broken");

        IEnumerable<ICharacterStatus> Marked() => Foes.Where(foe =>
            forecast.Node.AllBelow<CharaForecast>().Single(slot => slot.Match(foe)).Shows("breakObj"));
    }

    [Fact]
    public async Task The_hud_is_not_redrawn_while_it_waits_for_a_target()
    {
        await using var player = await Ordinary.Start();
        await player.WaitForTurn();
        await player.Tap("skill1");
        await player.Wait(4);
        Fighting.Context.BattleCamera.Stop();
        await player.WaitFor(static () => !PendingWork.Any, "the last pictures");
        await player.Wait(1);

        // The header is hidden, but its clock runs on.
        var version = InterfaceLayer.Version;
        Session.Clock.Advance(TimeSpan.FromMinutes(10));
        await player.Frames(30);

        Assert.Equal(version, InterfaceLayer.Version);
    }
}
