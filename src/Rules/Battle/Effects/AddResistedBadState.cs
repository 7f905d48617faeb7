/*
 * Once TakesHold has passed the chance, writes an amount and a duration into the target's
 * resistance to one bad state, and answers with the voice alone.
 */
using static Nerith.General.SoundDefine;

namespace Nerith.Battle;

/// <summary>A resistance to a bad state. Values: the state; the chance; the amount.</summary>
public sealed class AddResistedBadState(ISkillEffect effect, ICharacterStatus user, ICharacterStatus target)
    : ModelCommand(effect, user, target)
{
    public override IViewCommand Execute(UseSkillInput.Result result, eSoundTags voiceTag)
    {
        if (!TakesHold(result, RateAt(1)))
            return ViewCommand.Null;
        // The bool that Set returns is dropped, so the voice follows even when it is false.
        AddResistedBadStateImmediately(target, (StateType)effect.Values[0], RateAt(2), effect.Turn);
        return Voice(voiceTag);
    }

    public static bool AddResistedBadStateImmediately(
        ICharacterStatus target, StateType type, Permillage permillage, int turn) =>
        target.Resists.GetResistByType(type).Set(turn, permillage);
}
