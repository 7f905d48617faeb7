namespace Nerith.ADV;

/// <summary>A window of the scenario's screen; see <see cref="ADVScenarioCommonUI.Register"/>.</summary>
public interface iEventUIBase
{
    void Pause(bool isPaused) { }

    /// <summary>The player has put the windows away, or brought them back.</summary>
    void Disable(bool isDisabled) { }

    /// <summary>The scenario is over. Whoever waits for this window is not told.</summary>
    void End() { }
}
