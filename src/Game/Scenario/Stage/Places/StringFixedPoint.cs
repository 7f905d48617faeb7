using Nerith.ADV;

namespace Nerith.EventMacro;

/// <summary>A named place: where a character stands there, and the camera that shows her.</summary>
public sealed class StringFixedPoint : JsonSerializable
{
    public CameraFixedPoint CameraFixedPoint { get; private init; } = new();

    public Vector3 Position { get; set; }

    /// <summary>Degrees.</summary>
    public Vector3 Rotation { get; set; }

    public string Name { get => CameraFixedPoint.Name; set => CameraFixedPoint.Name = value; }

    public Vector3 Translation { get => CameraFixedPoint.Translation; set => CameraFixedPoint.Translation = value; }

    public Vector3 EulerAngles { get => CameraFixedPoint.EulerAngles; set => CameraFixedPoint.EulerAngles = value; }

    public int FoV { get => CameraFixedPoint.FoV; set => CameraFixedPoint.FoV = value; }

    public Vector2 BackgroundOffset
    {
        get => CameraFixedPoint.BackgroundOffset;
        set => CameraFixedPoint.BackgroundOffset = value;
    }

    public float BackgroundScale
    {
        get => CameraFixedPoint.BackgroundScale;
        set => CameraFixedPoint.BackgroundScale = value;
    }

    public bool HasCharaInfo() => Position != Vector3.Zero || Rotation != Vector3.Zero;

    /// <summary>A point that says nothing of characters leaves her where she is.</summary>
    public void ApplyChara(Scenode? character)
    {
        if (character.Alive()?.Transform is not { } place || !HasCharaInfo())
            return;
        place.LocalPosition = Position;
        place.LocalAngles = Rotation;
    }

    public void ApplyCamera(Scenode? camera) => CameraFixedPoint.Apply(camera);

    /// <summary>The character's place as measured from the ground below a camera. Both points share their camera.</summary>
    public StringFixedPoint Relative(CameraFixedPoint standard) => new()
    {
        CameraFixedPoint = CameraFixedPoint,
        Position = (standard.Translation with { Y = 0 }) + Vector3.Transform(Position, Angles.ToRotation(standard.EulerAngles)),
        Rotation = Rotation + standard.EulerAngles
    };

    public override void Parse(JsonCommandElement element)
    {
        CameraFixedPoint.Parse(element);
        Position = VectorText.Read(element["POS"]?.Str, Position);
        Rotation = VectorText.Read(element["ROTATE"]?.Str, Rotation);
    }

    public override JsonCommandElement ToJson(JsonCommandElement element)
    {
        var row = CameraFixedPoint.ToJson(element).JsonDic!;
        if (Position != Vector3.Zero)
            row["POS"] = VectorText.Write(Position);
        if (Rotation != Vector3.Zero)
            row["ROTATE"] = VectorText.Write(Rotation);
        return element;
    }
}

/// <summary>The points of the current pattern, and behind them those of the default pattern.</summary>
public sealed class StringFixedPointList
{
    readonly List<StringFixedPoint> m_default = [], m_list = [];

    /// <summary>Of the current pattern.</summary>
    public int Count => m_list.Count;

    /// <summary>A point can be stored only under its own name, and only in the current pattern.</summary>
    public StringFixedPoint? this[string name]
    {
        get => m_list.Concat(m_default).FirstOrDefault(point => point.Name == name);
        set
        {
            if (name == "" || value?.Name != name)
                return;
            m_list.RemoveAll(point => point.Name == name);
            m_list.Add(value);
        }
    }

    public bool ContainsKey(string name) => m_list.Exists(point => point.Name == name);

    public void Add(StringFixedPoint point)
    {
        if (!ContainsKey(point.Name))
            m_list.Add(point);
    }

    public void Remove(string name) => m_list.Remove(this[name]!);

    /// <summary>Adds to the default pattern, or replaces the current one.</summary>
    public void Parse(string? text, bool isDefault)
    {
        if (!isDefault)
            m_list.Clear();
        (isDefault ? m_default : m_list).AddRange(JsonLines.Read<StringFixedPoint>(text));
    }

    /// <summary>The current pattern as its file.</summary>
    public override string ToString() => JsonLines.Write(m_list);
}
