using Nerith.Api.DataResult;
using Nerith.Api.DataUserBattle;

namespace Nerith.Server;

/// <summary>
/// The rewards in the treasure boxes of a battle's waves. They are drawn at the start, because the battle shows the
/// boxes before their contents.
/// </summary>
static class Drops
{
    /// <summary>Draws the drops of a battle and puts a box for each into its wave.</summary>
    /// <param name="percent">The share of the usual amounts. A fraction of a piece becomes the chance of a whole
    /// one.</param>
    public static List<DisplayData> Draw(Realm realm, MBattle battle, IEnumerable<Wave> waves, int percent)
    {
        List<DisplayData> drops = [];
        foreach (var (row, wave) in battle.BattleWaveIdsArray.Select(realm.Master.Get<MBattleWave>).Zip(waves))
            foreach (var reward in row.BattleWaveRewardIdsArray.Select(realm.Master.Get<MBattleWaveReward>))
            {
                if (realm.Random.Range(0, 100) >= reward.DropRate)
                    continue;
                var quantity = (reward.Quantity * percent + realm.Random.Range(0, 100)) / 100;
                drops.Add(new()
                {
                    ReasonType = (int)AddBox(wave, reward.DropRate),
                    ResultData = new()
                    {
                        RewardType = reward.Type, RewardId = reward.RewardId, Quantity = quantity, DropRate = reward.DropRate
                    }
                });
            }
        return drops;
    }

    /// <summary>Puts a box into the wave. The rarer the drop, the finer its box.</summary>
    static eQuestRewardReason AddBox(Wave wave, int dropRate)
    {
        switch (dropRate)
        {
            case > 50:
                wave.BronzeTreasure++;
                return eQuestRewardReason.BronzeTreasure;
            case > 20:
                wave.SilverTreasure++;
                return eQuestRewardReason.SilverTreasure;
            case > 10:
                wave.GoldTreasure++;
                return eQuestRewardReason.GoldTreasure;
            default:
                wave.PlatinumTreasure++;
                return eQuestRewardReason.RainbowTreasure;
        }
    }
}
