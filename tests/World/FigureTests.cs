using System.Numerics;
using Nerith.World.Figures;
using Nerith.World.Figures.Motions;
using Nerith.World.Models;

namespace Nerith.World;

public sealed class FigureTests
{
    static string Folder { get; } = FindFolder();

    public static TheoryData<string> Heroines => [.. Directory.GetFiles(Folder, "*.json").Select(file => Path.GetFileNameWithoutExtension(file)!)];

    [Theory]
    [MemberData(nameof(Heroines))]
    public void Every_heroine_can_be_built_and_stands_on_the_ground(string name)
    {
        var heroine = Heroine.Read(Path.Combine(Folder, name + ".json"));
        var model = Figure.Build(name, heroine, Library.Read(Path.Combine(Folder, "Motions")));
        var vertices = model.Shapes.SelectMany(shape => shape.Surfaces).SelectMany(surface => surface.Mesh.Vertices).ToList();
        Assert.All(vertices, vertex => Assert.True(
            float.IsFinite(vertex.Position.LengthSquared()) && MathF.Abs(vertex.Normal.Length() - 1) < 0.01f && vertex.Uv is { X: >= 0 and <= 1, Y: >= 0 and <= 1 },
            $"broken vertex {vertex.Position}, normal {vertex.Normal}, uv {vertex.Uv}"));
        Assert.InRange(vertices.Min(vertex => vertex.Position.Y), -0.005f, 0.005f);
        Assert.InRange(vertices.Max(vertex => vertex.Position.Y), heroine.Height * 0.98f, heroine.Height * 1.12f);
        Assert.InRange(model.TriangleCount, 6000, 15000);
    }

    static string FindFolder()
    {
        var folder = new DirectoryInfo(AppContext.BaseDirectory);
        while (!File.Exists(Path.Combine(folder!.FullName, "Nerith.slnx")))
            folder = folder.Parent;
        return Path.Combine(folder.FullName, "content", "Figures");
    }
}
