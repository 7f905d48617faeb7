namespace Nerith.Server;

/// <summary>A player's place on a board; equal scores share a rank.</summary>
public readonly record struct Standing(int Rank, string FollowCode, long Score);

/// <summary>One score for each player who takes part in something, such as an event.</summary>
public sealed class Scoreboard
{
    readonly Database database;
    readonly string board;

    internal Scoreboard(Database database, string board) => (this.database, this.board) = (database, board);

    public void Set(Player player, long score) => database.Execute($"""
        INSERT INTO scores (board, player, score, at) VALUES ({board}, {player.Id}, {score}, {player.Realm.Now})
        ON CONFLICT DO UPDATE SET score = excluded.score, at = excluded.at WHERE score != excluded.score
        """);

    /// <summary>None if she has no score here.</summary>
    public Standing? Of(Player player) => database.Rows<Standing?>($"""
        SELECT 1 + (SELECT count(*) FROM scores better WHERE better.board = own.board AND better.score > own.score), follow, score
        FROM scores own JOIN players ON id = player WHERE board = {board} AND player = {player.Id}
        """, static row => Read(row)).FirstOrDefault();

    /// <summary>The best first; of equals, who got there earlier.</summary>
    public IReadOnlyList<Standing> Top(int count, int skipped = 0) => database.Rows($"""
        SELECT rank() OVER (ORDER BY score DESC), follow, score FROM scores JOIN players ON id = player
        WHERE board = {board} ORDER BY score DESC, at, player LIMIT {count} OFFSET {skipped}
        """, Read);

    /// <summary>The follow codes of those with the nearest scores, the nearest first. It costs the same on a board of any length.</summary>
    public List<string> Near(long score, int count) => database.Rows($"""
        SELECT follow FROM
            (SELECT * FROM (SELECT player, score FROM scores WHERE board = {board} AND score >= {score} ORDER BY score LIMIT {count})
            UNION ALL
            SELECT * FROM (SELECT player, score FROM scores WHERE board = {board} AND score < {score} ORDER BY score DESC LIMIT {count}))
        JOIN players ON id = player ORDER BY abs(score - {score}), player LIMIT {count}
        """, static row => row.GetString(0));

    static Standing Read(System.Data.Common.DbDataReader row) => new(row.GetInt32(0), row.GetString(1), row.GetInt64(2));
}
