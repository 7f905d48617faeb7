namespace Nerith;

/// <summary>Lets templates name the types of this project, which are found only while it is loaded.</summary>
public static class UnusedTypes
{
    public static void Load() { }
}
