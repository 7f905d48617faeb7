namespace Nerith.Battle.Algo;

// Chooses for enemies in battles whose type has no rule of its own. Summoners keep their partners standing; the others
// take turns through one script.
public sealed partial class AlgoManager
{
    readonly int[] script = ai is null ? [] : EnemyPassive.Parse(ai);
    int aiIndex;

    /// <summary>The id of a summoner's partner. Any other id is returned as it is.</summary>
    static int Convert(int characterID) =>
        characterID switch { 20111 => 20121, 20121 => 20111, 20113 => 20123, 20123 => 20113, _ => characterID };

    UseSkillInput ScriptedInput(ICharacterStatus enemy)
    {
        var partnerID = Convert(enemy.Data.CharacterID);
        var partner = Array.Find(Status.Enemies.Statuses, unit => unit.Data.CharacterID == partnerID);
        if (partnerID != enemy.Data.CharacterID && partner is not null)
            return Summoners.Choose(Status, enemy, partner) ?? PlainAttack(enemy);

        var skill = enemy.Skills[Math.Clamp(NextSlot(), 0, enemy.Skills.Length - 1)];
        return new(skill, enemy, enemy.Random.Pick(Status.SideAimedAt(enemy, skill.Data)));
    }

    int NextSlot()
    {
        if (aiIndex >= script.Length)
            aiIndex = 0;
        var slot = script.ElementAtOrDefault(aiIndex);
        aiIndex++;
        return slot;
    }
}
