namespace Nerith.Scenario;

/// <summary>The root of a timeline scene's characters, props and effects. Props wait out of sight until a track takes one.</summary>
public sealed class ScenarioObjects : Component
{
    readonly Dictionary<string, Scenode> itemDic = [];

    public Scenode ItemFolder { get; private set; } = null!;

    public void FillOutSerializeField()
    {
        ItemFolder = Node.Find(nameof(ItemFolder)) ?? new Scenode(nameof(ItemFolder), Node);
        ItemFolder.ActiveSelf = false;
    }

    /// <summary>The first item of a name stays.</summary>
    public void AddItemDic(string name, Scenode item)
    {
        if (itemDic.TryAdd(name, item))
            item.SetParent(ItemFolder);
    }

    public Scenode? GetItem(string name) => itemDic.GetValueOrDefault(name).Alive();

    protected override void OnCreate() => FillOutSerializeField();
}
