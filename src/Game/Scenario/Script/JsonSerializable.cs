namespace Nerith.ADV;

/// <summary>A record that writes itself into one JSON object, and reads itself from one.</summary>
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
