using System.ComponentModel;
using Nerith.Battle;

namespace Nerith;

/// <summary>Who fights the next test battles, and a skill for those who stand in one.</summary>
[Category("BattleSetting")]
public sealed class FormationDevopts
{
    static readonly PerGame<FormationDevopts> instance = new(static () => new FormationDevopts());

    public static FormationDevopts Instance => instance.Value;

    /// <summary>Whether these fight instead of the battle's own units. It can't be chosen while a battle is there.</summary>
    [DisplayName("編成確定")]
    public bool IsFormationConfirm { get; set => field = value && Scenes.FindFirst<BattleManager>() is null; }

    /// <summary>Up to four ids of characters. Those that don't exist stay away.</summary>
    [DisplayName("味方")]
    public List<int> Proponents { get; set; } = [1, 2, 3, 4];

    /// <summary>The same of enemies, who make the battle's only wave.</summary>
    [DisplayName("相手")]
    public List<int> Opponents { get; set; } = [1021, 1021, 1021, 1021];

    /// <summary>The id of a skill that a friend has; she shows it at once.</summary>
    [Category(BattleDevopts.BATTLE_CATEGORY), DisplayName("任意スキル実行(味方)")]
    public int DebugSkillId { get; set => ShowSkill(Team.Friend, field = value); }

    [Category(BattleDevopts.BATTLE_CATEGORY), DisplayName("任意スキル実行(敵)")]
    public int DebugSkillEnemyId { get; set => ShowSkill(Team.Enemy, field = value); }

    static void ShowSkill(Team team, int id)
    {
        if (Scenes.FindFirst<BattleManager>() is { Context: not null })
            DebugWindow.Open<ShowRehearsalWindow>().Play(team, id);
    }
}
