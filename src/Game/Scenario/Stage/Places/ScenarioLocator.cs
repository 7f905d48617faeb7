using Nerith.ADV;
using Nerith.OvraEx;

namespace Nerith.EventMacro;

/// <summary>
/// Converts a place in a script to a position and a rotation. A place is a defined name, a key of the current stage's
/// position file, or three numbers. While one of its files is loading, no row runs.
/// </summary>
public sealed class ScenarioLocator : Component
{
    public const string PositionDefinePath = Folder + "PositionDefine.bytes", TypeDefinePath = Folder + "TypeDefine.bytes";

    const string Folder = "Assets/AssetBundle/Scenario/EventMacro/Camera/";
    const string DefaultPattern = "Default";

    static readonly PerGame<ScenarioLocator?> instance = new(static () => null);

    readonly StringFixedPointList stringFixedPoints = new();
    readonly List<string> positionDefines = [];
    readonly Queue<Action> waitingPatterns = new();
    LoadingType loadingStatus;
    bool isDefaultRequested;

    [Flags]
    public enum LoadingType { None = 0, PositionDefine = 1, TypeDefine = 2, PositionPatternData = 4, PositionData = 8 }

    public static ScenarioLocator Instance => instance.Value = Expand.Instancing(instance.Value, static () =>
    {
        var locator = PositionReplacer.Instance.Node.Add<ScenarioLocator>();
        locator.StartLoad();
        return locator;
    })!;

    public bool IsReady => loadingStatus == LoadingType.None;

    public IReadOnlyList<string> PositionDefines => positionDefines;

    public PositionTypeList PositionTypes { get; } = new();

    /// <summary>
    /// Name of the current pattern; empty while only the default pattern is loaded. Setting it does not load the pattern.
    /// </summary>
    public string PositionPattern { get; set; } = "";

    /// <summary>The stage in whose position file keys are looked up.</summary>
    public int StageID { get; private set; } = 90;

    public static string PositionPatternFile(string pattern) => $"{pattern}.bytes";

    public static string PositionPatternPath(string pattern) => Folder + PositionPatternFile(pattern);

    /// <summary>Reads three numbers. Missing or malformed ones count as 0.</summary>
    public static Vector3 ParseVector(IReadOnlyList<string>? split) =>
        new(VectorText.Number(split, 0) ?? 0, VectorText.Number(split, 1) ?? 0, VectorText.Number(split, 2) ?? 0);

    /// <summary>Loads names, types and the default pattern, unless they are loaded or loading.</summary>
    public void StartLoad()
    {
        if (positionDefines.Count == 0 && !loadingStatus.HasFlag(LoadingType.PositionDefine))
            LoadText(PositionDefinePath, LoadingType.PositionDefine, text =>
                positionDefines.AddRange(text?.Split('\n', StringSplitOptions.RemoveEmptyEntries).Distinct() ?? []));
        if (PositionTypes.Count == 0 && !loadingStatus.HasFlag(LoadingType.TypeDefine))
            LoadText(TypeDefinePath, LoadingType.TypeDefine, PositionTypes.Parse);
        if (!isDefaultRequested)
            LoadPositionPattern(DefaultPattern, isDefault: true);
        isDefaultRequested = true;
    }

    public void SetPositionPattern(string pattern, Action? onEnd = null) =>
        LoadPositionPattern(pattern, isDefault: false, onEnd);

    /// <summary>
    /// Loads a pattern after those requested before it. If that fails, the current pattern stays;
    /// <paramref name="onEnd"/> is called either way.
    /// </summary>
    public void LoadPositionPattern(string pattern, bool isDefault, Action? onEnd = null)
    {
        if (loadingStatus.HasFlag(LoadingType.PositionPatternData))
            waitingPatterns.Enqueue(() => LoadPositionPattern(pattern, isDefault, onEnd));
        else if (pattern == PositionPattern)
            onEnd?.Invoke();
        else
            LoadText(PositionPatternPath(pattern), LoadingType.PositionPatternData, text =>
            {
                if (text is not null)
                    stringFixedPoints.Parse(text, isDefault);
                if (text is not null && !isDefault)
                    PositionPattern = pattern;
                onEnd?.Invoke();
                while (!loadingStatus.HasFlag(LoadingType.PositionPatternData) && waitingPatterns.TryDequeue(out var next))
                    next();
            });
    }

    /// <summary>
    /// Loads a file and emits its text; null if loading has failed. The file is released together with the locator.
    /// </summary>
    public Observable<string?> Load(string path, Action onStart)
    {
        onStart();
        return ResourceLoader.AssetBundleLoadAsync<string>(path).Do(LoadAsset).DefaultIfEmpty().TakeUntilDestroy(this);
    }

    /// <summary>Releases a loaded file when the locator is destroyed.</summary>
    public void LoadAsset(string? file) => WhenDestroyed(() => ResourceLoader.Release(file));

    public void LoadCurrent()
    {
        var asked = StageID;
        loadingStatus |= LoadingType.PositionData;
        PositionReplacer.Instance.LoadData(asked).Subscribe(_ =>
        {
            if (asked == StageID)
                loadingStatus &= ~LoadingType.PositionData;
        }).AddTo(this);
    }

    public void SetStageID(int stageId)
    {
        StageID = stageId;
        LoadCurrent();
    }

    public bool IsDefined(string? name) => name is not null && positionDefines.Contains(name);

    public CameraFixedPoint GetDefaultPoint() =>
        PositionTypes[PositionPattern == "" ? DefaultPattern : PositionPattern]?.DefaultPoint ?? new();

    public StringFixedPoint GetPoint(string name) => stringFixedPoints[name] ?? new();

    public void SetPoint(StringFixedPoint point) => stringFixedPoints[point.Name] = point;

    public string PointsJson() => stringFixedPoints.ToString();

    /// <summary>
    /// Reads a place: three numbers with the given rotation and scale, or a key of the stage's position file, which has
    /// its own.
    /// </summary>
    public ReplacedTypeData GetReplacedTypeData(string? position, string? rotate = "", string? scale = "")
    {
        if (string.IsNullOrEmpty(position))
            return new();
        if (position.Split(',') is not { Length: >= 3 } parts)
            return PositionReplacer.Instance.Replace(StageID, position);
        return new()
        {
            Position = ParseVector(parts),
            Rotate = Angles.ToRotation(ParseVector(rotate?.Split(','))),
            Scale = string.IsNullOrEmpty(scale) ? Vector3.One : ParseVector(scale.Split(','))
        };
    }

    /// <summary>
    /// Position and rotation of a character or an object at a place. The angles are added to those of a defined name.
    /// </summary>
    /// <param name="otherwise">What an empty place stands for; the origin if not given.</param>
    public (Vector3 Position, Quaternion Rotation) GetPositionAndRotate(
        string? position, string? angles = "", (Vector3, Quaternion)? otherwise = null) =>
        Resolve(position, angles, otherwise, point => (point.Position, point.Rotation + Utility.ParseVector(angles)));

    /// <summary>
    /// Position and rotation of the camera at a place. A defined name has its own angles; the given ones are ignored.
    /// </summary>
    /// <param name="otherwise">What an empty place stands for; the origin if not given.</param>
    public (Vector3 Position, Quaternion Rotation) GetCameraPositionAndRotate(
        string? position, string? angles = "", (Vector3, Quaternion)? otherwise = null) =>
        Resolve(position, angles, otherwise, static point => (point.Translation, point.EulerAngles));

    protected override void OnStart() => StartLoad();

    (Vector3, Quaternion) Resolve(string? position, string? angles, (Vector3, Quaternion)? otherwise,
        Func<StringFixedPoint, (Vector3 Position, Vector3 Angles)> half)
    {
        if (string.IsNullOrEmpty(position))
            return otherwise ?? (Vector3.Zero, Quaternion.Identity);
        if (IsDefined(position))
        {
            var point = half(GetPoint(position));
            return (point.Position, Angles.ToRotation(point.Angles));
        }
        var data = GetReplacedTypeData(position, angles);
        return (data.Position, data.Rotate);
    }

    void LoadText(string path, LoadingType kind, Action<string?> read) =>
        Load(path, () => loadingStatus |= kind).Subscribe(text =>
        {
            loadingStatus &= ~kind;
            read(text);
        });
}
