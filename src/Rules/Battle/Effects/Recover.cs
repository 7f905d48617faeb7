using static Nerith.General.SoundDefine;

namespace Nerith.Battle;

/// <summary>Heals the living. Values: the kind, which is always a rate; the share of the maximum HP.</summary>
public sealed class Recover(ISkillEffect effect, ICharacterStatus user, ICharacterStatus target)
    : ModelCommand(effect, user, target)
{
    public override IViewCommand Execute(UseSkillInput.Result result, eSoundTags voiceTag)
    {
        if (target.IsDead())
            return ViewCommand.Null;
        var type = (RecoverType)effect.Values[0];
        if (type != RecoverType.Rate)
            throw Unknown.Value(type);

        result.IsRecover = true;
        var healing = target.AddHP((int)(target.SharedLife() * RateAt(1)));
        var commands = new ParallelViewCommand { healing.command };
        if (result.IsEffect)
        {
            commands.Add(new ShowNumberText(target, healing.abs, NumberEffect.HP, IsRecover: true));
            commands.Add(new PlayVFX(target, VFXID.RecoveryHP));
        }
        commands.Add(Voice(voiceTag));
        return commands;
    }
}

/// <summary>Raises the fallen, and heals the living. Value: the share of the maximum HP.</summary>
public sealed class Resurrection(ISkillEffect effect, ICharacterStatus user, ICharacterStatus target)
    : ModelCommand(effect, user, target)
{
    public override IViewCommand Execute(UseSkillInput.Result result, eSoundTags voiceTag)
    {
        var healing = target.AddHP((int)(target.Params.MaxHP.Value * RateAt(0)));
        return !result.IsEffect ? healing.command : new ParallelViewCommand
        {
            healing.command,
            new ShowNumberText(target, healing.abs, NumberEffect.HP),
            new PlayVFX(target, VFXID.Resuscitation),
            Voice(voiceTag)
        };
    }
}

/// <summary>Revives a dead unit. Value: the share of the maximum HP; 0 for all of it.</summary>
public sealed class Summon(ISkillEffect effect, ICharacterStatus user, ICharacterStatus target)
    : ModelCommand(effect, user, target)
{
    public override IViewCommand Execute(UseSkillInput.Result result, eSoundTags voiceTag)
    {
        if (target.IsAlive())
            return ViewCommand.Null;
        result.IsRecover = true;
        var maxHP = target.Params.MaxHP.Value;
        var healing = target.AddHP(effect.Values is [> 0, ..] ? RateAt(0).Of(maxHP) : maxHP);
        return new ParallelViewCommand(
            healing.command,
            new PlayVFX(target, VFXID.Summon),
            new ShowNumberText(target, healing.abs, NumberEffect.HP, IsRecover: true));
    }
}

/// <summary>Shows the SP that a basic attack has given. The attack itself has added them already.</summary>
public sealed class SPRecover(ISkillEffect effect, ICharacterStatus user, ICharacterStatus target, int recoverSP)
    : ModelCommand(effect, user, target)
{
    public override IViewCommand Execute(UseSkillInput.Result result, eSoundTags voiceTag) =>
        target.IsAlive()
            ? new ParallelViewCommand { new ShowSpText(target, recoverSP), Voice(voiceTag) }
            : ViewCommand.Null;
}
