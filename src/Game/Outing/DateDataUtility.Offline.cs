/*
 * Builds the answers to outing calls from the master tables and the player's records, so that Api
 * can store them just like real ones. Start draws the rank of one greeting; End works out the
 * whole outing through OutingDay and returns new totals for the place, the heroine and the items.
 * Records are changed as copies, and only the gold is written directly.
 */
using Nerith.Api.DataReward;
using Nerith.Api.DataUserDating;
using Nerith.Api.DataUserInventory;
using Nerith.Api.Dating;

namespace Nerith.Date;

public static partial class DateDataUtility
{
    /// <summary>
    /// Stands in for the server while a developer tries out outings, which then cost neither tickets nor presents. The
    /// rewards disappear with the next answer of the real server.
    /// </summary>
    static class OfflineAnswers
    {
        public static ResponseGet Get() => new()
        {
            DateSpotList = { MasterData.GetMDatingAll().Select(static row => SpotOf(row.Id)) },
            GetCharmLvList = { MAX_SPOT_LEVEL }
        };

        public static ResponseStart Start(int id)
        {
            var spot = SpotOf(id);
            spot.IsPlaying = 1;
            // A list with one entry means a single greeting. A drawn 3 gives "[3]", which
            // DateSpots splits and parses back into the rank with that number.
            spot.LotResult = $"[{Chance.Game.Range((int)DateResultRank.D, (int)DateResultRank.S + 1)}]";
            return new() { DateSpotList = spot };
        }

        public static ResponseCancel Cancel(int id)
        {
            var spot = SpotOf(id);
            spot.IsPlaying = 0;
            spot.LotResult = "";
            return new() { DateSpotList = spot };
        }

        public static ResponseEnd End(DateShare share)
        {
            var outing = share.DatingData!;
            // DateEnd has already replaced a missing dictionary. The join drops items that have no
            // row as presents.
            var presents =
                from given in share.ConsumeItemDictionary!
                join row in MasterData.GetMDatingItemAll() on given.Key equals row.ItemId
                select (row, given.Value);
            var day = new OutingDay(MasterData.Tables, MasterData.GetMDating(outing.Id)!, [.. presents]);
            var rank = DrawRank(day.Evaluation);
            var (memento, thanks) = day.ReturnFor(rank, GameRandom.Instance);
            List<Reward> rewards = [.. day.Rewards];
            if (thanks is not null)
                rewards.Add(thanks);

            var spot = SpotOf(outing.Id);
            spot.IsPlaying = 0;
            spot.SpotExp += day.SpotExp;
            // Counted from D without brackets, because Tell parses the whole text as a number and
            // adds it to D: D itself is stored as 0.
            spot.LotResult = $"{rank - DateResultRank.D}";
            var heroine = share.TUserHeroineInventory?.Clone()
                ?? new() { Id = -outing.HeroineId, HeroineId = outing.HeroineId };
            heroine.Exp += day.HeroineExp;
            heroine.Level = MasterData.GetLevel(heroine.Exp, eExpType.Heroine);
            var isNew = memento is not null && Mementos.Add(heroine, memento.FlagNo);
            // The answer sets no new total of gold, so it is raised here.
            User.UpdateGold(User.Gold.CurrentValue + QuantityOf(eRewardTypes.Money, rewards));
            return new()
            {
                DateSpotList = { spot },
                TUserHeroineInventoryList = { heroine },
                TUserItemInventoryList = { ItemsWith(rewards) },
                DateResult = new()
                {
                    SpotExp = day.SpotExp,
                    MemorabiliaFlagNo = isNew ? memento!.FlagNo : Mementos.None,
                    ResultDataList = { rewards }
                }
            };
        }

        /// <summary>
        /// A copy, because Take still needs the old experience for its snapshot before it stores
        /// the answer.
        /// </summary>
        static DateSpot SpotOf(int id) => User.GetDatingData(id)?.Clone() ?? new() { Id = id };

        /// <summary>
        /// Takes the last row whose threshold is reached, so the rows must ascend: with thresholds
        /// 0, 10 and 20, an evaluation of 15 uses the row of 10.
        /// </summary>
        static DateResultRank DrawRank(int evaluation)
        {
            var chances = MasterData.GetMDatingRankRateDummyAllDatas()
                .LastOrDefault(row => row.evaluation_threshold <= evaluation);
            return chances is null ? DateResultRank.D : (DateResultRank)new DatingRankRateData(chances).GetRank();
        }

        /// <summary>
        /// Returns totals, not gains, since OtherGains subtracts what is held: 5 held and rewards
        /// of 2 and 1 give one entry of 8.
        /// </summary>
        static IEnumerable<TUserItemInventory> ItemsWith(IEnumerable<Reward> rewards) =>
            from reward in rewards
            where reward.RewardType == (int)eRewardTypes.Item
            group reward by reward.RewardId into gains
            let held = User.GetTUserItemInventoryFromItemID(gains.Key) ?? new() { Id = -gains.Key, ItemId = gains.Key }
            select new TUserItemInventory(held) { Quantity = held.Quantity + QuantityOf(eRewardTypes.Item, gains) };

        static int QuantityOf(eRewardTypes type, IEnumerable<Reward> rewards) =>
            rewards.Where(reward => reward.RewardType == (int)type).Sum(static reward => reward.Quantity);
    }
}
