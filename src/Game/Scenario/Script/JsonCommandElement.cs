using System.Globalization;
using System.Text.Encodings.Web;
using System.Text.Json;

namespace Nerith.ADV;

/// <summary>
/// A JSON object, such as a row of a script. Values are kept as read (dictionary, list, string, long, double, bool) and
/// converted on access.
/// </summary>
public sealed class JsonCommandElement(Dictionary<string, object?>? map = null)
{
    static readonly JsonSerializerOptions readable = new() { Encoder = JavaScriptEncoder.UnsafeRelaxedJsonEscaping };

    public JsonCommandElement(string key, object? value) : this(new Dictionary<string, object?> { [key] = value }) { }

    public Dictionary<string, object?>? JsonDic { get; private set; } = map;

    public string JsonString => JsonSerializer.Serialize(JsonDic, readable);

    public JsonValue? this[string key] => JsonDic?.TryGetValue(key, out var value) == true ? new JsonValue(value) : null;

    public void SetData(Dictionary<string, object?>? data) => JsonDic = data ?? JsonDic;

    /// <summary>Reads a JSON object. Any other text is ignored.</summary>
    public void Parse(string? json) => SetData(Read(json) as Dictionary<string, object?>);

    public T GetValue<T>(string key, T otherwise) => JsonDic?.GetValueOrDefault(key) is T value ? value : otherwise;

    public int GetValue(string key, int otherwise) => Converted(key, Convert.ToInt32, otherwise);

    public float GetValue(string key, float otherwise) => Converted(key, Convert.ToSingle, otherwise);

    public override string ToString() => JsonString;

    /// <summary>Parses a JSON text; null if it is not valid JSON.</summary>
    internal static object? Read(string? json)
    {
        try
        {
            using var document = JsonDocument.Parse(json ?? "");
            return Plain(document.RootElement);
        }
        catch (JsonException)
        {
            return null;
        }
    }

    static object? Plain(JsonElement value) => value.ValueKind switch
    {
        JsonValueKind.Object => value.EnumerateObject().GroupBy(static field => field.Name)
            .ToDictionary(static fields => fields.Key, static fields => Plain(fields.Last().Value)),
        JsonValueKind.Array => value.EnumerateArray().Select(Plain).ToList(),
        JsonValueKind.String => value.GetString(),
        JsonValueKind.Number => value.TryGetInt64(out var whole) ? whole : (object)value.GetDouble(),
        JsonValueKind.True or JsonValueKind.False => value.GetBoolean(),
        _ => null
    };

    T Converted<T>(string key, Func<object, IFormatProvider, T> convert, T otherwise)
    {
        try
        {
            return JsonDic?.GetValueOrDefault(key) is { } value ? convert(value, CultureInfo.InvariantCulture) : otherwise;
        }
        catch (Exception error) when (error is FormatException or InvalidCastException or OverflowException)
        {
            return otherwise;
        }
    }
}

/// <summary>A value of a row.</summary>
public readonly record struct JsonValue(object? Value)
{
    /// <summary>The value as a string; null if it is anything else, even a number.</summary>
    public string? Str => Value as string;
}
