using Nerith.Api.DataScoreData;
using Nerith.Api.DataUserInventory;
using Score = Nerith.Api.DataUserProfile.Score;

namespace Nerith.Server;

/// <summary>A player's scores with each heroine, which her profile shows and her ranking compares.</summary>
static class HeroineScores
{
    public static Scoreboard HeroineBoard(this Realm realm, int heroineId) => realm.Scores($"heroine {heroineId}");

    /// <summary>
    /// Enters the player's score with a heroine into her ranking. A player without any takes no part.
    /// </summary>
    public static void RankFor(this Player player, int heroineId)
    {
        var total = ScoresOf(player, heroineId).ScoreList.Sum(static score => score.Value);
        if (total > 0)
            player.Realm.HeroineBoard(heroineId).Set(player, total);
    }

    /// <summary>Updates the rankings of all heroines with whom something has changed in this call.</summary>
    public static void RankForHeroines(this Player player)
    {
        var changed = player.Changed<TUserHeroineInventory>().Select(static heroine => heroine.HeroineId)
            .Concat(player.Changed<TUserScenarioInventory>().Select(static episode => episode.HeroineId))
            .Concat(player.Changed<TUserVoiceInventory>().Select(static voice => voice.HeroineId));
        foreach (var heroineId in changed.Where(static id => id > 0).Distinct().ToList())
            player.RankFor(heroineId);
    }

    public static IEnumerable<ScoreData> Scores(this Player player) =>
        player.Realm.Master.Rows<MHeroine>().Select(row => ScoresOf(player, row.Id));

    static ScoreData ScoresOf(Player player, int heroineId)
    {
        var master = player.Realm.Master;
        var heroine = player.Heroines.FirstOrDefault(heroine => heroine.HeroineId == heroineId) ?? new();
        return new()
        {
            HeroineId = heroineId,
            CharacterId = heroine.DispUserCharacterId,
            ScoreList =
            {
                Episodes("heroine_scenario", eScenarioType.Heroine),
                Episodes("character_scenario", eScenarioType.Character),
                Episodes("card_scenario", eScenarioType.Card),
                Score("voice", player.All<TUserVoiceInventory>().Count(voice => voice.HeroineId == heroineId)),
                Score("memorabilia", heroine.MemorabiliaFlag.Count('1'),
                    master.Rows<MHeroineMemorabilia>().Count(row => row.HeroineId == heroineId)),
                Score("dating_score", heroine.DatingScore),
                Score("training_score", heroine.TrainingScore)
            }
        };

        Score Episodes(string name, eScenarioType type) => Score(name,
            player.All<TUserScenarioInventory>().Count(episode => episode.HeroineId == heroineId && episode.Type == (int)type),
            master.Rows<MHeroineScenario>().Count(row => row.HeroineId == heroineId && row.Type == (int)type));

        static Score Score(string name, int value, int max = 0) => new() { Name = name, Value = value, Max = max };
    }
}
