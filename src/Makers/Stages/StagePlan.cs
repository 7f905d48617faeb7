using System.Collections.Concurrent;
using System.Text.Json.Nodes;
using Nerith.Makers.Models;

namespace Nerith.Makers.Stages;

/// <summary>
/// The content of a stage's file and the shared kit: paints, parts, moods, scenes, and what stands where.
/// </summary>
sealed class StagePlan
{
    static readonly (char Letter, string Mood)[] hours = [('A', "morning"), ('B', "noon"), ('C', "evening"), ('D', "night")];

    readonly ConcurrentDictionary<Line, Lazy<Mesh>> bodies = [];

    public StagePlan(string file, IEnumerable<string> kit)
    {
        Name = Path.GetFileNameWithoutExtension(file);
        foreach (var line in kit.Append(file).SelectMany(Line.ReadAll))
            Read(line);
    }

    public string Name { get; }

    /// <summary>Whether it comes with the program, to be shown before anything is downloaded.</summary>
    public bool IsBuiltIn { get; private set; }

    /// <summary>Whether battles are fought there, so that it keeps their cameras' room free.</summary>
    public bool IsField { get; private set; }

    /// <summary>Where its model lies in the built content, without an ending.</summary>
    public string Address => IsBuiltIn ? $"Stages/{Name}" : $"{StageMaker.Scenes}/{Name}";

    public Dictionary<string, Paint> Paints { get; } = [];

    public Dictionary<string, List<Line>> Parts { get; } = [];

    public JsonObject Moods { get; } = [];

    /// <summary>The scenes that show it, each with its mood.</summary>
    public Dictionary<string, string> Scenes { get; } = [];

    public List<Line> Things { get; } = [];

    /// <summary>The soft body that a line describes. It is made once, as that takes long and all copies are alike.</summary>
    public Mesh BodyOf(Line line) => bodies.GetOrAdd(line, static line => new(() => SoftSolids.Soft(line))).Value;

    void Read(Line line)
    {
        switch (line.Word(0))
        {
            case "paint":
                Paints[line.Word(1)] = new(line);
                break;
            case "part":
                Parts[line.Word(1)] = line.Body;
                break;
            case "mood":
                ReadMood(line);
                break;
            case "map":
                IsField = line.Words.Contains("field");
                foreach (var (letter, mood) in hours)
                    Scenes[$"Bmap_{line.Word(1)}_{letter}"] = mood;
                break;
            case "scene":
                var named = line.Word(2);
                Scenes[line.Word(1)] = Moods.ContainsKey(named) ? named : throw line.Fault($"there is no mood \"{named}\"");
                break;
            case "builtin":
                IsBuiltIn = true;
                break;
            default:
                Things.Add(line);
                break;
        }
    }

    /// <summary>Changes the moods that the line names, or all if it names none.</summary>
    void ReadMood(Line line)
    {
        foreach (var name in line.Words.Length > 1 ? line.Words[1..] : [.. Moods.Select(mood => mood.Key)])
        {
            var mood = Moods[name] ??= new JsonObject();
            foreach (var row in line.Body.Prepend(line))
                foreach (var (key, text) in row.Values)
                    mood[key] = text.StartsWith('#') ? text
                        : row.Numbers(key) is [var first, var second] ? new JsonArray(first, second)
                        : row.Number(key);
        }
    }
}
