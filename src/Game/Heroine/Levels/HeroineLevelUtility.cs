using Nerith.Api.DataReward;
using Nerith.Api.DataUserInventory;
using Nerith.UI;

namespace Nerith.General;

/// <summary>The one curve along which all heroines grow.</summary>
public static class HeroineLevelUtility
{
    public static int GetMaxHeroineLevel() => MasterData.GrowthExpList(eExpType.Heroine) is [.., var last] ? last.Level : 1;

    /// <summary>The level that an experience reaches, how far it has come in that, and how wide that is.</summary>
    public static (int Level, int Exp, int Width) CalcExp(int currentExp, int addedExp = 0)
    {
        var total = currentExp + addedExp;
        var (level, floor, next) = Calculator.CalcExp(rarity: 1, total, GetMaxHeroineLevel(),
            static (_, level) => MasterData.GetExp(level, eExpType.Heroine));
        return (level, total - floor, next - floor);
    }

    /// <summary>
    /// What there is to celebrate; none unless a heroine has risen and that has paid something.
    /// It compares with the mirror, so call it before the records are merged.
    /// </summary>
    public static HeroineLvUpArgument? CreateHeroineLvUpArgument(IEnumerable<TUserHeroineInventory> updated, IReadOnlyList<Reward>? rewards)
    {
        var risen = (
            from record in updated
            let gained = record.Level - (LocalUser.Instance.GetTUserHeroineInventoryByHeroineId(record.HeroineId)?.Level ?? 1)
            where gained >= 1
            select (Heroine: MasterData.GetMHeroine(record.HeroineId)!, record.Level, gained)
        ).DistinctBy(static rise => rise.Heroine).ToList();
        return risen is [] || rewards is null or [] ? null : new()
        {
            HeroineData = [.. risen],
            RewardTypes = [.. rewards.Select(static reward => (eRewardTypes)reward.RewardType)],
            IDs = [.. rewards.Select(static reward => reward.RewardId)],
            Quantities = [.. rewards.Select(static reward => reward.Quantity)]
        };
    }
}
