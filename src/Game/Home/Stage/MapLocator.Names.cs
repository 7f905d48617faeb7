/*
 * Fills the lists of places and stations by looking up nodes of the stage by name, when the
 * component is created. DataSet goes through the numbers, and Read turns a place's node into an
 * entry with its cameras and rig. OnAwake, the camera changes and the drags work on these lists,
 * so they must be filled first.
 */
using System.Globalization;

namespace Nerith.Home;

// The names by which the locator finds its places; the part Place in Map_00_home.xml has them all.
public sealed partial class MapLocator
{
    public const int CHARACTER_MAX = 8;

    const string POS_PARENT_NAME = "pos_{0:D2}", CHARACTER_PARENT_NAME = "PC_", STATION_NAME = "station_{0:D2}";
    const string CAMERA_NAME_HOME = "Home{0:D2}", CAMERA_NAME_UP = "Home{0:D2}_up", CAMERA_NAME_MENU = "Home{0:D2}_menu";
    const string LOOKAT_NAME = "Look At", LOOKAT_NAME_UP = "LookAtUp", LOOKAT_TARGET_NAME = "LookAtTarget";

    /// <summary>Reads places and stations from the stage, which may have fewer than the most.</summary>
    void DataSet()
    {
        // Gaps close up: with only pos_01 and pos_03, the latter gets index 1. OnAwake pairs
        // places and stations by index.
        for (var number = 1; number <= CHARACTER_MAX; number++)
        {
            if (Numbered(POS_PARENT_NAME, number) is { } node && Read(node, number) is { } entry)
                ListCharacterData.Add(entry);
            if (Numbered(STATION_NAME, number)?.Find(LOOKAT_NAME) is not { Children: [var follow, ..] } look)
                continue;
            // Both lists grow together, because StandAt reads them with one index.
            lookAtObjects.Add(look.Transform);
            followObjects.Add(follow.Transform);
        }
    }

    /// <summary>
    /// Null leaves the place out of the list, while a missing camera or rig part just stays null in
    /// the entry.
    /// </summary>
    CharacterData? Read(Scenode node, int number)
    {
        if (node.Children.LastOrDefault(static child => child.Name.Contains(CHARACTER_PARENT_NAME)) is not { } parent)
        {
            Log.Error($"{node.Name}の子に[PC_]を含むオブジェクトが検出できませんでした");
            return null;
        }
        // The id joins all digits of the name: PC_03 gives 3, but PC_03_2 would give 32.
        var entry = new CharacterData
        {
            CharacterId = string.Concat(parent.Name.Where(char.IsAsciiDigit)).ToInt(0),
            CharacterPosParent = parent,
            Collider = parent.Get<BoxCollider>(),
            BaseCamera = Numbered(CAMERA_NAME_HOME, number)?.Get<VirtualCamera>(),
            ZoomCamera = Numbered(CAMERA_NAME_UP, number)?.Get<VirtualCamera>(),
            ZoomUICamera = Numbered(CAMERA_NAME_MENU, number)?.Get<VirtualCamera>(),
            UpRotationObject = node.FindBelow(LOOKAT_NAME_UP)?.Transform,
            Center = node.FindBelow("center")?.Transform,
            Up = node.FindBelow("up")?.Transform
        };
        // A stage on which one heroine receives the player has no stations to see her from.
        if (entry.BaseCamera is null && Numbered(STATION_NAME, 1) is not null)
            Log.Warn($"[{node.Name}]:Home画面イベントバナーオフ時のVirtualCameraが検出できませんでした");
        if (entry.ZoomCamera is null)
            Log.Warn($"[{node.Name}]:Zoom時のVirtualCameraが検出できませんでした");
        return entry;
    }

    Scenode? Numbered(string format, int number) => Node.FindBelow(string.Format(CultureInfo.InvariantCulture, format, number));

    /// <summary>
    /// Accepts null, so that calls can be nested to go down two levels.
    /// </summary>
    static Transform? FirstChild(Transform? parent) => parent?.Node.Children is [var first, ..] ? first.Transform : null;
}
