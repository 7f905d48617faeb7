using System.Numerics;
using Nerith.Robot;
using R3;

namespace Nerith.Engine.Tests;

public sealed class PhysicsTests
{
    /// <summary>
    /// The box hangs on a bone at (0, 0, 10) that is twice its size and lies on its side. Rays run along z.
    /// </summary>
    [Theory]
    [InlineData(0, 0, 0, 9f)]
    [InlineData(0.9f, 0.9f, 0, 9f)]
    [InlineData(1.1f, 0, 0, null)]
    [InlineData(0, 1.9f, 0, 9f)]
    [InlineData(0, 2.1f, 0, null)]
    [InlineData(0, 0, 10, null)]   // from inside
    [InlineData(0, 0, 12, null)]   // from behind
    public Task A_ray_meets_a_box_where_its_bone_has_taken_it(float x, float y, float z, float? distance) => InWorld(() =>
    {
        var bone = new Scenode("bone");
        bone.Transform.LocalPose = new Pose(new(0, 0, 10), Angles.ToRotation(new(0, 0, 90)), new(2));
        bone.Add<BoxCollider>().Extent = new(2, 1, 1);
        var hit = Physics.Cast(new Ray(new(x, y, z), Vector3.UnitZ));
        Assert.Equal(distance, hit is { } found ? MathF.Round(found.Distance, 3) : null);
    });

    [Fact]
    public Task The_nearest_box_on_the_asked_layers_is_hit() => InWorld(() =>
    {
        var far = Box("far", 9, Layers.Water);
        var near = Box("near", 5, Layers.Default);
        var ghost = Box("ghost", 2, Layers.NoRaycast);
        var ray = new Ray(Vector3.Zero, Vector3.UnitZ);
        Assert.Equal(near, Physics.Cast(ray)?.Collider.Node);
        Assert.Equal(far, Physics.Cast(ray, Layers.Mask(Layers.Water))?.Collider.Node);
        Assert.Null(Physics.Cast(ray, reach: 4));
        near.ActiveSelf = false;
        Assert.Equal(far, Physics.Cast(ray)?.Collider.Node);
        Assert.Equal(ghost, Physics.Cast(ray, Layers.Everything)?.Collider.Node);
    });

    [Fact]
    public async Task A_tap_reaches_the_box_that_the_camera_shows_there()
    {
        var taps = 0;
        await using var player = await TestPlayer.Start(() =>
        {
            new Scenode("camera").Add<Camera>().Node.Add<WorldPicker>();
            Box("box", 5, Layers.Default).Add<PointerTrigger>().Clicked.Subscribe(_ => taps++);
        });
        await player.TapAt(100, 100);
        Assert.Equal(0, taps);
        await player.TapAt(667, 375);
        Assert.Equal(1, taps);
    }

    static Scenode Box(string name, float z, int layer)
    {
        var node = new Scenode(name) { Layer = layer };
        node.Transform.Position = new(0, 0, z);
        return node.Add<BoxCollider>().Node;
    }

    static async Task InWorld(Action check)
    {
        await using var player = await TestPlayer.Start(static () => { });
        check();
    }
}
