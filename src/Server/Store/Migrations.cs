namespace Nerith.Server;

/// <summary>
/// The steps from an empty file to the present form of the database; a file's version is the number of those that it
/// has had. Players' files depend on them: add a step at the end, and never change one that has been released.
/// </summary>
static class Migrations
{
    public static IReadOnlyList<Action<Database>> All { get; } =
    [
        static database => database.RunScript("""
            CREATE TABLE players (id INTEGER PRIMARY KEY, code TEXT NOT NULL UNIQUE, follow TEXT NOT NULL UNIQUE, password TEXT,
                keys INTEGER NOT NULL DEFAULT 0);
            -- By what a player is known: device ids and payment passwords, hashed. A player may have several.
            CREATE TABLE credentials (hash TEXT PRIMARY KEY, player INTEGER NOT NULL REFERENCES players(id)) WITHOUT ROWID;
            -- All that players own: one row a record, by its kind and its key within the kind.
            CREATE TABLE records (player INTEGER NOT NULL, kind TEXT NOT NULL, key TEXT NOT NULL, body BLOB NOT NULL,
                PRIMARY KEY (player, kind, key)) WITHOUT ROWID;
            -- What only the server knows, as JSON. The owner is a player, or 0 for the realm.
            CREATE TABLE states (owner INTEGER NOT NULL, name TEXT NOT NULL, key TEXT NOT NULL, body TEXT NOT NULL,
                PRIMARY KEY (owner, name, key)) WITHOUT ROWID;
            CREATE TABLE scores (board TEXT NOT NULL, player INTEGER NOT NULL REFERENCES players(id), score INTEGER NOT NULL,
                at INTEGER NOT NULL, PRIMARY KEY (board, player)) WITHOUT ROWID;
            CREATE INDEX scores_by_rank ON scores (board, score DESC, at);
            -- The recent calls that have changed something, so that none does it twice. "sent" is by the device's clock.
            CREATE TABLE calls (hash BLOB PRIMARY KEY, device TEXT NOT NULL, sent INTEGER NOT NULL, at INTEGER NOT NULL) WITHOUT ROWID;
            CREATE INDEX calls_by_age ON calls (at);
            -- When each device sent the latest of its calls that are no longer kept.
            CREATE TABLE forgotten_calls (device TEXT PRIMARY KEY, sent INTEGER NOT NULL) WITHOUT ROWID;
            -- What each device was last told, in case the answer got lost and the device asks again. Only that device can read it.
            CREATE TABLE receipts (device TEXT PRIMARY KEY, call BLOB NOT NULL, body BLOB NOT NULL, at INTEGER NOT NULL);
            CREATE INDEX receipts_by_age ON receipts (at);
            """),
        // Finds ranks without counting all who are better. See Scoreboard for what a place is.
        static database => database.RunScript("""
            CREATE TABLE standings (board TEXT NOT NULL, player INTEGER NOT NULL REFERENCES players(id), place INTEGER NOT NULL,
                PRIMARY KEY (board, player)) WITHOUT ROWID;
            CREATE UNIQUE INDEX standings_in_order ON standings (board, place);
            CREATE TABLE standing_levels (level INTEGER PRIMARY KEY);
            INSERT INTO standing_levels VALUES (0), (1), (2), (3), (4), (5), (6), (7);
            -- How many places begin with a prefix: all but the last "level" bytes.
            CREATE TABLE standing_counts (board TEXT NOT NULL, level INTEGER NOT NULL, prefix INTEGER NOT NULL, players INTEGER NOT NULL,
                PRIMARY KEY (board, level, prefix)) WITHOUT ROWID;
            CREATE TRIGGER standing_taken AFTER INSERT ON standings BEGIN
                INSERT INTO standing_counts SELECT NEW.board, level, NEW.place >> 8 * level, 1 FROM standing_levels WHERE true
                    ON CONFLICT DO UPDATE SET players = players + 1;
            END;
            CREATE TRIGGER standing_left AFTER DELETE ON standings BEGIN
                UPDATE standing_counts SET players = players - 1
                    WHERE board = OLD.board AND (level, prefix) IN (SELECT level, OLD.place >> 8 * level FROM standing_levels);
                DELETE FROM standing_counts WHERE players = 0
                    AND board = OLD.board AND (level, prefix) IN (SELECT level, OLD.place >> 8 * level FROM standing_levels);
            END;
            INSERT INTO standings SELECT board, player,
                (max(score, 0) << 32) + 4294967296 - row_number() OVER (PARTITION BY board, max(score, 0) ORDER BY at, player) FROM scores;
            DROP TABLE scores;
            """)
    ];
}
