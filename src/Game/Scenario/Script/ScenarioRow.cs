namespace Nerith.ADV;

/// <summary>A row in its place in the running script, as a command gets it.</summary>
public sealed class ScenarioRow(JsonCommandElement element, int index = 0) : ScenarioCommandBase(Parsed(element))
{
    public int Index { get; } = index;

    /// <summary>Its first target, or the row after it.</summary>
    public int NextIndex => Targets is [var first, ..] ? first : Index + 1;

    /// <summary>False for the twin of a command, which starts the same work and lets the script go on.</summary>
    public bool Waits => !Command.EndsWith(CommandAttribute.TwinEnding, StringComparison.Ordinal);

    /// <summary>Its line in the file from which it was made; 0 when that is not known.</summary>
    public int RowInfo => Utility.Parse(Arguments.Row.Split(',').ElementAtOrDefault(1), 0);

    /// <summary>The key on the stage of the character whom it names.</summary>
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
