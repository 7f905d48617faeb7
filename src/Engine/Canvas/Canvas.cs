using System.ComponentModel;

namespace Nerith.Engine;

/// <summary>
/// The root of a piece of interface. Everything below it is drawn and touched as one sheet, over the 3D picture
/// or by a camera of its own. A canvas of order 0 below another one stays in its place there.
/// </summary>
[OnQuad]
public sealed class Canvas : Component
{
    /// <summary>The size for which screens are made. Larger windows give more room, never less.</summary>
    public static readonly Vector2 Reference = new(1334, 750);

    static readonly List<Canvas> active = [];
    int order;
    (Vector2 Size, Pose Pose, int Version) fitted;

    /// <summary>The active canvases from the lowest to the highest.</summary>
    public static IReadOnlyList<Canvas> Active => active;

    /// <summary>Pixels of the picture that one unit of every canvas takes.</summary>
    public static float PixelsPerUnit => UnitOf(Picture);

    /// <summary>
    /// Canvases with a higher order lie on top; those with the same, in the order in which they were switched on.
    /// </summary>
    [Authored, DefaultValue(0)]
    public int Order
    {
        get => order;
        set
        {
            if (order == value)
                return;
            order = value;
            if (active.Remove(this))
                Insert();
        }
    }

    /// <summary>
    /// The camera that draws the canvas and everything on it. Without one, it is drawn over everything. Of nested
    /// canvases, only the outermost one's camera counts.
    /// </summary>
    [Authored] public Camera? Camera { get; set; }

    /// <summary>How far before its camera the canvas stands, in units of the world.</summary>
    [Authored, DefaultValue(1f)] public float Distance { get; set; } = 1;

    /// <summary>
    /// Whether the canvas is sorted by its own <see cref="Order"/>. Otherwise it is a part of the canvas around it.
    /// </summary>
    public bool IsSheet => order != 0 || Node.Parent?.Above<Canvas>() is null;

    public Quadnode Quad => Transform as Quadnode
        ?? throw new InvalidOperationException($"\"{Node.Name}\" has no rectangle; make the node of a canvas with Canvas.Create.");

    /// <summary>The size in pixels of the picture in which canvases are drawn.</summary>
    internal static Vector2 Picture =>
        Display.Current is { Width: > 0, Height: > 0 } display ? new(display.Width, display.Height) : Reference;

    /// <summary>
    /// Makes a node with a canvas at the root of the active scene, or under a node that is not an interface element.
    /// </summary>
    public static Canvas Create(string name, Scenode? parent = null) =>
        new Scenode(name, new Quadnode(), parent).Add<Canvas>();

    /// <summary>
    /// The pixel of the picture, counted from its lower left corner, at which a place in the world is seen.
    /// </summary>
    public Vector2 ToScreen(Vector3 world)
    {
        var position = Root.Quad.ToLocal(world);
        if (Root.Eye is { } eye)
            position = eye + (position - eye) * (eye.Z / (eye.Z - position.Z));
        return (new Vector2(position.X, position.Y) / Root.Quad.Rect.Size + new Vector2(0.5f)) * Picture;
    }

    /// <summary>The place in the world at which a pixel of the picture meets the canvas.</summary>
    public Vector3 ToWorld(Vector2 screen) => Root.Quad.ToWorld(new Vector3(Root.FromScreen(screen), 0));

    /// <summary>Gives all canvases the size of the picture, and those with a camera their place before it.</summary>
    internal static void FitAll()
    {
        foreach (var canvas in active)
            canvas.Fit();
    }

    /// <summary>The ray through a pixel of the picture, in the space of this canvas.</summary>
    internal LocalRay RayAt(Vector2 screen)
    {
        var point = new Vector3(FromScreen(screen), 0);
        return Eye is { } eye ? new LocalRay(eye, point - eye) : new LocalRay(point, Vector3.UnitZ);
    }

    protected override void OnEnable()
    {
        Insert();
        Fit();
    }

    protected override void OnDisable()
    {
        active.Remove(this);
        InterfaceLayer.MarkChanged();
    }

    void Insert()
    {
        active.Insert(active.FindLastIndex(other => other.order <= order) + 1, this);
        InterfaceLayer.MarkChanged();
    }

    /// <summary>
    /// The outermost canvas around this one, which fills the picture; this one itself if there is none around it.
    /// </summary>
    internal Canvas Root => Quad.Canvas ?? this;

    /// <summary>
    /// The camera in whose picture the canvas is drawn; null for a canvas that is drawn over the finished picture.
    /// </summary>
    internal Camera? DrawnBy => Root.Camera.Alive() is { IsInterface: false } camera ? camera : null;

    /// <summary>
    /// Where a perspective camera stands in the canvas's space; null for all others, which look straight ahead.
    /// </summary>
    Vector3? Eye => Camera.Alive() is { IsOrthographic: false } camera ? Quad.ToLocal(camera.Transform.Position) : null;

    static float UnitOf(Vector2 picture) => MathF.Min(picture.X / Reference.X, picture.Y / Reference.Y);

    Vector2 FromScreen(Vector2 screen) => (screen / Picture - new Vector2(0.5f)) * Quad.Rect.Size;

    void Fit()
    {
        // An element around the canvas decides its size.
        if (Node.Parent?.Transform is Quadnode)
            return;
        var picture = Camera.Alive()?.Base.Target is { } target ? new Vector2(target.Width, target.Height) : Picture;
        var size = picture / UnitOf(picture);
        var pose = Pose.Identity;
        if (Camera.Alive() is { } camera)
        {
            var height = camera.IsOrthographic
                ? camera.Size * 2
                : 2 * Distance * MathF.Tan(camera.FieldOfView * MathF.PI / 360);
            var eye = camera.Transform;
            pose = new Pose(eye.Position + eye.Forward * Distance, eye.Rotation, new Vector3(height / size.Y));
        }
        var quad = Quad;
        if (fitted == (size, pose, quad.Version))
            return;
        quad.Pivot = new(0.5f, 0.5f);
        quad.SizeDelta = size;
        quad.WorldPose = pose;
        fitted = (size, pose, quad.Version);
    }
}
