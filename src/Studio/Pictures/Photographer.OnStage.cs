using SkiaSharp;

namespace Nerith.Studio.Pictures;

/// <summary>
/// Photos of figures on a stage of the game, in three layers: what is behind the figure, the figure, and what is before it.
/// </summary>
static partial class Photographer
{
    const int FigureLayer = 13, NearLayer = 14;

    static Photo TakeOnStage(Model model, Shot shot, Setting setting, Scenery? scenery, int width, int height)
    {
        var (figure, behind, before, head) =
            InStudio(() => ExposeOnStage(model, shot, setting, scenery, width * Oversize, height * Oversize));
        using (figure)
        using (behind)
        using (before)
            return new(figure.Resized(width, height), new(head.X * width, head.Y * height), height / shot.Span)
            {
                Behind = behind.Resized(width, height),
                Before = before.Resized(width, height),
            };
    }

    static (SKImage Figure, SKImage Behind, SKImage Before, Vector2 Head) ExposeOnStage(
        Model model, Shot shot, Setting setting, Scenery? scenery, int width, int height)
    {
        Prepare();
        using var film = new RenderTexture(width, height);
        var models = setting.Files.ToDictionary(static file => file, Model.Load);
        try
        {
            models[setting.StageFile].Template.Instantiate().Get<Atmosphere>()!.Mood = setting.Mood;
            var figure = Pose(model, shot);
            Freeze(figure);
            figure.Transform.LocalPosition = ToVector(setting.At);
            figure.Transform.LocalAngles = new(0, setting.Turn, 0);
            foreach (var part in setting.Parts)
                Add(models[setting.FileOf(part)], part, figure);
            figure.SetLayer(FigureLayer);
            figure.Get<SpringBones>()?.Reset();

            var rig = new Scenode("Rig");
            rig.Transform.LocalAngles = new(0, setting.Turn, 0);
            var head = HeadOf(figure);
            var camera = Aim(shot, head, film, rig);
            Direct(figure, camera, shot);
            camera.Far = 2600;
            for (var frame = 1; frame < Settling; frame++)
                Loop.Step(1 / 30f);

            camera.Clear = ClearMode.Sky;
            camera.HasEffects = true;
            var behind = Draw(~(Layers.Mask(FigureLayer) | Layers.Mask(NearLayer)));
            camera.Clear = ClearMode.Color;
            camera.HasEffects = false;
            var before = Draw(Layers.Mask(NearLayer));
            Illuminate(camera, scenery);
            var position = camera.WorldToViewport(head);
            return (Draw(Layers.Mask(FigureLayer)), behind, before, new(position.X, 1 - position.Y));

            SKImage Draw(uint layers)
            {
                camera.CullingMask = layers;
                Loop.IsDrawing = true;
                Loop.Step(0);
                Loop.IsDrawing = false;
                return film.ToImage();
            }
        }
        finally
        {
            Loop.Stop();
            foreach (var used in models.Values)
                used.Dispose();
        }
    }

    static void Add(Model model, SettingPart part, Scenode figure)
    {
        var node = part.Clip is { } clip
            ? Pose(model, new Shot(clip, part.Time, part.Face, default, 1, default))
            : model.Template.Instantiate();
        if (part.Bone is { } bone)
            node.SetParent(figure.FindBelow(bone)!, keepWorld: false);
        node.Transform.LocalPosition = ToVector(part.At);
        node.Transform.LocalAngles = ToVector(part.Turn);
        node.Transform.LocalScale = new(part.Size);
        node.Get<SpringBones>()?.Reset();
        if (part.IsNear)
            node.SetLayer(NearLayer);
    }

    static Vector3 ToVector(float[] numbers) => new(numbers);
}
