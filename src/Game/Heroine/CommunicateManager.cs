namespace Nerith.UI;

/// <summary>The scene in which the player visits a heroine.</summary>
public sealed partial class CommunicateManager
{
    /// <summary>The heroine who was visited last.</summary>
    public static int HeroineId => NotBuilt.Yet("the heroine who was visited last", 1);
}
