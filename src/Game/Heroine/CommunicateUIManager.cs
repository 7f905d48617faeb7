namespace Nerith.UI;

/// <summary>The screens of the scene in which the player visits a heroine.</summary>
public sealed partial class CommunicateUIManager
{
    public enum SubView { None, Profile, Dating, HeartScope, Lesson }
}
