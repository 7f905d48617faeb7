/*
 * Builds the tables of what the photo studio offers and answers lookups in them. The Make methods
 * form poses, faces and costumes from text tables, while frames, skies and effects are written out
 * as literal rows. Costumes are built from the pose and face rows, so making those two must not
 * read costumes in turn. A pose, face or costume gets its id from its place in the list, so a row
 * inserted in the middle shifts the ids behind it. The other methods lead from poses, faces and
 * looks to animations, expressions and characters, or back.
 */
using System.Globalization;
using static Nerith.General.FacialDefine;

namespace Nerith.General;

/// <summary>What the photo studio offers: poses, faces, costumes, frames, skies and effects.</summary>
public sealed partial class MasterData
{
    /// <summary>The character id of rows that are for every heroine.</summary>
    public const int PhotoRowForAll = 0;

    /// <summary>The heroine whose list holds every motion by its number; the others have the eight basic ones.</summary>
    const int FullPoseHeroine = 1;

    /// <summary>By how much the number of a face's animation grows from one heroine to the next.</summary>
    const int FaceAnimationsOfHeroine = 30;

    /// <summary>
    /// Grouped by section: "own" holds faces that are repeated for each heroine with shifted
    /// animation numbers, "shared" those that are used as they stand. A tag that eFacialTags
    /// doesn't know or a number that can't be read makes the parse throw.
    /// </summary>
    static readonly Lazy<ILookup<string, (string Name, eFacialTags Tag, int Animation)>> photoFaces = new(static () =>
        TableText.Sections("photo_faces").ToLookup(static row => row.Section, static row =>
            (row.Words[0], Enum.Parse<eFacialTags>(row.Words[1]), int.Parse(row.Words[2], CultureInfo.InvariantCulture))));

    /// <summary>
    /// Only lines of exactly three words that end in "seated" count. The set holds pose names, so a
    /// heroine's own pose of the same name counts as seated too.
    /// </summary>
    static readonly Lazy<HashSet<string>> seatedPhotoPoses = new(static () =>
        [.. TableText.Lines("photo_studio_poses").Where(static line => line is [_, _, "seated"]).Select(static line => line[0])]);

    static readonly BuiltTable<MPhotoBodyMotionData> photoBodyMotions = new(MakeBodyMotions, static row => row.id);
    static readonly BuiltTable<MPhotoFaceMotionData> photoFaceMotions = new(MakeFaceMotions, static row => row.id);
    static readonly BuiltTable<MPhotoCostumeData> photoCostumes = new(MakeCostumes, static row => row.id);
    static readonly BuiltTable<MPhotoCharaFrameData> photoCharaFrames =
        new(static () => [new(1, 0, 1), new(2, 100, 0), new(3, 1000, 0), new(4, 10000, 0)], static row => row.id);
    /// <summary>
    /// "なし" means none and is a row with id 5; the 0 by which PhotoStageData marks a missing frame
    /// finds no row here.
    /// </summary>
    static readonly BuiltTable<MPhotoPictureFrameData> photoPictureFrames = new(static () =>
    [
        new(1, "赤", 50, 0), new(2, "白", 50, 0), new(3, "黄色", 50, 0), new(4, "虹", 50, 0), new(5, "なし", 50, 0)
    ], static row => row.id);
    static readonly BuiltTable<MPhotoWeatherData> photoWeathers = new(static () =>
    [
        new(1, "朝", 50, ADV.AssetPath.ToSkyPath("MORNING"), 0),
        new(2, "昼", 50, ADV.AssetPath.ToSkyPath("NOON"), 0),
        new(3, "夕方", 50, ADV.AssetPath.ToSkyPath("EVENING"), 0),
        new(4, "夜", 50, ADV.AssetPath.ToSkyPath("NIGHT"), 0),
        new(5, "オーロラ", 50, ADV.AssetPath.ToSkyPath("AURORA"), 0)
    ], static row => row.id);
    static readonly BuiltTable<MPhotoEffectData> photoEffects = new(static () =>
    [
        new(1, "花びら", "EV_0005_Petals"), new(2, "雪", "EV_0006_Snow"), new(3, "蛍", "EV_0007_Fireflies"),
        new(4, "晶の光", "EV_0009_FacetLight"), new(5, "なし", "")
    ], static row => row.id);

    /// <summary>
    /// Looks up by the row's id, which differs from the animation_id that
    /// PhotoCharaData.BodyAnimationID holds: the first pose has id 1 but animation 584.
    /// </summary>
    public static MPhotoBodyMotionData? GetMPhotoBodyMotion(int id) => photoBodyMotions[id];
    public static IReadOnlyList<MPhotoBodyMotionData> GetMPhotoBodyMotionAllDatas() => photoBodyMotions.Rows;
    public static MPhotoFaceMotionData? GetMPhotoFaceMotion(int id) => photoFaceMotions[id];
    public static IReadOnlyList<MPhotoFaceMotionData> GetMPhotoFaceMotionAllDatas() => photoFaceMotions.Rows;
    public static MPhotoCostumeData? GetMPhotoCostume(int id) => photoCostumes[id];
    public static IReadOnlyList<MPhotoCostumeData> GetMPhotoCostumeAllDatas() => photoCostumes.Rows;
    public static MPhotoCharaFrameData? GetMPhotoCharaFrame(int id) => photoCharaFrames[id];
    public static IEnumerable<MPhotoCharaFrameData> GetMPhotoCharaFrameAllDatas() => photoCharaFrames.Rows;
    public static MPhotoPictureFrameData? GetMPhotoPictureFrame(int id) => photoPictureFrames[id];
    public static IReadOnlyList<MPhotoPictureFrameData> GetMPhotoPictureFrameAllDatas() => photoPictureFrames.Rows;
    public static MPhotoWeatherData? GetMPhotoWeather(int id) => photoWeathers[id];
    public static IEnumerable<MPhotoWeatherData> GetMPhotoWeatherAllDatas() => photoWeathers.Rows;

    public static MPhotoEffectData? GetMPhotoEffect(int id) => photoEffects[id];
    public static IReadOnlyList<MPhotoEffectData> GetMPhotoEffectAllDatas() => photoEffects.Rows;

    /// <summary>The expression that a face's animation shows.</summary>
    public static eFacialTags GetPhotoFacialTag(MPhotoFaceMotionData face) => face.character_id == PhotoRowForAll
        ? photoFaces.Value["shared"].First(shared => shared.Animation == face.animation_id).Tag
        : photoFaces.Value["own"].First(own => own.Name == face.name).Tag;

    /// <summary>Whether a heroine needs something to sit on in a pose.</summary>
    public static bool IsSeatedPhotoPose(int animationId) =>
        photoBodyMotions.Rows.Any(pose => pose.animation_id == animationId && seatedPhotoPoses.Value.Contains(pose.name));

    /// <summary>
    /// The character whose model shows a look. Digits three and four of its number are the heroine's, the last three say
    /// which of her costumes it is.
    /// </summary>
    public static MCharacter? GetPhotoModel(int armorViewId) => GetMCharacterAll()
        .FirstOrDefault(row => row.HeroineId == armorViewId / 1000 % 100 && row.Rare == armorViewId % 1000);

    /// <summary>The animation of a pose for every heroine, found by its name in photo_studio_poses.txt.</summary>
    public static int GetPhotoPose(string name) =>
        photoBodyMotions.Rows.First(pose => pose.character_id == PhotoRowForAll && pose.name == name).animation_id;

    /// <summary>
    /// Goes from each costume's look back to its character and takes the first match; null if there
    /// is none. Where characters share both heroine and Rare, GetPhotoModel finds only the first of
    /// them, so the others get null.
    /// </summary>
    public static MPhotoCostumeData? GetPhotoCostumeOf(MCharacter character) =>
        photoCostumes.Rows.FirstOrDefault(costume => GetPhotoModel(costume.armor_view_id)?.Id == character.Id);

    static IReadOnlyList<MPhotoBodyMotionData> MakeBodyMotions()
    {
        (string Name, int Animation)[] basic =
            [("普通", 584), ("走る", 601), ("歩く", 668), ("喜", 692), ("怒", 704), ("哀", 716), ("んー", 728), ("驚き", 740)];
        string[] late = ["4000", "4010", "4020", "4021", "4030", "4031", "4040", "4041", "4042", "4043", "4050", "4051"];

        // "name*3" in the table names three rows.
        var names = TableText.Lines("photo_poses").SelectMany(static line => line)
            .SelectMany(static word => word.Split('*') is [var name, var times] ? Enumerable.Repeat(name, int.Parse(times)) : [word]);
        // Names and animations run in parallel: the name at index i gets id i + 1 and animation
        // 584 + i. The order of the names in the table therefore decides which animation each one
        // plays.
        List<MPhotoBodyMotionData> rows =
            [.. names.Select(static (name, i) => new MPhotoBodyMotionData(i + 1, name, PointsOf(i), FullPoseHeroine, 584 + i, 0))];
        // The animations are numbers out of the first heroine's range; 601, for instance, is what
        // index 17 gets there. rows.Count is read before the row is added, so it is the row's
        // index from 0, and less 9 it follows the same rule as PointsOf from 160 on.
        for (var heroine = 2; heroine <= 8; heroine++)
            foreach (var (name, animation) in basic)
                rows.Add(new(rows.Count + 1, name, rows.Count - 9, heroine, animation, 0));
        // Points and animations start from fixed numbers and don't depend on the rows before:
        // "4000" gets 294 and 1561, "4051" as the twelfth 305 and 1572.
        foreach (var (i, name) in late.Index())
            rows.Add(new(rows.Count + 1, name, 294 + i, FullPoseHeroine, 1561 + i, 0));
        // Several animations may have the same path; the first one wins, since ToDictionary would
        // throw on a repeated key.
        var numbers = GetMAnimationAllDatas().DistinctBy(static row => row.filePath)
            .ToDictionary(static row => row.filePath, static row => row.id);
        // Poses for every heroine come last, so that adding one at the end of their table leaves
        // all other ids alone. A line whose second word names no known animation file makes the
        // build throw.
        foreach (var line in TableText.Lines("photo_studio_poses"))
            rows.Add(new(rows.Count + 1, line[0], 50, PhotoRowForAll, numbers[$"PCFs/PCF_{line[1]}.anim"], 0));
        return rows;

        // Below 160 the price steps start again every 20 poses: index 7 gives 50, 8 gives 100, 14
        // gives 150 and 20 gives 50 again. From 160 on each pose has its own number, beginning
        // with 151.
        static int PointsOf(int index) => index >= 160 ? index - 9 : PointsInRow(index % 20);
    }

    /// <summary>Poses, faces and costumes grow dearer in the same three steps.</summary>
    static int PointsInRow(int index) => index switch { < 8 => 50, < 14 => 100, _ => 150 };

    static IReadOnlyList<MPhotoFaceMotionData> MakeFaceMotions()
    {
        var rows = new List<MPhotoFaceMotionData>();
        // The table's numbers are those of heroine 1; heroine 3 gets each of them plus 60. That is
        // why GetPhotoFacialTag finds an own face by name and only a shared one by its animation
        // number.
        for (var heroine = 1; heroine <= 8; heroine++)
            foreach (var (index, face) in photoFaces.Value["own"].Index())
                rows.Add(new(rows.Count + 1, face.Name, PointsInRow(index), heroine,
                    face.Animation + FaceAnimationsOfHeroine * (heroine - 1), 0));
        foreach (var face in photoFaces.Value["shared"])
            rows.Add(new(rows.Count + 1, face.Name, 150, PhotoRowForAll, face.Animation, 0));
        return rows;
    }

    /// <summary>Three groups of looks. Digits three and four of a view's number are its heroine's.</summary>
    static IReadOnlyList<MPhotoCostumeData> MakeCostumes()
    {
        return [.. TableText.Numbers("photo_costumes").SelectMany(static line => line).Select(static (view, i) =>
        {
            // A view of 1203005 gives 1203 and then heroine 3.
            var heroine = view / 1000 % 100;
            // A look whose heroine has no face of this name makes the whole table fail, because
            // First throws when nothing matches.
            var plainFace = photoFaceMotions.Rows.First(face => face.character_id == heroine && face.name == "普通");
            // Takes the earliest row of the heroine, so the order in MakeBodyMotions matters: for
            // heroines 2 to 8 it is the first entry of the basic poses.
            var plainPose = photoBodyMotions.Rows.First(pose => pose.character_id == heroine);
            // The price steps don't start again here: the first eight costumes get 50, the next
            // six 100 and all later ones 150.
            return new MPhotoCostumeData(i + 1, PointsInRow(Math.Min(i, 20)), view, plainFace.id, plainPose.id, 0);
        })];
    }
}
