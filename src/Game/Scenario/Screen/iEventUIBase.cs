namespace Nerith.ADV;

/// <summary>A window of the scenario's screen; see <see cref="ADVScenarioCommonUI.Register"/>.</summary>
public interface iEventUIBase
{
    void Pause(bool isPaused) { }

    /// <summary>Called when the player hides the windows or shows them again.</summary>
    void Disable(bool isDisabled) { }

    /// <summary>Called at the end of the scenario. The window closes without calling back.</summary>
    void End() { }
}
