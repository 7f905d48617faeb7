namespace Nerith.Engine;

/// <summary>
/// What stands above a lake, upside down, in a picture that the water's shader breaks with its ripples: everything solid but people and
/// what they carry. It takes a second drawing of the scene, so only the higher levels have it; the others show the distance alone, which
/// stages bring along turned over.
/// </summary>
static class WaterReflection
{
    /// <summary>Metres above the water from which one sees no more than the distance in it.</summary>
    const float Highest = 14;

    static readonly ShaderName reflection = "_Reflection";
    static readonly DrawList list = new();
    static readonly Predicate<DrawList.Item> isWater = static item => item.Material.HasKeyword("WATER");
    static readonly Predicate<DrawList.Item> isTurnedOver = static item => item.Material.HasKeyword("MIRRORED");

    // Water sees from below, which no picture of a person does.
    static readonly Predicate<DrawList.Item> isPerson = static item => item.Renderer.Node.Above<FigureFace>() is not null;

    /// <summary>Draws what the water in a camera's view reflects. The picture is free again when the result is disposed.</summary>
    public static Borrowed Draw(Camera camera, DrawList seen)
    {
        var found = RenderQuality.IsHigh && !camera.IsOrthographic ? seen.Mixed.FindIndex(isWater) : -1;
        if (found < 0)
            return default;
        var (water, material, _, _) = seen.Mixed[found];
        var level = water.Bounds.Max.Y;
        if (camera.Transform.Position.Y - level is <= 0 or > Highest)
            return default;
        var toClip = Mirrored(camera, level);
        list.Collect(camera, toClip);
        // The stage's own reflections show the distance, which is in the picture, too.
        list.Solid.RemoveAll(isTurnedOver);
        list.Solid.RemoveAll(isPerson);
        seen.Solid.RemoveAll(isTurnedOver);
        list.Cull(camera);
        FrameValues.Send(camera, toClip, level);
        var picture = Gpu.Temporary(camera.PixelWidth, camera.PixelHeight);
        var depth = Gpu.Temporary(camera.PixelWidth, camera.PixelHeight, PixelKind.Depth);
        Gpu.SetTarget(picture, depth);
        Gpu.Clear(Vector4.Zero, depth: true);
        list.Draw(list.Solid, "Colour");
        // A scene ends before the next lake comes.
        list.Clear();
        Gpu.Return(depth);
        FrameValues.Send(camera);
        material.Set(reflection, picture);
        return new(picture, material);
    }

    /// <summary>The view from below the surface. Left and right are exchanged, so that triangles still turn the same way.</summary>
    static Matrix4x4 Mirrored(Camera camera, float level)
    {
        var view = Matrix4x4.CreateScale(1, -1, 1) * Matrix4x4.CreateTranslation(0, 2 * level, 0)
            * camera.ViewProjection * Matrix4x4.CreateScale(-1, 1, 1);
        // What is nearest is the surface itself, so that nothing below it is drawn. The farthest is the steepest line of sight.
        var pose = camera.Transform;
        var half = MathF.Tan(camera.FieldOfView * MathF.PI / 360);
        var steepest = (MathF.Abs(pose.Up.Y) + MathF.Abs(pose.Right.Y) * camera.Aspect) * half - pose.Forward.Y;
        var scale = 2 / MathF.Max(steepest, 0.01f);
        view.M13 = -view.M14;
        view.M23 = scale - view.M24;
        view.M33 = -view.M34;
        view.M43 = -scale * level - view.M44;
        return view;
    }

    public readonly struct Borrowed(RenderTexture picture, Material water) : IDisposable
    {
        public void Dispose()
        {
            if (picture is null)
                return;
            water.Unset(reflection);
            Gpu.Return(picture);
        }
    }
}
