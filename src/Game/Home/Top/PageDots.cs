namespace Nerith.Home;

/// <summary>A dot for each page, of which one is lit. A page that is alone has none.</summary>
public sealed class PageDots : Component
{
    [Authored] readonly UI.UISwitch dot = null!;

    readonly List<UI.UISwitch> dots = [];

    public void Show(int page, int pages)
    {
        while (dots.Count < pages)
            dots.Add(dot.Another());
        foreach (var (index, each) in dots.Index())
        {
            each.Node.ActiveSelf = index < pages && pages > 1;
            each.SetMode(index == page ? UI.SwitchMode.PatternA : UI.SwitchMode.PatternB);
        }
    }
}
