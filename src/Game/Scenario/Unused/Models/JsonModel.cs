using System.Text.Encodings.Web;
using System.Text.Json;

namespace Nerith.Velmor;

/// <summary>A thin object around one record, whose JSON text it is written as.</summary>
public abstract class JsonModel<TJson>(TJson json) where TJson : class
{
    static readonly JsonSerializerOptions format = new()
    {
        PropertyNamingPolicy = JsonNamingPolicy.SnakeCaseLower,
        Encoder = JavaScriptEncoder.UnsafeRelaxedJsonEscaping,
    };

    /// <summary>The very record, and no copy.</summary>
    public TJson ToJson() => json;

    public override string ToString() => JsonSerializer.Serialize(json, format);

    protected TJson Copy() => JsonSerializer.Deserialize<TJson>(ToString(), format)!;
}
