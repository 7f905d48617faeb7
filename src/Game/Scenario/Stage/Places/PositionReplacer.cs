using System.Globalization;
using System.Text;
using Nerith.OvraEx;
using static System.FormattableString;
using static Nerith.EventMacro.VectorText;

namespace Nerith.General;

/// <summary>Looks up keys such as "main" in the position file of a stage. Each file is loaded once.</summary>
public sealed class PositionReplacer : Component
{
    const int FirstStage = 1, LastStage = 91;

    static readonly PerGame<PositionReplacer?> instance = new(static () => null);

    readonly Dictionary<int, StageReplaceTypeDataList> replaceDatas = [];

    public static PositionReplacer Instance => instance.Value =
        Expand.Instancing(instance.Value, static () => new Scenode("PositionReplacer").Add<PositionReplacer>())!;

    public static string PositionDataPath(int stageId) =>
        Invariant($"Assets/AssetBundle/Graphics/PositionData/Stage{stageId}_Position.bytes");

    /// <summary>
    /// Loads the position file of a stage and emits its text; null if there is none, if it is already loaded, or if
    /// loading has failed.
    /// </summary>
    public Observable<string?> LoadData(int stageId)
    {
        var path = PositionDataPath(stageId);
        if (stageId is < FirstStage or > LastStage || replaceDatas.ContainsKey(stageId)
            || !ResourceLoader.IsExistAddress<string>(path))
            return Observable.Return<string?>(null);
        return ResourceLoader.LoadFor<string>(this, path)
            .Do(file => replaceDatas.TryAdd(stageId, StageReplaceTypeDataList.Parse(file)))
            .DefaultIfEmpty().TakeUntilDestroy(this);
    }

    /// <summary>The position for a key; the origin if the key is unknown.</summary>
    public ReplacedTypeData Replace(int stageId, string key) =>
        replaceDatas.GetValueOrDefault(stageId)?.GetValueOrDefault(key) ?? new();

    public IEnumerable<KeyValuePair<string, ReplacedTypeData>> GetDatas(int stageId) =>
        replaceDatas.GetValueOrDefault(stageId) ?? [];

    /// <summary>
    /// The positions of one stage. The file has a header, then lines such as <c>main,"(0, 0, 2)","(0, 1, 0, 0)","(1, 1,
    /// 1)",</c>.
    /// </summary>
    public sealed class StageReplaceTypeDataList : Dictionary<string, ReplacedTypeData>
    {
        public static StageReplaceTypeDataList Parse(string text)
        {
            var table = new StageReplaceTypeDataList();
            foreach (var (key, entry) in text.Split('\n').Skip(1).Select(LineParse))
                table.TryAdd(key, entry);
            return table;
        }

        public static (string Key, ReplacedTypeData Entry) LineParse(string line)
        {
            var fields = Fields(line);
            return (fields.FirstOrDefault(""), new()
            {
                Position = fields.Count > 1 ? VectorParse(fields[1]) : Vector3.Zero,
                Rotate = fields.Count > 2 ? QuaternionParse(fields[2]) : Quaternion.Identity,
                Scale = fields.Count > 3 ? VectorParse(fields[3]) : Vector3.One
            });
        }

        public static Vector3 VectorParse(string text) => Parts(text) is { Length: >= 3 } parts
            ? new(Number(parts, 0) ?? 0, Number(parts, 1) ?? 0, Number(parts, 2) ?? 0)
            : Vector3.Zero;

        public static Quaternion QuaternionParse(string text) => Parts(text) is { Length: >= 4 } parts
            ? new(VectorParse(text), Number(parts, 3) ?? 1)
            : Quaternion.Identity;

        static string[] Parts(string text) => text.TrimStart('(').TrimEnd(')').Split(',');

        /// <summary>Splits a line into fields. A field only counts if it ends with a comma.</summary>
        static List<string> Fields(string line)
        {
            var fields = new List<string>();
            var text = new StringBuilder();
            var isQuoted = false;
            foreach (var letter in line)
                if (letter is '"' or '\'')
                    isQuoted = !isQuoted;
                else if (letter == ',' && !isQuoted)
                {
                    fields.Add(text.ToString());
                    text.Clear();
                }
                else
                    text.Append(letter);
            return fields;
        }
    }
}

/// <summary>A position, a rotation and a scale, from a key or from literal coordinates.</summary>
public sealed class ReplacedTypeData
{
    public Vector3 Position { get; init; }

    public Quaternion Rotate { get; init; } = Quaternion.Identity;

    public Vector3 Scale { get; init; } = Vector3.One;

    public override string ToString() => string.Create(CultureInfo.InvariantCulture,
        $"ReplacedTypeData( Position:( {Position.X}, {Position.Y}, {Position.Z} ), " +
        $"Rotate:( {Rotate.X}, {Rotate.Y}, {Rotate.Z}, {Rotate.W} ), Scale:( {Scale.X}, {Scale.Y}, {Scale.Z} ) )");
}
