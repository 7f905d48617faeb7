using System.Numerics;
using System.Text.Json.Nodes;
using Nerith.Formats;
using Nerith.Makers.Figures;
using Nerith.Makers.Figures.Weapons;
using Nerith.Makers.Models;
using Nerith.Makers.Monsters;
using Nerith.Makers.Tools;
using SharpGLTF.Schema2;
using SharpGLTF.Validation;
using Mesh = Nerith.Makers.Models.Mesh;

namespace Nerith.Makers.Tests;

/// <summary>Other tools must be able to open our models.</summary>
public sealed class GlbTests
{
    public static TheoryData<string> Models =>
    [
        Character.ReadAll(ContentFolder.Path)[0].Model, WeaponMaker.ModelOf("WEP_BI05"), "AssetBundle/Graphics/Scenes/meadow.glb",
        .. Directory.GetFiles(Path.Combine(ContentFolder.Path, "Monsters"), "*.txt")
            .Select(file => MonsterMaker.PathOf(Path.GetFileNameWithoutExtension(file)))
    ];

    [Theory]
    [MemberData(nameof(Models))]
    public void A_model_keeps_to_the_format_and_no_node_that_clips_move_has_a_matrix(string model)
    {
        var bytes = File.ReadAllBytes(Path.Combine(ContentFolder.Built, model));
        ModelRoot.ParseGLB(bytes, new ReadSettings { Validation = ValidationMode.Strict });

        // The text follows the file's head of 12 bytes, its own length and its kind.
        var file = JsonNode.Parse(bytes.AsSpan(20, BitConverter.ToInt32(bytes, 12)))!;
        var moved = from animation in file["animations"]?.AsArray() ?? []
                    from channel in animation!["channels"]!.AsArray()
                    select file["nodes"]![(int)channel!["target"]!["node"]!]!;
        Assert.DoesNotContain(moved, node => node["matrix"] is not null);
    }

    /// <summary>Numbers are rounded so that they pack well.</summary>
    [Theory]
    [InlineData(1.7f, 0.015f)]    // a figure
    [InlineData(90, 0.11f)]       // a stage
    public void Nothing_is_written_further_from_its_place_than_anybody_sees(float size, float millimetres)
    {
        var sheet = Mesh.Sheet(8, 8, (u, v) => size * new Vector3(u, MathF.Sin(9 * u + v) / 2, v));
        var file = Path.GetTempFileName();
        GlbWriter.Write(new Model { Name = "sheet", Shapes = { new Shape("sheet", new Surface("toon", sheet)) } }, file);
        var written = ModelRoot.ParseGLB(File.ReadAllBytes(file)).LogicalMeshes[0].Primitives[0];
        File.Delete(file);
        foreach (var (index, vertex) in sheet.Vertices.Index())
        {
            Assert.InRange(Vector3.Distance(vertex.Position, written.GetVertexAccessor("POSITION").AsVector3Array()[index]), 0, millimetres / 1000);
            Assert.InRange(Vector3.Distance(vertex.Normal, written.GetVertexAccessor("NORMAL").AsVector3Array()[index]), 0, 0.002f);
        }
    }

    [Theory]
    [InlineData("0 0 0 0", "0 3")]
    [InlineData("0 1 2.05 3", "0 3")]
    [InlineData("0 0 0 5 0 0 0", "0 2 3 4 6")]    // a blow of one frame stays
    [InlineData("0 1 2 2 2", "0 2 4")]
    public void Only_keys_that_lines_between_the_others_would_miss_are_kept(string values, string kept)
    {
        float[][] keys = [.. values.Words().Select(value => (float[])[7, Wording.ToNumber(value)])];
        Assert.Equal(kept, string.Join(' ', KeyThinning.Of([.. keys.Select((_, key) => key / 30f)], keys, tolerance: 0.1f)));
    }
}
