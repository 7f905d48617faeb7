/*
 * Checks the enemies and waves of battles, the titles of missions and the signature of a battle's
 * result. Growth is tested on a made-up enemy, while the checks of waves and raid bosses go
 * through the full tables in World, so a bad row in the data fails them too.
 */
using System.Globalization;

namespace Nerith.Rules.Tests.Quests;

public sealed class WaveTests
{
    /// <summary>
    /// Growth is linear and cut to whole numbers: level 2 has 520 × 1.06 = 551.2, level 51 has 520
    /// × 4. Speed gains one percent, not one point: 58 × 1.5 = 87 at level 51.
    /// </summary>
    [Theory]
    [InlineData(1, 520, 58)]
    [InlineData(2, 551, 58)]
    [InlineData(51, 2080, 87)]
    public void An_enemy_gains_six_percent_a_level_and_one_in_speed(int level, int hp, int speed)
    {
        var enemy = SmallWorld.Of(new MRaidBattleEnemy { Id = 1, Hp = 520, Agi = 58 }).EnemyOf(1, level);
        Assert.Equal((hp, speed), (enemy.Hp, enemy.Agi));
    }

    [Fact]
    public void Every_wave_of_the_world_can_be_fought()
    {
        var master = World.Tables;
        var waves = master.Rows<MBattle>().SelectMany(master.WavesOf)
            .Concat(master.Rows<MRaidBattle>().SelectMany(master.WavesOf)).ToList();
        Assert.All(waves, wave =>
        {
            Assert.NotNull(master.Find<MBattleBgmView>(wave.BattleBgmId));
            Assert.NotNull(master.Find<MBattleBackgroundView>(wave.BattleBackgroundId));
        });
        // Waves of the tower join here, after the check of music and background, which covers
        // battles and raids alone.
        Assert.All(waves.Concat(master.Rows<MTowerHierarchy>().SelectMany(master.WavesOf)), wave =>
        {
            Assert.InRange(wave.EnemyList.Count, 1, 5);
            Assert.All(wave.EnemyList, enemy =>
            {
                Assert.True(enemy is { Hp: > 0, Agi: > 0, SizeType: >= 1 and <= 3, EnemySkillList.Count: > 0 },
                    enemy.Name);
                Assert.Equal(enemy.Type > 1, enemy.IsAccentHpBar == 1);
                Assert.True(enemy.Type == 1 || enemy.PassiveId > 0, $"{enemy.Name} is a boss without a trick");
            });
        });
    }

    [Fact]
    public void A_raids_boss_does_not_grow_a_second_time()
    {
        // The boss must carry the attack of its row as it stands, together with the raid's first
        // level; scaling by that level as well would count the growth twice.
        var raid = World.Tables.Rows<MRaidBattle>()[^1];
        var boss = World.Tables.WavesOf(raid).Single().EnemyList.Single();
        Assert.Equal((World.Tables.Get<MRaidBattleEnemy>(boss.Id).Atk, raid.RaidBattleEnemyLevelsArray[0]),
            (boss.Atk, boss.Level));
    }

    /// <summary>
    /// Type 3 fills in both places of the number, type 2 leaves the mark as it is, and type 9 puts
    /// the weapon's name between the empty brackets.
    /// </summary>
    [Theory]
    [InlineData(3, 2, "%d人まで、%d", "2人まで、2")]
    [InlineData(2, 2, "%d", "%d")]
    [InlineData(9, (int)eWeaponType.Spear, "「」でとどめ", "「槍」でとどめ")]
    public void A_missions_title_names_its_aim(int type, int value, string name, string title) =>
        Assert.Equal(title, BattleMissions.TitleOf(new() { ConditionType = type, ConditionValue = value, Name = name }));

    [Fact]
    public void A_signature_reads_the_same_in_every_language()
    {
        // Swedish writes the minus sign as U+2212 instead of a hyphen, so formatting by the
        // current culture would change the text.
        CultureInfo.CurrentCulture = new CultureInfo("sv-SE");
        Assert.Equal("0-900-1-1,-1,1--7",
            BattleSignature.Text("0", 900, 1, new() { IsMissionClearList = { 1, -1, 1 } }, -7));
        Assert.Equal("-900-2-0,0,0-7", BattleSignature.Text(null, 900, 2, null, 7));
    }
}
