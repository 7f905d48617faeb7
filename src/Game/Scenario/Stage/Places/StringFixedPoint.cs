using Nerith.ADV;

namespace Nerith.EventMacro;

/// <summary>A named place: the position of a character, and the camera view that shows her.</summary>
public sealed class StringFixedPoint : JsonSerializable
{
    public CameraFixedPoint CameraFixedPoint { get; private init; } = new();

    public Vector3 Position { get; set; }

    /// <summary>Rotation of the character in degrees around the three axes.</summary>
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

    /// <summary>
    /// Moves a character to the place. If the place has no position for characters, she stays where she is.
    /// </summary>
    public void ApplyChara(Scenode? character)
    {
        if (character.Alive()?.Transform is not { } alive || !HasCharaInfo())
            return;
        alive.LocalPosition = Position;
        alive.LocalAngles = Rotation;
    }

    public void ApplyCamera(Scenode? camera) => CameraFixedPoint.Apply(camera);

    /// <summary>
    /// A copy whose character position is relative to the ground below a camera. It shares its camera view with this
    /// place. Nothing calls it.
    /// </summary>
    public StringFixedPoint Relative(CameraFixedPoint standard)
    {
        var ground = standard.Translation with { Y = 0 };
        return new()
        {
            CameraFixedPoint = CameraFixedPoint,
            Position = ground + Vector3.Transform(Position, Angles.ToRotation(standard.EulerAngles)),
            Rotation = Rotation + standard.EulerAngles
        };
    }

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

/// <summary>The places of the current pattern, followed by those of the default pattern.</summary>
public sealed class StringFixedPointList
{
    readonly List<StringFixedPoint> m_default = [], m_list = [];

    /// <summary>Number of places in the current pattern.</summary>
    public int Count => m_list.Count;

    /// <summary>
    /// The place with this name; null if there is none. A place can only be stored under its own name, and is stored in
    /// the current pattern.
    /// </summary>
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

    /// <summary>Reads a file. Its places are added to the default pattern, or replace the current one.</summary>
    public void Parse(string? text, bool isDefault)
    {
        if (!isDefault)
            m_list.Clear();
        (isDefault ? m_default : m_list).AddRange(JsonLines.Read<StringFixedPoint>(text));
    }

    /// <summary>The current pattern in the format of its file.</summary>
    public override string ToString() => JsonLines.Write(m_list);
}
