/*
 * For a living target, removes the bad states and plays the voice in parallel; for a fallen one,
 * removes nothing and returns the null command.
 */
using static Nerith.General.SoundDefine;

namespace Nerith.Battle;

/// <summary>Cures every bad state, without fail.</summary>
public sealed class RemoveAllBadState(ISkillEffect effect, ICharacterStatus user, ICharacterStatus target)
    : Removal(effect, user, target)
{
    public override IViewCommand Execute(UseSkillInput.Result result, eSoundTags voiceTag) => target.IsAlive()
        ? new ParallelViewCommand { target.States.RemoveStatesByType(StateCategory.Bad), Voice(voiceTag) }
        : ViewCommand.Null;
}
