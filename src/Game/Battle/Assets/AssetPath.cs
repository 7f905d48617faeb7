using System.Globalization;

namespace Nerith.Battle;

/// <summary>The address of an asset of the battle, with the storage in which it is.</summary>
public readonly record struct AssetPath(AssetStorageID StorageID, string Path)
{
    public const string ASSET_BUNDLE = "Assets/AssetBundle/";
    public const string BTL_ANIMATION_CONTROLLER =
        "Graphics/Animations/PCs/PC_{0:00}/BTL_PC_{0:00}_AnimatorController.overrideController";

    public static AssetPath From(AssetStorageID storage, string path) => new(storage, path);

    public static string ToAssetBundlePath(string path) => ASSET_BUNDLE + path;

    public static string ToBattleAnimationController(int heroine) =>
        ToAssetBundlePath(string.Format(CultureInfo.InvariantCulture, BTL_ANIMATION_CONTROLLER, heroine));

    /// <summary>
    /// Whether the asset can be downloaded. Check this first: loading an unknown address leads back to the title.
    /// </summary>
    public bool Exists<T>() => RemoteAssets.Catalog?.Find(Path, typeof(T)) is { Count: > 0 };

    public override string ToString() => Path;
}

/// <summary>The name of a storage: of the assets that came with the program, or of those that are downloaded.</summary>
public readonly record struct AssetStorageID(string Id)
{
    public static readonly AssetStorageID Resources = new("Resources"), AssetBundles = new("AssetBundles");

    public static AssetStorageID FromAssetBundleName(string name) => new(name);

    public override string ToString() => Id;
}
