namespace Nerith.Battle;

public sealed class UseSkillInput(ICharacterSkill skill, ICharacterStatus user, ICharacterStatus? selectedTarget)
{
    public ICharacterSkill skill { get; } = skill;
    public ICharacterStatus user { get; } = user;
    public ICharacterStatus? selectedTarget { get; set; } = selectedTarget;
}
