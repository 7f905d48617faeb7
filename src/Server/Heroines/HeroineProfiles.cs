using Nerith.Api.DataUserInventory;
using Nerith.Api.DataUserProfile;
using Nerith.Api.Profile;

namespace Nerith.Server;

/// <summary>Answers what the heroines' notebooks show.</summary>
static class HeroineProfiles
{
    [Operation("api/profile/get")]
    static ResponseGet Get(Player player, RequestGet request) => new()
    {
        TUserHeroineInventoryList = { player.Heroines },
        TUserScenarioInventoryList = { player.All<TUserScenarioInventory>() },
        TUserVoiceInventoryList = { player.All<TUserVoiceInventory>() },
        DateSpotList = { player.All<Api.DataUserDating.DateSpot>() },
        HeroineRankingList = { new HeroineRanking { ScoreDataList = { player.Scores().Select(player.Shown) } } }
    };

    static ScoreData Shown(this Player player, Api.DataScoreData.ScoreData entry) => new()
    {
        HeroineId = entry.HeroineId,
        ScoreList = { entry.ScoreList },
        RankingOrder = player.Realm.HeroineBoard(entry.HeroineId).Of(player)?.Rank ?? 0
    };
}
