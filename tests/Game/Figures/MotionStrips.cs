/*
 * Films each heroine's clips on themed sheets and fails when a clip hardly moves her hips. The
 * theory makes the model once; the first Film then starts the loop for each sheet, places a new
 * figure with weapon, camera and floor, and hands each clip to the second Film. That one steps the
 * loop frame by frame up to each moment, so whatever the loop moves has run through all the time
 * between two pictures. MomentsOf, FrameOf and LayFloor also serve MonsterStrips.
 */
using System.Numerics;
using Nerith.Makers.Figures;
using Nerith.Makers.Figures.Motions;
using Nerith.Makers.Figures.Weapons;
using Nerith.Makers.Models;
using Model = Nerith.Engine.Model;

namespace Nerith.Game.Tests;

/// <summary>
/// Films every clip of a battle, walk and run, and how presents are taken, twelve moments each, into build/pictures/figures/motions. The
/// heroine is made here from the authored files, so that a changed movement is seen without a build.
/// </summary>
public sealed class MotionStrips
{
    const int Moments = 12, Columns = 6, Width = 320, Height = 256;
    /// <summary>
    /// Both the step of the loop and the unit of FrameOf, so that a frame number equals the count
    /// of steps since the clip began.
    /// </summary>
    const float FrameSeconds = 1 / 30f;

    /// <summary>The sheet that shows hands and faces.</summary>
    const string Close = "close";

    /// <summary>The sheets on which the heroine carries no weapon.</summary>
    const string Presents = "presents", Ways = "ways";

    /// <summary>The clips on each sheet, and how far the heroine is turned towards the camera from facing right.</summary>
    static readonly Dictionary<string, (string Clips, float Turn)> sheets = new()
    {
        ["attacks"] = ("attack1 attack2 attack3", 14),
        ["arts"] = ("skill finisher cast", 20),
        ["scenes"] = ("entrance waiting victory", 70),
        ["hurts"] = ("hit hitHard down", 14),
        ["moves"] = ("rise dash backstep", 14),
        ["stances"] = ("battle guard weary charge", 30),
        [Ways] = ("walk run", 60),
        [Close] = ("skill waiting victory", 50),
        [Presents] = ("giftPoor giftLiked giftLoved", 84),
    };

    /// <summary>
    /// Keyed by file name without extension; two characters of Number 1 with the same file name
    /// would make ToDictionary throw.
    /// </summary>
    static readonly Dictionary<string, Character> cast = Character.ReadAll(ContentFolder.Path).Where(character => character.Number == 1)
        .ToDictionary(character => Path.GetFileNameWithoutExtension(character.Source));

    public static TheoryData<string> Heroines => [.. cast.Keys];

    [Theory]
    [MemberData(nameof(Heroines))]
    public Task No_clip_stands_still(string heroine) => GameThread.Run(() =>
    {
        var (model, timings) = (Make(heroine), new ClipTimings(ContentFolder.Path));
        Studio.OpenDisplay(Width, Height);
        foreach (var name in sheets.Keys)
            Film(heroine, model, name, timings);
        return true;
    });

    static void Film(string heroine, Model model, string name, ClipTimings timings)
    {
        var (clips, turn) = sheets[name];
        using var sheet = new PictureGrid(clips.Split(' ').Length * Moments, Columns, Width, Height);
        Loop.Start();
        try
        {
            var figure = model.Template.Instantiate();
            var style = cast[heroine].Heroine.Weapon;
            // The weapon is read from the built content, unlike the heroine, so a changed weapon
            // shows here only after a build. Of the models for her style, the first is taken.
            if (name is not (Presents or Ways))
            {
                var weapon = Path.Combine(ContentFolder.Built, WeaponMaker.ModelOf(WeaponMaker.For(ContentFolder.Path, style)[0]));
                Model.Load(weapon).Template.Instantiate(figure).FitTo(figure, style);
                FigureSheets.Arm(figure, style);
            }
            // At 90 degrees she faces right. A turn of 14 gives 104, still nearly a side view; the
            // 84 of the presents gives 174, almost straight at the camera.
            figure.Transform.LocalAngles = new(0, 90 + turn, 0);
            // A blink could otherwise fall on the moment of a picture and hide the eyes that the
            // clip shows.
            figure.Get<FigureFace>()!.Blinks = false;
            Follow(figure.FindBelow("SK_Hips")!.Transform, closeLens: name == Close ? 12 : name == Presents ? 17 : null);
            LayFloor();
            foreach (var clip in clips.Split(' '))
                Film(figure, clip, timings.Of(heroine, clip), sheet);
        }
        finally
        {
            Loop.Stop();
        }
        sheet.Save($"figures/motions/{heroine}-{name}");
    }

    static void Film(Scenode figure, string clip, ClipTiming timing, PictureGrid sheet)
    {
        var (animator, hips) = (figure.Get<Animator>()!, figure.FindBelow("SK_Hips")!.Transform);
        // Update(0) puts her into the clip's first pose before the springs are reset; the other
        // way round, they would start from the pose in which the last clip ended.
        animator.Play(clip);
        animator.Update(0);
        figure.Get<SpringBones>()!.Reset();
        var (frame, positions) = (0, new HashSet<Vector3>());
        foreach (var moment in MomentsOf(timing))
        {
            // Only the last step before a moment is drawn: from frame 3 to 6 there are three
            // steps, and the one that starts at 5 draws. Two moments on the same frame take no
            // step between them, so the second picture repeats the first and adds no new position.
            for (; frame < moment; frame++)
            {
                Loop.IsDrawing = frame == moment - 1;
                Loop.Step(FrameSeconds);
            }
            using var picture = Display.Current!.Capture();
            var isImpact = timing.Impacts.Any(impact => FrameOf(impact) == frame);
            sheet.Add(picture, $"{(positions.Count == 0 ? clip + " " : "")}{frame * FrameSeconds:0.00}{(isImpact ? " !" : "")}");
            positions.Add(hips.Position);
        }
        // At least 7 of the 12 pictures must find the hips at different places.
        Assert.True(positions.Count > Moments / 2, $"She stands still in \"{clip}\".");
    }

    /// <summary>Frames at even distances; the nearest one gives way to each impact.</summary>
    internal static IEnumerable<int> MomentsOf(ClipTiming timing)
    {
        // A clip of 1.2 seconds gives frames 3, 6, 9 and so on to 36: its end is filmed, its start
        // is not. An impact at frame 14 takes the place of 15, so the count stays at 12 and the
        // sheet's cells suffice. More than 12 impacts would leave MinBy an empty list, and it
        // would throw.
        var impacts = timing.Impacts.Select(FrameOf).ToList();
        var others = Enumerable.Range(1, Moments).Select(moment => FrameOf(timing.Length * moment / Moments)).ToList();
        foreach (var impact in impacts)
            others.Remove(others.MinBy(frame => Math.Abs(frame - impact)));
        return others.Concat(impacts).Order();
    }

    internal static int FrameOf(float time) => (int)MathF.Round(time / FrameSeconds);

    static Model Make(string heroine) => Figure.Build(cast[heroine], new FigureLibrary(ContentFolder.Path)).Load();

    /// <param name="closeLens">For sheets that show the heroine's upper body.</param>
    static void Follow(Transform hips, float? closeLens)
    {
        var camera = new Scenode("Camera").Add<Camera>();
        (camera.Clear, camera.Background) = (ClearMode.Color, Color.Parse("#8FA3BA"));
        camera.Transform.LocalAngles = new(8.6f, 0, 0);
        camera.FieldOfView = closeLens ?? 25;
        // Without a close lens the camera goes only half as far sideways as the hips, so a dash is
        // seen to cross the picture without soon leaving it: with the hips at 2, the camera is at
        // 1.2. The height never falls below 1.9, so the camera does not sink with her when she
        // goes down.
        Loop.On(Phase.LateUpdate, () => camera.Transform.LocalPosition = closeLens is not null
            ? hips.Position + new Vector3(0.1f, 1.2f, -5.4f)
            : new(0.2f + hips.Position.X / 2, 1.1f + MathF.Max(0.8f, hips.Position.Y), -5.6f));
    }

    internal static void LayFloor()
    {
        new Scenode("Sun").Add<Light>().Transform.LocalAngles = new(50, 28, 0);
        var floor = new Makers.Models.Model { Name = "Floor" };
        // Here u runs round the circle and v from the centre to the rim, 1.3 away. All normals are
        // then set to point up, so that the flat disc is lit evenly.
        var disc = Makers.Models.Mesh.Sheet(24, 1, (u, v) => new Vector3(MathF.Sin(u * MathF.Tau), 0, MathF.Cos(u * MathF.Tau)) * v * 1.3f);
        floor.Shapes.Add(new("Floor", new Surface("cloth", disc.Change(vertex => vertex with { Normal = Vector3.UnitY, Outline = 0 }))
        {
            IsTwoSided = true,
        }));
        floor.Load().Template.Instantiate();
    }
}
