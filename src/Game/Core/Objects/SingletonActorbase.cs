namespace Nerith;

/// <summary>A component of which the loaded scenes hold one. A second one removes itself.</summary>
public abstract class SingletonActorbase<T> : Component where T : SingletonActorbase<T>
{
    static readonly PerGame<T?> instance = new(static () => null);

    public static T? Instance
    {
        get
        {
            var found = instance.Value = Existing ?? Scenes.FindFirst<T>();
            if (found is null)
                Log.Warn($"{typeof(T).Name} をアタッチしているScenodeはありません");
            return found;
        }
    }

    /// <summary>
    /// The instance if it is known already. Unlike <see cref="Instance"/>, this neither searches nor warns.
    /// </summary>
    public static T? Existing
    {
        get => instance.Value.Alive();
        protected set => instance.Value = value;
    }

    protected override void OnCreate()
    {
        if (Instance is not { } kept || kept == this)
            return;
        Destroy();
        Log.Error($"{typeof(T).Name} は既に他のScenodeにアタッチされているため、コンポーネントを破棄しました. アタッチされているScenodeは {kept.Node.Name} です.");
    }
}
