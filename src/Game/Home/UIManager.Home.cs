using Nerith.Home;

namespace Nerith.UI;

// What the tutorial asks of the home screen.
public sealed partial class UIManager
{
    internal HomeTopPresenter? HomeTop =>
        AddedTransform.Node.Find("Home/ContentLayer/UISafeArea")?.Children.FirstOrDefault()?.Get<HomeTopPresenter>();

    public IEnumerator<Wait> WaitHomeTopOpen()
    {
        if (HomeTop is { } top)
            yield return Wait.For(top.WaitViewOpen());
    }
}
