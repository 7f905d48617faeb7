namespace Nerith.ADV;

/// <summary>A row of the running script, as commands receive it.</summary>
public sealed class ScenarioRow(JsonCommandElement element, int index = 0) : ScenarioCommandBase(Parsed(element))
{
    public int Index { get; } = index;

    /// <summary>Index of the row's first target, or else of the following row.</summary>
    public int NextIndex => Targets is [var first, ..] ? first : Index + 1;

    /// <summary>Whether the script waits for the command. False for keywords with "_A" at the end.</summary>
    public bool Waits => !Command.EndsWith(CommandAttribute.TwinEnding, StringComparison.Ordinal);

    /// <summary>Seconds after the beginning of the next line in which the row runs; 0 if it runs in its turn.</summary>
    public float Cue => Utility.Parse(Arguments.Json.GetValue("cue", ""), 0) / Utility.FramesPerSecond;

    /// <summary>Line number in the source file; 0 if unknown.</summary>
    public int RowInfo => Utility.Parse(Arguments.Row.Split(',').ElementAtOrDefault(1), 0);

    /// <summary>Key of the character whom the row names.</summary>
    public string Cid => Utility.GetCharacterCID(Name);

    public int Int(int index, int otherwise = 0) => Utility.Parse(Param(index), otherwise);

    public float Float(int index, float otherwise = 0) => Utility.Parse(Param(index), otherwise);

    static ScenarioArgsBase Parsed(JsonCommandElement element)
    {
        var arguments = new ScenarioArgsBase();
        arguments.Parse(element);
        return arguments;
    }
}
