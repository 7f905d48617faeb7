using System.Text;
using Nerith.Robot;

namespace Nerith.Engine.Tests;

public sealed class ModelTests
{
    /// <summary>
    /// A camera that looks along z at a scene around the origin, without perspective: one metre is 75 pixels.
    /// </summary>
    internal static Camera LookAhead()
    {
        var camera = new Scenode("Camera") { Tag = Camera.MainTag }.Add<Camera>();
        camera.IsOrthographic = true;
        camera.Size = 2;
        camera.Clear = ClearMode.Color;
        camera.Background = Color.Black;
        camera.Transform.LocalPosition = new(0, 1, -10);
        return camera;
    }

    [Fact]
    public void Parts_without_a_place_in_light_maps_leave_that_of_the_others_alone()
    {
        Loop.Start();
        var positions = Model.Load(Doll.File, "doll").Template.Below<MeshRenderer>(inactive: true)!.Mesh!.LightMapUvs!;
        Assert.Equal([default, new(0.5f, 0.25f)], positions.Chunk(24).Select(static part => Assert.Single(part.Distinct())));
        Loop.Stop();
    }

    [Theory]
    [InlineData("""{ "nodes": [{ "children": [0] }] }""")]
    [InlineData("""{ "nodes": [{ "children": [2] }, { "children": [2] }, {}] }""")]
    public void A_model_whose_nodes_are_no_tree_is_refused(string json)
    {
        byte[] file =
            [.. "glTF"u8, .. Numbers(2, 20 + json.Length, json.Length), .. "JSON"u8, .. Encoding.ASCII.GetBytes(json)];
        Assert.Contains("node", Assert.Throws<InvalidDataException>(() => new GltfFile(file, "knot")).Message);

        static byte[] Numbers(params int[] numbers) => [.. numbers.SelectMany(BitConverter.GetBytes)];
    }

    [Fact]
    public async Task A_model_stands_as_it_was_made_and_follows_its_bones_and_shapes()
    {
        var picture = await Studio.Shoot("rendering/doll", () =>
        {
            LookAhead();
            var original = Model.Load(Doll.File, "doll").Template;
            var still = original.Instantiate();
            still.Transform.LocalPosition = new(-3, 0, 0);
            // Facing away from the camera, as figures look forwards: its left hand is on the left.
            var bent = original.Instantiate();
            bent.FindBelow("chest")!.Transform.LocalAngles = new(0, 0, -90);
            var tall = original.Instantiate();
            tall.Transform.LocalPosition = new(3, 0, 0);
            tall.Below<MeshRenderer>()!.Morphs[0] = 0.5f;
        }, width: 600, height: 300);
        Assert.Equal("black red green | black red | red | black", string.Join(' ',
            At(-3, 2.2f), At(-3, 1.9f), At(-3.6f, 1.5f), "|", At(0, 1.9f), At(0.8f, 1f), "|", At(3, 2.4f), "|", At(3, 2.6f)));

        string At(float x, float y) => picture.GetPixel((int)(300 + x * 75), (int)(150 - (y - 1) * 75)) switch
        {
            { Red: > 100, Green: < 100 } => "red",
            { Red: < 100, Green: > 100 } => "green",
            { Red: < 50, Green: < 50, Blue: < 50 } => "black",
            var other => other.ToString()
        };
    }
}
