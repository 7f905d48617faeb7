namespace Nerith.ADV;

/// <summary>The rows of a script.</summary>
public sealed class JsonCommandList : List<JsonCommandElement>
{
    /// <summary>Appends the rows of a JSON array. Faulty rows are logged and skipped.</summary>
    public void Parse(string? json)
    {
        if (string.IsNullOrEmpty(json))
        {
            Log.Error("JSON string is null!");
            return;
        }
        var read = JsonCommandElement.Read(json);
        if (read is not List<object?> rows)
        {
            Log.Error($"JSON string Invalid {(read is null ? "JSON" : "Scenario")} Format! \n json = {json}");
            return;
        }
        foreach (var row in rows)
            if (row is Dictionary<string, object?> map)
                Add(new JsonCommandElement(map));
            else
                Log.Error($"Command Type Invalid! \n class = {row?.GetType().Name}");
    }

    public override string ToString() => $"[{string.Join(',', this)}]";
}
