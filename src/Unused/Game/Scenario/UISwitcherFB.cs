namespace Nerith.UI.Pairs;

/// <summary>Shows one object during a flashback and another one otherwise.</summary>
public sealed class UISwitcherFB : Component, IUpdate
{
    [Authored] readonly Scenode objOff = null!, objOn = null!;
    [Authored] readonly Scenario.ScenarioUI scenarioUI = null!;

    public void Update()
    {
        objOn.ActiveSelf = scenarioUI.IsFlashBack;
        objOff.ActiveSelf = !scenarioUI.IsFlashBack;
    }
}
