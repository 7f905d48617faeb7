using System.Text.Json.Nodes;
using Nerith.Makers.Content;
using Nerith.Makers.Stages;
using static System.FormattableString;

namespace Nerith.Makers.Places;

/// <summary>
/// Writes the files of named places from content/Scenario/Positions.txt: one for each pattern, its cameras, and all
/// names.
/// </summary>
public sealed class PositionMaker : IContentMaker
{
    const string Folder = "AssetBundle/Scenario/EventMacro/Camera";

    /// <summary>Each value's name in the table, its key in the files, and how many numbers it has.</summary>
    static readonly (string Name, string Key, int Count)[] values =
    [
        ("camera", "offset", 3), ("angles", "angle", 3), ("lens", "fov", 1), ("shift", "background-offset", 2),
        ("zoom", "background-scale", 1), ("at", "POS", 3), ("faces", "ROTATE", 3)
    ];

    public IReadOnlyList<string> Code => ["Places", "Stages"];

    public static string TableIn(string content) => Path.Combine(content, "Scenario", "Positions.txt");

    /// <summary>The names of the places of all patterns.</summary>
    public static IEnumerable<string> Names(string content) =>
        Line.ReadAll(TableIn(content)).SelectMany(pattern => pattern.Body).Select(line => line.Word(0)).Distinct();

    public IEnumerable<ContentStep> Plan(string content, string build)
    {
        if (!File.Exists(TableIn(content)))
            yield break;
        var patterns = Line.ReadAll(TableIn(content));
        var files = patterns.Select(pattern => pattern.Word(0)).Concat(["PositionDefine", "TypeDefine"]).Select(FileOf);
        yield return new([TableIn(content)], [.. files], () =>
        {
            Write("PositionDefine", Names(content));
            Write("TypeDefine", patterns.Select(pattern => Record("def_name", pattern)));
            foreach (var pattern in patterns)
                Write(pattern.Word(0), pattern.Body.Select(line => Record("name", line)));
        });

        string FileOf(string name) => Path.Combine(build, Folder, name + ".bytes");

        void Write(string name, IEnumerable<string> lines) => File.WriteAllText(FileOf(name), string.Join('\n', lines) + '\n');
    }

    static string Record(string nameKey, Line line)
    {
        var record = new JsonObject { [nameKey] = line.Word(0) };
        foreach (var (name, key, count) in values)
        {
            if (line.Numbers(name) is not { } numbers)
                continue;
            if (numbers.Length != count)
                throw line.Fault($"{name}= needs {count} numbers");
            record[key] = count == 1 ? numbers[0] : $"[{string.Join(", ", numbers.Select(number => Invariant($"{number}")))}]";
        }
        return line.Unread.FirstOrDefault() is { } unknown
            ? throw line.Fault($"a place has no {unknown}=") : record.ToJsonString();
    }
}
