namespace Nerith.UI;

/// <summary>The presenter of a tabbed list that decides everything in its view.</summary>
public class ToggleGroupPresenter : UIPresenter
{
    protected ToggleGroupListView view => (ToggleGroupListView)baseView;

    protected override void OnAwake() => view.OnAwake();
}
