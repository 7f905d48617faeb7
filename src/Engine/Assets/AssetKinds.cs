using System.Text;

namespace Nerith.Engine;

/// <summary>Knows how files become assets, by the type that is asked for and the file's ending.</summary>
static class AssetKinds
{
    static readonly List<(Type Type, string Ending, Func<AssetFile, object> Read)> kinds = [];

    static AssetKinds()
    {
        Add(file => file.ReadAll(), "bytes");
        Add(file => Encoding.UTF8.GetString(file.ReadAll()), "txt", "json", "csv", "bytes");
        Add(file => Texture.Decode(file.ReadAll(), file.Path), "png", "jpg", "webp");
        Add(file => new Sprite(file.Load<Texture>(file.Path)!), "png", "jpg", "webp");
        Add(file => Model.Load(file.ReadAll(), file.Name), "glb");
        Add(file => file.Load<Model>(file.Path)!.Template, "glb");
        Add(file => SoundClip.Open(file.ReadAll(), file.Name), "ogg", "wav");
        Add(file => MovieClip.Open(file.ReadAll(), file.Name), "avi");
        Add(Templates.Read, "xml");
        Add(Templates.ReadScene, "xml");
        Add(AuthoredFile.Read<AnimatorController>, "xml");
        Add(AuthoredFile.Read<AnimationClip>, "xml");
        Add(DirectorAsset.Read, "xml");
        Add(AuthoredFile.Read<SpriteAtlas>, "xml");
        Add(AuthoredFile.Read<SkeletonData>, "xml");
        Add(AuthoredFile.Read<EffectData>, "vfxb");
        Add(EffectPictures.Read, "vfxt");
    }

    public static void Add<T>(Func<AssetFile, T> read, params string[] endings) where T : class
    {
        foreach (var ending in endings)
            kinds.Add((typeof(T), ending, read));
    }

    /// <summary>What an XML file describes that begins with an element; null for what only others read.</summary>
    public static Type? Written(string element) => element switch
    {
        "part" or "parts" or "Theme" => null,
        "Scene" => typeof(SceneTemplate),
        _ => kinds.Find(kind => kind.Ending == "xml" && kind.Type.Name == element).Type ?? typeof(Scenode)
    };

    public static IEnumerable<string> EndingsOf(Type type) => kinds.Where(kind => kind.Type == type).Select(kind => kind.Ending);

    public static bool Fits(Type type, string file) =>
        type == typeof(object) || EndingsOf(type).Any(ending => file.EndsWith("." + ending, StringComparison.Ordinal));

    public static object Make(Type type, AssetFile file) =>
        kinds.Find(kind => kind.Type == type && file.Path.EndsWith("." + kind.Ending, StringComparison.Ordinal)).Read(file);
}
