namespace Nerith;

/// <summary>A component of which the loaded scenes hold one. A second one removes itself.</summary>
public abstract class SingletonActorbase<T> : Component where T : SingletonActorbase<T>
{
    static T? instance;

    public static T? Instance
    {
        get
        {
            instance = instance.Alive() ?? Scenes.FindFirst<T>();
            if (instance is null)
                Log.Warn($"{typeof(T).Name} をアタッチしているScenodeはありません");
            return instance;
        }
    }

    /// <summary>For those who can do without: it neither searches nor warns.</summary>
    public static T? Existing
    {
        get => instance.Alive();
        protected set => instance = value;
    }

    protected override void OnCreate()
    {
        if (Instance is not { } kept || kept == this)
            return;
        Destroy();
        Log.Error($"{typeof(T).Name} は既に他のScenodeにアタッチされているため、コンポーネントを破棄しました. アタッチされているScenodeは {kept.Node.Name} です.");
    }
}
