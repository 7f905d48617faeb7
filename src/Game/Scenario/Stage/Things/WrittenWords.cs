namespace Nerith.EventMacro;

/// <summary>Words that somebody has written by hand on a thing of the stage.</summary>
public sealed class WrittenWords : Component
{
    [Authored] readonly string words = "";

    protected override void OnCreate() => Node.GetOrAdd<HandwrittenText>().Write(words);
}
