/*
 * Lists the menu entries for developer windows. Each opens its window when chosen, except the
 * gacha entry, which calls a method of the gacha options instead.
 */
using Nerith.EventMacroDebug;
using Nerith.Gacha;
using Nerith.SkillSystem.Fyrex;
using Nerith.Training;

namespace Nerith.Developer;

public sealed partial class DeveloperMenu
{
    public static IReadOnlyList<Tool> Windows { get; } =
    [
        new("Performance", static () => Open<PerformanceTest>()),
        new("Effects", static () => Open<EffectWindow>()),
        new("Scenario", static () => Open<EventMacroDebugWindow>()),
        new("Lessons", static () => Open<TrainingDebugWindow>()),
        new("Gacha", static () => GachaDevopts.Instance.Disable()),
        new("Log", static () => Open<LogWindow>())
    ];
}
