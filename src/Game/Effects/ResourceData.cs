namespace Nerith.Effect;

public sealed partial class EffectResourcesManager
{
    /// <summary>The three assets of one effect, and the number of their users.</summary>
    public sealed class ResourceData(string name) : IDisposable
    {
        readonly LoadingInfo<Scenode> template = new();
        readonly LoadingInfo<EffectData> vfxb = new();
        readonly LoadingInfo<EffectPictures> vfxt = new();

        public string Name { get; } = name;

        public ReferenceCount ReferenceCount { get; } = new(safe: true);

        /// <summary>The scene at whose end the preload gives its reference back.</summary>
        public string? PreloadedScene { get; set; }

        public bool IsInAppResource { get; } = InAppResourceNames.Contains(name);

        public EffectData? Vfxb => vfxb.Asset;

        public EffectPictures? Vfxt => vfxt.Asset;

        static EffectPathManager Paths => EffectPathManager.Instance;

        public Observable<Scenode?> GetPrefab() => template.LoadingManage(() => Load<Scenode>("", Paths.GetAddress));

        public Observable<EffectData?> GetVfxb() =>
            vfxb.LoadingManage(() => Load<EffectData>(EffectLoader.DataEnding, Paths.GetFyrexAdddress));

        public Observable<EffectPictures?> GetVfxt() => vfxt.LoadingManage(() => Load<EffectPictures>(
            EffectLoader.PicturesEnding,
            name => Paths.GetFyrexAdddress(name).Replace(EffectLoader.DataEnding, EffectLoader.PicturesEnding)));

        /// <summary>Gives the assets back, unless they are built in. Subscribers that still wait get null.</summary>
        public void Dispose()
        {
            if (IsInAppResource)
                return;
            // Subscribers that wait for the files ask for the template next, so it must come last.
            vfxb.Dispose();
            vfxt.Dispose();
            template.Dispose();
        }

        Observable<T?> Load<T>(string ending, Func<string, string> address) where T : class =>
            IsInAppResource ? ResourceLoader.LoadAsync<T>(InAppFolder + Name + ending)
                : ResourceLoader.AssetBundleLoadAsync<T>(address(Name));
    }

    /// <summary>
    /// One asset that is loaded once for all subscribers. The load ends when the last of them has left.
    /// </summary>
    sealed class LoadingInfo<T> : IDisposable where T : class
    {
        IDisposable? Disposable;
        Action<T?>? Loaded;
        bool isDisposed;

        public T? Asset { get; private set; }

        public Observable<T?> LoadingManage(Func<Observable<T?>> load) => Observable.Create<T?>(observer =>
        {
            if (Asset is not null || isDisposed)
            {
                ObserverAction(Asset);
                return R3.Disposable.Empty;
            }
            Loaded += ObserverAction;
            if (Disposable is null)
            {
                var running = new SingleAssignmentDisposable();
                Disposable = running;
                // A load that ends without a value has failed, and nobody need wait for it any longer.
                running.Disposable = load().Subscribe(asset => Asset = asset, _ => Tell());
            }
            return R3.Disposable.Create(() =>
            {
                Loaded -= ObserverAction;
                if (Loaded is null)
                    EndLoad();
            });

            void ObserverAction(T? asset)
            {
                observer.OnNext(asset);
                observer.OnCompleted();
            }
        });

        public void Dispose()
        {
            if (Asset is { } asset)
                MainThread.Post(() => ResourceLoader.Release(asset));
            Asset = null;
            isDisposed = true;
            Tell();
        }

        void Tell()
        {
            var listeners = Loaded;
            Loaded = null;
            EndLoad();
            listeners?.Invoke(Asset);
        }

        void EndLoad()
        {
            Disposable?.Dispose();
            Disposable = null;
        }
    }
}
