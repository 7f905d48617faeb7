namespace Nerith.Server;

/// <summary>
/// One score for each player who takes part in something, such as an event. Of equal scores the earlier stands first,
/// so that no two players share a rank. Every question costs the same however many there are.
/// </summary>
/// <remarks>
/// A place is a number that sorts as the board does: the score, and below it who came first. The database keeps count
/// of the places that begin with the same bytes, so a rank is the sum of a few counts.
/// </remarks>
public sealed class Scoreboard
{
    /// <summary>The lower half of a place; who comes first to a score has the highest.</summary>
    const int OrderBits = 32;

    const long FirstInOrder = (1L << OrderBits) - 1;
    const int TopLevel = 7;

    readonly Database database;
    readonly string board;

    internal Scoreboard(Database database, string board) => (this.database, this.board) = (database, board);

    /// <summary>Sets a player's score. One who has this score already keeps the place.</summary>
    public void Set(Player player, long score)
    {
        ArgumentOutOfRangeException.ThrowIfNotEqual(score, Math.Clamp(score, 0, int.MaxValue));
        if (PlaceOf(player) is { } held && held >> OrderBits == score)
            return;
        var first = score << OrderBits | FirstInOrder;
        database.Execute($"DELETE FROM standings WHERE board = {board} AND player = {player.Id}");
        var next = database.Value<long>($"""
            SELECT coalesce(min(place) - 1, {first}) FROM standings
            WHERE board = {board} AND place BETWEEN {first - FirstInOrder} AND {first}
            """);
        database.Execute($"INSERT INTO standings (board, player, place) VALUES ({board}, {player.Id}, {next})");
    }

    public void Add(Player player, int gain) => Set(player, Math.Min((Of(player)?.Score ?? 0) + gain, int.MaxValue));

    /// <summary>The player's place on this board; null without a score.</summary>
    public Standing? Of(Player player) =>
        PlaceOf(player) is { } place ? new(RankOf(place), player.User.FollowCode, place >> OrderBits) : null;

    /// <summary>The best first.</summary>
    public IReadOnlyList<Standing> Top(int count, int skipped = 0)
    {
        var rank = skipped;
        return database.Rows($"""
            SELECT follow, place FROM standings JOIN players ON id = player
            WHERE board = {board} AND place <= {PlaceAt(skipped + 1)} ORDER BY place DESC LIMIT {count}
            """, row => new Standing(++rank, row.GetString(0), row.GetInt64(1) >> OrderBits));
    }

    /// <summary>The follow codes of those with the nearest scores, the nearest first.</summary>
    public List<string> Near(long score, int count)
    {
        var place = score << OrderBits;
        return database.Rows($"""
            WITH
                above AS (SELECT * FROM standings WHERE board = {board} AND place >= {place} ORDER BY place LIMIT {count}),
                below AS (SELECT * FROM standings WHERE board = {board} AND place < {place} ORDER BY place DESC LIMIT {count})
            SELECT follow FROM (SELECT * FROM above UNION ALL SELECT * FROM below) JOIN players ON id = player
            ORDER BY abs((place >> {OrderBits}) - {score}), player LIMIT {count}
            """, static row => row.GetString(0));
    }

    long? PlaceOf(Player player) =>
        database.Value<long?>($"SELECT place FROM standings WHERE board = {board} AND player = {player.Id}");

    /// <summary>
    /// One more than the places above. On every level, those are the places that share all bytes but a higher last one.
    /// </summary>
    int RankOf(long place) => database.Value<int>($"""
        SELECT 1 + coalesce(sum(players), 0) FROM standing_levels CROSS JOIN standing_counts USING (level)
        WHERE board = {board} AND prefix > {place} >> 8 * level AND prefix <= {place} >> 8 * level | 255
        """);

    /// <summary>
    /// The place at a rank; −1 below the last rank. Goes down the levels, always into the bytes under which the rank
    /// lies.
    /// </summary>
    long PlaceAt(int rank)
    {
        var place = 0L;
        for (var level = TopLevel; level >= 0; level--)
        {
            var branches = database.Rows($"""
                SELECT prefix, players FROM standing_counts
                WHERE board = {board} AND level = {level} AND prefix BETWEEN {place << 8} AND {place << 8 | 255}
                ORDER BY prefix DESC
                """, static row => (Prefix: row.GetInt64(0), Players: row.GetInt32(1)));
            if (rank > branches.Sum(static branch => branch.Players))
                return -1;
            foreach (var (prefix, players) in branches)
            {
                place = prefix;
                if (rank <= players)
                    break;
                rank -= players;
            }
        }
        return place;
    }
}

/// <summary>A player's place on a board.</summary>
public readonly record struct Standing(int Rank, string FollowCode, long Score);
