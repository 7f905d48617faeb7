namespace Nerith.Battle;

/// <summary>Seals the holder's skills of one category for so many of its actions. It may hold several seals.</summary>
public sealed class SkillSeal(ICharacterStatus parent, int turn, SkillCategory category)
    : State(parent, new EndOfAction(turn))
{
    public override StateType Type => StateType.SkillSeal;
    public SkillCategory SkillCategory => category;

    protected override IViewCommand OnStateBeginCore()
    {
        Hook(Parent.Events.CharacterInputBegin, () => ShowEffect(VFXID.SkillSeal));
        SealByHeldSeals();
        return ShowEffect(VFXID.SkillSeal);
    }

    protected override IViewCommand OnStateEndCore()
    {
        SealByHeldSeals();
        return ViewCommand.Null;
    }

    void SealByHeldSeals()
    {
        var held = Parent.States.GetStates();
        foreach (var skill in Parent.Skills)
            skill.Seal = held.Exists(state => state is SkillSeal seal && seal.SkillCategory == skill.Data.Category);
    }
}
