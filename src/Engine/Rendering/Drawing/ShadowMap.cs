using Silk.NET.OpenGL;

namespace Nerith.Engine;

/// <summary>
/// The shadow maps: the key light's view of what casts shadows in front of a camera. Near objects may have a map of
/// their own beside the one for all, so that their shadows are finer.
/// </summary>
static class ShadowMap
{
    /// <summary>How many metres scenery is large at least. What is smaller may be carried about, and its shadow isn't kept.</summary>
    const float SmallestScenery = 8;

    static readonly List<MeshRenderer> casters = [];
    static readonly ShaderName shadowMap = "_ShadowMap";
    static RenderTexture? map;

    /// <summary>
    /// For each of the two maps, the shadows of scenery alone, and a hash of everything on which they depend.
    /// </summary>
    static readonly (RenderTexture? Shadows, int Digest)[] kept = new (RenderTexture?, int)[2];
    static bool keepsScenery;

    static int Size => RenderQuality.ShadowSize;

    /// <summary>
    /// The matrix from the world to a place in the texture, in the map for all, and to the depth seen from the light.
    /// </summary>
    public static Matrix4x4 All { get; private set; }

    /// <summary>
    /// The scale and shift from the map for all to the near one. Both look in the same direction, so nothing has to be
    /// turned.
    /// </summary>
    public static (Vector3 Scale, Vector3 Shift) Near { get; private set; }

    /// <summary>The distance from the camera up to which the near map is used; 0 when there is none.</summary>
    public static float Split { get; private set; }

    public static void Draw(Camera camera)
    {
        Near = default;
        All = default;
        Split = 0;
        Shader.Globals.Unset(shadowMap);
        if (!camera.DrawsShadows || RenderQuality.ShadowCascades == 0 || Light.Key is not { } light)
            return;
        map ??= new RenderTexture(Size * 2, Size, PixelKind.Shadow);
        map.Resize(Size * 2, Size);
        var reach = RenderQuality.ShadowDistance;
        // Kept shadows of scenery do not show how leaves sway.
        keepsScenery = RenderQuality.PrefersSpeed && FindCasters(camera, reach, out _) && casters.Exists(IsScenery);
        Gpu.SetTarget(map);
        if (!keepsScenery)
            Gpu.Clear(null, depth: true);
        var split = BehindFigures(camera, light, reach * RenderQuality.ShadowSplit);
        // A map is fitted to its casters: if all of them are near, a second one would be the same.
        var near = RenderQuality.ShadowCascades > 1 ? CountCasters(camera, split) : 0;
        var hasNear = near > 0 && near < CountCasters(camera, reach);
        // Copying scenery into the texture waits for everything that was drawn there, so it comes first for both maps.
        var toAll = Prepare(camera, light, reach, number: 1);
        var toNear = hasNear ? Prepare(camera, light, split, number: 0) : default;
        Draw(camera, light, toAll, reach, number: 1, split: hasNear ? split : 0);
        All = toAll * InMap(1);
        if (hasNear && Matrix4x4.Invert(All, out var toWorld))
        {
            Draw(camera, light, toNear, split, number: 0, split: 0);
            var fromAll = toWorld * toNear * InMap(0);
            Near = (new(fromAll.M11, fromAll.M22, fromAll.M33), fromAll.Translation);
            Split = split;
        }
        Shader.Globals.Set(shadowMap, map);
    }

    /// <summary>The matrix from a map's clip space to its place in the texture.</summary>
    static Matrix4x4 InMap(int number) =>
        Matrix4x4.CreateScale(0.25f, 0.5f, 0.5f) * Matrix4x4.CreateTranslation(0.25f + number * 0.5f, 0.5f, 0.5f);

    /// <summary>Fits a map to its casters, and copies the kept shadows of scenery into it.</summary>
    static Matrix4x4 Prepare(Camera camera, Light light, float reach, int number)
    {
        if (!FindCasters(camera, reach, out var space))
            return default;
        // Rounded to whole metres, the map stays where it is while figures move about.
        if (keepsScenery)
            space = new(Vector3.Round(space.Min, MidpointRounding.ToNegativeInfinity),
                Vector3.Round(space.Max, MidpointRounding.ToPositiveInfinity));
        // The map turns with the light and moves in whole pixels, so that shadows stand still under still things.
        var turn = Matrix4x4.CreateFromQuaternion(Quaternion.Inverse(light.Transform.Rotation));
        var seen = space.Transform(turn);
        var half = MathF.Ceiling(MathF.Max(seen.Size.X, seen.Size.Y) / 2 * 1.05f + 0.1f);
        var pixel = half * 2 / Size;
        var center = new Vector2(MathF.Round(seen.Center.X / pixel), MathF.Round(seen.Center.Y / pixel)) * pixel;
        var near = seen.Min.Z - 1;
        var far = seen.Max.Z + 1;
        var toClip = turn * new Matrix4x4(
            1 / half, 0, 0, 0,
            0, 1 / half, 0, 0,
            0, 0, 2 / (far - near), 0,
            -center.X / half, -center.Y / half, -(far + near) / (far - near), 1);

        if (keepsScenery)
        {
            FrameValues.Send(camera, toClip);
            Gpu.CopyDepth(Scenery(toClip, number), map!, number * Size);
        }
        return toClip;
    }

    /// <param name="split">Casters whose whole shadow is nearer than this are left to the other map.</param>
    static void Draw(Camera camera, Light light, in Matrix4x4 toClip, float reach, int number, float split)
    {
        FindCasters(camera, reach, out _);
        FrameValues.Send(camera, toClip);
        Gpu.SetTarget(map);
        Display.Current!.Gl.Viewport(number * Size, 0, (uint)Size, (uint)Size);
        for (var i = casters.Count - 1; i >= 0; i--)
            if (keepsScenery && IsScenery(casters[i]) || Farthest(casters[i], camera, light) < split)
                casters.RemoveAt(i);
        DrawCasters(toClip, static _ => true);
    }

    static RenderTexture Scenery(in Matrix4x4 toClip, int number)
    {
        var digest = HashCode.Combine(toClip, Size, Display.Current);
        foreach (var caster in casters)
            if (IsScenery(caster))
                digest = HashCode.Combine(digest, caster.Mesh, caster.World);
        var shadows = kept[number].Shadows ?? new RenderTexture(Size, Size, PixelKind.Shadow);
        if (kept[number] == (shadows, digest))
            return shadows;
        kept[number] = (shadows, digest);
        shadows.Resize(Size, Size);
        Gpu.SetTarget(shadows);
        Gpu.Clear(null, depth: true);
        DrawCasters(toClip, IsScenery);
        return shadows;
    }

    /// <summary>
    /// Moves the border between the maps behind the figures that stand across it, so that they are drawn into one map
    /// only.
    /// </summary>
    static float BehindFigures(Camera camera, Light light, float split)
    {
        const float most = 1.5f;
        var border = split;
        FindCasters(camera, split, out _);
        foreach (var caster in casters)
        {
            if (caster.Posing is null)
                continue;
            var end = Farthest(caster, camera, light);
            if (end < split * most)
                border = MathF.Max(border, end + 0.01f);
        }
        return border;
    }

    /// <summary>The largest distance from the camera that an object or its shadow on the ground reaches.</summary>
    static float Farthest(MeshRenderer caster, Camera camera, Light light)
    {
        // Ground may lie lower than what stands on it.
        const float drop = 1;
        var bounds = caster.Bounds;
        var fall = light.Transform.Forward;
        var forward = camera.Transform.Forward;
        var away = Vector3.Dot(bounds.Center - camera.Transform.Position, forward) + bounds.Size.Length() / 2;
        return away + MathF.Max(0, Vector3.Dot(fall, forward)) * (bounds.Size.Y + drop) / MathF.Max(-fall.Y, 0.01f);
    }

    static bool IsScenery(MeshRenderer caster) =>
        caster.Posing is null && caster.Bounds.Size.Length() > SmallestScenery
            && caster.Materials.TrueForAll(static material => material.Shader.FindPass("Shadow") is { IsScenery: true });

    static void DrawCasters(in Matrix4x4 toClip, Predicate<MeshRenderer> isWanted)
    {
        TriangleCulling.Begin(toClip, Size, Size, hasSamples: false);
        if (TriangleCulling.IsWorthwhile)
            ForEachPart(isWanted, TriangleCulling.Add);
        TriangleCulling.Run();
        ForEachPart(isWanted, Gpu.DrawSeen);
    }

    static void ForEachPart(Predicate<MeshRenderer> isWanted, Action<MeshRenderer, Range, Material, ShaderPass> act)
    {
        foreach (var caster in casters)
            for (var part = 0; isWanted(caster) && part < caster.Mesh!.Parts.Count && part < caster.Materials.Count; part++)
                if (caster.Materials[part] is { Blend: Blend.None } material
                    && material.Shader.FindPass("Shadow") is { } pass)
                    act(caster, caster.Mesh.LighterParts[part], material, pass);
    }

    static int CountCasters(Camera camera, float reach) => FindCasters(camera, reach, out _) ? casters.Count : 0;

    static bool FindCasters(Camera camera, float reach, out Bounds space)
    {
        casters.Clear();
        space = default;
        var eye = camera.Transform.Position;
        var forward = camera.Transform.Forward;
        // Figures that an overlay camera draws still cast their shadows on the stage.
        var layers = camera.CullingMask;
        foreach (var overlay in camera.Stack)
            layers |= overlay.IsActive ? overlay.CullingMask : 0;
        for (var i = 0; i < MeshRenderer.Active.Count; i++)
        {
            var renderer = MeshRenderer.Active[i];
            if (renderer is { Shadows: ShadowCasting.Off } or { IsVeiled: true } or { Mesh: null }
                || (layers & Layers.Mask(renderer.Node.Layer)) == 0)
                continue;
            var bounds = renderer.Bounds;
            var distance = Vector3.Dot(bounds.Center - eye, forward);
            var radius = bounds.Size.Length() / 2;
            // What is far beside the picture would stretch the map until no shadow is left in it.
            if (distance - radius > reach || distance + radius < 0 || Vector3.Distance(bounds.Center, eye) - radius > 2 * reach)
                continue;
            space = casters.Count == 0
                ? bounds
                : new(Vector3.Min(space.Min, bounds.Min), Vector3.Max(space.Max, bounds.Max));
            casters.Add(renderer);
        }
        return casters.Count > 0;
    }
}
