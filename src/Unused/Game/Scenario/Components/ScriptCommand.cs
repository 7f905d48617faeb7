using System.Text.Json;
using System.Text.Json.Nodes;

namespace Nerith.QuarnScriptEngine;

/// <summary>Writes a command as a JSON object, with its name under "com" followed by its arguments.</summary>
public static class ScriptCommand
{
    const string NameKey = "com";

    public static JsonObject Create(string name, IReadOnlyDictionary<string, object?>? arguments = null)
    {
        var command = new JsonObject { [NameKey] = name };
        foreach (var (key, value) in arguments?.AsEnumerable() ?? [])
            command.Add(key, JsonSerializer.SerializeToNode(value));
        return command;
    }

    public static string? GetCommandName(JsonObject command) => (string?)command[NameKey];
}
