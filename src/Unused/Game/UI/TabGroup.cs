namespace Nerith.UI;

/// <summary>Copies a tab several times. A click switches one tab on or off, without changing the others.</summary>
public sealed class TabGroup : Component
{
    [Authored] readonly Tab tab = null!;
    [Authored] readonly int tabNum = 1;

    readonly List<Tab> tabs = [];

    public Action<Tab>? OnClick { get; set; }

    public void ClickTab(Tab clicked)
    {
        if (!clicked.IsSelectable)
            return;
        clicked.SetActive(!clicked.IsOn);
        OnClick?.Invoke(clicked);
    }

    public void ForEachTab<T>(Action<T> action)
    {
        foreach (var each in tabs.OfType<T>())
            action(each);
    }

    protected override void OnCreate()
    {
        tabs.Add(tab);
        for (var i = 1; i < tabNum; i++)
        {
            var copy = tab.Node.Clone();
            copy.Name = $"{tab.Node.Name}{i}";
            tabs.Add(copy.Get<Tab>()!);
        }
        foreach (var each in tabs)
        {
            each.OnClick = ClickTab;
            each.SetActive(false);
        }
    }
}

/// <summary>One tab of a <see cref="TabGroup"/>. A button in it says <c>clicked="Click"</c>.</summary>
public class Tab : Component
{
    public Action<Tab>? OnClick { get; set; }

    public Action<Tab>? OnActivate { get; set; }

    public Action<Tab>? OnDeactivate { get; set; }

    /// <summary>Whether the tab is on. Setting it does not run the actions.</summary>
    [Authored] public bool IsOn { get; set; } = true;

    [Authored] public bool IsSelectable { get; set; } = true;

    public void Click() => OnClick?.Invoke(this);

    public void SetActive(bool value)
    {
        if (value == IsOn)
            return;
        if (value)
            Activate();
        else
            Deactivate();
        IsOn = value;
    }

    public void Activate() => OnActivate?.Invoke(this);

    public void Deactivate() => OnDeactivate?.Invoke(this);
}
