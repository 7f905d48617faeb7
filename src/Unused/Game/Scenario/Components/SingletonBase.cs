namespace Nerith.QuarnScriptEngine;

public abstract class SingletonBase : Component
{
    /// <summary>Called when the component has become the single instance.</summary>
    public virtual void Initialize() { }
}

/// <summary>
/// Base class of components with a single instance, which is created on first use and survives changes of scenes. Further
/// instances destroy themselves.
/// </summary>
public abstract class SingletonActorbase<T> : SingletonBase where T : SingletonActorbase<T>, new()
{
    static readonly PerGame<T?> instance = new(static () => null);

    public static T Instance =>
        instance.Value.Alive() ?? Adopt(Scenes.FindFirst<T>() ?? new Scenode(typeof(T).FullName!).Add<T>());

    protected override void OnCreate()
    {
        if (Adopt((T)this) != this)
            Destroy();
    }

    static T Adopt(T candidate)
    {
        if (instance.Value.Alive() is { } known)
            return known;
        instance.Value = candidate;
        candidate.Initialize();
        Scenes.Keep(candidate.Node);
        return candidate;
    }
}
