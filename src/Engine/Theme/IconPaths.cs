using System.Text.Json;
using SkiaSharp;

namespace Nerith.Engine;

/// <summary>The lines and areas of an icon on a square of 24 units.</summary>
sealed record IconPaths(SKPath? Stroke, SKPath? Fill)
{
    public const float Grid = 24;
    public const float StrokeWidth = 2;

    public static Dictionary<string, IconPaths> ReadAll(string file)
    {
        using var json = JsonDocument.Parse(File.ReadAllText(file));
        return json.RootElement.GetProperty("icons").EnumerateObject().ToDictionary(
            static icon => icon.Name,
            static icon => new IconPaths(Read(icon.Value, "stroke"), Read(icon.Value, "fill")));
    }

    static SKPath? Read(JsonElement icon, string part) =>
        icon.TryGetProperty(part, out var path) ? SKPath.ParseSvgPathData(path.GetString()!) : null;
}
