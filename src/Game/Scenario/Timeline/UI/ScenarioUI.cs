namespace Nerith;

/// <summary>The interface of a timeline scenario.</summary>
public sealed partial class ScenarioUI : Component
{
    public bool IsFlashBack => NotBuilt.Yet("flashbacks", false);
}
