namespace Nerith.ADV;

/// <summary>Base class of records that are stored as a JSON object.</summary>
public abstract class JsonSerializable
{
    public string ToJson() => ToJson(new JsonCommandElement([])).JsonString;

    public void Parse(string? json)
    {
        var element = new JsonCommandElement();
        element.Parse(json);
        Parse(element);
    }

    public virtual JsonCommandElement ToJson(JsonCommandElement element) => element;

    public virtual void Parse(JsonCommandElement element) { }
}
