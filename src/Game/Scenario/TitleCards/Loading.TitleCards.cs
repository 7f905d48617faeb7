namespace Nerith.General;

// The title cards of episodes, which are shown while a story is loading.
public sealed partial class Loading
{
    [Authored] readonly LoadingScenarioPresenter scenario = null!;

    /// <summary>
    /// Shows an episode's title card. Returns the parameters of its loading label; null if it has none.
    /// </summary>
    public NowLoading.Parameters? ShowScenario(LoadingScenarioArgument argument)
    {
        Show(LoadingType.Scenario);
        scenario.OnAwake(argument);
        return scenario.View?.NowLoading?.Show(LoadingMini.WordType.Loading);
    }

    /// <summary>
    /// Hides the title card. If <paramref name="waitAnim"/> is true and the card is still appearing, nothing happens and
    /// the result is false.
    /// </summary>
    public bool HideScenario(bool waitAnim)
    {
        if (waitAnim && scenario.IsAnimating)
            return false;
        scenario.Dispose();
        Hide();
        return true;
    }
}
