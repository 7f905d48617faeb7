using static Nerith.General.SoundDefine;

namespace Nerith.Battle;

/// <summary>Wears down the break gauge. Value: the share of its present maximum.</summary>
public sealed class ApplyBreak(ISkillEffect effect, ICharacterStatus user, ICharacterStatus target)
    : ModelCommand(effect, user, target)
{
    public override IViewCommand Execute(UseSkillInput.Result result, eSoundTags voiceTag)
    {
        result.IsGrant = target.IsAlive() && target.CurrentMaxBreakPoint > 0;
        return result.IsGrant
            ? target.SubtractBreakPoint(RateAt(0).Of(target.CurrentMaxBreakPoint), user).command
            : ViewCommand.Null;
    }
}
