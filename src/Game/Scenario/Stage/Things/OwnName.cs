using Nerith.ADV;

namespace Nerith.EventMacro;

/// <summary>The player's name, written by hand on a thing of the stage.</summary>
public sealed class OwnName : Component
{
    /// <summary>What follows the name, as on the front of a letter.</summary>
    [Authored] readonly string title = "";
    [Authored] readonly Color color = HandwrittenText.Ink;

    protected override void OnCreate() => Node.GetOrAdd<HandwrittenText>().Write(ADVSceneManager.PlayerName + title, color);
}
