using System.Text;

namespace Nerith.Engine;

/// <summary>
/// Everything authored that comes with the program, by its path in the content folder without an ending:
/// <c>Assets.Load&lt;Scenode&gt;("Prefabs/UI")</c>. What is loaded once is kept and shared.
/// </summary>
public static class Assets
{
    sealed record Loader(Type Type, string Ending, Func<AssetFile, object> Read);

    static readonly List<Loader> loaders = [];
    static readonly Dictionary<(Type, string), object> kept = [];

    static Assets()
    {
        Register(file => file.ReadAll(), "bytes");
        Register(file => Encoding.UTF8.GetString(file.ReadAll()), "txt", "json", "csv");
        Register(file => Texture.Decode(file.ReadAll(), file.Path), "png", "jpg", "webp");
        Register(file => new Sprite(Load<Texture>(file.Path)!), "png", "jpg", "webp");
        Register(file => SoundClip.Open(file.ReadAll(), file.Path), "ogg", "wav");
        Register(Templates.Read, "xml");
    }

    /// <summary>Teaches how files with these endings become assets of a type.</summary>
    public static void Register<T>(Func<AssetFile, T> read, params string[] endings) where T : class
    {
        foreach (var ending in endings)
            loaders.Add(new Loader(typeof(T), ending, read));
    }

    /// <summary>Null when there is no such asset.</summary>
    public static T? Load<T>(string path) where T : class => (T?)Load(typeof(T), path);

    public static object? Load(Type type, string path)
    {
        if (string.IsNullOrEmpty(path))
            return null;
        path = Plain(path);
        if (kept.TryGetValue((type, path), out var known))
            return known;
        foreach (var loader in loaders)
            if (loader.Type == type && ContentFile.Find($"{path}.{loader.Ending}") is { } file)
                return kept[(type, path)] = loader.Read(file);
        return null;
    }

    /// <summary>
    /// Paths may begin with "Assets/" and carry an ending; both are left out. A blank at the end belongs to some names,
    /// but to no file.
    /// </summary>
    static string Plain(string path)
    {
        path = path.Replace("Assets/", "");
        var dot = path.IndexOf('.');
        return (dot < 0 ? path : path[..dot]).TrimEnd();
    }

    internal static void Forget(Func<Type, bool> which)
    {
        foreach (var key in kept.Keys.Where(key => which(key.Item1)).ToList())
            kept.Remove(key);
    }
}
