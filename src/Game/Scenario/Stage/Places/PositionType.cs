using Nerith.ADV;

namespace Nerith.EventMacro;

/// <summary>The default camera view of the position pattern with the same name.</summary>
public sealed class PositionType : JsonSerializable
{
    public string Name { get; set; } = "";

    public CameraFixedPoint DefaultPoint { get; } = new();

    public override void Parse(JsonCommandElement element)
    {
        Name = element["def_name"]?.Str ?? Name;
        DefaultPoint.Parse(element);
    }

    public override JsonCommandElement ToJson(JsonCommandElement element)
    {
        element.JsonDic!["def_name"] = Name;
        return DefaultPoint.ToJson(element);
    }
}

public sealed class PositionTypeList
{
    const string DefaultPointName = "基準位置";

    readonly List<PositionType> m_list = [];

    public int Count => m_list.Count;

    /// <summary>The type with this name; null if there is none. A type can only be stored under its own name.</summary>
    public PositionType? this[string name]
    {
        get => m_list.Find(type => type.Name == name);
        set
        {
            if (name == "" || value?.Name != name)
                return;
            m_list.RemoveAll(type => type.Name == name);
            m_list.Add(value);
        }
    }

    public List<string> Keys() => m_list.ConvertAll(static type => type.Name);

    public void Parse(string? text)
    {
        m_list.Clear();
        m_list.AddRange(JsonLines.Read<PositionType>(text));
        m_list.ForEach(static type => type.DefaultPoint.Name = DefaultPointName);
    }

    public string ToJson() => JsonLines.Write(m_list);
}
