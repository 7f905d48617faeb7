namespace Nerith.UI;

/// <summary>The list of the atlases that can be loaded by name, with their paths.</summary>
public sealed class SpriteAtlasSetting : Component
{
    public const string Path = "SpriteAtlasSetting";

    [AuthoredRecord]
    public sealed class Setting
    {
        [Authored] public string FullPath { get; set; } = "";

        /// <summary>Whether it is downloaded rather than built in.</summary>
        [Authored] public bool Addressables { get; set; }

        public string Name => System.IO.Path.GetFileNameWithoutExtension(FullPath);

        /// <summary>What follows the last folder "Resources", without its ending.</summary>
        public static string ToResourcesPath(string path)
        {
            var steps = path.Split('/', '\\');
            return System.IO.Path.ChangeExtension(string.Join('/', steps[(Array.LastIndexOf(steps, "Resources") + 1)..]), null);
        }

        public Observable<SpriteAtlas?> CreateObservable() => Addressables
            ? ResourceLoader.AssetBundleLoadAsync<SpriteAtlas>(FullPath)
            : ResourceLoader.LoadAsync<SpriteAtlas>(ToResourcesPath(FullPath));

        public void Release(SpriteAtlas? atlas)
        {
            if (Addressables)
                ResourceLoader.Release(atlas);
        }
    }

    [Authored] readonly List<Setting> settings = [];

    public static SpriteAtlasSetting? Instance => ResourceLoader.Load<Scenode>(Path)?.Get<SpriteAtlasSetting>();

    public static Setting? Find(string atlasName) => Instance?.settings.Find(setting => setting.Name == atlasName);
}
