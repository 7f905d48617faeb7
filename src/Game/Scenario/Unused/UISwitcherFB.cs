namespace Nerith.UI.Pairs;

/// <summary>Shows one of two objects in a story's flashback and the other outside of it.</summary>
public sealed class UISwitcherFB : Component, IUpdate
{
    [Authored] readonly Scenode objOff = null!, objOn = null!;
    [Authored] readonly Scenario.ScenarioUI scenarioUI = null!;

    public void Update() => objOff.ActiveSelf = !(objOn.ActiveSelf = scenarioUI.IsFlashBack);
}
