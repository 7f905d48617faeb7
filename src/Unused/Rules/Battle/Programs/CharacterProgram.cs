using Nerith.Battle.Algo;

namespace Nerith.Battle;

/// <summary>
/// A chooser that puts help first: a cure, a heal or a revival that somebody needs goes before any other skill.
/// </summary>
public class CharacterProgram(IBattleContext context) : ICharacterProgram
{
    protected IBattleContext Context => context;

    public UseSkillInput? GetInput(ICharacterStatus activeCharacter)
    {
        UseSkillInput? fallback = null;
        foreach (var skill in activeCharacter.Random.Shuffled(activeCharacter.Skills))
        {
            if (!SkillTargetUtility.HasTarget(context.Status, activeCharacter, skill.Data) ||
                !activeCharacter.CanUseSkill(skill))
                continue;
            var side = context.Status.SideAimedAt(activeCharacter, skill.Data);
            if (AlgoManager.NeedOf(skill.Data) is not { } needsIt)
                fallback = new(skill, activeCharacter, side[0]);
            else if (side.FirstOrDefault(needsIt) is { } inNeed)
                return new(skill, activeCharacter, inNeed);
        }
        return fallback;
    }
}

public interface ICharacterProgram
{
    /// <summary>Chooses a skill and its target; null when no skill will do.</summary>
    UseSkillInput? GetInput(ICharacterStatus activeCharacter);
}

public sealed class PlayerProgram(IBattleContext context) : CharacterProgram(context);

/// <summary>
/// Any skill that is ready, at anybody. In a raid, four bosses come in pairs that summon each other back.
/// </summary>
public sealed class EnemyProgram(IBattleContext context) : CharacterProgram(context)
{
    /// <summary>Pushes nothing when the enemy has no skill to use.</summary>
    public void GetEnemiesInput(ICharacterStatus activeEnemy, IEnumerable<ICharacterStatus> enemies, InputList output)
    {
        var partnerID = Context.BattleType == BattleType.Raid ? PartnerOf(activeEnemy.Data.CharacterID) : null;
        var partner = enemies.FirstOrDefault(enemy => enemy.Data.CharacterID == partnerID);
        var ready = Array.FindAll(activeEnemy.Skills, activeEnemy.HasExpiredCoolTime);
        var input = partner is null
            ? Summoners.AnyAtAnybody(Context.Status, activeEnemy, ready)
            : Summoners.Choose(Context.Status, activeEnemy, partner);
        if (input is not null)
            output.Push(input);
    }

    static int? PartnerOf(int characterID) =>
        characterID switch { 105 => 106, 106 => 105, 107 => 108, 108 => 107, _ => null };
}
