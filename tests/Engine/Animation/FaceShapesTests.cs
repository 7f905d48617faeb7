using System.Numerics;

namespace Nerith.Engine.Tests;

public sealed class FaceShapesTests
{
    [Fact]
    public void An_expression_is_taken_apart_into_eyes_brows_and_mouth()
    {
        const int lid = 0, brow = 1, lip = 2, cheek = 3;
        MeshMorph[] face =
        [
            Shape("blinkLeft", lid), Shape("blinkRight", lid), Shape("browsUp", brow), Shape("N", lip),
            Shape("smile", lip, cheek, brow, lid)
        ];
        var shapes = FaceShapes.TakeApart(face).ToDictionary(static shape => shape.Name);
        Assert.Equal([lid, brow, lip, cheek], shapes["smile"].Vertices.Order());
        Assert.Equal([lid, cheek], shapes["eyes.smile"].Vertices.Order());
        Assert.Equal([brow], shapes["brows.smile"].Vertices);
        Assert.Equal([lip], shapes["mouth.smile"].Vertices);
        // Each vertex has kept its own way.
        foreach (var shape in shapes.Values)
        {
            Assert.Equal(shape.Vertices.Select(WayOf), shape.Moves);
            Assert.Equal(shape.Vertices.Select(static vertex => -WayOf(vertex)), shape.Turns);
        }
    }

    static Vector3 WayOf(int vertex) => new(1, vertex, 0);

    static MeshMorph Shape(string name, params int[] vertices) =>
        new(name, vertices, Array.ConvertAll(vertices, WayOf), Array.ConvertAll(vertices, static vertex => -WayOf(vertex)));
}
