namespace Nerith.Battle;

/// <summary>What a battle's mission asks for.</summary>
public enum MissionCondition
{
    Win = 1, NobodyFalls, FallsAtMost, TurnsAtMost, HeroineSurvives, FinishByBadState, FinishByReflection, FinishByMagic,
    FinishByWeapon, SurvivorsAtLeast, OverkillAtLeast, NoRecovery, DamageTakenAtMost, EnemyActionsAtMost,
    NoBadState, AllOfElement, BringWeapon, HPPercentAtLeast
}

/// <summary>Tells how the last enemy fell, because some missions ask for it.</summary>
static class FinishingBlow
{
    /// <summary>Notes how the last enemy fell, if a mission asks for it; of several, the last that fits.</summary>
    public static void RecordFinishingBlow(
        this BattleData battle, ICharacterStatus actor, UseSkillInput input, bool isReflection)
    {
        // A stance is also gone when its holder falls, and is also aimed at by one whom poison has felled.
        var fellToOwnBlow = isReflection && actor is { Team: Team.Enemy, BadStateDead: false };
        foreach (var mission in battle.missionDatas)
            battle.lastAttack = (MissionCondition)mission.ConditionType switch
            {
                MissionCondition.FinishByBadState when actor.BadStateDead => LastAttack.BadState,
                MissionCondition.FinishByReflection when fellToOwnBlow => LastAttack.Reflect,
                MissionCondition.FinishByMagic when input.skill.Data.Category == SkillCategory.Magic => LastAttack.Int,
                MissionCondition.FinishByWeapon when input.user.Data.Weapon is { } weapon =>
                    LastAttack.WeaponSw + weapon.WeaponType,
                _ => battle.lastAttack
            };
    }
}
