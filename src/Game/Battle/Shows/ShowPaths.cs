namespace Nerith.Battle;

/// <summary>Finds the show for a use of a skill.</summary>
public static class ShowPaths
{
    /// <summary>How many shows each heroine's basic attack has.</summary>
    const int NormalAttacks = 3;

    const string Ending = ".prefab";

    static readonly string[] weaponCodes =
        [.. Enum.GetValues<eWeaponType>().Select(static type => type.Code()).Where(static code => code != "")];

    public static bool IsNormalAttack(this PlaySkill use) => use.Skill.Data is { SkillID: SkillData.BasicAttackID };

    /// <summary>
    /// The version that is timed to the user's own clips and coloured in the skill's element, where there is one.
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
        var (skill, user) = (use.Skill.Data, use.User.Data);
        var weapon = user.Weapon?.WeaponType ?? 0;
        var isEnemy = use.User.Team == Team.Enemy;
        if (isEnemy && context.BattleType is not (BattleType.PvP or BattleType.PvPMock))
            return context.Path.ToEnemySkillPrefab(skill.SkillID);
        if (use.IsNormalAttack())
            return context.Path.ToNormalAttackPrefab(user.HeroineID, weapon, Chance.Game.Range(1, NormalAttacks + 1));
        // An opponent's skills are shown in short.
        var motion = isEnemy ? ForWeapon(MasterData.GetMSkill(skill.SkillID)?.SimplePrefabName ?? skill.Motion, weapon) : skill.Motion;
        return context.Path.ToSkillPrefab(skill.SkillID, motion);
    }

    /// <summary>A motion whose name tells of another kind of weapon is taken for the one that she holds.</summary>
    public static string ForWeapon(string motion, int weaponType) =>
        ((eWeaponType)weaponType).Code() is not "" and var code && !motion.Contains(code)
            ? weaponCodes.Aggregate(motion, (name, other) => name.Replace(other, code))
            : motion;
}
