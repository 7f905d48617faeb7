using static Nerith.General.SoundDefine;

namespace Nerith.Battle;

/// <summary>
/// One effect of a skill, carried out on one target. Each kind names the effect's values; chances and rates are
/// thousandths.
/// </summary>
public abstract class ModelCommand(ISkillEffect effect, ICharacterStatus user, ICharacterStatus target) : IModelCommand
{
    public ISkillEffect effect { get; } = effect;
    public ICharacterStatus user { get; } = user;
    public ICharacterStatus target { get; } = target;

    public abstract IViewCommand Execute(UseSkillInput.Result result, eSoundTags voiceTag);

    protected Permillage RateAt(int index) => new(effect.Values[index]);

    /// <summary>Whether the target is alive and the chance comes true.</summary>
    protected bool TakesHold(UseSkillInput.Result result, Permillage chance)
    {
        result.IsGrant = target.IsAlive();
        return result.IsGrant && chance.Draw(user.Random);
    }

    /// <summary>A friend's word of thanks to another.</summary>
    protected IViewCommand Voice(eSoundTags tag) => tag != eSoundTags.INVALID && target.Team == Team.Friend && target != user
        ? new PlayVoice(target.Data.HeroineID, tag)
        : ViewCommand.Null;
}

/// <summary>
/// One effect of a skill on one target. Executing it changes the units, and returns what there is to show.
/// </summary>
public interface IModelCommand
{
    ISkillEffect effect { get; }
    ICharacterStatus user { get; }
    ICharacterStatus target { get; }

    IViewCommand Execute(UseSkillInput.Result result, eSoundTags voiceTag);
}
