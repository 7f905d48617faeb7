using System.Globalization;

namespace Nerith.ADV;

/// <summary>Builds the addresses of assets that scripts name.</summary>
public static class AssetPath
{
    public const string ASSET_BUNDLE = "Assets/AssetBundle/";
    public const string CHARACTER_MODEL = "Graphics/Prefabs/{0}.prefab";
    public const string CHARACTER_COMMON_MODEL = "Graphics/Prefabs/PCs/Common/{0}.prefab";
    public const string MAP_MODEL = "Graphics/Prefabs/MAPs/{0}.prefab";
    public const string CHARACTER_MOTION = "Graphics/Animations/{0}.anim";
    public const string WEAPON_MODEL = "Graphics/Prefabs/WEPs/{0}.prefab";
    public const string ANIMATION_PATH = "Graphics/Animations/{0}";
    public const string SKYDOME_MODEL = "Graphics/Prefabs/MAPs/Map00/{0}.prefab";
    public const string MOVIE_PATH = "Graphics/Movie/{0}";
    public const string FONT_PATH = "UI/Font/{0}";

    public static string ToAssetBundlePath(string path) => ASSET_BUNDLE + path;
    public static string ToCharacterModelPath(string name) => Address(CHARACTER_MODEL, name);
    public static string ToCharacterCommonModelPath(string name) => Address(CHARACTER_COMMON_MODEL, name);
    public static string ToMapModelPath(string name) => Address(MAP_MODEL, name);
    public static string ToCharacterMotionPath(string name) => Address(CHARACTER_MOTION, name);
    public static string ToWeaponModelPath(string name) => Address(WEAPON_MODEL, name);
    public static string ToAnimationPath(string name) => Address(ANIMATION_PATH, name);
    public static string ToSkydomePath(string name) => Address(SKYDOME_MODEL, name);

    /// <summary>Address of the sky for a time of day, such as "MORNING".</summary>
    public static string ToSkyPath(string time) => ToSkydomePath($"map_00_skydome_{time}");

    public static string ToMoviePath(string name) => Address(MOVIE_PATH, name);
    public static string ToFontPath(string name) => Address(FONT_PATH, name);

    static string Address(string pattern, string name) =>
        ASSET_BUNDLE + string.Format(CultureInfo.InvariantCulture, pattern, name);
}
