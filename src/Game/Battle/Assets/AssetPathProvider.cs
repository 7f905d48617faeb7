/*
 * Fills fixed folder and file patterns with ids and names to give the addresses of a battle's
 * assets in the downloaded storage. Templates pass through Prefab, which adds their folder and
 * extension, and then through Bundled, which puts the bundle folder in front. The character model
 * and its controller get their paths from other helpers instead. Nothing here loads an asset or
 * checks that it exists, so a caller in doubt asks Exists on the result.
 */
namespace Nerith.Battle;

/// <summary>The addresses of a battle's pictures, bodies, shows and sounds.</summary>
public sealed class AssetPathProvider : IAssetPathProvider
{
    static readonly PerGame<AssetPathProvider> instance = new(static () => new());

    public static AssetPathProvider GetInstance() => instance.Value;

    /// <summary>
    /// Acts on the shared holder behind GetInstance, whichever instance it is called on.
    /// </summary>
    public void Dispose() => instance.Reset();

    public AssetPath ToVFXPrefab(VFXID vfx) => Prefab($"VFX/{vfx}");

    public AssetPath ToInstancePrefab(string id) => Bundled($"Graphics/Fyrex/{id}.prefab");

    public AssetPath ToWeaponLPrefab(string weapon) => Prefab($"WEPs/{weapon}_L");

    public AssetPath ToWeaponRPrefab(string weapon) => Prefab($"WEPs/{weapon}_R");

    /// <summary>
    /// The id plays no part in the address, so skills with the same motion share one template.
    /// </summary>
    public AssetPath ToSkillPrefab(int skillId, string motion) => Prefab($"Skill/{motion}");

    /// <summary>
    /// A skill without master data or prefab name throws nothing here: its address ends in
    /// Skill/.prefab.
    /// </summary>
    public AssetPath ToEnemySkillPrefab(int skillId) =>
        ToSkillPrefab(skillId, MasterData.GetMBattleEnemySkill(skillId)?.PrefabName ?? "");

    /// <summary>
    /// Heroine 3 with variant 1 gives Skill/PC03_WEP, the weapon type's code, and _01100_1. The
    /// variant is not padded.
    /// </summary>
    public AssetPath ToNormalAttackPrefab(int heroineId, int weaponType, int variant) =>
        Prefab($"Skill/PC{heroineId:D2}_WEP{((eWeaponType)weaponType).Code()}_01100_{variant}");

    public AssetPath ToCharacterPrefab(string character) =>
        new(AssetStorageID.AssetBundles, ADV.AssetPath.ToCharacterModelPath(character));

    public AssetPath ToCharacterAnimatorController(int characterId) =>
        new(AssetStorageID.AssetBundles, AssetPath.ToBattleAnimationController(HeroineOf(characterId)));

    public AssetPath ToMonsterAnimatorController(string monster) =>
        Bundled($"Graphics/Animations/MOBs/{monster}/BTL_{monster}_AnimatorController.overrideController");

    public AssetPath ToCharacterStatusFaceTexture(int characterId, Team team) => Face(characterId, team, "_StatusFace");

    public AssetPath ToCharacterIconFaceTexture(int characterId, Team team) => Face(characterId, team, "_IconFace");

    public AssetPath ToSkillIconTexture(int skillId) => Bundled($"UI/Icons/Skills/{skillId}/{skillId}.png");

    public AssetPath ToCutinCardTexture(int cardId) => Bundled($"UI/Cards/{cardId}/{cardId}_BtlCutIn.png");

    public AssetPath ToBackgroundScene(string name) => Bundled($"Graphics/Scenes/{name}.ovra");

    public AssetPath ToStartWaveDirectorPrefab(int heroineId) =>
        Bundled($"Scenario/StartWave/StartWavePC{heroineId:D2}/StartWavePC{heroineId:D2}.prefab");

    public AssetPath ToResultWinDirectorPrefab(int heroineId) =>
        Prefab($"BattleResultWin/PC_{heroineId:D2}/PC_{heroineId:D2}");

    public AssetPath ToResultWinAllDirectorPrefab() => Prefab("BattleResultWin/PC_ALL/PC_ALL");

    public AssetPath ToWaitDirectorPrefab(int heroineId, int number) =>
        Prefab($"BattleWait/PC_{heroineId:D2}/PC_{heroineId:D2}_WAIT_{number:D2}");

    public AssetPath ToWaitDirectorAllPrefab(int number) => Prefab($"BattleWait/PC_ALL/PC_ALL_WAIT_{number:D2}");

    public AssetPath ToWaitDirectorAllPrefab(int from, int to) => ToWaitDirectorAllPrefab(from, to, size: 1);

    public AssetPath ToWaitDirectorAllPrefab(int from, int to, int size)
    {
        // Any size but 1 and 2 takes _C. The suffix goes into both folder and file, and the poses
        // are not padded: from 1 to 2 at size 3 gives PC_ALL_C/PC_ALL_WAIT_1_2_C.
        var suffix = size switch { 1 => "", 2 => "_B", _ => "_C" };
        return Prefab($"BattleWait/PC_ALL{suffix}/PC_ALL_WAIT_{from}_{to}{suffix}");
    }

    public AssetPath ToAI(string name) => Bundled($"AI/{name}_AI.asset");

    /// <summary>
    /// A character without master data counts as heroine 0, which gives names such as PC_00.
    /// </summary>
    static int HeroineOf(int characterId) => MasterData.GetMCharacter(characterId)?.HeroineId ?? 0;

    /// <summary>
    /// Friends are found by their heroine. For others the id itself is the number and the suffix is
    /// ignored, so both kinds of face are one picture: id 7 gives MOB_07/MOB_07.png.
    /// </summary>
    static AssetPath Face(int id, Team team, string suffix) => team == Team.Friend
        ? Bundled($"UI/Character/PCs/PC_{HeroineOf(id):D2}/PC_{HeroineOf(id):D2}{suffix}.png")
        : Bundled($"UI/Character/MOBs/MOB_{id:D2}/MOB_{id:D2}.png");

    static AssetPath Prefab(string name) => Bundled($"Graphics/Prefabs/{name}.prefab");

    static AssetPath Bundled(string path) => new(AssetStorageID.AssetBundles, AssetPath.ToAssetBundlePath(path));
}
