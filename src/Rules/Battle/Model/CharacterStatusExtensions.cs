using System.Diagnostics.CodeAnalysis;

namespace Nerith.Battle;

/// <summary>What rules and display ask of a unit.</summary>
public static class CharacterStatusExtensions
{
    /// <summary>The share of its maximum HP up to which a unit is shown as fainting.</summary>
    const float FaintingShare = 0.3f;

    /// <summary>Whatever an enemy does below a mark on its life that is higher than this, in thousandths, any hit brings about.</summary>
    const int Scratched = 950;

    public static bool IsAlive([NotNullWhen(true)] this ICharacterStatus? character) => character is { HP: > 0 };

    public static bool IsDead(this ICharacterStatus character) => character.HP <= 0;

    public static bool IsFainting(this ICharacterStatus character) => character.IsFainting(character.HP);

    public static bool IsFainting(this ICharacterStatus character, int hp) =>
        character.IsAlive() && (float)hp / character.Params.MaxHP.Value <= FaintingShare;

    public static float HPRatio(this ICharacterStatus character) => (float)character.HP / character.Params.MaxHP.Value;

    /// <summary>
    /// The HP of which skills and states take or heal a share. Of a boss that many parties fight, that is the part of one:
    /// a poison that takes its thousandths of the whole would outdo them all.
    /// </summary>
    public static int SharedLife(this ICharacterStatus character) =>
        character.Params.MaxHP.Value / character.Data.LifeShares;

    public static bool IsHalfHP(this ICharacterStatus character) => character.HPRatio() <= 0.5f;

    public static long LifeInThousandths(this ICharacterStatus character) =>
        character.Params.MaxHP.Value is > 0 and var maxHP ? character.HP * 1000L / maxHP : 0;

    /// <summary>How far an enemy's charge for its special action has come. A break takes all of it, unless it spurs the enemy on.</summary>
    public static (int Period, int Charged) Charge(this ICharacterStatus enemy)
    {
        var charge = enemy.EnemyPassive.ChargeAt(enemy.LifeInThousandths());
        return enemy.IsBroken() && !enemy.EnemyPassive.KeepsCharge ? charge with { Charged = 0 } : charge;
    }

    /// <summary>Whether an enemy's next action is the one for which it charges. A broken enemy can't use it, but some get up with it.</summary>
    public static bool IsSpecialActionNext(this ICharacterStatus enemy) =>
        (!enemy.IsBroken() || enemy.EnemyPassive.KeepsCharge && !enemy.LosesTurn())
        && enemy.EnemyPassive.IsDueAt(enemy.LifeInThousandths());

    /// <summary>Whether an enemy has lost so little HP that the first hit sets off its special action.</summary>
    public static bool IsSetOffByAnyHit(this ICharacterStatus enemy) =>
        enemy.EnemyPassive.StagesAhead.FirstOrDefault() is > Scratched and var mark && enemy.LifeInThousandths() >= mark;

    /// <summary>Whether the unit would throw back a blow of this kind.</summary>
    public static bool ThrowsBack(this ICharacterStatus character, SkillType blow) =>
        character.States.GetStates().OfType<Retaliation>().Any(state => state.Answers(blow));

    public static bool IsBroken(this ICharacterStatus character) => character.BreakDuration is { HasExpired: false };

    /// <summary>Whether a broken unit has yet to lose a turn. Else it rises when its turn comes.</summary>
    public static bool LosesTurn(this ICharacterStatus character) =>
        character.IsBroken() && character.BreakDuration is not Opening { HasLostTurn: true };

    public static bool IsBadStatus(this ICharacterStatus character) =>
        character.States.HavingStateByCategory(StateCategory.Bad);

    /// <summary>
    /// Asks its states whether it may act now. Paralysis draws a number for that, so only the rules may ask.
    /// </summary>
    public static bool Actionability(this ICharacterStatus character)
    {
        var actionability = true;
        character.Delegates.GetActionability.Execute(ref actionability);
        return actionability;
    }

    public static bool NotActionability(this ICharacterStatus character) => !character.Actionability();

    /// <summary>Whether a unit is a boss.</summary>
    public static bool IsBoss(this ICharacterStatus character) =>
        character.Data is { IsAccentHpBar: true } or { Type: >= (int)EnemyType.LargeBoss };

    /// <summary>What an enemy does when it has charged for it; null if it charges for nothing.</summary>
    public static ISkillData? ChargedSkill(this ICharacterStatus enemy) =>
        enemy.Skills.ElementAtOrDefault(enemy.EnemyPassive.ChargedSlot)?.Data;

    /// <summary>Whoever of some units takes the hits on this one; null if it has to take them itself.</summary>
    public static ICharacterStatus? GuardianAmong(this ICharacterStatus character, IEnumerable<ICharacterStatus> units) =>
        units.FirstOrDefault(unit => unit != character
            && unit.States.GetStates().OfType<Sacrifice>().Any(cover => cover.Target == character));

    public static bool IsMatchCondition(
        this ICharacterStatus character, SkillTargetConditionType condition) => condition switch
    {
        SkillTargetConditionType.HP_Greater_Zero => character.IsAlive(),
        SkillTargetConditionType.HP_Equal_Zero => character.IsDead(),
        SkillTargetConditionType.HP_Equal_Zero_Or_Less_Max =>
            character.IsDead() || character.HP < character.Params.MaxHP.Value,
        SkillTargetConditionType.HP_Less_Max => character.IsAlive() && character.HP < character.Params.MaxHP.Value,
        SkillTargetConditionType.Always => true,
        SkillTargetConditionType.BadState => character.IsBadStatus(),
        SkillTargetConditionType.Debuff => character.Params.GetHasDebuff(),
        _ => throw Unknown.Value(condition)
    };

    public static T TakeProponents<T>(this ICharacterStatus character, T friendTeam, T enemyTeam) =>
        character.Team == Team.Friend ? friendTeam : enemyTeam;

    public static T TakeOpponents<T>(this ICharacterStatus character, T friendTeam, T enemyTeam) =>
        character.Team == Team.Friend ? enemyTeam : friendTeam;

    public static T TakeByTeam<T>(this ICharacterStatus character, T friendTeam, T enemyTeam, TargetTeam team) =>
        team == TargetTeam.Proponent
            ? character.TakeProponents(friendTeam, enemyTeam)
            : character.TakeOpponents(friendTeam, enemyTeam);

    public static IDisposable Subscribe(this ICharacterStatus source, ICharacterStatusObserver observer) =>
        observer.Observe(source);

    /// <summary>A basic attack can always be used.</summary>
    public static bool CanUseSkill(this ICharacterStatus character, ICharacterSkill skill) =>
        skill.Data.Type == SkillType.Normal ||
        !skill.Seal && character.HasExpiredCoolTime(skill) && character.CanUseSP(skill);

    public static bool HasExpiredCoolTime(this ICharacterStatus character, ICharacterSkill skill) =>
        skill.Data.Type == SkillType.Normal || skill.CoolTime.HasExpired;

    public static bool CanUseSP(this ICharacterStatus character, ICharacterSkill skill) =>
        character.InsufficientSPNum(skill) <= 0;

    public static int InsufficientSPNum(this ICharacterStatus character, ICharacterSkill skill) =>
        skill.Data.Type == SkillType.Normal ? 0 : skill.Data.SP - skill.SP;

    /// <summary>The unit's skills that cost SP: neither the basic attack nor the assist's.</summary>
    public static ICharacterSkill[] TakeBySkills(this ICharacterStatus character) =>
        Array.FindAll(character.Skills, static skill => skill.Data.Type == SkillType.Skill);
}
