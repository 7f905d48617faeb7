using System.Globalization;
using System.Numerics;
using System.Text.Json.Nodes;

namespace Nerith.Makers.Screenplays;

/// <summary>A command of a script, as the game reads it.</summary>
sealed class Row(string command, params object[] parameters)
{
    /// <summary>Commands expect at least this many parameters.</summary>
    const int LeastParameters = 4;

    readonly Dictionary<string, string> keys = [];

    public string Command => command;

    /// <summary>Whom or what the row is about; empty if it doesn't say.</summary>
    public string Name => keys.GetValueOrDefault("name", "");

    /// <summary>The frames after the beginning of a line in which the row runs; empty if it runs before it.</summary>
    public string Cue => keys.GetValueOrDefault("cue", "");

    public object[] Parameters { get; set; } = parameters;

    /// <summary>Whether another picture begins.</summary>
    public bool IsCut => Command == "MOVE_CAMERA_A" && Text(Parameters[1]) == "0";

    /// <summary>The rows to which the command can jump; null for others.</summary>
    public List<int>? Targets { get; set; }

    public object this[string key] { set => keys[key] = Text(value); }

    public bool Has(string key) => keys.ContainsKey(key);

    public JsonObject ToJson(TextLine origin)
    {
        var texts = Parameters.Select(Text).Concat(Enumerable.Repeat("", Math.Max(0, LeastParameters - Parameters.Length)));
        var row = new JsonObject { ["cmd"] = command };
        foreach (var (key, value) in keys.Where(pair => pair.Value != ""))
            row[key] = value;
        row["param"] = new JsonArray(new JsonArray([.. texts.Select(text => (JsonNode)text)]));
        if (Targets is not null)
            row["targets"] = new JsonArray([.. Targets.Select(target => (JsonNode)target)]);
        row["row"] = $"{origin.File},{origin.Number}";
        return row;
    }

    public static int Frames(float seconds) => (int)MathF.Round(seconds * 60);

    public static string Text(object value) => value switch
    {
        Vector3 vector => $"{Text(vector.X)},{Text(vector.Y)},{Text(vector.Z)}",
        float number => (MathF.Round(number, 3) + 0).ToString(CultureInfo.InvariantCulture),
        _ => Convert.ToString(value, CultureInfo.InvariantCulture)!,
    };
}
