using System.Text.Json;

namespace Nerith.Engine;

/// <summary>Reads members of a glTF file's description, of which most are optional.</summary>
static class GltfJson
{
    /// <summary>A member of an object; null when there is none, or when this is no object.</summary>
    public static JsonElement? At(this JsonElement owner, string name) =>
        owner.ValueKind == JsonValueKind.Object && owner.TryGetProperty(name, out var value) ? value : null;

    public static JsonElement[] ListAt(this JsonElement owner, string name) =>
        owner.At(name) is { } list ? [.. list.EnumerateArray()] : [];

    public static float[]? NumbersAt(this JsonElement owner, string name) =>
        owner.At(name) is { } list ? [.. list.EnumerateArray().Select(static number => number.GetSingle())] : null;

    public static JsonElement? Extra(this JsonElement owner, string name) => owner.At("extras")?.At(name);

    /// <summary>The whole number that follows the name of a member.</summary>
    public static int NextInt(this ref Utf8JsonReader json) => json.Read() ? json.GetInt32() : 0;
}
