using Microsoft.Data.Sqlite;

namespace Nerith.Server;

/// <summary>
/// A sound copy of a database beside it, no older than the last start or end of its server. It takes the database's
/// place when that is damaged or gone.
/// </summary>
sealed class DatabaseCopy(string file)
{
    readonly string path = file + ".copy";

    public bool Exists => File.Exists(path);

    /// <summary>When the copy was made, in the machine's own time.</summary>
    public DateTime Time => File.GetLastWriteTime(path);

    /// <summary>Copies the database while others go on using it. If that fails, the former copy stays.</summary>
    public void Take()
    {
        var next = path + ".next";
        File.Delete(next);
        Database.KeepPrivate(next);
        using (var connection = new SqliteConnection(new SqliteConnectionStringBuilder { DataSource = file, Pooling = false }.ToString()))
        {
            connection.Open();
            using var copying = connection.CreateCommand();
            // Reads every table, so that a damaged database never replaces a sound copy.
            copying.CommandText = "VACUUM INTO @next";
            copying.Parameters.AddWithValue("@next", next);
            copying.ExecuteNonQuery();
        }
        using (var written = new FileStream(next, FileMode.Open, FileAccess.ReadWrite))
            written.Flush(flushToDisk: true);
        File.Move(next, path, overwrite: true);
    }

    /// <summary>Puts the copy in the place of the database, which nobody may have open.</summary>
    /// <returns>Where the damaged database lies now; null if there was none.</returns>
    public string? Restore()
    {
        var aside = File.Exists(file) ? Database.SetAside(file, "damaged") : null;
        // What the damaged database had not taken in yet would be added to the copy.
        foreach (var ending in new[] { "-wal", "-shm" })
            if (File.Exists(file + ending))
                File.Move(file + ending, (aside ?? file + ".lost") + ending, overwrite: true);
        var next = file + ".next";
        File.Copy(path, next, overwrite: true);
        File.Move(next, file);
        return aside;
    }
}
