namespace Nerith.Battle;

/// <summary>Starts an effect on a unit.</summary>
/// <param name="User">Who caused it. Views go by the event that plays them, not by this.</param>
public sealed record PlayVFX(
    ICharacterStatus Target, VFXID VfxID, VFXPlayShare Share = VFXPlayShare.Isolated, ICharacterStatus? User = null)
    : IViewCommand
{
    /// <summary>What it stands for, where several things share one effect.</summary>
    public BuffSubject Subject { get; init; }
}

/// <summary>What a shown effect stands for: a state, the resistance to an element, or a parameter.</summary>
public readonly record struct BuffSubject(
    StateType State = default, eElementType Element = default, eStatusType Status = default);

/// <summary>Ends the effect that a command has started, if it has been played.</summary>
public sealed record StopVFX(PlayVFX Started) : IViewCommand;

/// <summary>The spark of a hit, as the show's event names it.</summary>
public sealed record ShowFyrexInstance(ICharacterStatus Target, eElementType Element = default) : IViewCommand;

/// <summary>Shows that a unit regains SP.</summary>
public sealed record PlaySPRecoverVFX(ICharacterStatus Target, ICharacterStatus Source) : IViewCommand;

/// <summary>Shows that a blow has reached an enemy's break gauge, or emptied it.</summary>
public sealed record PlayBreakEnemy(ICharacterStatus Chara, bool IsBreak) : IViewCommand;

/// <summary>Shows what a fallen enemy leaves.</summary>
public sealed record PlayDropItem(ICharacterStatus Target, ICharacterStatus? User = null) : IViewCommand;

/// <summary>Whether an effect that is already playing on a unit is started once more.</summary>
public enum VFXPlayShare { Isolated = 1, Shared }

/// <summary>The name of an effect's template.</summary>
public readonly record struct VFXID(string str)
{
    public static readonly VFXID Poison = "Poison", Sleep = "Sleep", Stun = "Stun", Burn = "Burn", Freeze = "Freeze",
        NumberText = "NumberText", SkillTitle = "UI_anim_SkillTitle", Buff = "Buff", Debuff = "Debuff", Shield = "Shield",
        Barrier = "Barrier", AllReflect = "AllReflect", Counter = "Counter", Reflect = "Reflect", RecoveryHP = "RecoveryHP",
        Sp = "Sp", BuffSP = "BuffSP", DebuffSP = "DebuffSP", PoisonSP = "PoisonSP", SkillSeal = "SkillSeal",
        Resuscitation = "Resuscitation", Summon = "Summon", Disappear = "Disappear";

    public static implicit operator VFXID(string str) => new(str);

    public static implicit operator string(VFXID id) => id.str;

    public override string ToString() => str;
}
