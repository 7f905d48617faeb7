namespace Nerith.Battle;

/// <summary>A skill as a unit has it in a battle: with its cool time, and whether it can be used.</summary>
public sealed class CharacterSkill(ISkillData data) : ICharacterSkill
{
    public ITurnBasedDuration CoolTime { get; } = new EndOfAction(data.CoolTime) { count = data.CoolTime };
    public int SP { get; set; }
    public ISkillData Data => data;
    public bool Selectable { get; set; }
    public bool Seal { get; set; }
    public bool Assist { get; set; }

    public override string ToString() => data.Name;
}

/// <summary>A skill in a unit's hands.</summary>
public interface ICharacterSkill
{
    /// <summary>
    /// The turns until the skill can be used again. Expired means ready, as at the start of a battle.
    /// </summary>
    ITurnBasedDuration CoolTime { get; }

    /// <summary>Its own charge: there is no pool.</summary>
    int SP { get; set; }

    ISkillData Data { get; }

    /// <summary>Whether there was anybody to aim it at when the player was last asked.</summary>
    bool Selectable { get; set; }

    bool Seal { get; set; }

    /// <summary>Whether this is the skill with which the assisting friend steps in.</summary>
    bool Assist { get; set; }
}
