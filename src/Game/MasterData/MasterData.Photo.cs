
/*
 * Makes the tables of the photo studio from short lists and arithmetic on positions. Ids, points
 * and animation numbers mostly follow from where an entry stands, so reordering or inserting names
 * changes more than the names. Costumes are made last in the chain: they look up their plain face
 * and pose in the other two tables, which are built at that moment if need be. Faces and poses
 * must therefore not read the costumes in turn.
 */
namespace Nerith.General;

/// <summary>What the photo studio offers: poses, faces, costumes, frames and skies.</summary>
public sealed partial class MasterData
{
    /// <summary>The heroine whose list holds all poses; the others have the eight basic ones.</summary>
    const int FullPoseHeroine = 1;

    static readonly BuiltTable<MPhotoBodyMotionData> photoBodyMotions = new(MakeBodyMotions, static row => row.id);
    static readonly BuiltTable<MPhotoFaceMotionData> photoFaceMotions = new(MakeFaceMotions, static row => row.id);
    static readonly BuiltTable<MPhotoCostumeData> photoCostumes = new(MakeCostumes, static row => row.id);
    static readonly BuiltTable<MPhotoCharaFrameData> photoCharaFrames =
        new(static () => [new(1, 0, 1), new(2, 100, 0), new(3, 1000, 0), new(4, 10000, 0)], static row => row.id);
    static readonly BuiltTable<MPhotoPictureFrameData> photoPictureFrames = new(static () =>
        [new(1, "赤", 50, 0), new(2, "白", 50, 0), new(3, "黄色", 50, 0), new(4, "虹", 50, 0), new(5, "なし", 50, 0)], static row => row.id);
    static readonly BuiltTable<MPhotoWeatherData> photoWeathers = new(static () =>
        [new(1, "朝", 50, SkyOf("MORNING"), 0), new(2, "昼", 50, SkyOf("NOON"), 0), new(3, "夕方", 50, SkyOf("EVENING"), 0)],
        static row => row.id);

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

    static string SkyOf(string time) => $"Assets/AssetBundle/Graphics/Prefabs/MAPs/Map00/map_00_skydome_{time}.prefab";

    /// <summary>
    /// Adds three runs of rows whose ids continue across them: the long list from the text table
    /// for the first heroine, the eight basic poses for heroines 2 to 8, and the late poses, again
    /// for the first.
    /// </summary>
    static IReadOnlyList<MPhotoBodyMotionData> MakeBodyMotions()
    {
        (string Name, int Animation)[] basic =
            [("普通", 584), ("走る", 601), ("歩く", 668), ("喜", 692), ("怒", 704), ("哀", 716), ("んー", 728), ("驚き", 740)];
        string[] late = ["4000", "4010", "4020", "4021", "4030", "4031", "4040", "4041", "4042", "4043", "4050", "4051"];

        // "name*3" in the table names three rows.
        var names = TableText.Lines("photo_poses").SelectMany(static line => line)
            .SelectMany(static word => word.Split('*') is [var name, var times] ? Enumerable.Repeat(name, int.Parse(times)) : [word]);
        // The animation number is 584 plus the position, so the names must stand in the order of
        // the animations.
        List<MPhotoBodyMotionData> rows =
            [.. names.Select(static (name, i) => new MPhotoBodyMotionData(i + 1, name, PointsOf(i), FullPoseHeroine, 584 + i, 0))];
        // Count is read before the row is added, so the points are the new id minus 10, the same
        // relation that PointsOf keeps from index 160 on.
        for (var heroine = 2; heroine <= 8; heroine++)
            foreach (var (name, animation) in basic)
                rows.Add(new(rows.Count + 1, name, rows.Count - 9, heroine, animation, 0));
        // These start at fixed numbers, 294 and 1561, which do not move when poses are added
        // above; only the ids do.
        foreach (var (i, name) in late.Index())
            rows.Add(new(rows.Count + 1, name, 294 + i, FullPoseHeroine, 1561 + i, 0));
        return rows;

        // Up to index 159 the price steps start again every twenty poses: index 25 is place 5 and
        // costs 50. From 160 on each pose has its own value, beginning with 151, just above the
        // dearest step.
        static int PointsOf(int index) => index >= 160 ? index - 9 : PointsInRow(index % 20);
    }

    /// <summary>Poses, faces and costumes grow dearer in the same three steps.</summary>
    static int PointsInRow(int place) => place switch { < 8 => 50, < 14 => 100, _ => 150 };

    static IReadOnlyList<MPhotoFaceMotionData> MakeFaceMotions()
    {
        // The order sets each face's id, points and animation, and MakeCostumes finds the plain
        // face by its name "普通".
        string[] names =
        [
            "目閉じ", "目開け", "怒", "いらいら", "憂い", "号泣", "普通", "疑い", "当惑", "喜",
            "んー", "苦痛", "本当？", "哀", "軽蔑", "ショック", "叫び", "微笑み", "驚き", "心配"
        ];
        // Each heroine has 20 ids but 30 animation numbers. The first two faces take offsets 0 and
        // 1, the others skip two: for heroine 3, face index 5 has id 40 + 5 + 1 = 46 and animation
        // 941 + 60 + 7 = 1008.
        return [.. from heroine in Enumerable.Range(0, 8)
                   from face in Enumerable.Range(0, names.Length)
                   select new MPhotoFaceMotionData(names.Length * heroine + face + 1, names[face], PointsInRow(face),
                       heroine + 1, 941 + 30 * heroine + (face < 2 ? face : face + 2), 0)];
    }

    /// <summary>Three groups of looks. Digits three and four of a view's number are its heroine's.</summary>
    static IReadOnlyList<MPhotoCostumeData> MakeCostumes()
    {
        // The groups have 8, 6 and 7 entries, which fits the steps of PointsInRow at 8 and 14, so
        // each group has one price. A view added to the first or second group shifts that.
        int[] views =
        [
            5101001, 5102001, 5103001, 5104001, 5105001, 5106001, 5107001, 5108001,
            5301002, 5302002, 5303002, 5304002, 5305002, 5308002,
            5401003, 5402003, 5403003, 5404003, 5405003, 5406003, 5408003
        ];
        return [.. views.Select(static (view, i) =>
        {
            // 5102001 / 1000 is 5102, and the remainder by 100 is heroine 2.
            var heroine = view / 1000 % 100;
            // First throws when a heroine has no such face or pose, so each heroine in the views
            // needs both. The pose is simply her first row, whatever its name.
            var plainFace = photoFaceMotions.Rows.First(face => face.character_id == heroine && face.name == "普通");
            var plainPose = photoBodyMotions.Rows.First(pose => pose.character_id == heroine);
            return new MPhotoCostumeData(i + 1, PointsInRow(i), view, plainFace.id, plainPose.id, 0);
        })];
    }
}
