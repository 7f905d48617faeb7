using static Nerith.General.MasterData;

namespace Nerith.General;

/// <summary>Lookups in master data: rules of automatic fighting, materials of the candy shop, and some sums.</summary>
public static class UnusedTables
{
    static readonly IReadOnlyList<MBattleGambitCondition> gambitConditions =
        [.. Gambits("if", static (n, name) => new MBattleGambitCondition(n[0], name, n[1], n[2], n[3], n[4]))];

    extension(MasterData)
    {
        public static MBattleGambitCondition? GetMBattleGambitCondition(int id) =>
            gambitConditions.FirstOrDefault(row => row.Id == id);

        public static IEnumerable<MBattleGambitCondition> GetMBattleGambitConditionAll() => gambitConditions;

        public static MBattleGambitAction? GetMBattleGambitAction(int id) =>
            MasterData.GetMBattleGambitActionAll().FirstOrDefault(row => row.Id == id);

        /// <summary>The actions, with the names of their skills.</summary>
        public static IEnumerable<MBattleGambitAction> GetMBattleGambitActionAll() => Gambits("do",
            static (n, name) => new MBattleGambitAction(n[0], name.Replace("{0}", GetMSkill(n[2])?.Name), n[1], n[2]));

        public static IReadOnlyList<MItem> GetCandyShopUseMaterialRecipeSort() =>
            [.. GetMItemAll()
                .Where(static row => row.Type is ENERGY_MATERIAL_TYPE or BOOST_MATERIAL_TYPE or CRYSTAL_MATERIAL_TYPE)
                .OrderBy(static row => row.EffectValue)];

        public static int CalcDeckPower(int deckNo) => LocalUser.Instance.GetDeckTotalPower(deckNo);

        public static int GetMGachaBonusRewardType(int bonusId, int target) =>
            GetMGachaBonus(bonusId)?.Slots().ElementAtOrDefault(target - 1)?.RewardType ?? 0;

        public static int GetMGachaBonusRewardId(int bonusId, int target) =>
            GetMGachaBonus(bonusId)?.Slots().ElementAtOrDefault(target - 1)?.RewardId ?? 0;
    }

    static IEnumerable<T> Gambits<T>(string kind, Func<int[], string, T> make) =>
        from line in TableText.Lines("gambits")
        where line[0] == kind
        select make(Array.ConvertAll(line[1..^1], int.Parse), line[^1]);
}
