namespace Nerith.Scenario;

/// <summary>
/// The parent of a timeline scene's characters, props and effects. Props are hidden until a track uses one.
/// </summary>
public sealed class ScenarioObjects : Component
{
    readonly Dictionary<string, Scenode> itemDic = [];

    public Scenode ItemFolder { get; private set; } = null!;

    public void FillOutSerializeField()
    {
        ItemFolder = Node.Find(nameof(ItemFolder)) ?? new Scenode(nameof(ItemFolder), Node);
        ItemFolder.ActiveSelf = false;
    }

    /// <summary>Adds a prop. If the name is taken, the existing prop stays registered.</summary>
    public void AddItemDic(string name, Scenode item)
    {
        if (itemDic.TryAdd(name, item))
            item.SetParent(ItemFolder);
    }

    public Scenode? GetItem(string name) => itemDic.GetValueOrDefault(name).Alive();

    protected override void OnCreate() => FillOutSerializeField();
}
