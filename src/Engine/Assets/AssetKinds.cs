using System.Collections.Concurrent;
using System.Text;

namespace Nerith.Engine;

/// <summary>
/// Knows how files become assets, by the type that is asked for and the file's ending. An authored asset needs no entry
/// here: its files are XML and begin with its name.
/// </summary>
static class AssetKinds
{
    static readonly ConcurrentDictionary<Type, List<(string Ending, Func<AssetFile, object> Read)>> kinds = new();

    static AssetKinds()
    {
        Add(file => file.ReadAll(), "bytes");
        Add(file => Encoding.UTF8.GetString(file.ReadAll()), "txt", "json", "csv", "bytes");
        Add(Texture.Decode, "png", "jpg", "webp");
        Add(file => new Sprite(file.Load<Texture>(file.Path)!), "png", "jpg", "webp");
        Add(Model.Load, "glb");
        Add(file => file.Load<Model>(file.Path)!.Template, "glb");
        Add(file => SoundClip.Open(file.ReadAll(), file.Name), "ogg", "wav");
        Add(file => MovieClip.Open(file.ReadAll(), file.Name), "avi", "webp");
        Add(Templates.Read, "xml");
        Add(Templates.ReadScene, "xml");
        Add(DirectorAsset.Read, "xml");
        Add(AuthoredFile.Read<EffectData>, "vfxb");
        Add(EffectPictures.Read, "vfxt");
    }

    public static void Add<T>(Func<AssetFile, T> read, params string[] endings) where T : class
    {
        foreach (var ending in endings)
            kinds.GetOrAdd(typeof(T), static _ => []).Add((ending, read));
    }

    /// <summary>
    /// The type of asset in an XML file, by its outermost element; null for files that are not loaded as assets.
    /// </summary>
    public static Type? TypeOfElement(string element) => element switch
    {
        "part" or "parts" or "Theme" => null,
        "Scene" => typeof(SceneTemplate),
        _ => kinds.Keys.Append(TypeNames.FindAsset(element))
            .FirstOrDefault(type => type?.Name == element && EndingsOf(type).Contains("xml")) ?? typeof(Scenode)
    };

    public static IEnumerable<string> EndingsOf(Type type) => Of(type).Select(static kind => kind.Ending);

    public static bool Fits(Type type, string file) =>
        type == typeof(object) || EndingsOf(type).Any(ending => file.EndsWith("." + ending, StringComparison.Ordinal));

    public static object Make(Type type, AssetFile file) =>
        Of(type).Find(kind => file.Path.EndsWith("." + kind.Ending, StringComparison.Ordinal)).Read(file);

    static List<(string Ending, Func<AssetFile, object> Read)> Of(Type type) => kinds.GetOrAdd(type, static type =>
        type.IsDefined(typeof(AuthoredAssetAttribute), false) ? [("xml", file => AuthoredFile.Read(type, file))] : []);
}
