using System.Globalization;
using System.Text;
using Nerith.OvraEx;
using static System.FormattableString;
using static Nerith.EventMacro.VectorText;

namespace Nerith.General;

/// <summary>Knows what a key such as "main" stands for on each stage. A stage's table is loaded once.</summary>
public sealed class PositionReplacer : Component
{
    const int FirstStage = 1, LastStage = 91;

    static readonly PerGame<PositionReplacer?> instance = new(static () => null);

    readonly Dictionary<int, StageReplaceTypeDataList> replaceDatas = [];

    public static PositionReplacer Instance => instance.Value =
        Expand.Instancing(instance.Value, static () => new Scenode("PositionReplacer").Add<PositionReplacer>())!;

    public static string PositionDataPath(int stageId) =>
        Invariant($"Assets/AssetBundle/Graphics/PositionData/Stage{stageId}_Position.bytes");

    /// <summary>Gives the file once; none when there is nothing to load, or when it could not be had.</summary>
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

    /// <summary>An unknown key stands for the origin.</summary>
    public ReplacedTypeData Replace(int stageId, string key) =>
        replaceDatas.GetValueOrDefault(stageId)?.GetValueOrDefault(key) ?? new();

    public IEnumerable<KeyValuePair<string, ReplacedTypeData>> GetDatas(int stageId) =>
        replaceDatas.GetValueOrDefault(stageId) ?? [];

    /// <summary>One stage's table: a header, then lines such as <c>main,"(0, 0, 2)","(0, 1, 0, 0)","(1, 1, 1)",</c>.</summary>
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

        /// <summary>A field counts only when a comma ends it.</summary>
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

/// <summary>What a key or literal coordinates stand for.</summary>
public sealed class ReplacedTypeData
{
    public Vector3 Position { get; init; }

    public Quaternion Rotate { get; init; } = Quaternion.Identity;

    public Vector3 Scale { get; init; } = Vector3.One;

    public override string ToString() => string.Create(CultureInfo.InvariantCulture,
        $"ReplacedTypeData( Position:( {Position.X}, {Position.Y}, {Position.Z} ), " +
        $"Rotate:( {Rotate.X}, {Rotate.Y}, {Rotate.Z}, {Rotate.W} ), Scale:( {Scale.X}, {Scale.Y}, {Scale.Z} ) )");
}
