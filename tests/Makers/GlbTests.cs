using System.Text.Json.Nodes;
using Nerith.Formats;
using Nerith.Makers.Figures;
using Nerith.Makers.Figures.Weapons;
using Nerith.Makers.Monsters;
using SharpGLTF.Schema2;
using SharpGLTF.Validation;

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
}
