using Microsoft.Data.Sqlite;

namespace Nerith.Server;

/// <summary>
/// The one file in which the server keeps its players. Statements are written as interpolated texts whose holes become
/// parameters, so that no value can ever turn into a command.
/// </summary>
sealed class Database : IDisposable
{
    const string Schema = """
        CREATE TABLE IF NOT EXISTS players (id INTEGER PRIMARY KEY, code TEXT NOT NULL UNIQUE, follow TEXT NOT NULL UNIQUE, password TEXT,
            keys INTEGER NOT NULL DEFAULT 0);
        -- By what a player is known: device ids and payment passwords, hashed. A player may have several.
        CREATE TABLE IF NOT EXISTS credentials (hash TEXT PRIMARY KEY, player INTEGER NOT NULL REFERENCES players(id)) WITHOUT ROWID;
        -- All that players own and have done: one row a record, by its kind and its key within the kind.
        CREATE TABLE IF NOT EXISTS records (player INTEGER NOT NULL, kind TEXT NOT NULL, key INTEGER NOT NULL, body BLOB NOT NULL,
            PRIMARY KEY (player, kind, key)) WITHOUT ROWID;
        -- Every call that has changed something, so that none does it twice.
        CREATE TABLE IF NOT EXISTS calls (hash BLOB PRIMARY KEY) WITHOUT ROWID;
        -- What each device was last told, in case the answer got lost and the device asks again. Only that device can read it.
        CREATE TABLE IF NOT EXISTS receipts (device TEXT PRIMARY KEY, call BLOB NOT NULL, body BLOB NOT NULL, at INTEGER NOT NULL);
        CREATE INDEX IF NOT EXISTS receipts_by_age ON receipts (at);
        """;

    readonly SqliteConnection connection;
    readonly Dictionary<string, SqliteCommand> commands = [];

    /// <param name="file">":memory:" for players who live as long as the server.</param>
    public Database(string file)
    {
        connection = new SqliteConnection(new SqliteConnectionStringBuilder { DataSource = file, Pooling = false }.ToString());
        connection.Open();
        foreach (var statement in (string[])["PRAGMA journal_mode = WAL", "PRAGMA foreign_keys = ON", Schema])
        {
            using var command = connection.CreateCommand();
            command.CommandText = statement;
            command.ExecuteNonQuery();
        }
    }

    /// <summary>How many rows have been written since the start.</summary>
    public long Changes => Value<long>($"SELECT total_changes()");

    /// <summary>Does all of it or nothing: what fails in between leaves no trace.</summary>
    public T InTransaction<T>(Func<T> work)
    {
        Execute($"BEGIN IMMEDIATE");
        try
        {
            var result = work();
            Execute($"COMMIT");
            return result;
        }
        catch
        {
            Execute($"ROLLBACK");
            throw;
        }
    }

    public void Execute(FormattableString statement) => Prepare(statement).ExecuteNonQuery();

    /// <summary>The first value of the first row, or the default when there is no row.</summary>
    public T? Value<T>(FormattableString query) => Rows(query, static row => row.GetFieldValue<T>(0)).FirstOrDefault();

    public List<T> Rows<T>(FormattableString query, Func<SqliteDataReader, T> read)
    {
        using var reader = Prepare(query).ExecuteReader();
        var rows = new List<T>();
        while (reader.Read())
            rows.Add(read(reader));
        return rows;
    }

    public void Dispose()
    {
        foreach (var command in commands.Values)
            command.Dispose();
        connection.Dispose();
    }

    SqliteCommand Prepare(FormattableString statement)
    {
        if (!commands.TryGetValue(statement.Format, out var command))
        {
            commands[statement.Format] = command = connection.CreateCommand();
            command.CommandText =
                string.Format(null, statement.Format, [.. Enumerable.Range(0, statement.ArgumentCount).Select(static i => $"@p{i}")]);
        }
        command.Parameters.Clear();
        for (var i = 0; i < statement.ArgumentCount; i++)
            command.Parameters.AddWithValue($"@p{i}", statement.GetArgument(i) ?? DBNull.Value);
        return command;
    }
}
