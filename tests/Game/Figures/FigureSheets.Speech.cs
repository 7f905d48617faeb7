using System.Numerics;

namespace Nerith.Game.Tests;

public sealed partial class FigureSheets
{
    /// <summary>
    /// Vowels are drawn for a calm face, which smiles a little. Over a face whose corners are down, they must not smile; over any other,
    /// they stay as they are.
    /// </summary>
    [Fact]
    public async Task Who_is_sad_or_angry_speaks_with_the_corners_of_her_mouth_down()
    {
        const int Size = 200;
        string[] low = ["tearful", "sad", "cry", "mourn", "angry", "worry", "pain"];
        string[] ofGrief = ["tearful", "sad", "cry", "mourn"];
        var characters = cast.Where(character => character.Number == 1).ToList();
        var heroines = characters.Select(character => Load(character.Model)).ToList();
        Vowel[] vowels = [Vowel.Closed, Vowel.A, Vowel.I, Vowel.U, Vowel.E, Vowel.O, Vowel.N];
        using var sheet = new PictureGrid((low.Length + 2) * vowels.Length, 1, Size * heroines.Count, Size);
        var calm = new Dictionary<Vowel, float[]>();
        bool[] smiles = [];
        foreach (var expression in (string[])["smile", "joy", .. low])
            foreach (var vowel in vowels)
            {
                var faces = new List<MeshRenderer>();
                using var picture = await Studio.Shoot("figures/cell", () =>
                {
                    foreach (var (index, model) in heroines.Index())
                    {
                        var figure = Stand(model, new((index - 3.5f) * 0.26f, 0, 0), 180, "posePray", 0);
                        // All look into the camera, whatever their height.
                        var eyes = figure.FindBelow("Face")!.Transform.Position;
                        figure.Transform.LocalPosition += new Vector3(0, 1.4f - eyes.Y, 0);
                        var face = figure.Get<FigureFace>()!;
                        face.Express(expression);
                        face.Says = vowel;
                        faces.Add(figure.FindBelow("M_Face")!.Get<MeshRenderer>()!);
                    }
                    // From afar, so that nobody is seen from the side.
                    Look(1.4f, 0.26f, fieldOfView: 2);
                }, frames: 8, Size * heroines.Count, Size);
                sheet.Add(picture, $"{expression} {vowel}");
                var rises = faces.Select(RiseOfCorners).ToArray();
                if (!low.Contains(expression))
                    calm.TryAdd(vowel, rises);
                else if (vowel == Vowel.Closed)
                    // Who smiles in her grief, so that nobody worries, also speaks with a smile.
                    smiles = [.. rises.Zip(characters, (rise, character) =>
                        rise > 0 && character.Heroine.Face.Grief.Smile > 0 && ofGrief.Contains(expression))];
                else
                    Assert.All(rises.Zip(calm[vowel]).Where((_, heroine) => !smiles[heroine]),
                        pair => Assert.True(pair.First < pair.Second - 0.0008f, $"{expression} {vowel}"));
            }
        sheet.Save("figures/speaking");
    }

    /// <summary>How far the corners of a mouth are above the middle of its upper lip, in metres.</summary>
    static float RiseOfCorners(MeshRenderer face)
    {
        var mesh = face.Mesh!;
        var lips = mesh.Morphs.First(morph => morph.Name == "N").Vertices.ToDictionary(vertex => vertex, vertex => mesh.Points[vertex].Position);
        var half = lips.Values.Max(position => position.X);
        foreach (var (index, morph) in mesh.Morphs.Index().Where(shape => face.Morphs[shape.Index] > 0))
            foreach (var (vertex, move) in morph.Vertices.Zip(morph.Moves))
                if (lips.TryGetValue(vertex, out var position))
                    lips[vertex] = position + move * face.Morphs[index];
        var corners = lips.Where(lip => mesh.Points[lip.Key].Position.X > half * 0.97f).Average(lip => lip.Value.Y);
        return corners - lips.Where(lip => MathF.Abs(mesh.Points[lip.Key].Position.X) < half * 0.1f).Max(lip => lip.Value.Y);
    }
}
