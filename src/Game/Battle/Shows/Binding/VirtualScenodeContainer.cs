namespace Nerith.Battle;

/// <summary>The objects that play the parts of a timeline.</summary>
/// <param name="initializeHandler">Sets the parts that are the same for all timelines. It runs whenever the container is
/// initialized.</param>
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

/// <summary>Who plays which part in a timeline, so that one show fits every user and target.</summary>
public interface IVirtualScenodeContainer
{
    T? Get<T>(VirtualScenode tag) where T : class;

    /// <summary>The object of a part, or its component of a type. Null if there is none, or if it has been destroyed.</summary>
    IDestroyable? Get(VirtualScenode tag, Type type);

    void Set(VirtualScenode tag, Scenode? node);

    void Clear();

    /// <summary>Forgets the parts of the last timeline and sets those that are always the same.</summary>
    void Init();
}
