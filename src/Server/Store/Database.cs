using Microsoft.Data.Sqlite;
using Microsoft.Extensions.Logging;

namespace Nerith.Server;

/// <summary>
/// The one file in which the server keeps its players. Statements are written as interpolated texts whose holes become
/// parameters, so that no value can ever turn into a command.
/// </summary>
sealed class Database : IDisposable
{
    const string InMemory = ":memory:";

    /// <summary>SQLite's error codes for a damaged file, a full disk, and a file that is no database.</summary>
    const int Damaged = 11, Full = 13, NotADatabase = 26;

    readonly SqliteConnection connection;
    readonly IDisposable? hold;
    readonly Dictionary<string, SqliteCommand> commands = [];

    Database(string file)
    {
        if (file != InMemory)
        {
            hold = Disk.TryHold(file + ".lock")
                ?? throw new IOException($"{file} is in use by another game or server.").Because(Hindrance.RecordsInUse);
            KeepPrivate(file);
        }
        connection = new SqliteConnection(
            new SqliteConnectionStringBuilder { DataSource = file, Pooling = false }.ToString());
        try
        {
            connection.Open();
            RunScript("PRAGMA journal_mode = WAL; PRAGMA foreign_keys = ON");
        }
        catch (SqliteException error)
        {
            connection.Dispose();
            hold?.Dispose();
            throw Explain(file, error);
        }
    }

    /// <summary>An error that tells what to do, for one that SQLite names only in its own words.</summary>
    public static Exception Explain(string file, SqliteException error)
    {
        // On a full disk, some steps fail with other codes.
        if (IsForLackOfRoom(file, error))
            return new IOException($"The disk is full. Make room where {FolderOf(file)} lies: nothing is lost.", error)
                .Because(Hindrance.FullDisk);
        return error.SqliteErrorCode is Damaged or NotADatabase
            ? new InvalidDataException(
                $"{file} is damaged. Put a copy in its place, or move it away to begin with new players.", error)
                .Because(Hindrance.DamagedRecords)
            : new IOException($"{file} cannot be used. Make sure that it can be read and written. ({error.Message})", error);
    }

    /// <summary>The time of the copy that had to take the place of a damaged file; null if the file was sound.</summary>
    public DateTime? RestoredFrom { get; private set; }

    /// <summary>Whether a statement has failed because the disk is full.</summary>
    public static bool IsForLackOfRoom(string file, SqliteException error) => error.SqliteErrorCode == Full
        || file != InMemory && Disk.IsFullAt(FolderOf(file));

    /// <summary>How many migrations the file has had.</summary>
    public int Version => Value<int>($"PRAGMA user_version");

    /// <summary>How many rows have been written since the start.</summary>
    public long Changes => Value<long>($"SELECT total_changes()");

    /// <summary>
    /// Opens a file, or makes it, and brings it up to date. If a migration fails, the file stays as the one before has
    /// left it.
    /// </summary>
    /// <param name="file">":memory:" for players who live as long as the server.</param>
    public static Database Open(string file, IReadOnlyList<Action<Database>> migrations, ILogger log)
    {
        var database = new Database(file);
        try
        {
            // Files without a version name characters and cards by ids that belong to others now.
            if (database.Version == 0 && database.Value<bool>($"SELECT 1 FROM sqlite_schema WHERE name = 'players'"))
            {
                database.Dispose();
                log.LogWarning("{File} is too old to be carried over and now lies at {Aside}.", file, SetAside(file, "old"));
                database = new Database(file);
            }
            if (database.Version > migrations.Count)
                throw new InvalidDataException(
                    $"{file} was written by a newer version of the game. Update the game to go on with it.")
                    .Because(Hindrance.NewerRecords);
            for (var version = database.Version; version < migrations.Count; version++)
                database.Migrate(migrations[version], version + 1);
            return database;
        }
        catch
        {
            database.Dispose();
            throw;
        }
    }

    /// <summary>
    /// The same, but a file that is damaged or gone is restored from its copy, if it has one. The damaged file stays
    /// beside it under another name.
    /// </summary>
    public static Database OpenOrRestore(string file, DatabaseCopy copy, IReadOnlyList<Action<Database>> migrations, ILogger log)
    {
        if (!copy.Exists)
            return Open(file, migrations, log);
        Database? database = null;
        try
        {
            // An empty file would pass for a new database.
            if (new FileInfo(file) is { Exists: true, Length: > 0 })
            {
                database = Open(file, migrations, log);
                if (database.Value<string>($"PRAGMA quick_check(1)") == "ok")
                    return database;
            }
        }
        catch (Exception error) when (error is InvalidDataException { InnerException: SqliteException }
            or SqliteException { SqliteErrorCode: Damaged or NotADatabase })
        {
        }
        database?.Dispose();
        var time = copy.Time;
        log.LogWarning("{File} is damaged or gone. Its copy of {Time} takes its place; the damaged file now lies at {Aside}.",
            file, time, copy.Restore());
        database = Open(file, migrations, log);
        database.RestoredFrom = time;
        return database;
    }

    /// <summary>Runs work as one transaction: if it fails, nothing of it is kept.</summary>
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
            if (SQLitePCL.raw.sqlite3_get_autocommit(connection.Handle) == 0)
                Execute($"ROLLBACK");
            throw;
        }
    }

    public void Execute(FormattableString statement) => Prepare(statement).ExecuteNonQuery();

    /// <summary>Runs statements that take no values.</summary>
    public void RunScript(string script)
    {
        using var command = connection.CreateCommand();
        command.CommandText = script;
        command.ExecuteNonQuery();
    }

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
        hold?.Dispose();
    }

    static string FolderOf(string file) => Path.GetDirectoryName(Path.GetFullPath(file))!;

    /// <summary>
    /// Makes a new file that only its owner can read. SQLite gives the files that it adds the same rights.
    /// </summary>
    internal static void KeepPrivate(string file)
    {
        if (OperatingSystem.IsWindows() || File.Exists(file))
            return;
        const UnixFileMode owner = UnixFileMode.UserRead | UnixFileMode.UserWrite;
        var options = new FileStreamOptions
        {
            Mode = FileMode.CreateNew, Access = FileAccess.Write, UnixCreateMode = owner
        };
        new FileStream(file, options).Dispose();
    }

    /// <summary>Renames a file to a name with a number that no other has.</summary>
    internal static string SetAside(string file, string reason)
    {
        var aside = Enumerable.Range(1, int.MaxValue).Select(n => $"{file}.{reason}{n}")
            .First(static name => !File.Exists(name));
        File.Move(file, aside);
        return aside;
    }

    void Migrate(Action<Database> migration, int version) => InTransaction(() =>
    {
        migration(this);
        RunScript($"PRAGMA user_version = {version}");
        return version;
    });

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
