namespace Nerith.Engine;

/// <summary>
/// An asset from a bundle, and how many loads have not been released yet. All loads get the same object, by whichever
/// address.
/// </summary>
sealed class LoadedAsset
{
    static readonly Dictionary<(Type, string), LoadedAsset> byFile = [];
    static readonly Dictionary<object, LoadedAsset> byValue = new(ReferenceEqualityComparer.Instance);

    readonly Type type;
    readonly AssetLocation location;
    readonly List<object> needs = [];
    object? value;
    int users;

    LoadedAsset(Type type, AssetLocation location) => (this.type, this.location) = (type, location);

    /// <summary>The assets that are still held by those who loaded them.</summary>
    public static IReadOnlyList<string> Held
    {
        get
        {
            lock (byFile)
                return [.. byFile.Values.Where(asset => asset.users > 0)
                    .Select(asset => $"{asset.location.PrimaryKey} × {asset.users}")];
        }
    }

    /// <summary>
    /// Returns the asset, which is made from its file if nobody holds it yet. Its bundles must be here.
    /// </summary>
    public static object Take(Type type, AssetLocation location, AssetCatalog catalog)
    {
        LoadedAsset asset;
        lock (byFile)
        {
            if (!byFile.TryGetValue((type, location.Path!), out asset!))
            {
                asset = new LoadedAsset(type, location);
                byFile[(type, location.Path!)] = asset;
            }
            asset.users++;
        }
        try
        {
            if (Templates.CanRead(type) && asset.value is null)
                asset.TakeModels(catalog);
            // See Assets.Load: one thread at a time reads templates.
            lock (Templates.CanRead(type) ? Templates.Reading : asset)
            lock (asset)
                asset.value ??= AssetKinds.Make(type, new BundleFile(asset, catalog));
            lock (byFile)
                byValue[asset.value] = asset;
            return asset.value;
        }
        catch
        {
            asset.Leave();
            throw;
        }
    }

    public static void Release(object value)
    {
        LoadedAsset? asset;
        lock (byFile)
            asset = byValue.GetValueOrDefault(value);
        if (asset is null)
            Log.Warn($"This {value.GetType().Name} was not loaded by address, or it has been given back already.");
        else
            asset.Leave();
    }

    /// <summary>Has assets loaded anew for all who ask from now on.</summary>
    public static void Forget()
    {
        lock (byFile)
            byFile.Clear();
    }

    public static void Reset()
    {
        lock (byFile)
        {
            byFile.Clear();
            byValue.Clear();
        }
    }

    /// <summary>Loads the models that a template names, side by side: they take most of its time.</summary>
    void TakeModels(AssetCatalog catalog)
    {
        var file = new BundleFile(this, catalog);
        if (AssetKinds.Fits(typeof(Model), file.Path))
        {
            file.Load<Model>(file.Path);
            return;
        }
        using var stream = file.Open();
        foreach (var text in Values(Markup.Read(stream, file.Path)))
            if (catalog.FindPlain(text, typeof(Model)) is { } model
                && location.Dependencies.Any(needed => needed.Bundle == model.Bundle))
                file.Load<Model>(text);

        static IEnumerable<string> Values(Markup element) =>
            element.Attributes.Select(static attribute => attribute.Value).Concat(element.Children.SelectMany(Values));
    }

    void Leave()
    {
        lock (byFile)
        {
            users--;
            if (users > 0)
                return;
            if (byFile.GetValueOrDefault((type, location.Path!)) == this)
                byFile.Remove((type, location.Path!));
            if (value is not null)
                byValue.Remove(value);
        }
        needs.ForEach(Release);
        (value as IDisposable)?.Dispose();
    }

    /// <summary>
    /// A file in a bundle. Assets to which it refers are looked for in the bundles that this one needs, then in the
    /// built-in content.
    /// </summary>
    sealed class BundleFile(LoadedAsset asset, AssetCatalog catalog) : AssetFile(asset.location.Path!)
    {
        public override Stream Open() => new MemoryStream(ReadAll());

        public override object? Load(Type type, string path)
        {
            if (catalog.FindPlain(path, type) is not { } needed)
                return Assets.Load(type, path);
            if (!asset.location.Dependencies.Any(bundle => bundle.Bundle == needed.Bundle))
                throw new AssetException(asset.location.PrimaryKey,
                    $"{path} lies in {needed.Bundle.File}, which {asset.location.Bundle.File} does not need according to the catalog");
            var found = Take(type, needed, catalog);
            lock (asset.needs)
                asset.needs.Add(found);
            return found;
        }

        private protected override T Read<T>(Func<Stream, int, T> reader) =>
            RemoteAssets.Cache.Read(asset.location.Bundle, Path, reader)
            ?? throw new AssetException(asset.location.PrimaryKey, $"{asset.location.Bundle.File} does not hold {Path}");
    }
}
