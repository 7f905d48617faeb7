using Nerith.Battle;
using Nerith.Battle.UI;
using static Nerith.Game.Tests.Battle.HudScenes;

namespace Nerith.Game.Tests.Battle;

/// <summary>build/pictures/battle/hud-*.png</summary>
public sealed class HudPictures
{
    const string LongName = "星霜を断ち切る紅蓮の大剣舞・極ノ型";
    const string LongAim = "5000以上のオーバーキルを与えて勝利する";

    [Fact]
    public async Task Pictures_of_an_ordinary_turn()
    {
        await using var player = await (Ordinary with
        {
            Prepare = static battle =>
            {
                Charge(battle);
                battle.friends[2].HP /= 4;
                battle.friends[3].HP = battle.friends[3].HP * 4 / 5;
                foreach (var friend in battle.friends)
                    friend.Skills[^1].SP /= 2;
                battle.waveDatas[0].enemies[0].Buff(eStatusType.PDEF, -200);
            }
        }).Start();
        await player.WaitForTurn();
        Ask(Mission("10ターン以内に勝利", MissionCondition.TurnsAtMost, 10, isAim: true));
        await player.PortrayHud("waiting", after: 1.5);
        await player.Tap("skill1");
        await player.PortrayHud("ordinary", after: 1);
        foreach (var (name, width, height) in new[] { ("4x3", 1200, 900), ("21x9", 1750, 750) })
        {
            Display.Current!.Resize(width, height);
            await player.PortrayHud(name);
        }
    }

    [Fact]
    public async Task Pictures_of_a_full_hud_with_menu_and_popup()
    {
        await using var player = await (Ordinary with
        {
            Waves = [[Foe.Wolf, Foe.Guard + 1, Foe.Wolf + 2, Foe.Guard + 3, Foe.Wolf + 1]],
            Prepare = static battle =>
            {
                var foes = battle.waveDatas[0].enemies;
                for (var slot = 0; slot < battle.friends.Length; slot++)
                    battle.friends.Recast(slot, static data => data with
                    {
                        MaxHP = 128_400,
                        Skills = [.. data.Skills.Select(static skill => (Nerith.Battle.SkillData)skill with { Name = LongName })]
                    });
                Charge(battle);
                foreach (var unit in battle.friends.Concat(foes))
                    Burden(unit);
                battle.friends[1].HP /= 5;
                foes[2].SubtractBreakPoint(int.MaxValue, null);
            }
        }).Start(Taught);
        await player.WaitForTurn();
        Ask(Mission(LongAim, MissionCondition.OverkillAtLeast, 5000, isAim: true),
            Mission("誰も倒れずに勝利する", MissionCondition.NobodyFalls, 0, isCleared: true),
            Mission("回復を使わずに勝利する", MissionCondition.NoRecovery, 0));
        Fighting.Context.BattleData.questData = new() { QuestNo = "2-12", Title = "風車の丘に眠る記憶" };
        Array.FindLast(Fighting.Context.BattleData.friends, static friend => friend != Fighting.Actor)!.SubtractHP(int.MaxValue, null);
        Hud.SkillMenuView.Show();
        await player.Tap("skill1");
        await player.PortrayHud("fullest", after: 1.2);
        await player.Tap("statusView/ally[0]/button");
        await player.PortrayHud("popup");
        await player.Back();
        await player.Tap("btnMenu");
        await player.PortrayHud("menu");
        await player.Tap("btnRetire");
        await player.PortrayHud("retire");
    }

    [Fact]
    public async Task Pictures_of_a_boss_and_of_passive_skills()
    {
        await using var player = await (WithBoss with
        {
            Prepare = static battle =>
            {
                for (var slot = 0; slot < battle.friends.Length; slot++)
                    battle.friends.Recast(slot, static data => data with
                    {
                        PassiveSkills =
                        [
                            Passive("攻撃の心得", SkillPassiveEffectType.AddAtk),
                            Passive("揺るがぬ守りの誓い", SkillPassiveEffectType.AddDef)
                        ]
                    });
                WithBoss.Prepare!(battle);
                var boss = battle.waveDatas[0].enemies[1];
                boss.EnemyPassive.count = 2;
                boss.HP = boss.HP * 2 / 3;
                Burden(boss);
            }
        }).Start();
        await player.Until(static () => !Hud.Binding.PassiveAnims[0].IsFinished, "the passive skills");
        await player.PortrayHud("passives", after: 1);
        await player.WaitForTurn();
        await player.Tap("btnAttack");
        await player.PortrayHud("boss", after: 1);
    }

    [Fact]
    public async Task Picture_of_a_ranked_match()
    {
        await using var player = await (Ordinary with { Type = BattleType.PvP, Assist = null, Waves = [[53, 54, 55, 56]] }).Start();
        await player.WaitFor("wavePvPView/versus");
        Hud.WavePvPView.RenderText("アオバ", "星降る夜の放浪騎士");
        await player.PortrayHud("banner-match", after: 1);
        await player.WaitForTurn();
        await player.Command();
        await player.WaitForTurn();
        await player.Tap("btnAttack");
        await player.PortrayHud("match", after: 1);
    }

    [Fact]
    public async Task Pictures_of_the_other_banners()
    {
        await using var player = await Ordinary.Start();
        await player.WaitForTurn();
        Hud.SkillMenuView.Hide(true);
        Hud.HeaderMenuView.Hide(true);
        (string Name, Banner Banner, Action Show)[] banners =
        [
            ("wave", Hud.WaveView, static () => Hud.WaveView.Show(1)),
            ("aim", Hud.WaveView, static () => Hud.WaveView.Show(0, LongAim, WaveView.BattleMission)),
            ("boss", Hud.WaveBossView, static () => Hud.WaveBossView.Show(2)),
            ("tower", Hud.WaveTowerView, static () => Hud.WaveTowerView.Initialize(7)),
            ("win", Hud.WaveWinView, static () => Outcome(Hud.WaveWinView, "10ターン以内に勝利を達成！", WaveView.MissionAccomplished)),
            ("winner", Hud.WaveWinView, static () => Hud.WaveWinView.Show(0, "アオバ", WaveView.PvPResultWin)),
            ("lose", Hud.WaveLoseView, static () => Outcome(Hud.WaveLoseView, "10ターン以内に勝利失敗", WaveView.MissionNotAccomplished)),
            ("end", Hud.WaveLoseView, static () => Hud.WaveLoseView.Show(0, "continue", WaveView.BattleEnd)),
            ("tips", Hud.WaveLoseTipsView, static () =>
            {
                Hud.AutoTip.ActiveSelf = true;
                Hud.WaveLoseTipsView.Show(0);
            })
        ];
        using var sheet = new PictureGrid(banners.Length, 3, 667, 375);
        foreach (var (name, banner, show) in banners)
        {
            show();
            await player.PortrayHud($"banner-{name}", after: 1.2);
            sheet.Add(Studio.Develop($"battle/hud-banner-{name}"), name);
            banner.Hide();
            await player.WaitFor(() => !banner.Node.ActiveSelf, $"the banner \"{name}\" to go");
        }
        sheet.Save("battle/hud-banners");
        Hud.WaveView.Show(2);
        await player.Film("battle/hud-banner-film", every: 0.17);

        static void Outcome(WaveView banner, string mission, string panel)
        {
            banner.Show(0);
            banner.Show(0, mission, panel);
        }
    }

    [Fact]
    public async Task Every_effect_has_a_picture_of_its_own()
    {
        await using var player = await Session.Offline();
        var hud = Assets.Load<Scenode>("Prefabs/Battle/Hud")!.Instantiate();
        var template = hud.FindBelow("buffRow")!.FindBelow("template")!;
        var keys = EveryKey().ToList();
        hud.Add<Shape>().Style = "nightSky";
        var entries = keys.Select((key, index) =>
        {
            var icon = template.Instantiate(hud).Get<BuffIcon>()!;
            icon.Node.ActiveSelf = true;
            icon.Render(key, 3);
            icon.Transform.LocalScale = new(2);
            ((Quadnode)icon.Transform).AnchoredPosition = new(60 + index % 12 * 104, 640 - index / 12 * 104);
            return icon.Entry;
        }).ToList();
        (await player.Picture("battle/hud-effects")).Dispose();

        Assert.Empty(keys.Where((_, index) => entries[index] is null));
        // Two icons must differ in more than their colour.
        Assert.Equal(keys.Count, entries.DistinctBy(static entry => (entry!.Sign, entry.Style)).Count());
    }

    static void Ask(params MissionData[] missions)
    {
        Fighting.Context.BattleData.missionDatas = missions;
        Hud.MissionPanelView.Initialize(Fighting.Context.BattleData);
    }

    static IEnumerable<BuffIconKey> EveryKey()
    {
        var states = Enum.GetValues<StateType>().Skip(1).ToList();
        IEnumerable<BuffIconKey> Changes(bool good) =>
        [
            .. Enum.GetValues<eStatusType>().Where(static type => type is >= eStatusType.MaxHP and <= eStatusType.RSP)
                .Select(type => BuffIconKey.Create(type, good)),
            .. Enumerable.Range(1, 4).Select(element => BuffIconKey.Create((eElementType)element, good)),
            .. states.Where(static state => state >= StateType.Poison).Prepend(StateType.None)
                .Select(state => BuffIconKey.Create(state, good))
        ];
        return [.. states.Select(BuffIconKey.Create), .. Changes(true), .. Changes(false)];
    }

    static PassiveSkillData Passive(string name, SkillPassiveEffectType effect) => new(
        9100 + (int)effect, name, SkillPassiveTriggerType.Always, 0,
        SkillEffectTargetType.Proponent, SkillEffectRangeType.Self, effect, 100);

    /// <summary>More effects than a row has room for, and different ones on each unit.</summary>
    static void Burden(ICharacterStatus unit)
    {
        eStatusType[] parameters = [eStatusType.PATK, eStatusType.MATK, eStatusType.PDEF, eStatusType.MDEF, eStatusType.CTR];
        foreach (var (index, parameter) in parameters.Index().Skip(unit.Order % 3))
            unit.Buff(parameter, (index + unit.Order) % 2 == 0 ? 250 : -150, turns: 2 + index * 2);
        unit.Put(new Burn(unit, unit, 3, 1));
        unit.Put(new Regenerate(unit, 4, 0));
        unit.Put(new Provoke(unit, 2, 100));
        unit.Resists.Fire.Set(3, new(200));
        unit.Resists.Water.Set(2, new(-300));
        unit.Resists.Poison.Set(5, new(500));
        unit.Resists.RES.Set(5, new(-100));
    }
}
