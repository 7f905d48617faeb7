namespace Nerith.UI;

/// <summary>Reports which toggle of the group on the same node has been switched on.</summary>
public sealed class ToggleGroupEx : Component
{
    public event Action<Toggle?>? OnChange;

    ToggleGroup Group => Node.GetOrAdd<ToggleGroup>();

    public IEnumerable<Toggle> GetToggles() => Group.Toggles;

    protected override void OnStart()
    {
        foreach (var toggle in GetToggles())
            toggle.Changed.Where(static isOn => isOn).Subscribe(_ => OnChange?.Invoke(Group.On)).AddTo(this);
    }
}
