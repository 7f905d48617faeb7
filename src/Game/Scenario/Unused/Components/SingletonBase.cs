namespace Nerith.QuarnScriptEngine;

public abstract class SingletonBase : Component
{
    /// <summary>It has become the one of its kind.</summary>
    public virtual void Initialize() { }
}

/// <summary>A component that is made when it is first asked for, and lives through all scenes. A second one removes itself.</summary>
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
