namespace Nerith.ADV;

/// <summary>The parts that all rows have: position in the source, keyword and parameters.</summary>
public class ScenarioArgsBase : ArgsBase
{
    public string Row { get; private set; } = "";

    public string Cmd { get; private set; } = "";

    /// <summary>The parameters: one list for each condition.</summary>
    public List<object?> Param { get; private set; } = [];

    /// <summary>The parameters for the current condition. If it has no list, the first one is used.</summary>
    public List<object?> ParamList { get; private set; } = [];

    public JsonCommandElement Json { get; private set; } = new();

    public int Condition { get; private set; }

    public override void Parse(JsonCommandElement element)
    {
        Json = element;
        OnParse();
    }

    public void SetCondition(int condition)
    {
        Condition = condition;
        ParamList = Param.ElementAtOrDefault(condition) as List<object?> ?? Param.FirstOrDefault() as List<object?> ?? [];
    }

    /// <summary>The list of the current condition: empty if there is none, null if its entry is not a list.</summary>
    public List<object?>? FetchConditionOptionalParamList() =>
        Condition < Param.Count ? Param[Condition] as List<object?> : [];

    public static Vector3 ParseVector(string text)
    {
        if (text.AsSpan().Count(',') >= 2)
            return Utility.ParseVector(text);
        Log.Error($"s is no Vector format! s = {text}");
        return Vector3.Zero;
    }

    protected virtual void OnParse()
    {
        Row = Json.GetValue("row", "");
        Cmd = Json.GetValue("cmd", "");
        Param = Json.GetValue<List<object?>>("param", []);
        if (Param is [not List<object?>, ..])
            Log.Error("paramListList[0] == null");
        SetCondition(Condition);
    }
}

/// <summary>Arguments of one screenplay command, read from its JSON.</summary>
public abstract class ArgsBase
{
    public abstract void Parse(JsonCommandElement element);

    public void Parse(string? json)
    {
        if (string.IsNullOrEmpty(json))
            return;
        var element = new JsonCommandElement();
        element.Parse(json);
        Parse(element);
    }
}
