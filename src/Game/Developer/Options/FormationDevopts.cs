using System.ComponentModel;
using Nerith.Battle;

namespace Nerith;

/// <summary>Who fights the next test battles, and a skill for those who stand in one.</summary>
[Category("BattleSetting")]
public sealed class FormationDevopts
{
    static readonly PerGame<FormationDevopts> instance = new(static () => new FormationDevopts());

    public static FormationDevopts Instance => instance.Value;

    /// <summary>
    /// Whether these fight instead of the battle's own units. It can't be chosen while a battle is there.
    /// </summary>
    [DisplayName("編成確定")]
    public bool IsFormationConfirm { get; set => field = value && Scenes.FindFirst<BattleManager>() is null; }

    [DisplayName("味方１")] public int Proponent1 { get => Proponents[0]; set => Proponents[0] = value; }
    [DisplayName("味方２")] public int Proponent2 { get => Proponents[1]; set => Proponents[1] = value; }
    [DisplayName("味方３")] public int Proponent3 { get => Proponents[2]; set => Proponents[2] = value; }
    [DisplayName("味方４")] public int Proponent4 { get => Proponents[3]; set => Proponents[3] = value; }
    [DisplayName("相手１")] public int Opponent1 { get => Opponents[0]; set => Opponents[0] = value; }
    [DisplayName("相手２")] public int Opponent2 { get => Opponents[1]; set => Opponents[1] = value; }
    [DisplayName("相手３")] public int Opponent3 { get => Opponents[2]; set => Opponents[2] = value; }
    [DisplayName("相手４")] public int Opponent4 { get => Opponents[3]; set => Opponents[3] = value; }

    /// <summary>The id of a skill that one of the friends has. Setting it shows the skill at once.</summary>
    [Category(BattleDevopts.BATTLE_CATEGORY), DisplayName("任意スキル実行(味方)")]
    public int DebugSkillId
    {
        get;
        set
        {
            field = value;
            ShowSkill(Team.Friend, value);
        }
    }

    [Category(BattleDevopts.BATTLE_CATEGORY), DisplayName("任意スキル実行(敵)")]
    public int DebugSkillEnemyId
    {
        get;
        set
        {
            field = value;
            ShowSkill(Team.Enemy, value);
        }
    }

    /// <summary>Ids of characters. Ids that don't exist are left out.</summary>
    internal int[] Proponents { get; } = [1, 2, 3, 4];

    /// <summary>Ids of enemies, who are the battle's only wave.</summary>
    internal int[] Opponents { get; } = [1021, 1021, 1021, 1021];

    static void ShowSkill(Team team, int id)
    {
        if (Scenes.FindFirst<BattleManager>() is { Context: not null })
            DebugWindow.Open<ShowRehearsalWindow>().Play(team, id);
    }
}
