/*
 * Changes how well the target resists one element, upwards or downwards. Execute settles direction
 * and element, and the static method writes the entry, which other code can also do without a
 * chance.
 */
using static Nerith.General.SoundDefine;

namespace Nerith.Battle;

/// <summary>
/// A resistance or a weakness. Values: 1 to raise; the chance; the amount; the element, 0 for the skill's own.
/// </summary>
public sealed class AddResistedElement(ISkillEffect effect, ICharacterStatus user, ICharacterStatus target)
    : ModelCommand(effect, user, target)
{
    public override IViewCommand Execute(UseSkillInput.Result result, eSoundTags voiceTag)
    {
        var isBuff = effect.Values[0] == (int)BuffCategory.Buff;
        var element = effect.Values[3] != 0 ? (eElementType)effect.Values[3] : effect.Element;
        // The order counts: a failed TakesHold stops before the write, but IsEffect is read after
        // it, so the resistance can change with nothing shown.
        if (!TakesHold(result, RateAt(1)) ||
            !AddResistedElementImmediately(isBuff, target, element, RateAt(2), effect.Turn) ||
            !result.IsEffect)
            return ViewCommand.Null;
        return new ParallelViewCommand
        {
            new PlayVFX(target, isBuff ? VFXID.Buff : VFXID.Debuff) { Subject = new(Element: element) },
            Voice(voiceTag)
        };
    }

    /// <summary>
    /// A weakness is the amount negated: 200 with isBuff false is set as 0 - 200 = -200.
    /// </summary>
    public static bool AddResistedElementImmediately(
        bool isBuff, ICharacterStatus target, eElementType element, Permillage permillage, int turn) =>
        target.Resists.GetResistByType(element).Set(turn, isBuff ? permillage : Permillage.Zero - permillage);
}
