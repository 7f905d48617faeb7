/*
 * Holds the lasting controls that developer windows draw with: DebugCells creates a cell once and
 * calls Build, then Place and Show in each pass that draws it. Build makes the node before the
 * subclass adds its components, so Show can rely on them. Clicks and edits arrive as events, which
 * DebugButton and DebugField keep in a flag until the next Show reports and clears it.
 */
namespace Nerith;

/// <summary>One drawn part of a developer window.</summary>
abstract class DebugCell
{
    public Scenode Node { get; private set; } = null!;

    /// <summary>The last pass that has drawn it.</summary>
    public int Pass { get; set; }

    protected Quadnode Quad => (Quadnode)Node.Transform;

    public void Build(string name, Scenode parent)
    {
        Node = new Scenode(name, parent);
        // Place relies on this upper left anchor and pivot, since it sets only an offset from that
        // corner and a size.
        Quad.AnchorMin = Quad.AnchorMax = Quad.Pivot = new(0, 1);
        Build();
    }

    /// <param name="rect">Pixels from the upper left corner of the picture.</param>
    public void Place(Rect rect)
    {
        var unit = Canvas.PixelsPerUnit;
        // Y is negated because the rect counts downward while the quad's axis points up: at 2
        // pixels per unit, X 10 and Y 30 become (5, -15).
        Quad.AnchoredPosition = new Vector2(rect.X, -rect.Y) / unit;
        Quad.SizeDelta = rect.Size / unit;
    }

    public static Scenode Stretched(string name, Scenode parent, float gap = 0)
    {
        var node = new Scenode(name, parent);
        var quad = (Quadnode)node.Transform;
        quad.Stretch();
        // Both corners move inward, so a gap of 4 leaves the node 8 narrower and 8 lower than its
        // parent.
        quad.OffsetMin = new(gap);
        quad.OffsetMax = new(-gap);
        return node;
    }

    protected abstract void Build();

    protected static void Write(Text text, string value, DebugStyle style, Alignment alignment)
    {
        text.IsLiteral = true;
        text.Wraps = false;
        text.Alignment = alignment;
        text.Size = style.FontSize / Canvas.PixelsPerUnit;
        text.Value = value;
    }
}

/// <summary>The window's own area: touches that meet nothing else on it end here, and not in the game.</summary>
sealed class DebugGround : HitArea;

sealed class DebugBox : DebugCell
{
    Shape shape = null!;

    protected override void Build()
    {
        shape = Node.Add<Shape>();
        Node.Add<DebugGround>();
    }

    public void Show(DebugStyle style) => shape.Style = style.Shape;
}

sealed class DebugLabel : DebugCell
{
    Text text = null!;

    protected override void Build() => text = Stretched("Text", Node, gap: 4).Add<Text>();

    public void Show(string value, DebugStyle style, Alignment alignment)
    {
        text.Color = Theme.Current.Color("white");
        Write(text, value, style, alignment);
    }
}

sealed class DebugButton : DebugCell
{
    const float Gap = 1.5f;

    Button button = null!;
    Shape shape = null!;
    Text text = null!;
    bool isPressed;

    protected override void Build()
    {
        var face = Stretched("Face", Node, Gap);
        shape = face.Add<Shape>();
        text = Stretched("Text", face, gap: 2).Add<Text>();
        text.Overflow = Overflow.Shrink;
        button = Node.Add<Button>();
        button.Clicked.Subscribe(_ =>
        {
            isPressed = true;
            // A tool may take anything from the player.
            Button.Latest = ("", true);
        });
    }

    /// <summary>Draws the button. Returns true once after each press.</summary>
    public bool Show(string label, DebugStyle style, bool isChosen = false)
    {
        shape.Style = style.Shape;
        button.LooksSelected = isChosen;
        Write(text, label, style, Alignment.MiddleCenter);
        // A click stays pending until this read and is then cleared, so when the window draws
        // further passes in the same frame, they get false and the press is not acted on twice.
        var wasPressed = isPressed;
        isPressed = false;
        return wasPressed;
    }
}

sealed class DebugField : DebugCell
{
    TextField field = null!;
    bool isNew;

    protected override void Build()
    {
        var face = Stretched("Face", Node, gap: 1.5f);
        face.Add<Shape>().Style = "debugField";
        var window = Stretched("Window", face, gap: 3);
        window.Add<RectangleMask>();
        field = Node.Add<TextField>();
        field.Label = Stretched("Text", window).Add<Text>();
        field.Changed.Subscribe(_ => isNew = true);
    }

    /// <summary>What the developer has written, else the value that is.</summary>
    public string Show(string value, DebugStyle style)
    {
        field.Label.Size = style.FontSize / Canvas.PixelsPerUnit;
        // While the developer is typing, the caller's value must not overwrite the text. Until
        // Changed fires, the caller gets its own value back; after it, the written text is
        // returned once.
        if (!isNew && !field.IsEditing)
            field.Value = value;
        var written = isNew ? field.Value : value;
        isNew = false;
        return written;
    }
}
