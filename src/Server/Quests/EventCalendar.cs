using Nerith.Master;

namespace Nerith.Server;

/// <summary>
/// Moves the events along. One that the master data let run for more than a year is held in rounds of three weeks
/// instead, and the story events take turns; a season lasts two months and has a new number each time. Its shop, its
/// campaign and its ranking keep its dates. Game and server get the same ones.
/// </summary>
public sealed class EventCalendar(MasterTables authored)
{
    static readonly TimeSpan round = TimeSpan.FromDays(21), endless = TimeSpan.FromDays(366);

    /// <summary>A Monday, at the turn of the game's day.</summary>
    static readonly DateTime firstRound = new(2024, 1, 1, GameDefine.LOGIN_CHANGE_HOUR, 0, 0);

    const int SeasonMonths = 2, GachaBanner = 8;

    Edition? latest;

    sealed record Edition((int, int) Number, MasterTables Tables);

    /// <summary>The tables with the dates that hold at a time of the game's calendar.</summary>
    public MasterTables At(DateTime now)
    {
        var held = latest;
        if (held is null || held.Number != NumberAt(now))
            latest = held = new(NumberAt(now), new((authored.File0, authored.File1, Dated(authored.File2.Clone(), now))));
        return held.Tables;
    }

    /// <summary>The round and the season, on which all dates depend.</summary>
    public static (int Round, int Season) NumberAt(DateTime now) => (RoundOf(now), SeasonOf(now));

    /// <summary>Writes the dates that hold at a time into the tables, and returns them.</summary>
    public static MasterData2 Dated(MasterData2 tables, DateTime now)
    {
        var standing = tables.MEvent.Where(static row => IsEndless(row.StartAt, row.EndAt)).ToList();
        var stories = standing.FindAll(
            static row => (eEventTypes)row.Type is eEventTypes.MarathonA or eEventTypes.MarathonB);
        foreach (var row in standing)
        {
            // A story event whose turn it is not keeps the dates of its last round.
            var turn = stories.IndexOf(LeaderOf(row, tables));
            var roundsAgo = turn < 0 ? 0 : Modulo(RoundOf(now) - turn, stories.Count);
            var begin = firstRound + round * (RoundOf(now) - roundsAgo);
            var start = GameCalendar.Text(begin);
            var end = GameCalendar.Text(begin + round);
            if (row.Type == (int)eEventTypes.Season)
            {
                start = StartOfSeason(SeasonOf(now));
                end = StartOfSeason(SeasonOf(now) + 1);
                row.Value += SeasonOf(now);
            }
            row.StartAt = start;
            row.EndAt = end;
            row.PublishEndAt = end;
            // Its medals can be spent for one more round.
            foreach (var goods in tables.MShop.Where(goods => goods.EventId == row.Id))
            {
                goods.StartAt = start;
                goods.EndAt = GameCalendar.Text(begin + 2 * round);
            }
            foreach (var campaign in tables.MCampaign.Where(campaign => campaign.ImageName == row.Banner))
            {
                campaign.StartAt = start;
                campaign.EndAt = end;
            }
            foreach (var ranking in tables.MRanking.Where(ranking => ranking.EventId == row.Id).ToList())
                tables.MRanking.Add(Renumber(ranking, now, (start, end)));
        }
        return tables;
    }

    /// <summary>The start of the round before the one that begins at a time.</summary>
    public static string RoundBefore(string start) => GameCalendar.Text((GameCalendar.Parse(start) ?? default) - round);

    /// <summary>
    /// Every round has a ranking with a number of its own, by which a game remembers whose result it has shown. The
    /// last round's is returned; it is still asked for.
    /// </summary>
    static MRanking Renumber(MRanking ranking, DateTime now, (string Start, string End) round)
    {
        ranking.Id += RoundOf(now);
        ranking.LimitAt = round.End;
        return new(ranking) { Id = ranking.Id - 1, LimitAt = round.Start };
    }

    /// <summary>
    /// The event whose dates an event follows. The banner of an event's gacha comes and goes with that event; all
    /// others go by themselves.
    /// </summary>
    static MEvent LeaderOf(MEvent row, MasterData2 tables) =>
        row.Type == GachaBanner && tables.MGacha.FirstOrDefault(gacha => gacha.Id == row.Value) is { } gacha
            ? tables.MEvent.FirstOrDefault(leader => leader.Id == gacha.EventId) ?? row
            : row;

    static bool IsEndless(string start, string end) => GameCalendar.Parse(end) - GameCalendar.Parse(start) > endless;

    static int RoundOf(DateTime now) => (int)Math.Floor((now - firstRound) / round);

    static int SeasonOf(DateTime now)
    {
        var day = now - firstRound.TimeOfDay;
        return (int)Math.Floor(((day.Year - firstRound.Year) * 12 + day.Month - firstRound.Month) / (double)SeasonMonths);
    }

    static string StartOfSeason(int season) => GameCalendar.Text(firstRound.AddMonths(season * SeasonMonths));

    static int Modulo(int number, int divisor) => (number % divisor + divisor) % divisor;
}
