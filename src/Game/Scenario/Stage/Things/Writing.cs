namespace Nerith.EventMacro;

/// <summary>Words that somebody has written by hand on a thing of the stage: a note, a sign, a label.</summary>
public sealed class Writing : Component
{
    [Authored] readonly string text = "";
    [Authored] readonly Color color = HandwrittenText.Ink;

    protected override void OnCreate() => Node.GetOrAdd<HandwrittenText>().Write(text, color);
}
