/*
 * Splits and joins the lines, while each record's own Parse and ToJson handle their content.
 */
using Nerith.ADV;

namespace Nerith.EventMacro;

/// <summary>Reads and writes files with one JSON record per line.</summary>
static class JsonLines
{
    /// <summary>
    /// Parses lazily, and anew on each enumeration; null text yields no records.
    /// </summary>
    public static IEnumerable<T> Read<T>(string? text) where T : JsonSerializable, new()
    {
        foreach (var line in text?.Split('\n', StringSplitOptions.RemoveEmptyEntries) ?? [])
        {
            var record = new T();
            record.Parse(line);
            yield return record;
        }
    }

    /// <summary>
    /// Read drops the empty piece after the last newline.
    /// </summary>
    public static string Write(IEnumerable<JsonSerializable> records) =>
        string.Concat(records.Select(static record => record.ToJson() + "\n"));
}
