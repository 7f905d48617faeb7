using Nerith.Makers.Figures;
using Nerith.Rules;

namespace Nerith.Makers.Shows;

/// <summary>A timeline that the game may ask for: a show, as one figure plays it in one element.</summary>
/// <param name="Name">As the game asks for it.</param>
/// <param name="Scripts">The shows whose lines it may take; the first that is written counts.</param>
/// <param name="Events">How many effects its skills have at most, each of which waits for an event.</param>
public sealed record Booking(string Name, string[] Scripts, Player Player, eElementType Element, int Events, bool IsNormalAttack = false)
{
    static readonly string[] kinds = ["", "Attack", "Assist", "Magic", "Support"], ranges = ["", "Self", "All", "One"];
    static readonly string[] weaponCodes = ["", "SW", "SP", "KN", "BI", "SC"];

    public string Version => $"{Player.Folder}_{Element}";

    /// <summary>All that the master data can lead to.</summary>
    public static List<Booking> All(MasterTables master, string content)
    {
        var heroines = Character.ReadAll(content).DistinctBy(character => character.Heroine.Id).ToDictionary(
            character => character.Heroine.Id,
            character => new Player(Path.GetFileNameWithoutExtension(character.Source), $"PC_{character.Heroine.Id:D2}"));
        return
        [
            .. OfCharacters(master, heroines).Concat(OfCards(master, heroines)).Concat(OfEnemies(master))
                .GroupBy(booking => (booking.Name, booking.Version), (_, same) => same.MaxBy(booking => booking.Events)!)
        ];
    }

    static IEnumerable<Booking> OfCharacters(MasterTables master, Dictionary<int, Player> heroines)
    {
        foreach (var character in master.Rows<MCharacter>())
        {
            var (skill, player) = (master.Find<MSkill>(character.SkillId)!, heroines[character.HeroineId]);
            var weapon = weaponCodes[master.Find<MHeroine>(character.HeroineId)!.WeaponType];
            yield return Of(master, skill, skill.SkillPrefabName, player);
            yield return Of(master, skill, skill.SimplePrefabName, player);
            // She strikes in the element of her skill; in the first battle, in none.
            foreach (var element in new[] { eElementType.Normal, (eElementType)skill.Attribute })
                for (var variant = 1; variant <= 3; variant++)
                    yield return new($"PC{character.HeroineId:D2}_WEP{weapon}_01100_{variant}",
                        [$"{player.Figure}_attack{variant}", $"attack{variant}"], player, element, Events: 1, IsNormalAttack: true);
        }
    }

    /// <summary>Anybody may carry any card.</summary>
    static IEnumerable<Booking> OfCards(MasterTables master, Dictionary<int, Player> heroines) =>
        from skill in master.Rows<MSkill>().ExceptBy(master.Rows<MCharacter>().Select(character => character.SkillId), skill => skill.Id)
        from name in new[] { skill.SkillPrefabName, skill.SimplePrefabName }
        from player in heroines.Values
        select Of(master, skill, name, player);

    static IEnumerable<Booking> OfEnemies(MasterTables master) =>
        from enemy in master.Rows<MRaidBattleEnemy>()
        let model = master.Find<MBattleEnemyView>(enemy.BattleEnemyId)!.BattlePrefabPath.Split('/')[1]
        from skill in enemy.BattleEnemySkillIdsArray.Select(id => master.Find<MBattleEnemySkill>(id)!)
        let effects = skill.BattleSkillEffectGroupsArray
        select new Booking(skill.PrefabName, [skill.PrefabName, $"MOB_{KindOf(master, effects[0])}"],
            new Player(model, model), (eElementType)enemy.Attribute, effects.Count);

    static Booking Of(MasterTables master, MSkill skill, string name, Player player) =>
        new(name, [name, KindOf(master, skill.SkillEffectId1)], player, (eElementType)skill.Attribute, skill.SkillEffectId2 == 0 ? 1 : 2);

    /// <summary>The name of the plain show for skills that begin with an effect.</summary>
    static string KindOf(MasterTables master, int effectId)
    {
        var effect = master.Find<MSkillEffect>(effectId)!;
        return $"{kinds[effect.SkillCategory]}_{ranges[effect.RangeType]}";
    }
}

/// <param name="Figure">As the authored files call her: "riese", "em001".</param>
/// <param name="Folder">That of her models, by which the game tells her version of a show: "PC_01", "em001".</param>
public sealed record Player(string Figure, string Folder);
