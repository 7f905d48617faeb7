
namespace Nerith.General;

/// <summary>
/// Levels and what else is asked of tables that must be narrowed or sorted first. A curve's row tells from which total
/// experience on a level holds. No curve depends on rarity; callers name one all the same.
/// </summary>
public sealed partial class MasterData
{
    public static IReadOnlyList<MGrowthExp> GrowthExpList(eExpType type, int rare = 0) => Tables.Curve(type).Rows;

    /// <summary>The level that a total experience has reached.</summary>
    public static int GetLevel(int exp, eExpType type, int rare = 0, int otherwise = 0) =>
        Tables.Curve(type).LevelAt(exp) ?? otherwise;

    /// <summary>The total experience at which a level begins.</summary>
    public static int GetExp(int level, eExpType type, int rare = 0, int otherwise = 0) =>
        StageOf(type, level)?.Exp ?? otherwise;

    /// <summary>How far the present level has come, from 0 to 1.</summary>
    public static float GetExpRate(int exp, eExpType type, int rare = 0, float otherwise = 0) =>
        Tables.Curve(type).ProgressAt(exp) ?? otherwise;

    public static MGrowthExp? GetMCharaExpStageByRarityAndLevel(int rarity, int level) =>
        StageOf(eExpType.Character, level);
    public static MGrowthExp? GetMCardExpStageByRarityAndLevel(int rarity, int level) => StageOf(eExpType.Card, level);
    public static MGrowthExp? GetMWeaponExpStageByRarityAndLevel(int rarity, int level) =>
        StageOf(eExpType.Weapon, level);
    public static MGrowthExp? GetMSkillExpStageByRarityAndLevel(int rarity, int level) => StageOf(eExpType.Skill, level);

    /// <summary>The nodes of a character's growth board in their order.</summary>
    public static IReadOnlyList<MHeartScope> GetMHeartScopeByCharacterId(int characterId)
    {
        if (!derived.HeartScopes.TryGetValue(characterId, out var nodes))
            derived.HeartScopes[characterId] = nodes =
                [.. GetMHeartScopeAll().Where(row => row.CharacterId == characterId).OrderBy(row => row.NodeId)];
        return nodes;
    }

    public static MHeartScope? GetMHeartScopeByCharacterIdAndNodeId(int characterId, int nodeId) =>
        MasterDataUtil.BinarySearch(GetMHeartScopeByCharacterId(characterId), nodeId, static row => row.NodeId);

    public static MHeroineScenario? GetMHeroineScenarioByScenarioId(int scenarioId) => MasterDataUtil.BinarySearch(
        derived.ScenariosByNumber ??= [.. GetMHeroineScenarioAll().OrderBy(static row => row.ScenarioNo)],
        scenarioId, static row => row.ScenarioNo);

    public static int GetMItemCardPieaceDedicated(int cardId) => IdOfItem(21, cardId);
    public static int GetMItemCardPieaceCommon(int rarity) => IdOfItem(22, rarity);
    public static int GetMItemArmorPieaceDedicated(int armorId) => IdOfItem(30, armorId);

    static MGrowthExp? StageOf(eExpType type, int level) => Tables.Curve(type).Stage(level);

    /// <summary>The first item of a kind that belongs to something; 0 when there is none.</summary>
    static int IdOfItem(int type, int belongsTo) =>
        GetMItemAll().FirstOrDefault(row => row.Type == type && row.EffectValue == belongsTo)?.Id ?? 0;
}
