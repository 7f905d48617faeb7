using static Nerith.General.SoundDefine;

namespace Nerith.Battle;

/// <summary>Raises or lowers a parameter. Values: 1 to raise; the parameter; the chance; the rate.</summary>
public sealed class AddBuff(ISkillEffect effect, ICharacterStatus user, ICharacterStatus target, int id)
    : ModelCommand(effect, user, target)
{
    public override IViewCommand Execute(UseSkillInput.Result result, eSoundTags voiceTag)
    {
        var isBuff = effect.Values[0] == (int)BuffCategory.Buff;
        var type = (eStatusType)effect.Values[1];
        if (!TakesHold(result, RateAt(2)) || !AddBuffImmediately(isBuff, target, id, type, RateAt(3), effect.Turn) ||
            !result.IsEffect)
            return ViewCommand.Null;
        return new ParallelViewCommand
        {
            type == eStatusType.SPD ? user.Events.CharacterSpdChange.Execute() : ViewCommand.Null,
            new PlayVFX(target, isBuff ? VFXID.Buff : VFXID.Debuff) { Subject = new(Status: type) },
            Voice(voiceTag)
        };
    }

    /// <summary>
    /// A skill has one entry on each side of a parameter: using it again refreshes, and does not stack.
    /// </summary>
    public static bool AddBuffImmediately(
        bool isBuff, ICharacterStatus target, int id, eStatusType type, Permillage rate, int turn)
    {
        var buffs = target.Params.GetParamByType(type).Side(isBuff ? BuffCategory.Buff : BuffCategory.Debuff);
        if (buffs.FirstOrDefault(buff => buff.Id == id) is not { } entry)
        {
            entry = new Buff<EndOfAction>();
            entry.Observe(target);
            buffs.Add(entry);
        }
        return entry.Set(id, turn, rate);
    }
}
