/*
 * Joins a character's owned record, or the bare numbers of a preview, with its master row, and
 * derives its skill, status and growth board on demand. UpdateInventoryData copies the record and
 * then drops the cached objects, which are rebuilt at the next access. The full status is the sum
 * of a cached part that depends on the level and the board's part, which is looked up in the
 * player's record each time.
 */
using Nerith.Api.DataUserInventory;

namespace Nerith.UI;

/// <summary>
/// A playable character: one that the player owns, or a preview. Without a master row it has no name and no strength.
/// </summary>
public sealed class CharacterData : UnitData<TUserCharacterInventory>, ICharacterUnit
{
    /// <summary>
    /// Kept as the text that the record holds; HeratScopeFlag turns it into flags at the first
    /// access.
    /// </summary>
    string releaseNodeFlags = "";
    MCharacter? masterCharaData;
    SkillData? skillData;
    UnitStatus? baseParameter;
    char[]? flags;

    public CharacterData(TUserCharacterInventory? inventory) : base(inventory) => UpdateInventoryData(inventory);

    /// <summary>
    /// This path leaves LocalUser null and is_inventory false, so the board's part of the status is
    /// worked out from no record.
    /// </summary>
    public CharacterData(int characterId, int level = 0, int skillLevel = 0, int rare = 0) =>
        (Character_ID, Level, Skill_Level, Rare) = (characterId, level, skillLevel, rare);

    public int Character_ID { get; private set; }

    /// <summary>Pieces towards the next star.</summary>
    public int Fragment { get; private set; }

    public int Skill_Level { get; private set; }

    public MCharacter? MCharacter => masterCharaData ??= MasterData.GetMCharacter(Character_ID);
    public int Book_ID => MCharacter?.BookId ?? 0;
    public int Skill_ID => MCharacter?.SkillId ?? 0;
    public int Heroine_ID => MCharacter?.HeroineId ?? 0;
    public bool IsLimited => MCharacter?.IsLimited == 1;
    public string Name => MCharacter?.Name ?? "";
    public string Name_Alphabet => Name;
    public int Sp => MCharacter?.Sp ?? 0;
    public int Sp_Resilience => MCharacter?.SpResilience ?? 0;
    public override float Immunity => MCharacter?.ImmunityRate ?? 0;
    public override int Max_Level => GetMaxLevel(Rare);

    public SkillData MainSkill => skillData ??= new SkillData(this);

    public eElementType Attribute => MainSkill.Attribute;

    /// <summary>
    /// Comes from the heroine's row, not the character's, and is the value 0 if there is none.
    /// </summary>
    public eWeaponType WeaponType => (eWeaponType)(MasterData.GetMHeroine(Heroine_ID)?.WeaponType ?? 0);

    /// <summary>Whether the character has the pieces for the next star.</summary>
    public bool IsLimieBreak => Rare < GameDefine.MAX_CHARA_RARITY && Fragment >= GameDefine.GetRequireFragment(Rare);

    /// <summary>'1' for each released node of the growth board, from node 1 on, which is always released.</summary>
    public char[] HeratScopeFlag => flags ??= GrowthBoard.Flags(releaseNodeFlags);

    protected override (int, int)? Special => MCharacter is { } row ? (row.SpecialEventId, row.SpecialRate) : null;

    public void UpdateInventoryData(TUserCharacterInventory? inventory)
    {
        is_inventory = true;
        if (inventory is null)
            return;
        inventory_id = inventory.Id;
        Character_ID = inventory.CharacterId;
        Rare = inventory.Rare;
        Level = inventory.Level;
        Exp = inventory.Exp;
        Fragment = inventory.Fragment;
        Skill_Level = inventory.SkillLevel;
        releaseNodeFlags = inventory.ReleaseNodeFlags;
        GetTime = GameCalendar.Parse(inventory.GetAt) ?? default;
        // Character_ID has a plain setter that clears nothing, so the caches have to be dropped
        // here, after the new values are in. Without this, the skill would keep its old level and
        // the board its old nodes.
        masterCharaData = null;
        skillData = null;
        baseParameter = null;
        flags = null;
    }

    public bool IsSame(TUserCharacterInventory inventory) => inventory.Id == inventory_id;

    public int GetMaxLevel(int rarity) => GameDefine.GetCharacterMaxLevel(rarity);

    /// <summary>
    /// Only the first part is cached, so a change to the board in the player's record shows at the
    /// next call even without UpdateInventoryData.
    /// </summary>
    public override UnitStatus GetParam(int level) => GetBaseParam(level) + GetHeartScopeParam();

    /// <summary>
    /// Remembers the last level asked for: levels 10, 20 and 10 in turn compute three times, but 10
    /// twice in a row only once. The remembered object is handed out, so changing it would alter
    /// later results.
    /// </summary>
    public UnitStatus GetBaseParam(int level)
    {
        if (baseParameter?.CalcLevel != level)
            baseParameter = CharaDataUtil.GetCharaStatus(MCharacter, level);
        return baseParameter;
    }

    /// <summary>What the growth board adds, by the player's record.</summary>
    public UnitStatus GetHeartScopeParam() => UnitStatus.OfBoard(LocalUser?.GetTUserCharacterInventory(inventory_id));

    /// <summary>
    /// Gives 0 for power and for rates. Other values include the board's part and lose their
    /// fraction in the cast.
    /// </summary>
    public int GetCharacterParamByStatusType(eStatusType type) =>
        type == eStatusType.POWER || UnitStatus.IsRateStatus(type) ? 0 : (int)GetParam(Level).GetParam(type);

    /// <summary>
    /// The index counts from 0, so 0 picks PassiveId1 and 4 picks PassiveId5. Any other index looks
    /// up id 0, and without a master row the result is null.
    /// </summary>
    public MPassive? GetPassive(int index) => MCharacter is not { } row ? null : MasterData.GetMPassive(index switch
    {
        0 => row.PassiveId1,
        1 => row.PassiveId2,
        2 => row.PassiveId3,
        3 => row.PassiveId4,
        4 => row.PassiveId5,
        _ => 0
    });

    /// <summary>
    /// The table goes by the master row's rarity, but the cap goes by Rare, the stars the character
    /// has now.
    /// </summary>
    public override (int Level, int Floor, int Next) CalcExp(int addExp) =>
        Calculator.CalcExp(MCharacter?.Rare ?? 0, Exp + addExp, Max_Level,
            static (rarity, level) =>
                MasterData.GetMCharaExpStageByRarityAndLevel(rarity, level)?.Exp ?? Calculator.NoLevel);

    public static class CharaDataUtil
    {
        public static UnitStatus GetCharaStatus(MCharacter? row, int level) => UnitStatus.Of(row, level);
    }
}
