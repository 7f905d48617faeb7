namespace Nerith.ADV;

/// <summary>The arguments of a TALK row in a timeline scene.</summary>
public sealed class TalkCommandArg : ScenarioArgsBase
{
    public string Name => Json.GetValue("name", "");

    public string Serif => ParamList.ElementAtOrDefault(3) as string ?? "";
}

/// <summary>The arguments of a SEL row, which lists the rows of its branches under "target".</summary>
public sealed class SelectCommandArg : ScenarioArgsBase
{
    public IReadOnlyList<int> Target =>
        [.. Json.GetValue<List<object?>>("target", []).OfType<long>().Select(static row => (int)row)];
}
