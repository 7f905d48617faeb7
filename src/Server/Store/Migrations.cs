namespace Nerith.Server;

/// <summary>
/// The steps from an empty file to the present form of the database; a file's version is the number of those that it has had.
/// Players' files depend on them: add a step at the end, and never change one that has been released.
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
            """)
    ];
}
