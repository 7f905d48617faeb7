using Nerith.Gacha;

namespace Nerith.Developer;

public sealed partial class DeveloperMenu
{
    public static IReadOnlyList<Tool> Windows { get; } =
    [
        new("Gacha", static () => Open<GachaDebugWindow2>())
    ];
}
