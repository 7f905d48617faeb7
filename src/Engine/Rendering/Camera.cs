using System.ComponentModel;

namespace Nerith.Engine;

/// <summary>What a camera does with the picture before it draws.</summary>
public enum ClearMode { Sky, Color, Depth, Nothing }

/// <summary>A component beside a camera that acts just before the camera draws.</summary>
public interface IBeforeDraw
{
    void BeforeDraw(Camera camera);
}

/// <summary>
/// A component beside a camera that changes its finished picture. It has to write all of the target, if only by copying
/// the source.
/// </summary>
public interface IImageFilter
{
    void Filter(RenderTexture source, RenderTexture target);
}

/// <summary>
/// Draws what lies in front of it, along its forward axis. A base camera makes a picture; the overlay cameras on its
/// stack draw into the same one afterwards, in their order.
/// </summary>
public sealed class Camera : Component
{
    static readonly List<Camera> active = [];

    /// <summary>The tag of the node with the camera that the player looks through.</summary>
    public const string MainTag = "MainCamera";

    /// <summary>The vertical angle of view in degrees.</summary>
    [Authored, DefaultValue(60f)] public float FieldOfView { get; set; } = 60;

    [Authored, DefaultValue(0.3f)] public float Near { get; set; } = 0.3f;

    [Authored, DefaultValue(1000f)] public float Far { get; set; } = 1000;

    [Authored, DefaultValue(false)] public bool IsOrthographic { get; set; }

    /// <summary>Half the height that an orthographic camera sees.</summary>
    [Authored, DefaultValue(5f)] public float Size { get; set; } = 5;

    /// <summary>The layers that the camera draws, as bits.</summary>
    [Authored] public uint CullingMask { get; set; } = Layers.Everything;

    /// <summary>Base cameras with a lower number draw first.</summary>
    [Authored, DefaultValue(0)] public int Order { get; set; }

    /// <summary>Whether the camera draws only as part of another one's stack.</summary>
    [Authored, DefaultValue(false)] public bool IsOverlay { get; set; }

    /// <summary>
    /// Whether the camera only gives canvases their place in the world and draws nothing itself. They are drawn over
    /// the finished picture like those without a camera: sharp whatever the 3D quality, and at no cost while they stand
    /// still.
    /// </summary>
    [Authored, DefaultValue(false)] public bool IsInterface { get; set; }

    /// <summary>The overlay cameras that draw into a base camera's picture, the last one on top.</summary>
    [Authored] public List<Camera> Stack { get; set; } = [];

    [Authored, DefaultValue(ClearMode.Sky)] public ClearMode Clear { get; set; }

    [Authored] public Color Background { get; set; } = Color.Black;

    /// <summary>The target of a base camera's picture; null is the display.</summary>
    [Authored] public RenderTexture? Target { get; set; }

    /// <summary>
    /// The share of the target's width and height in which the picture is drawn before it is stretched.
    /// </summary>
    [Authored, DefaultValue(1f)] public float Resolution { get; set; } = 1;

    [Authored, DefaultValue(true)] public bool DrawsShadows { get; set; } = true;

    /// <summary>Whether volumes change the picture after this camera has drawn.</summary>
    [Authored, DefaultValue(false)] public bool HasEffects { get; set; }

    /// <summary>The layers whose volumes count, as bits.</summary>
    [Authored] public uint VolumeMask { get; set; } = Layers.Everything;

    /// <summary>
    /// The picture into which a base camera draws instead of its own, so that others can read it. <see
    /// cref="DepthBuffer"/> is the same for depth.
    /// </summary>
    public RenderTexture? ColorBuffer { get; set; }

    public RenderTexture? DepthBuffer { get; set; }

    internal List<(DrawMoment Moment, CommandList Commands)> Commands { get; } = [];

    /// <summary>The active camera whose node is tagged as the main one.</summary>
    public static Camera? Main => active.Find(static camera => camera.Node.Tag == MainTag);

    internal static IReadOnlyList<Camera> Active => active;

    /// <summary>The base camera into whose picture this one draws: itself, unless it is on a stack.</summary>
    public Camera Base
    {
        get
        {
            for (var i = 0; IsOverlay && i < active.Count; i++)
                if (!active[i].IsOverlay && active[i].Stack.Contains(this))
                    return active[i];
            return this;
        }
    }

    /// <summary>The width of the camera's picture in pixels.</summary>
    public int PixelWidth => Scaled(Base.Target?.Width ?? Display.Current?.Width ?? (int)Canvas.Reference.X);

    public int PixelHeight => Scaled(Base.Target?.Height ?? Display.Current?.Height ?? (int)Canvas.Reference.Y);

    public float Aspect => (float)PixelWidth / PixelHeight;

    /// <summary>The matrix from the world to the camera's own space: x right, y up, z forwards.</summary>
    public Matrix4x4 View
    {
        get
        {
            var pose = new Pose(Transform.Position, Transform.Rotation, Vector3.One);
            return Matrix4x4.Invert(pose.Matrix, out var inverse) ? inverse : Matrix4x4.Identity;
        }
    }

    /// <summary>The matrix from the camera's space to a cube from -1 to 1, with the near plane at -1.</summary>
    public Matrix4x4 Projection
    {
        get
        {
            var depth = Far - Near;
            if (IsOrthographic)
                return new Matrix4x4(
                    1 / (Size * Aspect), 0, 0, 0,
                    0, 1 / Size, 0, 0,
                    0, 0, 2 / depth, 0,
                    0, 0, -(Far + Near) / depth, 1);
            var zoom = 1 / MathF.Tan(FieldOfView * MathF.PI / 360);
            return new Matrix4x4(
                zoom / Aspect, 0, 0, 0,
                0, zoom, 0, 0,
                0, 0, (Far + Near) / depth, 1,
                0, 0, -2 * Far * Near / depth, 0);
        }
    }

    public Matrix4x4 ViewProjection => View * Projection;

    /// <summary>Makes the camera run commands in every picture, at a given moment, until they are removed.</summary>
    public void AddCommands(DrawMoment moment, CommandList commands) => Commands.Add((moment, commands));

    public void RemoveCommands(CommandList commands)
    {
        for (var i = Commands.Count - 1; i >= 0; i--)
            if (Commands[i].Commands == commands)
                Commands.RemoveAt(i);
    }

    /// <summary>
    /// Converts a point of the world to the picture: x and y from 0 at the lower left to 1, and z as its distance from
    /// the camera.
    /// </summary>
    public Vector3 WorldToViewport(Vector3 world)
    {
        var clip = Vector4.Transform(world, ViewProjection);
        var distance = Vector3.Dot(world - Transform.Position, Transform.Forward);
        return new(clip.X / clip.W * 0.5f + 0.5f, clip.Y / clip.W * 0.5f + 0.5f, distance);
    }

    /// <summary>Converts a point of the picture at a distance from the camera to the world.</summary>
    public Vector3 ViewportToWorld(Vector3 viewport)
    {
        var half = IsOrthographic ? Size : viewport.Z * MathF.Tan(FieldOfView * MathF.PI / 360);
        var local = new Vector3((viewport.X * 2 - 1) * half * Aspect, (viewport.Y * 2 - 1) * half, viewport.Z);
        return Transform.Position + Vector3.Transform(local, Transform.Rotation);
    }

    /// <summary>
    /// The same as <see cref="WorldToViewport"/>, but in pixels of the target from its lower left corner.
    /// </summary>
    public Vector3 WorldToScreen(Vector3 world) => WorldToViewport(world) * new Vector3(ScreenSize, 1);

    /// <summary>The ray from the camera through a point of the picture.</summary>
    public Ray ViewportToRay(Vector2 viewport)
    {
        var start = ViewportToWorld(new(viewport, Near));
        var end = ViewportToWorld(new(viewport, Far));
        return new(start, Vector3.Normalize(end - start));
    }

    public Ray ScreenToRay(Vector2 screen) => ViewportToRay(screen / ScreenSize);

    Vector2 ScreenSize => new Vector2(PixelWidth, PixelHeight) / Share;

    /// <summary>The pixels that are drawn along each side, as a share of those of the target.</summary>
    float Share
    {
        get
        {
            if (Base.Target is not null)
                return Base.Resolution;
            return Base.Resolution * (Warmup.IsUnseen ? Warmup.UnseenShare : RenderQuality.UsedScale);
        }
    }

    int Scaled(int pixels) => Math.Max(1, (int)(pixels * Share));

    protected override void OnEnable() => active.Add(this);

    protected override void OnDisable() => active.Remove(this);
}
