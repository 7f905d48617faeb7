/*
 * Builds the figure of each character whose Number is 3 and checks its vertices, its height and
 * its triangle count.
 */
using Nerith.Formats;
using Nerith.World.Figures;

namespace Nerith.World;

public sealed class FigureTests
{
    static readonly List<Character> cast = Character.ReadAll(ContentFolder.Path);

    /// <summary>
    /// Only ids are handed to the theory, so the test looks the character up again in the cast.
    /// </summary>
    public static TheoryData<int> Heroines => [.. cast.Where(character => character.Number == 3).Select(character => character.Id)];

    [Theory]
    [MemberData(nameof(Heroines))]
    public void Every_heroine_can_be_built_and_stands_on_the_ground(int id)
    {
        var character = cast.Single(character => character.Id == id);
        var heroine = character.Heroine;
        var model = Figure.Build(character, new Workshop(ContentFolder.Path));
        var vertices = model.Shapes.SelectMany(shape => shape.Surfaces).SelectMany(surface => surface.Mesh.Vertices).ToList();
        // A NaN or infinite coordinate makes the squared length non-finite, and a NaN in the
        // normal or uv fails its comparison.
        Assert.All(vertices, vertex => Assert.True(
            float.IsFinite(vertex.Position.LengthSquared()) && MathF.Abs(vertex.Normal.Length() - 1) < 0.01f && vertex.Uv is { X: >= 0 and <= 1, Y: >= 0 and <= 1 },
            $"broken vertex {vertex.Position}, normal {vertex.Normal}, uv {vertex.Uv}"));
        Assert.InRange(vertices.Min(vertex => vertex.Position.Y), -0.005f, 0.005f);
        // The top may lie from 2% below to 12% above the stated height: for 1.60, from 1.568 to
        // 1.792.
        Assert.InRange(vertices.Max(vertex => vertex.Position.Y), heroine.Height * 0.98f, heroine.Height * 1.12f);
        Assert.InRange(model.TriangleCount, 6000, 18000);
    }
}
