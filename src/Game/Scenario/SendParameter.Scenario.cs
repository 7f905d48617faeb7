namespace Nerith.UI;

// Argument of the scenario scene.
public static partial class SendParameter
{
    public static void AddScenarioSceneArgument(this Arguments? data, ScenarioData scenario) =>
        data?[ScenarioData.key] = scenario;
}
