namespace Nerith.UI;

/// <summary>
/// Loads sprite atlases by name. Each is loaded once for all its users, and released when the last one has released it.
/// </summary>
public sealed class SpriteAtlasLoader
{
    static readonly PerGame<SpriteAtlasLoader> instance = new(static () => new SpriteAtlasLoader());

    readonly Dictionary<SpriteAtlasSetting.Setting, Data> datas = [];

    /// <summary>Calls back with an atlas as soon as it is loaded. Disposing the result releases the atlas.</summary>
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

        /// <summary>
        /// Loads the atlas unless it is loaded or being loaded. After a failure, the next call tries again for all
        /// users.
        /// </summary>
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
