namespace Nerith.UI;

/// <summary>Loads each atlas once for all who ask for it by name, and lets go of it when the last of them has.</summary>
public sealed class SpriteAtlasLoader
{
    static readonly PerGame<SpriteAtlasLoader> instance = new(static () => new SpriteAtlasLoader());

    readonly Dictionary<SpriteAtlasSetting.Setting, Data> datas = [];

    /// <summary>Hands over an atlas: at once if it is loaded, else when it is. Disposing the answer gives it back.</summary>
    public static IDisposable Register(string tag, Action<SpriteAtlas>? callback)
    {
        if (SpriteAtlasSetting.Find(tag) is { } setting)
            return instance.Value.Use(setting, callback);
        Log.Error($"There is no atlas \"{tag}\": add it to {SpriteAtlasSetting.Path}.xml.");
        return Disposable.Empty;
    }

    IDisposable Use(SpriteAtlasSetting.Setting setting, Action<SpriteAtlas>? callback)
    {
        if (!datas.TryGetValue(setting, out var data))
            datas[setting] = data = new Data(setting);
        data.Users++;
        var waiting = data.Load().Subscribe(atlas => callback?.Invoke(atlas));
        return Disposable.Create(() =>
        {
            waiting.Dispose();
            if (--data.Users > 0)
                return;
            datas.Remove(setting);
            data.Unload();
        });
    }

    sealed class Data(SpriteAtlasSetting.Setting setting)
    {
        readonly ReactiveProperty<SpriteAtlas?> spriteAtlas = new();
        bool isLoading;

        public int Users { get; set; }

        /// <summary>After a failure, the next who asks tries again for all who wait.</summary>
        public Observable<SpriteAtlas> Load()
        {
            if (spriteAtlas.Value is null && !isLoading)
            {
                isLoading = true;
                setting.CreateObservable().Subscribe(Loaded, _ => isLoading = false);
            }
            return spriteAtlas.WhereNotNull().Take(1);
        }

        public void Unload() => setting.Release(spriteAtlas.Value);

        void Loaded(SpriteAtlas? atlas)
        {
            if (Users > 0)
                spriteAtlas.Value = atlas;
            else
                setting.Release(atlas);
        }
    }
}

/// <summary>Keeps atlases loaded for as long as its screen lives.</summary>
public sealed class SpriteAtlasUnload : Component
{
    [Authored] readonly string[] unloadSpriteAtlas = [];

    protected override void OnCreate()
    {
        foreach (var name in unloadSpriteAtlas)
            SpriteAtlasLoader.Register(name, null).AddTo(this);
    }
}
