using Nerith.Makers.Shows;

namespace Nerith.Makers.Scenes;

/// <summary>A line of a scene, with the lines that are indented below it.</summary>
/// <param name="Text">What stands after the colon.</param>
sealed record Step(ScriptLine Line, string? Text, List<Step> Below)
{
    public static List<Step> ReadAll(string file)
    {
        List<Step> steps = [];
        var open = new Stack<Step>();
        TextLine.ReadEach(file, line =>
        {
            while (open.TryPeek(out var above) && above.Line.Source.Indent >= line.Indent)
                open.Pop();
            var step = Read(line);
            (open.TryPeek(out var parent) ? parent.Below : steps).Add(step);
            open.Push(step);
        });
        return steps;
    }

    static Step Read(TextLine line)
    {
        var parts = string.Join(' ', line.Words).Split(':', 2);
        var text = parts is [_, var said] ? said.Trim() : null;
        return new(new ScriptLine(line, parts[0].Words(), new Dictionary<string, string>()), text, []);
    }
}
