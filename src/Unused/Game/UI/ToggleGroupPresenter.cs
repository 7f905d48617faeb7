namespace Nerith.UI;

/// <summary>The presenter of tabbed lists whose logic is in the view.</summary>
public class ToggleGroupPresenter : UIPresenter
{
    protected ToggleGroupListView view => (ToggleGroupListView)baseView;

    protected override void OnAwake() => view.OnAwake();
}
