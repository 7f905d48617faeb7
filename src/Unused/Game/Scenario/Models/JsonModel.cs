using System.Text.Encodings.Web;
using System.Text.Json;

namespace Nerith.Velmor;

/// <summary>Base class of objects that wrap one record and are written as its JSON.</summary>
public abstract class JsonModel<TJson>(TJson json) where TJson : class
{
    static readonly JsonSerializerOptions format = new()
    {
        PropertyNamingPolicy = JsonNamingPolicy.SnakeCaseLower,
        Encoder = JavaScriptEncoder.UnsafeRelaxedJsonEscaping,
    };

    /// <summary>The wrapped record itself, not a copy.</summary>
    public TJson ToJson() => json;

    public override string ToString() => JsonSerializer.Serialize(json, format);

    protected TJson Copy() => JsonSerializer.Deserialize<TJson>(ToString(), format)!;
}
