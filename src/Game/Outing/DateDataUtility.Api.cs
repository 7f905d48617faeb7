using Google.Protobuf;
using Nerith.Api.DataReward;
using Nerith.Api.DataUserDating;
using Nerith.Api.Dating;
using Nerith.Networking;
using Nerith.UI;

namespace Nerith.Date;

public static partial class DateDataUtility
{
    /// <summary>
    /// The server calls of outings. Each answer is stored in the player's record and in the running outing before
    /// subscribers receive it. A refusal ends the call with a <see cref="ResStatusException"/>; only the list of places
    /// shows the usual dialogs instead.
    /// </summary>
    public static class Api
    {
        /// <summary>The flag of an outing from which the heroine gives no memento.</summary>
        internal const int NoMemento = -1;

        static readonly PerLogin<bool> isGet = new(static () => false);

        static DateDevopt Forced => DateDevopt.Instance;

        /// <summary>Makes the next <see cref="DateGet"/> ask the server again.</summary>
        public static void Reset() => isGet.Reset();

        /// <summary>
        /// The player's records of all places. Only the first call asks the server; later outings keep the records up to
        /// date.
        /// </summary>
        public static Observable<ResponseGet> DateGet()
        {
            if (!isGet.Value && Forced.IsSkipGetApi)
                Take(OfflineAnswers.Get());
            if (!isGet.Value)
                return API.DateGet().Select(static request => request.Response).Do(Take);
            return Observable.Return(new ResponseGet
            {
                DateSpotList = { User.GetDatingListData() },
                GetCharmLvList = { User.GetCharmLVList() }
            });
        }

        /// <summary>Starts an outing. One that is already under way continues without being paid for again.</summary>
        public static Observable<ResponseStart> DateStart(DateShare share)
        {
            var id = share.DateSceneArgument?.mDatingDataID ?? 0;
            return Start(id).Do(answer =>
            {
                DebugLog.Log(LogMode.Date, $"Outing {id}");
                User.UpdateDatingData(answer.DateSpotList);
                share.DateSpot = User.GetDatingData(id);
                User.Merge(answer);
            });
        }

        /// <summary>Ends an outing without a result.</summary>
        public static Observable<ResponseCancel> DateCancel(DateSpot spot)
        {
            var cancel = Forced.IsSkipStartApi
                ? Observable.Return(OfflineAnswers.Cancel(spot.Id))
                : AnswerOf(API.DateCancel(spot.Id));
            return cancel.Do(static answer => User.UpdateDatingData(answer.DateSpotList));
        }

        /// <summary>Ends the outing with the presents that have been chosen.</summary>
        public static Observable<ResponseEnd> DateEnd(DateShare share)
        {
            share.ConsumeItemDictionary ??= [];
            var presents = Forced.IsSkipPresentApi ? [] : share.ConsumeItemDictionary;
            var end = Forced.IsSkipEndApi ? Observable.Return(OfflineAnswers.End(share))
                : AnswerOf(API.DateEnd(share.DateSceneArgument?.mDatingDataID ?? 0, presents));
            return end.Do(answer => Take(answer, share));
        }

        static Observable<ResponseStart> Start(int id)
        {
            if (Forced.IsSkipStartApi)
                return Observable.Return(OfflineAnswers.Start(id));
            return User.GetDatingData(id) is { IsPlaying: > 0 } playing
                ? Observable.Return(new ResponseStart { DateSpotList = playing })
                : AnswerOf(API.DateStart(id));
        }

        static void Take(ResponseGet answer)
        {
            User.UpdateDatingData(answer.DateSpotList);
            User.UpdateCharmLVListData(answer.GetCharmLvList);
            isGet.Value = true;
        }

        static void Take(ResponseEnd answer, DateShare share)
        {
            share.DateRewardDataBefore = Snapshot(share);
            User.UpdateDatingData(answer.DateSpotList);
            Tell(answer, share);
            share.RewardList.Clear();
            var result = answer.DateResult ?? new();
            share.RewardList.AddRange(Sum([.. result.ResultDataList, .. OtherGains(answer, result)]));

            User.Merge(answer);
            share.TUserHeroineInventory = null;
            Achievement.Instance.AddMission(answer.MissionProgressInfo);
            share.DateRewardDataAfter = Snapshot(share);
            share.RankUpScenarioID = ExecuteRankUpScenarioID(share, 0);
            WayHome.Keep(share);
        }

        /// <summary>Tells the running outing how it has ended.</summary>
        internal static void Tell(ResponseEnd answer, DateShare share)
        {
            var result = answer.DateResult ?? new() { MemorabiliaFlagNo = NoMemento };
            share.Memorabilia = MasterData.GetMHeroineMemorabiliaAll()
                .FirstOrDefault(row => row.HeroineId == share.HeroineId && row.FlagNo == result.MemorabiliaFlagNo);
            var spot = answer.DateSpotList.FirstOrDefault(spot => spot.Id == share.DateSceneArgument?.mDatingDataID);
            share.DateSpot = spot ?? share.DateSpot;
            share.Rank = int.TryParse(spot?.LotResult, out var rank) ? DateResultRank.D + rank : DateResultRank.D;
            share.HeroineLevelUpReward.Clear();
            share.HeroineLevelUpReward.AddRange(answer.HeroineRewardList);
            share.RewardList.Clear();
            share.RewardList.AddRange(result.ResultDataList);
        }

        /// <summary>
        /// Items of which the player now has more, but which are neither among the rewards of the outing nor among those
        /// of the heroine's new level.
        /// </summary>
        static IEnumerable<Reward> OtherGains(ResponseEnd answer, DateResult result)
        {
            var told = result.ResultDataList.Concat(answer.HeroineRewardList)
                .Where(static reward => reward.RewardType == (int)eRewardTypes.Item).ToList();
            return from item in answer.TUserItemInventoryList
                   let gain = item.Quantity - User.GetTUserItemMaterialQuantity(item.ItemId)
                       - told.Where(reward => reward.RewardId == item.ItemId).Sum(static reward => reward.Quantity)
                   where gain > 0
                   select new Reward { RewardType = (int)eRewardTypes.Item, RewardId = item.ItemId, Quantity = gain };
        }

        /// <summary>Adds up rewards of the same kind. Each kind keeps the position of its first reward.</summary>
        static IEnumerable<Reward> Sum(IEnumerable<Reward> rewards) =>
            from reward in rewards
            where reward.Quantity > 0
            group reward.Quantity by (reward.RewardType, reward.RewardId) into kind
            select new Reward { RewardType = kind.Key.RewardType, RewardId = kind.Key.RewardId, Quantity = kind.Sum() };

        static DateRewardData Snapshot(DateShare share) =>
            new(share.DateSpot?.SpotExp ?? 0, share.TUserHeroineInventory?.Exp ?? 0);

        static Observable<T> AnswerOf<T>(RequestObject<T> request) where T : class, IMessage<T> => Observable.Create<T>(observer =>
        {
            ResStatusException? refusal = null;
            return request.Failed(header =>
            {
                // Only errors concern the outing. Other states, such as maintenance, have dialogs of their own.
                if (header.ResStatus == (int)ResStatusCode.Error)
                    refusal = new(header);
                else
                    ResStatusHandler.SimpleFailed(header);
            }).Subscribe(answered => observer.OnNext(answered.Response),
                outcome => observer.OnCompleted(refusal is null ? outcome : Result.Failure(refusal)));
        });
    }
}
