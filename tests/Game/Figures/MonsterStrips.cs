/*
 * Films monsters on contact sheets and fails when a clip hardly moves the face. For each text file
 * in the Monsters folder, the theory builds the model, opens the display, starts the loop and
 * scales the monster to fit a fixed camera. Portray then takes three still views, and Film takes
 * the moments of one clip after another, with Shoot posing the monster anew for each picture. The
 * choice of moments, the frame numbers and the floor come from MotionStrips, so a change there
 * alters these sheets too.
 */
using System.Numerics;
using Nerith.Makers.Figures.Motions;
using Nerith.Makers.Monsters;

namespace Nerith.Game.Tests;

/// <summary>
/// Films every clip of every monster, twelve moments each, into build/pictures/figures/monsters. The monster is made here from the
/// authored files, so that a change is seen without a build.
/// </summary>
public sealed class MonsterStrips
{
    const int Moments = 12, Columns = 6, Width = 300, Height = 225;

    /// <summary>Degrees from looking away to facing left and a little towards the camera, as foes do in a battle.</summary>
    const float Facing = 242;

    static readonly string folder = Path.Combine(ContentFolder.Path, "Monsters");

    /// <summary>
    /// Sorted, since the file system promises no order. Each name also finds the clip timings and
    /// names the pictures.
    /// </summary>
    public static TheoryData<string> Monsters =>
        [.. Directory.GetFiles(folder, "*.txt").Select(file => Path.GetFileNameWithoutExtension(file)).Order()];

    [Theory]
    [MemberData(nameof(Monsters))]
    public Task Every_clip_moves_it(string name) => GameThread.Run(() =>
    {
        var made = Monster.Build(Path.Combine(folder, name + ".txt"));
        var timings = new ClipTimings(ContentFolder.Path);
        Studio.OpenDisplay(2 * Width, 2 * Height);
        Loop.Start();
        try
        {
            var monster = made.Load().Template.Instantiate();
            // Size is the greater of the height and 1.1 times the reach along Z. A monster of size
            // 2.2 is scaled by 0.75 to stand 1.65 high; below 1.3 the factor stays at 1.65 / 1.3,
            // about 1.27, so small monsters still look small.
            var size = made.Meshes.Single().Vertices.Max(vertex => MathF.Max(vertex.Position.Y, MathF.Abs(vertex.Position.Z) * 1.1f));
            monster.Transform.LocalScale = new(1.65f / MathF.Max(size, 1.3f));
            SetStage();
            Portray(monster, name);
            // Portray leaves the monster at its last turn, 300 degrees, so it has to be turned
            // back before filming.
            monster.Transform.LocalAngles = new(0, Facing, 0);
            // The key is true for the four named clips, which go on the "hurts" sheet, and false
            // for the others, which go on "attacks". A sheet is saved only after all its clips
            // have passed.
            foreach (var clips in made.Clips.Select(clip => clip.Name).GroupBy(clip => clip is "idle" or "hit" or "break" or "death"))
            {
                using var sheet = new PictureGrid(clips.Count() * Moments, Columns, Width, Height);
                foreach (var clip in clips)
                    Film(monster, clip, timings.Of(name, clip), sheet);
                sheet.Save($"figures/monsters/{name}-{(clips.Key ? "hurts" : "attacks")}");
            }
        }
        finally
        {
            Loop.Stop();
        }
        return true;
    });

    static void SetStage()
    {
        var camera = new Scenode("Camera").Add<Camera>();
        camera.Clear = ClearMode.Color;
        camera.Background = Color.Parse("#8FA3BA");
        camera.FieldOfView = 25;
        camera.Transform.LocalPosition = new(-0.1f, 1.8f, -5.9f);
        camera.Transform.LocalAngles = new(8.6f, 0, 0);
        MotionStrips.LayFloor();
    }

    static void Portray(Scenode monster, string name)
    {
        float[] turns = [190, Facing, 300];
        using var sheet = new PictureGrid(turns.Length, turns.Length, 2 * Width, 2 * Height);
        foreach (var turn in turns)
        {
            monster.Transform.LocalAngles = new(0, turn, 0);
            Shoot(monster, "idle", 0, sheet, label: null);
        }
        sheet.Save($"figures/monsters/{name}");
    }

    static void Film(Scenode monster, string clip, ClipTiming timing, PictureGrid sheet)
    {
        var positions = new HashSet<Vector3>();
        foreach (var frame in MotionStrips.MomentsOf(timing))
        {
            var (time, isImpact) = (frame / 30f, timing.Impacts.Any(impact => MotionStrips.FrameOf(impact) == frame));
            // The set is still empty at the first picture, so that one alone bears the clip's
            // name; an exclamation mark shows an impact.
            Shoot(monster, clip, time, sheet, $"{(positions.Count == 0 ? clip + " " : "")}{time:0.00}{(isImpact ? " !" : "")}");
            positions.Add(monster.FindBelow("Face")!.Transform.Position);
        }
        Assert.True(positions.Count > Moments / 2, $"It stands still in \"{clip}\".");
    }

    static void Shoot(Scenode monster, string clip, float time, PictureGrid sheet, string? label)
    {
        // The time counts from the clip's start, not from the last picture, so the clip is entered
        // again by way of idle. Step(0) then draws the pose without moving time on.
        var animator = monster.Get<Animator>()!;
        animator.Play("idle");
        animator.Update(0);
        animator.Play(clip);
        animator.Update(0);
        animator.Update(time);
        Loop.IsDrawing = true;
        Loop.Step(0);
        using var picture = Display.Current!.Capture();
        sheet.Add(picture, label);
    }
}
