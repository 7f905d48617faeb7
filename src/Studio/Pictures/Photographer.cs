using System.Collections.Concurrent;
using SkiaSharp;

namespace Nerith.Studio.Pictures;

/// <summary>
/// Takes pictures of models with the game's own renderer, cut out from their ground. Anybody may ask; the pictures are
/// taken one after the other in the one thread that the engine and OpenGL belong to.
/// </summary>
static partial class Photographer
{
    /// <summary>Pictures are drawn this many times as wide and high, which smooths their edges.</summary>
    const int Oversize = 2;

    /// <summary>Field of view in degrees. It is narrow, because a wide one would distort faces.</summary>
    const float Lens = 20;

    /// <summary>Frames that face, hair and cloth take to come to rest.</summary>
    const int Settling = 24;

    /// <summary>The code on which its pictures depend.</summary>
    public static readonly string[] Code = ["Pictures", "/Engine/Rendering", "/Engine/Animation"];

    static readonly BlockingCollection<Action> work = [];

    /// <summary>
    /// Runs a build, and meanwhile takes pictures in this thread. It must be the program's first, as macOS opens
    /// windows in no other.
    /// </summary>
    public static int WorkDuring(Func<int> build)
    {
        var building = Task.Run(build);
        building.ContinueWith(static _ => work.CompleteAdding());
        foreach (var job in work.GetConsumingEnumerable())
            job();
        return building.GetAwaiter().GetResult();
    }

    public static Photo Take(Model model, Shot shot, Scenery? scenery, int width, int height)
    {
        if (shot.Setting is { } setting)
            return TakeOnStage(model, shot, setting, scenery, width, height);
        var (large, head) = InStudio(() => Expose(model, shot, scenery, width * Oversize, height * Oversize));
        using (large)
            return new(large.Resized(width, height), new(head.X * width, head.Y * height), height / shot.Span);
    }

    /// <summary>Gives back what a model holds on the graphics card.</summary>
    public static void Dismiss(Model model) => InStudio(() =>
    {
        model.Dispose();
        return true;
    });

    /// <summary>Starts the engine with an empty world, for a job in the studio.</summary>
    public static void Prepare()
    {
        if (Display.Current is null)
            Display.Open("Studio", 64, 64, hidden: true);
        Loop.Start();
        RenderQuality.Level = 3;
        Loop.IsDrawing = false;
        RenderQuality.SmoothsEdges = false;
        RenderQuality.ShadowSize = 2048;
    }

    public static T InStudio<T>(Func<T> job)
    {
        var task = new Task<T>(job);
        work.Add(task.RunSynchronously);
        // Waiting on the task itself might run it here, in the wrong thread.
        ((IAsyncResult)task).AsyncWaitHandle.WaitOne();
        return task.GetAwaiter().GetResult();
    }

    static (SKImage Picture, Vector2 Head) Expose(Model model, Shot shot, Scenery? scenery, int width, int height)
    {
        Prepare();
        using var film = new RenderTexture(width, height);
        try
        {
            var (figure, camera) = Place(model, shot, scenery, film);
            var head = HeadOf(figure);
            for (var frame = 1; frame <= Settling; frame++)
            {
                Loop.IsDrawing = frame == Settling;
                Loop.Step(1 / 30f);
            }
            var position = camera.WorldToViewport(head);
            return (film.ToImage(), new(position.X, 1 - position.Y));
        }
        finally
        {
            Loop.Stop();
        }
    }

    /// <summary>Sets up a figure in its pose, with camera, light and wind.</summary>
    public static (Scenode Figure, Camera Camera) Place(Model model, Shot shot, Scenery? scenery, RenderTexture film)
    {
        var figure = Pose(model, shot);
        var camera = Aim(shot, HeadOf(figure), film);
        Illuminate(camera, scenery);
        Direct(figure, camera, shot);
        return (figure, camera);
    }

    /// <summary>Has a figure look into the camera, in the wind.</summary>
    static void Direct(Scenode figure, Camera camera, Shot shot)
    {
        if (figure.Get<FigureFace>() is { } face)
            face.LooksAt = camera.Transform;
        if (figure.Get<SpringBones>() is { } springs)
            springs.Force = (camera.Transform.Right + Vector3.UnitY * 0.3f * MathF.Sign(shot.Wind)) * shot.Wind;
    }

    static Scenode Pose(Model model, Shot shot)
    {
        var clip = model.Clips.FirstOrDefault(clip => clip.Name == shot.Clip)
            ?? throw new InvalidDataException($"{model.Template.Name} has no clip \"{shot.Clip}\".");
        var figure = model.Template.Instantiate();
        var animator = figure.Get<Animator>()!;
        animator.Play(shot.Clip, normalizedTime: shot.Time / clip.Length);
        animator.Update(0);
        animator.Speed = 0;
        if (shot.Arms is { } arms)
            Gesture(figure, Pose(model, shot with { Clip = arms, Time = 0, Arms = null }));
        figure.Get<SpringBones>()?.Reset();
        if (shot.Texture is { } texture)
            figure.Below<MeshRenderer>()!.OwnMaterials()[0].MainTexture = texture;
        if (shot is { IsArmed: true, Weapon: var (weapon, style) })
            weapon.Template.Instantiate(figure).FitTo(figure, style);
        if (figure.Get<FigureFace>() is { } face)
        {
            var parts = shot.Face.Split('/');
            face.Blinks = false;
            face.Eyes = parts[0];
            face.Brows = parts[parts.Length / 3];
            face.Mouth = parts[^1];
            face.Says = shot.Says;
        }
        return figure;
    }

    /// <summary>Copies the arms' pose from a second instance of the figure, and removes that.</summary>
    static void Gesture(Scenode figure, Scenode twin)
    {
        Freeze(figure);
        foreach (var shoulder in (string[])["SK_L_Shoulder", "SK_R_Shoulder"])
            foreach (var (own, other) in figure.FindBelow(shoulder)!.Tree().Zip(twin.FindBelow(shoulder)!.Tree()))
                own.Transform.LocalPose = other.Transform.LocalPose;
        twin.DestroyNow();
    }

    /// <summary>Keeps the pose and ends its clip, so that the face is free for any expression.</summary>
    static void Freeze(Scenode figure)
    {
        var poses = figure.Tree().Select(node => (node.Transform, node.Transform.LocalPose)).ToList();
        figure.Get<Animator>()!.Enabled = false;
        poses.ForEach(bone => bone.Transform.LocalPose = bone.LocalPose);
        foreach (var skin in figure.AllBelow<MeshRenderer>())
            Array.Clear(skin.Morphs);
    }

    public static Vector3 HeadOf(Scenode figure) => figure.FindBelow("Face")!.Transform.Position;

    /// <param name="rig">Turns the shot with the figure that stands on it.</param>
    public static Camera Aim(Shot shot, Vector3 head, RenderTexture film, Scenode? rig = null)
    {
        var camera = new Scenode("Camera", rig).Add<Camera>();
        var distance = shot.Span / 2 / MathF.Tan(float.DegreesToRadians(Lens / 2));
        camera.Target = film;
        camera.FieldOfView = Lens;
        camera.Near = distance / 8;
        camera.Far = distance + 12;
        camera.Clear = ClearMode.Color;
        camera.Background = new Color(0, 0, 0, 0);
        var eye = camera.Transform;
        eye.LocalAngles = new(shot.Camera.Y, 180 - shot.Camera.X, shot.Camera.Z);
        var aside = eye.Right * (0.5f - shot.Position.X) * camera.Aspect + eye.Up * (shot.Position.Y - 0.5f);
        eye.Position = head + aside * shot.Span - eye.Forward * distance;
        return camera;
    }

    /// <summary>The key light stands beside the camera, on the side where the scenery has its sun.</summary>
    static void Illuminate(Camera camera, Scenery? scenery)
    {
        var light = new Scenode("Sun").Add<Light>();
        var side = scenery is { SunPlace: [> 0.5f, _] } ? -1 : 1;
        var ahead = Vector3.Normalize(camera.Transform.Forward with { Y = 0 });
        light.Transform.LookAt(ahead + Vector3.Cross(Vector3.UnitY, ahead) * 0.62f * side - Vector3.UnitY * 0.5f);
        light.Color = Color.Parse(scenery?.Light ?? "#FFFFFF");
        light.Intensity = scenery is null ? 1 : 1.04f;
    }
}
