namespace Nerith.Effect;

/// <summary>
/// Loads the assets of effects, once for all users, and unloads them when the last reference is given back. Effects get
/// their files from here too.
/// </summary>
public sealed partial class EffectResourcesManager : Component
{
    /// <summary>Seconds within which both files of an effect must have come.</summary>
    public const int BINARY_TIMEOUT = 45;

    const string ScenodeName = "EffectResourcesManager", InAppFolder = "Fyrex/UI/";

    /// <summary>The effects that come with the program. They need no master data and are never unloaded.</summary>
    public static readonly IReadOnlyList<string> InAppResourceNames =
    [
        "UI_00_CMN00_Touch", "UI_04_Mission_Clear", "UI_01_Title00_Logo",
        "UI_00_CMN03_Loading", "UI_00_CMN04_Confetti", "ui_05_gacha04_stillcard"
    ];

    static readonly PerGame<EffectResourcesManager?> instance = new(static () => null);

    readonly List<ResourceData> datas = [];

    public static EffectResourcesManager Instance => instance.Value.Alive() ?? (instance.Value = Create());

    /// <summary>
    /// Creates the manager for tools, in the open scene. Effects don't use it, and it doesn't react to changes of
    /// scenes. Nothing calls it.
    /// </summary>
    public static void SetEditModeInstance() =>
        instance.Value = (Scenes.FindNode(ScenodeName) ?? new Scenode(ScenodeName)).GetOrAdd<EffectResourcesManager>();

    /// <summary>Unloads every downloaded effect, whoever still refers to it.</summary>
    public static void Release()
    {
        if (instance.Value.Alive() is { } manager)
            manager.datas.FindAll(static data => !data.IsInAppResource).ForEach(manager.Unload);
    }

    public void Reference(string name) => FindResourceData(name)?.ReferenceCount.Increment();

    public void Release(string name)
    {
        if (FindResourceData(name) is { } data && data.ReferenceCount.Decrement() == 0)
            Unload(data);
    }

    /// <summary>Takes a reference and gives it back when an object is destroyed.</summary>
    public void ReferenceWhileAlive(string name, Scenode user)
    {
        Reference(name);
        var held = FindResourceData(name);
        user.WhenDestroyed(() =>
        {
            // After a return to the title, the name may belong to a new entry, to which this user has no reference.
            if (FindResourceData(name) == held)
                Release(name);
        });
    }

    public ResourceData? FindResourceData(string name) => datas.Find(data => data.Name == name);

    public ResourceData GetResourceData(string name)
    {
        if (FindResourceData(name) is { } known)
            return known;
        DebugLog.Log(LogMode.Effect, name);
        var data = new ResourceData(name);
        datas.Add(data);
        return data;
    }

    /// <summary>Delivers the data file and the pictures as they arrive.</summary>
    public Observable<EffectFile?> LoadBinary(string name)
    {
        var data = GetResourceData(name);
        return Observable.Merge(data.GetVfxb().Select(EffectFile? (file) => file),
            data.GetVfxt().Select(EffectFile? (file) => file))
            .Timeout(TimeSpan.FromSeconds(BINARY_TIMEOUT));
    }

    /// <summary>Delivers the template once both files are in memory, so that a copy of it is ready at once.</summary>
    public Observable<Scenode?> LoadPrefab(string name) =>
        LoadBinary(name).IgnoreElements().Select(static Scenode? (_) => null).Concat(GetResourceData(name).GetPrefab());

    /// <summary>Loads both files and delivers the name after each. The stream completes even if they fail.</summary>
    public Observable<string> PreloadBin(string name) => LoadBinary(name)
        .Catch(static (Exception error) =>
        {
            Log.Error("PreloadBin Chatch Error. " + error.Message);
            return Observable.Return<EffectFile?>(null);
        })
        .Select(_ => name);

    public Observable<string> PreloadBin(IEnumerable<string> names) =>
        names.Where(static name => !string.IsNullOrEmpty(name)).Select(PreloadBin).ToList().Merge();

    /// <summary>
    /// Loads an effect and keeps it until the active scene is unloaded. The callback comes in a later frame, also
    /// after a failure.
    /// </summary>
    public void Preload(string name, Action<string>? callback = null)
    {
        var data = GetResourceData(name);
        if (data.PreloadedScene is null)
            Reference(name);
        data.PreloadedScene = Scenes.Active.Name;
        LoadPrefab(name).Subscribe(static _ => { }, _ => MainThread.Post(() => callback?.Invoke(name)));
    }

    public void Preload(IEnumerable<string> names, Action<string>? callback = null)
    {
        foreach (var name in names)
            Preload(name, callback);
    }

    /// <summary>
    /// Delivers once no downloaded effect is held any more, with the number of frames that this took. Only tests call it.
    /// </summary>
    public Observable<long> WaitPlayEffects() =>
        GameFrames.Every.Select(static (_, frame) => (long)frame)
            .Where(_ => datas.TrueForAll(static data => data.IsInAppResource)).Take(1);

    /// <summary>The file at a path if it is in memory.</summary>
    public EffectFile? FyrexLoadResourceEvent(Scenode asker, string path)
    {
        var key = path.Replace(".bytes", "").Replace(FyrexConfigPath.RootDirectory + "/", "")
            .Replace(EffectLoader.PicturesEnding, EffectLoader.DataEnding);
        var name = EffectPathManager.Instance.GetKeyFromFyrexPath(key) is { Length: > 0 } known ? known
            : InAppResourceNames.FirstOrDefault(builtIn =>
                key.EndsWith(builtIn + EffectLoader.DataEnding, StringComparison.Ordinal)) ?? "";
        var data = FindResourceData(name);
        return path.Contains(EffectLoader.PicturesEnding) ? data?.Vfxt : data?.Vfxb;
    }

    public EffectFile? OnLoadResource(Scenode asker, string path) => FyrexLoadResourceEvent(asker, path);

    /// <summary>
    /// Finds or loads a file. A file that is loaded for the asker alone is given back when the asker is destroyed.
    /// </summary>
    public void OnLoadResourceAsync(Scenode asker, string path, Action<EffectFile?> callback)
    {
        if (FyrexLoadResourceEvent(asker, path) is { } file)
            callback(file);
        else if (path.StartsWith(InAppFolder, StringComparison.Ordinal))
            callback(EffectLoader.Default.Load(asker, path));
        else if (path.Contains(EffectLoader.PicturesEnding))
            Download<EffectPictures>(asker, path, callback);
        else
            Download<EffectData>(asker, path, callback);
    }

    protected override void OnDestroy()
    {
        EffectLoader.Current = EffectLoader.Default;
        Scenes.Unloaded -= UnloadPreloads;
    }

    static EffectResourcesManager Create()
    {
        var manager = new Scenode(ScenodeName).Add<EffectResourcesManager>();
        Scenes.Keep(manager.Node);
        EffectLoader.Current = new EffectLoader(manager.OnLoadResource, manager.OnLoadResourceAsync);
        Scenes.Unloaded += manager.UnloadPreloads;
        PerLogin.OnEnd(Release);
        return manager;
    }

    static void Download<T>(Scenode asker, string path, Action<EffectFile?> callback) where T : EffectFile =>
        ResourceLoader.LoadFor<T>(asker, path).DefaultIfEmpty().Subscribe(callback).AddTo(asker);

    void UnloadPreloads(Scene scene)
    {
        foreach (var data in datas.FindAll(data => data.PreloadedScene == scene.Name))
        {
            // Others may keep the entry alive; the next scene of this name must not give the same reference back again.
            data.PreloadedScene = null;
            Release(data.Name);
        }
    }

    void Unload(ResourceData data)
    {
        if (data.IsInAppResource)
            return;
        datas.Remove(data);
        data.Dispose();
    }
}
