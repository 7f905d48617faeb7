using Nerith.Home;

namespace Nerith.UI;

// What the tutorial asks of the home screen.
public sealed partial class UIManager
{
    HomeTopPresenter? HomeTop =>
        AddedTransform.Node.Find("Home/ContentLayer/UISafeArea")?.Children.FirstOrDefault()?.Get<HomeTopPresenter>();

    /// <summary>Has the home screen offer its mission button for the tutorial, if it is there.</summary>
    public void EmphasisMissionButton(Action action) => HomeTop?.EmphasisMissionButton(action);

    public IEnumerator<Wait> WaitHomeTopOpen()
    {
        if (HomeTop is { } top)
            yield return Wait.For(top.WaitViewOpen());
    }
}
