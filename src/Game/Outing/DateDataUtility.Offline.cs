using Nerith.Api.DataUserDating;
using Nerith.Api.Dating;

namespace Nerith.Date;

public static partial class DateDataUtility
{
    /// <summary>What the server would say to a developer's outing, which costs no ticket and is forgotten with the game.</summary>
    static class OfflineAnswers
    {
        const int Gain = 100;

        /// <summary>Every outing that there is.</summary>
        public static ResponseGet Get() => new()
        {
            DateSpotList = { MasterData.GetMDatingAll().Select(static row => User.GetDatingData(row.Id) ?? new DateSpot { Id = row.Id }) },
            GetCharmLvList = { User.GetCharmLVList() }
        };

        public static ResponseStart Start(int id) => new() { DateSpotList = Spot(id, isPlaying: true, "[3,5,2]") };

        public static ResponseCancel Cancel(int id) => new() { DateSpotList = Spot(id, isPlaying: false, "") };

        public static ResponseEnd End(int id)
        {
            var spot = Spot(id, isPlaying: false, $"{DateResultRank.S - DateResultRank.D}");
            spot.SpotExp += Gain;
            return new()
            {
                DateSpotList = { spot },
                DateResult = new() { SpotExp = Gain, MemorabiliaFlagNo = Mementos.None }
            };
        }

        static DateSpot Spot(int id, bool isPlaying, string ranks)
        {
            var spot = User.GetDatingData(id)?.Clone() ?? new DateSpot { Id = id };
            (spot.IsPlaying, spot.LotResult) = (isPlaying ? 1 : 0, ranks);
            return spot;
        }
    }
}
