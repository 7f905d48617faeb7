using Nerith.Api.DataUserInventory;
using Nerith.Api.Scenario;

namespace Nerith.Server;

/// <summary>Counts how often a player has watched each episode of a heroine or a card.</summary>
static class Episodes
{
    [Operation("api/scenario/complete")]
    static ResponseComplete Complete(Player player, RequestComplete request)
    {
        var episode = player.All<TUserScenarioInventory>().FirstOrDefault(owned => owned.ScenarioId == request.HeroineScenarioId)
            ?? throw new GameError(ErrorCode.Error, "このシナリオはまだ解放されていません");
        episode.WatchCnt++;
        var answer = player.Answer<ResponseComplete>();
        answer.TUserScenarioInventory = episode;
        return answer;
    }
}
