namespace Nerith.Battle;

/// <summary>Finds the template of the show for a use of a skill.</summary>
public static class ShowPaths
{
    /// <summary>The number of shows for the basic attack of each heroine.</summary>
    const int NormalAttacks = 3;

    const string Ending = ".prefab";

    static readonly string[] weaponCodes =
        [.. Enum.GetValues<eWeaponType>().Select(static type => type.Code()).Where(static code => code != "")];

    public static bool IsNormalAttack(this PlaySkill use) => use.Skill.Data is { SkillID: SkillData.BasicAttackID };

    /// <summary>
    /// The show for a use of a skill. There may be one that is timed to the user's own motions and coloured in the skill's
    /// element; otherwise it is the common one.
    /// </summary>
    public static AssetPath Of(PlaySkill use, BattleContext context)
    {
        var common = Common(use, context);
        var figure = use.User.Data.PrefabName.Split('/').ElementAtOrDefault(1);
        var own = common with { Path = $"{common.Path[..^Ending.Length]}/{figure}_{use.Skill.Data.Effects[0].Element}{Ending}" };
        return own.Exists<Scenode>() ? own : common;
    }

    static AssetPath Common(PlaySkill use, BattleContext context)
    {
        var skill = use.Skill.Data;
        var user = use.User.Data;
        var weapon = user.Weapon?.WeaponType ?? 0;
        var isEnemy = use.User.Team == Team.Enemy;
        if (isEnemy && context.BattleType is not (BattleType.PvP or BattleType.PvPMock))
            return context.Path.ToEnemySkillPrefab(skill.SkillID);
        if (use.IsNormalAttack())
            return context.Path.ToNormalAttackPrefab(user.HeroineID, weapon, Chance.Game.Range(1, NormalAttacks + 1));
        if (!isEnemy)
            return context.Path.ToSkillPrefab(skill.SkillID, skill.Motion);
        // The skills of another player's party have shorter shows.
        var motion = MasterData.GetMSkill(skill.SkillID)?.SimplePrefabName ?? skill.Motion;
        return context.Path.ToSkillPrefab(skill.SkillID, ForWeapon(motion, weapon));
    }

    /// <summary>Replaces the code of another weapon in a motion's name by that of the weapon that the heroine holds.</summary>
    public static string ForWeapon(string motion, int weaponType)
    {
        var code = ((eWeaponType)weaponType).Code();
        return code == "" || motion.Contains(code)
            ? motion
            : weaponCodes.Aggregate(motion, (name, other) => name.Replace(other, code));
    }
}
