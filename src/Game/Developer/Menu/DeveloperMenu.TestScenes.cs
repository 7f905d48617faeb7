namespace Nerith.Developer;

public sealed partial class DeveloperMenu
{
    public static IReadOnlyList<Tool> TestScenes { get; } =
    [
    ];
}
