namespace Nerith.General;

// The title cards of episodes, which cover the game while a story loads.
public sealed partial class Loading
{
    [Authored] readonly LoadingScenarioPresenter scenario = null!;

    /// <summary>Shows an episode's title card, and gives the progress of its label when it has one.</summary>
    public NowLoading.Parameters? ShowScenario(LoadingScenarioArgument argument)
    {
        Show(LoadingType.Scenario);
        scenario.OnAwake(argument);
        return scenario.View?.NowLoading?.Show(LoadingMini.WordType.Loading);
    }

    /// <summary>False, with nothing changed, when the card is to finish its entrance first.</summary>
    public bool HideScenario(bool waitAnim)
    {
        if (waitAnim && scenario.IsAnimating)
            return false;
        scenario.Dispose();
        Hide();
        return true;
    }
}
