using Nerith.Api.DataReward;
using Nerith.Api.DataUserInventory;
using Nerith.UI;

namespace Nerith.General;

/// <summary>The levels of heroines. All of them grow along the same curve.</summary>
public static class HeroineLevelUtility
{
    public static int GetMaxHeroineLevel() => MasterData.GrowthExpList(eExpType.Heroine) is [.., var last] ? last.Level : 1;

    /// <summary>
    /// The level that an amount of experience reaches, what it has gathered within that level, and what the level takes.
    /// </summary>
    public static (int Level, int Exp, int Width) CalcExp(int currentExp, int addedExp = 0)
    {
        var total = currentExp + addedExp;
        var (level, floor, next) = Calculator.CalcExp(rarity: 1, total, GetMaxHeroineLevel(),
            static (_, level) => MasterData.GetExp(level, eExpType.Heroine));
        return (level, total - floor, next - floor);
    }

    /// <summary>
    /// The heroines who have reached a new level, and their rewards; null if nobody has, or if there are no rewards.
    /// Call it before the records are merged, because it compares them with those of LocalUser.
    /// </summary>
    public static HeroineLvUpArgument? CreateHeroineLvUpArgument(
        IEnumerable<TUserHeroineInventory> updated, IReadOnlyList<Reward>? rewards)
    {
        var risen = (
            from record in updated
            let gained = record.Level - (LocalUser.Instance.GetTUserHeroineInventoryByHeroineId(record.HeroineId)?.Level ?? 1)
            where gained >= 1
            select (Heroine: MasterData.GetMHeroine(record.HeroineId)!, record.Level, gained)
        ).DistinctBy(static rise => rise.Heroine).ToList();
        if (risen.Count == 0 || rewards is null || rewards.Count == 0)
            return null;
        return new()
        {
            HeroineData = [.. risen],
            RewardTypes = [.. rewards.Select(static reward => (eRewardTypes)reward.RewardType)],
            IDs = [.. rewards.Select(static reward => reward.RewardId)],
            Quantities = [.. rewards.Select(static reward => reward.Quantity)]
        };
    }
}
