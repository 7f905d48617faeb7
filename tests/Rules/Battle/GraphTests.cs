/*
 * Checks how an enemy's skill graph moves between nodes, how a node draws a skill and how a
 * condition picks a target. The actor is driven in rounds: Evaluate, then Next, then Current is
 * read, which is null if the node offers nothing usable.
 */
using Nerith.Battle.NodeFiles;
using static Nerith.Battle.Tests.Arena;
using Entry = Nerith.Battle.NodeFiles.Skill;

namespace Nerith.Battle.Tests;

public sealed class GraphTests
{
    readonly Arena arena = new();

    [Fact]
    public void A_graph_follows_its_most_urgent_way_that_is_open()
    {
        arena.Friend();
        var unit = arena.Enemy(Plain with { Skills = [Attack, Arena.Skill(Hit(1))] });
        Node calm = new(1, new SkillNode(new Entry(0, 1, new()))), angry = new(2, new SkillNode(new Entry(1, 1, new())));
        // Neither entry can be used: the unit has no slot 9, and nobody carries the buff that the
        // other asks for.
        var spent = new Node(3, new SkillNode(new Entry(9, 1, new()), new Entry(0, 1, new(ConditionType.Buff))));
        calm.TransitionList.Add(new(calm, new NextTransition()) { Priority = 5 });
        calm.TransitionList.Add(new(angry, new HpTransition(HpTransition.OperatorType.Low, 100)) { Priority = 9 });
        angry.TransitionList.Add(new(spent, new PreSkillTransition(skillId: 7)));
        var actor = new SkillRootActorbase(arena.Battle, unit, new() { NodeList = { calm, angry, spent } });

        // Select is lazy and every round moves the actor on, so the sequence may be run only once,
        // by ToArray below.
        var used = ((int[])[101, 100, 100, 100, 100]).Select(hp =>
        {
            unit.HP = hp;
            actor.Evaluate();
            actor.Next();
            return actor.Current?.skill.Data.SkillID;
        });

        // The higher priority wins, but a change shows one round late: HP reaches 100 in the
        // second round and skill 7 appears in the third.
        Assert.Equal([1, 1, 7, 7, null], used.ToArray());
    }

    /// <summary>
    /// With weights of 30 and 70, a draw of 0.29 lands at 29, inside the first share, and 0.5 in
    /// the second. A draw of 1 lies past both and falls back to slot 0.
    /// </summary>
    [Theory]
    [InlineData(0.29f, 0)]
    [InlineData(0.5f, 1)]
    [InlineData(1f, 0)]
    public void Skills_are_drawn_by_weight(float draw, int slot) =>
        Assert.Equal(slot, SkillNode.Choose([new(0, 30, new()), new(1, 70, new())], new Dice { Real = draw }).Index);

    [Theory]
    [InlineData(ConditionType.Random, TargetType.Opponent, "E1")]
    [InlineData(ConditionType.Status_Lowest, TargetType.Id, "E2")]
    [InlineData(ConditionType.Status_Highest, TargetType.Opponent, "E3")]
    [InlineData(ConditionType.Status_Highest, TargetType.Boss, "E2")]
    public void A_condition_ranks_the_targets(ConditionType ranking, TargetType wanted, string target)
    {
        var unit = arena.Friend();
        arena.Enemy();
        arena.Enemy(Plain with { Agility = 50, Type = (int)EnemyType.MiddleBoss });
        arena.Enemy(Plain with { Agility = 150 });
        var entry = new Entry(0, 1, new(ranking, wanted, (int)ParameterType.Spd));
        // The group is narrowed before it is ranked: E2 is the slowest, yet the highest among
        // bosses, as a middle boss counts as one.
        Assert.Equal(target, ModelCondition.For(entry, arena.Battle, unit)!.Select()!.ToString());
    }
}
