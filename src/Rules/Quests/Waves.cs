using Nerith.Api.DataUserBattle;

namespace Nerith.Rules;

/// <summary>Makes the enemies of a battle's waves from the master data. What they drop is drawn elsewhere.</summary>
public static class Waves
{
    /// <summary>What each level after the first adds, in percent of the statuses at level 1.</summary>
    const int Growth = 6, SpeedGrowth = 1;

    const int Large = 3;

    public static List<Wave> WavesOf(this MasterTables master, MBattle battle) =>
    [
        .. battle.BattleWaveIdsArray.Select(master.Get<MBattleWave>).Select((row, n) => new Wave
        {
            BattleBgmId = battle.BattleBgmIdsArray.ElementAtOrDefault(n),
            BattleBackgroundId = battle.BattleBackgroundIdsArray.ElementAtOrDefault(n),
            EnemyList =
            {
                master.LineUp(row.BattleEnemyIdsArray, row.BattleEnemyLevelsArray, row.BattleEnemyDispLevelsArray,
                    row.SizeTypeArray, row.AccentHpBarFlagArray)
            }
        })
    ];

    /// <summary>The one wave of a tower's floor. The game itself knows the tower's music and background.</summary>
    public static List<Wave> WavesOf(this MasterTables master, MTowerHierarchy floor) =>
    [
        new()
        {
            EnemyList =
            {
                master.LineUp(floor.BattleEnemyIdsArray, floor.BattleEnemyLevelsArray, floor.BattleEnemyDispLevelsArray,
                    floor.SizeTypeArray, floor.AccentHpBarFlagArray)
            }
        }
    ];

    public static List<Wave> WavesOf(this MasterTables master, MRaidBattle raid) =>
    [
        new()
        {
            BattleBgmId = raid.BgmId,
            BattleBackgroundId = raid.BackgroundId,
            EnemyList = { raid.RaidBattleEnemyIdsArray.Zip(raid.RaidBattleEnemyLevelsArray, master.BossOf) }
        }
    ];

    /// <summary>An enemy at a level, small and with an ordinary bar; its wave may say otherwise.</summary>
    public static Enemy EnemyOf(this MasterTables master, int id, int level)
    {
        var row = master.Get<MRaidBattleEnemy>(id);
        return new()
        {
            Id = id, Name = row.Name, Attribute = row.Attribute, Type = row.Type, SizeType = 1,
            Level = level, DisplayLevel = level,
            Hp = Grown(row.Hp), Atk = Grown(row.Atk), Def = Grown(row.Def), Int = Grown(row.Int), Mgr = Grown(row.Mgr),
            Agi = Grown(row.Agi, SpeedGrowth),
            CriticalRate = row.CriticalRate, CriticalDamage = row.CriticalDamage, Immunity = row.Immunity,
            PassiveId = master.Find<MBattleEnemyPassive>(row.BattleEnemyId)?.Id ?? 0,
            EnemySkillList =
            {
                row.BattleEnemySkillIdsArray.Select((skill, n) =>
                    master.SkillOf(skill, row.Attribute, row.BattleEnemySkillCoolTimeArray.ElementAtOrDefault(n)))
            }
        };

        int Grown(int first, int percent = Growth) => (int)((long)first * (100 + percent * (level - 1)) / 100);
    }

    /// <summary>The boss of a raid. Its row holds the final statuses, so it does not grow with its level.</summary>
    static Enemy BossOf(this MasterTables master, int id, int level) =>
        new(master.EnemyOf(id, level: 1)) { Level = level, DisplayLevel = level, SizeType = Large, IsAccentHpBar = 1 };

    static IEnumerable<Enemy> LineUp(
        this MasterTables master, IList<int> ids, IList<int> levels, IList<int> shownLevels, IList<int> sizes, IList<int> bars)
    {
        foreach (var (n, id) in ids.Index())
        {
            var enemy = master.EnemyOf(id, levels[n]);
            enemy.DisplayLevel = shownLevels[n];
            enemy.SizeType = sizes[n];
            enemy.IsAccentHpBar = bars[n];
            yield return enemy;
        }
    }

    static EnemySkill SkillOf(this MasterTables master, int id, int attribute, int coolTime)
    {
        var row = master.Get<MBattleEnemySkill>(id);
        return new()
        {
            Id = id, Name = row.Name, CoolTime = coolTime,
            EnemySkillEffectList =
            {
                row.BattleSkillEffectGroupsArray.Select(master.Get<MSkillEffect>).Select(effect => new EnemySkillEffect
                {
                    Attribute = attribute, TargetType = effect.TargetType, RangeType = effect.RangeType,
                    EffectType = effect.EffectType, Turn = effect.Turn,
                    EffectValueList = { effect.Value1, effect.Value2, effect.Value3, effect.Value4, effect.Value5 }
                })
            }
        };
    }
}
