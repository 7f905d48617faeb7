using Silk.NET.OpenGL;

namespace Nerith.Engine;

/// <summary>
/// The key light's view of what casts shadows before a camera. Near things may have a map of their own beside the one
/// for all, so that their shadows are finer.
/// </summary>
static class ShadowMap
{
    static readonly List<MeshRenderer> casters = [];
    static RenderTexture? map;

    static int Size => RenderQuality.ShadowSize;

    /// <summary>From the world to the places of the two maps in the texture, and to the depth seen from the light.</summary>
    public static Matrix4x4 Near { get; private set; }

    public static Matrix4x4 All { get; private set; }

    /// <summary>Up to which distance from the camera the near map counts; 0 when there is none.</summary>
    public static float Split { get; private set; }

    public static void Draw(Camera camera)
    {
        (Near, All, Split) = (default, default, 0);
        map ??= new RenderTexture(Size * 2, Size, PixelKind.Shadow);
        map.Resize(Size * 2, Size);
        Shader.Globals.Set("_ShadowMap", map);
        if (!camera.DrawsShadows || RenderQuality.ShadowCascades == 0 || Light.Key is not { } light)
            return;
        Gpu.SetTarget(map);
        Gpu.Clear(null, depth: true);
        var reach = RenderQuality.ShadowDistance;
        // A map is fitted to its casters: where all of them are near, a second one would be the same.
        if (RenderQuality.ShadowCascades > 1 && CountCasters(camera, reach * RenderQuality.ShadowSplit) < CountCasters(camera, reach))
        {
            Split = reach * RenderQuality.ShadowSplit;
            Near = Draw(camera, light, Split, 0);
        }
        All = Draw(camera, light, reach, 1);
    }

    static Matrix4x4 Draw(Camera camera, Light light, float reach, int place)
    {
        if (!FindCasters(camera, reach, out var space))
            return default;
        // The map turns with the light and moves in whole pixels, so that shadows stand still under still things.
        var turn = Matrix4x4.CreateFromQuaternion(Quaternion.Inverse(light.Transform.Rotation));
        var seen = space.Transform(turn);
        var half = MathF.Ceiling(MathF.Max(seen.Size.X, seen.Size.Y) / 2 * 1.05f + 0.1f);
        var pixel = half * 2 / Size;
        var center = new Vector2(MathF.Round(seen.Center.X / pixel), MathF.Round(seen.Center.Y / pixel)) * pixel;
        var (near, far) = (seen.Min.Z - 1, seen.Max.Z + 1);
        var toClip = turn * new Matrix4x4(
            1 / half, 0, 0, 0,
            0, 1 / half, 0, 0,
            0, 0, 2 / (far - near), 0,
            -center.X / half, -center.Y / half, -(far + near) / (far - near), 1);

        Display.Current!.Gl.Viewport(place * Size, 0, (uint)Size, (uint)Size);
        FrameValues.Send(camera, toClip);
        foreach (var renderer in casters)
            for (var part = 0; part < renderer.Mesh!.Parts.Count && part < renderer.Materials.Count; part++)
                if (renderer.Materials[part] is { Blend: Blend.None } material && material.Shader.FindPass("Shadow") is { } pass)
                    Gpu.Draw(renderer.Array, renderer.Mesh, renderer.Mesh.LighterParts[part], renderer.World, material, pass, renderer.ValuesOrNone);
        return toClip * Matrix4x4.CreateScale(0.25f, 0.5f, 0.5f) * Matrix4x4.CreateTranslation(0.25f + place * 0.5f, 0.5f, 0.5f);
    }

    static int CountCasters(Camera camera, float reach) => FindCasters(camera, reach, out _) ? casters.Count : 0;

    static bool FindCasters(Camera camera, float reach, out Bounds space)
    {
        casters.Clear();
        space = default;
        var (eye, forward) = (camera.Transform.Position, camera.Transform.Forward);
        // Figures that an overlay camera draws still cast their shadows on the stage.
        var layers = camera.CullingMask;
        foreach (var overlay in camera.Stack)
            layers |= overlay.IsActive ? overlay.CullingMask : 0;
        for (var i = 0; i < MeshRenderer.Active.Count; i++)
        {
            var renderer = MeshRenderer.Active[i];
            if (renderer.Shadows == ShadowCasting.Off || renderer.Mesh is null || (layers & Layers.Mask(renderer.Node.Layer)) == 0)
                continue;
            var bounds = renderer.Bounds;
            var distance = Vector3.Dot(bounds.Center - eye, forward);
            var radius = bounds.Size.Length() / 2;
            if (distance - radius > reach || distance + radius < 0)
                continue;
            space = casters.Count == 0 ? bounds : new(Vector3.Min(space.Min, bounds.Min), Vector3.Max(space.Max, bounds.Max));
            casters.Add(renderer);
        }
        return casters.Count > 0;
    }
}
