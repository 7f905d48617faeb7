namespace Nerith.Engine;

/// <summary>The objects that one camera sees, in the order in which they are drawn.</summary>
sealed class DrawList
{
    /// <param name="Distance">Metres from the camera, by which the objects are sorted.</param>
    public record struct Item(MeshRenderer Renderer, Material Material, Range Part, float Distance);

    /// <summary>The number of pixels a metre below which meshes are drawn with fewer triangles.</summary>
    const float Small = 200;

    static readonly ShaderName outline = "_Outline";

    Matrix4x4 toClip;

    public List<Item> Solid { get; } = [];

    public List<Item> Mixed { get; } = [];

    /// <param name="mirrored">The view of the camera's mirror image, if that is what shall be drawn.</param>
    public void Collect(Camera camera, Matrix4x4? mirrored = null)
    {
        Clear();
        var view = new Frustum(toClip = mirrored ?? camera.ViewProjection);
        var eye = camera.Transform.Position;
        var forward = camera.Transform.Forward;
        var pixelsPerMetre = camera.Projection.M22 * camera.PixelHeight / 2;
        for (var i = 0; i < MeshRenderer.Active.Count; i++)
        {
            var renderer = MeshRenderer.Active[i];
            if ((camera.CullingMask & Layers.Mask(renderer.Node.Layer)) == 0 || renderer.Mesh is not { } mesh
                || renderer.Shadows == ShadowCasting.Only || renderer.IsVeiled)
                continue;
            var bounds = renderer.Bounds;
            if (!view.Sees(bounds))
                continue;
            var distance = Vector3.Dot(bounds.Center - eye, forward);
            // The middle of the ground may be near, and yet whatever stands on it hides it: its far end says so. Edges of several
            // samples take some of their colour from the order, so better pictures keep theirs.
            var solidDistance = RenderQuality.PrefersSpeed
                ? distance + Vector3.Dot(bounds.Size, Vector3.Abs(forward)) / 2
                : distance;
            var parts = pixelsPerMetre < Small * (camera.IsOrthographic ? 1 : distance) ? mesh.LighterParts : mesh.Parts;
            for (var part = 0; part < mesh.Parts.Count && part < renderer.Materials.Count; part++)
            {
                var material = renderer.Materials[part];
                if (material.Blend == Blend.None)
                    Solid.Add(new(renderer, material, parts[part], solidDistance));
                else
                    Mixed.Add(new(renderer, material, parts[part], distance));
            }
        }
        // Near objects first, because what they hide need not be coloured.
        Solid.Sort(static (a, b) => a.Material.Queue != b.Material.Queue
            ? a.Material.Queue.CompareTo(b.Material.Queue)
            : a.Distance.CompareTo(b.Distance));
        Mixed.Sort(static (a, b) => a.Material.Queue != b.Material.Queue
            ? a.Material.Queue.CompareTo(b.Material.Queue)
            : b.Distance.CompareTo(a.Distance));
    }

    public void Clear()
    {
        Solid.Clear();
        Mixed.Clear();
    }

    /// <summary>Finds the triangles that are worth drawing.</summary>
    public void Cull(Camera camera)
    {
        TriangleCulling.Begin(toClip, camera.PixelWidth, camera.PixelHeight, RenderQuality.IsMultisampled);
        if (!TriangleCulling.IsWorthwhile)
            return;
        foreach (var (renderer, material, part, _) in Solid)
        {
            if (material.Shader.FindPass("Colour") is { } colour)
                TriangleCulling.Add(renderer, part, material, colour);
            if (OutlineOf(material) is { } outline)
                TriangleCulling.Add(renderer, renderer.Mesh!.Outlined.GetValueOrDefault(part, part), material, outline);
        }
        TriangleCulling.Run();
    }

    public void Draw(List<Item> items, string pass)
    {
        foreach (var item in items)
            if (item.Material.Shader.FindPass(pass) is { } found)
                Gpu.DrawSeen(item.Renderer, item.Part, item.Material, found);
    }

    public void DrawOutlines()
    {
        foreach (var (renderer, material, part, _) in Solid)
            if (OutlineOf(material) is { } pass)
                Gpu.DrawSeen(renderer, renderer.Mesh!.Outlined.GetValueOrDefault(part, part), material, pass);
    }

    static ShaderPass? OutlineOf(Material material) =>
        material.TryGet(outline.Id, out var width) && width.Vector.X == 0 ? null : material.Shader.FindPass("Outline");
}

/// <summary>The part of the world that a camera sees.</summary>
readonly struct Frustum(in Matrix4x4 m)
{
    readonly Vector4 left = new(m.M14 + m.M11, m.M24 + m.M21, m.M34 + m.M31, m.M44 + m.M41);
    readonly Vector4 right = new(m.M14 - m.M11, m.M24 - m.M21, m.M34 - m.M31, m.M44 - m.M41);
    readonly Vector4 bottom = new(m.M14 + m.M12, m.M24 + m.M22, m.M34 + m.M32, m.M44 + m.M42);
    readonly Vector4 top = new(m.M14 - m.M12, m.M24 - m.M22, m.M34 - m.M32, m.M44 - m.M42);
    readonly Vector4 near = new(m.M14 + m.M13, m.M24 + m.M23, m.M34 + m.M33, m.M44 + m.M43);
    readonly Vector4 far = new(m.M14 - m.M13, m.M24 - m.M23, m.M34 - m.M33, m.M44 - m.M43);

    public bool Sees(in Bounds bounds) =>
        Touches(left, bounds) && Touches(right, bounds)
        && Touches(bottom, bounds) && Touches(top, bounds)
        && Touches(near, bounds) && Touches(far, bounds);

    static bool Touches(in Vector4 plane, in Bounds bounds)
    {
        var nearest = new Vector3(
            plane.X > 0 ? bounds.Max.X : bounds.Min.X,
            plane.Y > 0 ? bounds.Max.Y : bounds.Min.Y,
            plane.Z > 0 ? bounds.Max.Z : bounds.Min.Z);
        return Vector3.Dot(new(plane.X, plane.Y, plane.Z), nearest) + plane.W >= 0;
    }
}
