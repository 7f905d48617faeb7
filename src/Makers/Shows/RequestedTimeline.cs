using Nerith.Makers.Figures;
using Nerith.Rules;

namespace Nerith.Makers.Shows;

/// <summary>A skill's timeline that the game can load: a show for one figure and element.</summary>
/// <param name="Name">The name by which the game loads it.</param>
/// <param name="Scripts">Names of shows, of which the first that exists is used.</param>
/// <param name="Events">How many effects its skills have at most, each of which waits for an event.</param>
public sealed record RequestedTimeline(
    string Name, string[] Scripts, SkillUser User, eElementType Element, int Events, bool IsNormalAttack = false)
{
    static readonly string[] kinds = ["", "Attack", "Assist", "Magic", "Support"], ranges = ["", "Self", "All", "One"];
    static readonly string[] weaponCodes = ["", "SW", "SP", "KN", "BI", "SC"];

    public string Version => $"{User.Folder}_{Element}";

    /// <summary>All timelines that the master data refer to.</summary>
    public static List<RequestedTimeline> All(MasterTables master, string content)
    {
        var heroines = Character.ReadAll(content).DistinctBy(character => character.Heroine.Id).ToDictionary(
            character => character.Heroine.Id,
            character => new SkillUser(Path.GetFileNameWithoutExtension(character.Source), $"PC_{character.Heroine.Id:D2}"));
        return
        [
            .. OfCharacters(master, heroines).Concat(OfCards(master, heroines)).Concat(OfEnemies(master))
                .GroupBy(request => (request.Name, request.Version), (_, same) => same.MaxBy(request => request.Events)!)
        ];
    }

    static IEnumerable<RequestedTimeline> OfCharacters(MasterTables master, Dictionary<int, SkillUser> heroines)
    {
        foreach (var character in master.Rows<MCharacter>())
        {
            var skill = master.Find<MSkill>(character.SkillId)!;
            var user = heroines[character.HeroineId];
            var weapon = weaponCodes[master.Find<MHeroine>(character.HeroineId)!.WeaponType];
            yield return Of(master, skill, skill.SkillPrefabName, user);
            yield return Of(master, skill, skill.SimplePrefabName, user);
            // Normal attacks have the element of the heroine's skill; in the first battle they have none.
            foreach (var element in new[] { eElementType.Normal, (eElementType)skill.Attribute })
                for (var variant = 1; variant <= 3; variant++)
                    yield return new($"PC{character.HeroineId:D2}_WEP{weapon}_01100_{variant}",
                        [$"{user.Figure}_attack{variant}", $"attack{variant}"], user, element, Events: 1, IsNormalAttack: true);
        }
    }

    /// <summary>Every heroine can carry every card.</summary>
    static IEnumerable<RequestedTimeline> OfCards(MasterTables master, Dictionary<int, SkillUser> heroines) =>
        from skill in master.Rows<MSkill>()
            .ExceptBy(master.Rows<MCharacter>().Select(character => character.SkillId), skill => skill.Id)
        from name in new[] { skill.SkillPrefabName, skill.SimplePrefabName }
        from user in heroines.Values
        select Of(master, skill, name, user);

    static IEnumerable<RequestedTimeline> OfEnemies(MasterTables master) =>
        from enemy in master.Rows<MRaidBattleEnemy>()
        let model = master.Find<MBattleEnemyView>(enemy.BattleEnemyId)!.BattlePrefabPath.Split('/')[1]
        from skill in enemy.BattleEnemySkillIdsArray.Select(id => master.Find<MBattleEnemySkill>(id)!)
        let effects = skill.BattleSkillEffectGroupsArray
        select new RequestedTimeline(skill.PrefabName, [skill.PrefabName, $"MOB_{KindOf(master, effects[0])}"],
            new SkillUser(model, model), (eElementType)enemy.Attribute, Math.Min(effects.Count, 2));

    static RequestedTimeline Of(MasterTables master, MSkill skill, string name, SkillUser user) =>
        new(name, [name, KindOf(master, skill.SkillEffectId1)], user, (eElementType)skill.Attribute,
            skill.SkillEffectId2 == 0 ? 1 : 2);

    /// <summary>The name of the plain show for skills that begin with an effect.</summary>
    static string KindOf(MasterTables master, int effectId)
    {
        var effect = master.Find<MSkillEffect>(effectId)!;
        return $"{kinds[effect.SkillCategory]}_{ranges[effect.RangeType]}";
    }
}

/// <param name="Figure">The name of the figure's authored file: "riese", "em001".</param>
/// <param name="Folder">The folder of the figure's models, by which the game finds its version of a timeline: "PC_01",
/// "em001".</param>
public sealed record SkillUser(string Figure, string Folder);
