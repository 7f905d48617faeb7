/*
 * Supplies the property-specific steps of a ScriptAnim track for colour, position, rotation and
 * scale. Initialize reads the starting value from the node, except for scale, where both ends are
 * authored. Update writes the value for a rate and Rewind puts the start back, so both need
 * Initialize to have run in the tracks that read their start. Colour and rotation also override
 * NextInitialize, which moves From and To on for a further pass.
 */
namespace Nerith.UI;

/// <summary>Changes the colour of the object's graphic.</summary>
public sealed class ScriptAnimColorData : ScriptAnimData
{
    public Color From { get; private set; } = Color.White;

    [Authored] public Color To { get; set; } = Color.White;

    public Graphic? Graphic { get; private set; }

    protected override bool Initialize()
    {
        Graphic = Node!.Get<Graphic>();
        From = Graphic?.Color ?? From;
        return Graphic is not null;
    }

    protected override void Update(float rate) => Graphic!.Color = Color.Lerp(From, To, rate);

    /// <summary>
    /// The right side is computed before either property is set, so Lerp still sees the old From.
    /// Rate 2 asks for the point as far past To as From lies before it: 0.2 and 0.5 become 0.5 and
    /// 0.8.
    /// </summary>
    protected override void NextInitialize() => (From, To) = (To, Color.Lerp(From, To, 2));

    protected override void Rewind() => Graphic?.Color = From;
}

/// <summary>
/// Moves the object by an offset. For an interface element, the anchored position is changed.
/// </summary>
public sealed class ScriptAnimPositionData : ScriptAnimData
{
    public Vector2 From { get; private set; }

    /// <summary>The offset by which the object is moved.</summary>
    [Authored] public Vector2 To { get; set; }

    public Vector2 Position
    {
        get => Node!.Transform is Quadnode quad ? quad.AnchoredPosition : Node.Transform.LocalPosition.AsVector2();
        private set
        {
            if (Node!.Transform is Quadnode quad)
                quad.AnchoredPosition = value;
            else
                Node.Transform.LocalPosition = new(value, Node.Transform.LocalPosition.Z);
        }
    }

    protected override bool Initialize()
    {
        From = Position;
        return true;
    }

    /// <summary>
    /// To is scaled and added, not approached: with To at (10, 0), rate 0.5 puts the object 5
    /// beyond From in X.
    /// </summary>
    protected override void Update(float rate) => Position = From + To * rate;

    protected override void Rewind() => Position = From;
}

/// <summary>Turns the object around its z-axis from its present angle to another.</summary>
public sealed class ScriptAnimRotateData : ScriptAnimData
{
    Vector3 eulerAngle;

    public float From { get; private set; }

    [Authored] public float To { get; set; } = 360;

    protected override bool Initialize()
    {
        eulerAngle = Node!.Transform.LocalAngles;
        From = eulerAngle.Z;
        return true;
    }

    protected override void Update(float rate) =>
        Node!.Transform.LocalAngles = eulerAngle with { Z = float.Lerp(From, To, rate) };

    protected override void NextInitialize()
    {
        // The turn must be taken before Initialize overwrites From with the node's present angle.
        // With From 0, To 90 and the node now at 90, the next pass runs from 90 to 180.
        var turn = To - From;
        Initialize();
        To = From + turn;
    }

    protected override void Rewind() => Update(0);
}

/// <summary>Scales the object's width and height between two values.</summary>
public sealed class ScriptAnimScaleData : ScriptAnimData
{
    [Authored] public Vector2 From { get; set; } = Vector2.One;

    [Authored] public Vector2 To { get; set; } = Vector2.One;

    protected override bool Initialize() => true;

    protected override void Update(float rate) =>
        Node!.Transform.LocalScale = new(Vector2.Lerp(From, To, rate), Node.Transform.LocalScale.Z);

    protected override void Rewind() => Update(0);
}
