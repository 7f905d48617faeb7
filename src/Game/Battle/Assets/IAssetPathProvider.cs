namespace Nerith.Battle;

/// <summary>Makes the addresses of the battle's assets from ids and names. An address may belong to no asset.</summary>
public interface IAssetPathProvider : IDisposable
{
    AssetPath ToVFXPrefab(VFXID vfx);
    AssetPath ToInstancePrefab(string id);
    AssetPath ToWeaponLPrefab(string weapon);
    AssetPath ToWeaponRPrefab(string weapon);
    AssetPath ToSkillPrefab(int skillId, string motion);
    AssetPath ToEnemySkillPrefab(int skillId);
    AssetPath ToNormalAttackPrefab(int heroineId, int weaponType, int variant);
    AssetPath ToCharacterPrefab(string character);
    AssetPath ToCharacterAnimatorController(int characterId);
    AssetPath ToMonsterAnimatorController(string monster);
    AssetPath ToCharacterStatusFaceTexture(int characterId, Team team);
    AssetPath ToCharacterIconFaceTexture(int characterId, Team team);
    AssetPath ToSkillIconTexture(int skillId);
    AssetPath ToCutinCardTexture(int cardId);
    AssetPath ToBackgroundScene(string name);
    AssetPath ToStartWaveDirectorPrefab(int heroineId);
    AssetPath ToResultWinDirectorPrefab(int heroineId);
    AssetPath ToResultWinAllDirectorPrefab();
    AssetPath ToWaitDirectorPrefab(int heroineId, int number);
    AssetPath ToWaitDirectorAllPrefab(int number);

    /// <summary>The timeline that leads the party from one pose to another, framed for enemies of a size from 1 to 3.</summary>
    AssetPath ToWaitDirectorAllPrefab(int from, int to, int size);

    AssetPath ToAI(string name);
}
