namespace Nerith.Developer;

/// <summary>The fogs that a developer may change while the game runs.</summary>
public static class ShaderGlobalPropertyDevopt
{
    static readonly List<ShaderGlobalPropertyManager> managers = [];

    public static IReadOnlyList<ShaderGlobalPropertyManager> Managers => managers;

    public static void AddOption(ShaderGlobalPropertyManager manager) => managers.Add(manager);

    public static void RemoveOption(ShaderGlobalPropertyManager manager) => managers.Remove(manager);
}
