namespace Nerith.Battle;

/// <summary>
/// The show of a skill. It raises the events that the <see cref="EventBasedViewCommand"/> beside it waits for.
/// </summary>
public sealed record PlaySkill(ICharacterSkill Skill, ICharacterStatus User, ICharacterStatus? Target) : IViewCommand
{
    public override string ToString() => $"Skill({Skill.Data.SkillID}):{Skill.Data.Name}";
}

/// <summary>The plate with a skill's name, for battles at normal speed.</summary>
public sealed record ShowSkillTitle(ICharacterStatus Target, string Title, eElementType ElementType) : IViewCommand;

/// <summary>The picture of the card whose ability is about to be used.</summary>
public sealed record ShowSkillCutIn(int CardId, ISkillData SkillData) : IViewCommand;
