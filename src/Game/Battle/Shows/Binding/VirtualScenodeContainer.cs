namespace Nerith.Battle;

/// <summary>Which real object plays each part of a timeline.</summary>
/// <param name="initializeHandler">Fills the parts that never change, whenever the container begins anew.</param>
public sealed class VirtualScenodeContainer(Action<IVirtualScenodeContainer>? initializeHandler = null)
    : IVirtualScenodeContainer, IDisposable
{
    readonly Dictionary<VirtualScenode, Scenode?> map = [];

    public T? Get<T>(VirtualScenode tag) where T : class => Get(tag, typeof(T)) as T;

    public IDestroyable? Get(VirtualScenode tag, Type type) => SkillSystemUtility.GetPart(map.GetValueOrDefault(tag), type);

    public void Set(VirtualScenode tag, Scenode? node) => map[tag] = node;

    public void Clear() => map.Clear();

    public void Init()
    {
        Clear();
        initializeHandler?.Invoke(this);
    }

    public void Dispose() => initializeHandler = null;
}

public interface IVirtualScenodeContainer
{
    T? Get<T>(VirtualScenode tag) where T : class;

    /// <summary>The object of a part, or its component of a type; none when nothing living plays it.</summary>
    IDestroyable? Get(VirtualScenode tag, Type type);

    void Set(VirtualScenode tag, Scenode? node);

    void Clear();

    /// <summary>Forgets the parts of the timeline before.</summary>
    void Init();
}
