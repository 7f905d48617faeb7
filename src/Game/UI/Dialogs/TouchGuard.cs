namespace Nerith.General;

/// <summary>Keeps every touch from the game while it is shown.</summary>
public static class TouchGuard
{
    public static bool IsShown => false;

    public static void Show() => NotBuilt.Yet("touch guard");

    public static void Hide() { }
}
