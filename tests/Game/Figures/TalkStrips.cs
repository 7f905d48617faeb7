using System.Numerics;
using Nerith.Makers.Figures;

namespace Nerith.Game.Tests;

/// <summary>
/// Films the gestures of talk.txt as a story shows them, from the waist up, and the deeds of deeds.txt whole, into
/// build/pictures/figures/talk. The heroines are made here from the authored files, so that a changed gesture is seen without a build.
/// </summary>
public sealed class TalkStrips
{
    const int Columns = 6, Width = 300, Height = 300, RowsOfASheet = 6;

    static readonly List<Character> cast = [.. Character.ReadAll(ContentFolder.Path).Where(character => character.Number == 1)];

    static readonly IReadOnlyDictionary<string, Gesture> motions = Repertoire.Read(ContentFolder.Path).Motions;

    static readonly string[] deeds = [.. GesturesOf("deeds")];

    /// <summary>Six moments of a deed, from its beginning; it has to read in each.</summary>
    static readonly float[] course = [0, 0.17f, 0.33f, 0.5f, 0.67f, 0.83f];

    /// <summary>A gesture and a deed fill a row; a pose that is held takes one cell.</summary>
    static readonly (string Clip, float Share)[][] sheets =
    [
        .. GesturesOf("talk").OrderBy(clip => motions[clip].Loops)
            .SelectMany(clip => (motions[clip].Loops ? [0.1f] : new[] { 0.1f, 0.2f, 0.3f, 0.45f, 0.65f,
                0.85f }).Select(share => (clip, share)))
            .Chunk(Columns * RowsOfASheet),
        .. deeds.SelectMany(clip => course.Select(share => (clip, share))).Chunk(Columns * RowsOfASheet)
    ];

    public static TheoryData<int> Sheets => [.. Enumerable.Range(0, sheets.Length)];

    [Theory]
    [MemberData(nameof(Sheets))]
    public Task No_two_moments_are_alike(int number) => GameThread.Run(() =>
    {
        using var sheet = new PictureGrid(sheets[number].Length, Columns, Width, Height);
        Studio.OpenDisplay(Width, Height);
        Loop.Start();
        try
        {
            var figure =
                Figure.Build(cast[(number * 3 + 3) % cast.Count], new FigureLibrary(ContentFolder.Path)).Load().Template.Instantiate();
            var (animator, camera) = (figure.Get<Animator>()!, new Scenode("Camera").Add<Camera>());
            figure.Get<FigureFace>()!.Blinks = false;
            (camera.FieldOfView, camera.Clear, camera.Background) = (26, ClearMode.Color, Color.Parse("#8FA3BA"));
            new Scenode("Sun").Add<Light>().Transform.LocalAngles = new(30, 28, 0);
            var poses = new HashSet<(Vector3, Vector3)>();
            foreach (var (clip, share) in sheets[number])
            {
                var isWhole = deeds.Contains(clip);
                figure.Transform.LocalAngles = new(0, isWhole ? 120 : 165, 0);
                camera.Transform.LocalPosition =
                    isWhole ? new(0, 0.95f, -4.4f) : new(0, clip.StartsWith("sit") ? 0.88f : 1.25f, -2.1f);
                animator.Play(clip, normalizedTime: share);
                animator.Update(0);
                figure.Get<SpringBones>()!.Reset();
                Loop.Step(1 / 30f);
                using var picture = Display.Current!.Capture();
                sheet.Add(picture, $"{clip} {share * motions[clip].Seconds:0.0}");
                Assert.True(poses.Add((figure.FindBelow("Face")!.Transform.Position,
                    figure.FindBelow("SK_R_Hand")!.Transform.Position)), clip);
            }
        }
        finally
        {
            Loop.Stop();
        }
        sheet.Save($"figures/talk/{number + 1}");
        return true;
    });

    static IEnumerable<string> GesturesOf(string file) => File.ReadLines(Path.Combine(ContentFolder.Path, "Figures", "Motions", $"{file}.txt"))
        .Where(line => line is [>= 'a' and <= 'z', ..]).Select(line => line.Split(' ')[0]).Where(motions.ContainsKey);
}
