/*
 * Tests the constraints that tie a node to others, and the spring bones that let hair and skirts
 * swing. The constraint tests share one thing and two sources, left and right, while the spring
 * tests build figures of their own. Both take effect when the loop steps, so a test sets
 * positions, steps, and then compares.
 */
using System.Numerics;

namespace Nerith.Engine.Tests;

public sealed class ConstraintTests : IDisposable
{
    readonly Transform thing, left, right;

    /// <summary>
    /// The stage is moved, turned and doubled in size, while left and right stand outside it. A
    /// constraint that mixed up local and world values would therefore give wrong numbers.
    /// </summary>
    public ConstraintTests()
    {
        Loop.Start();
        var stage = new Scenode("stage");
        stage.Transform.LocalPose = new Pose(new(1, 0, 0), Angles.ToRotation(new(0, 90, 0)), new(2, 2, 2));
        thing = new Scenode("thing", stage).Transform;
        left = new Scenode("left").Transform;
        right = new Scenode("right").Transform;
        left.Position = new(-4, 2, 0);
        right.Position = new(4, 2, 0);
    }

    public void Dispose() => Loop.Stop();

    T Add<T>(params ConstraintSource[] sources) where T : Constraint, new()
    {
        var constraint = thing.Node.Add<T>();
        constraint.Sources.AddRange(sources);
        return constraint;
    }

    static void Near(Vector3 expected, Vector3 actual) =>
        Assert.True(Vector3.Distance(expected, actual) < 1e-3f, $"expected {expected}, got {actual}");

    [Fact]
    public void Positions_are_mixed_by_weight_and_the_own_one_shows_through()
    {
        // Weights 1 and 3 put x at (-4 · 1 + 4 · 3) / 4 = 2.
        var constraint = Add<PositionConstraint>(new(left, 1), new(right, 3));
        Loop.Step(0.1f);
        Near(new(2, 2, 0), thing.Position);
        thing.Position = Vector3.Zero;
        constraint.Weight = 0.5f;
        // Half the weight mixes the own position, zero, with (2, 2, 0). Repeating it shows that
        // the result is not taken as the own position of the next frame, which would creep on to
        // 1.5 and 1.75.
        for (var i = 0; i < 3; i++)
        {
            Loop.Step(0.1f);
            Near(new(1, 1, 0), thing.Position);
        }
        // Without sources the thing stays where it was last put.
        constraint.Sources.Clear();
        Loop.Step(0.1f);
        Near(new(1, 1, 0), thing.Position);
    }

    [Fact]
    public void A_parent_constraint_holds_a_thing_in_a_hand()
    {
        var constraint = Add<ParentConstraint>(new ConstraintSource(left));
        constraint.Offset = new(0, 0, 1);
        left.LocalAngles = new(0, 90, 0);
        Loop.Step(0.1f);
        // The offset is measured in the source's own directions. Turned by 90 degrees, its forward
        // points along x, so one unit ahead of -4 is -3.
        Near(new(-3, 2, 0), thing.Position);
        Near(Vector3.UnitX, thing.Forward);
    }

    [Theory]
    [InlineData(180f, -1f, 0f, 0f)]
    [InlineData(30f, -0.5f, 0f, 0.8660254f)]     // no further than it may
    public void Aiming_turns_the_shortest_way(float limit, float x, float y, float z)
    {
        // Facing along z, the thing has its source 90 degrees to the side, along -x. A limit of
        // 180 lets it turn all the way; 30 stops it at (-sin 30°, 0, cos 30°).
        thing.Rotation = Quaternion.Identity;
        thing.Position = new(0, 2, 0);
        Add<AimConstraint>(new ConstraintSource(left)).Limit = limit;
        Loop.Step(0.1f);
        Near(new(x, y, z), thing.Forward);
    }

    [Fact]
    public void Masked_axes_stay_as_they_are()
    {
        thing.LocalPosition = new(0, 5, 5);
        Add<PositionConstraint>(new ConstraintSource(left)).Axes = Axes.Y;
        Loop.Step(0.1f);
        // The source's height of 2 is 1 inside the stage of double size. The local x and z keep
        // their values.
        Near(new(0, 1, 5), thing.LocalPosition);
        // A disabled constraint leaves the thing as it is, even when the source moves on.
        thing.Node.Get<PositionConstraint>()!.Enabled = false;
        left.Position = new(0, 9, 0);
        Loop.Step(0.1f);
        Near(new(0, 1, 5), thing.LocalPosition);
    }

    [Fact]
    public void A_thing_takes_on_the_size_and_the_rotation_of_its_source()
    {
        left.LocalScale = new(6, 6, 6);
        left.LocalAngles = new(10, 20, 30);
        Add<ScaleConstraint>(new ConstraintSource(left));
        Add<RotationConstraint>(new ConstraintSource(left));
        Loop.Step(0.1f);
        // World size 6 in a stage of size 2 is a local 3.
        Near(new(3, 3, 3), thing.LocalScale);
        Near(new(10, 20, 30), thing.WorldAngles);
    }

    [Fact]
    public void Hair_swings_after_its_head_comes_to_rest_and_stays_calm_when_the_figure_appears_elsewhere()
    {
        var figure = new Scenode("figure");
        var root = new Scenode("springHair_1", figure).Transform;
        root.LocalPosition = new(0, 1, 0);
        var tip = new Scenode("springHair_2", root.Node).Transform;
        tip.LocalPosition = new(0, -0.3f, 0);
        figure.Add<SpringBones>();
        // This step comes before any movement, so that the springs have a resting position to
        // swing from.
        Loop.Step(1 / 30f);
        Near(new(0, 0.7f, 0), tip.Position);

        figure.Transform.LocalPosition = new(0.2f, 0, 0);
        Loop.Step(1 / 30f);
        Assert.True(tip.Position.X < 0.17f, $"the tip follows at once: {tip.Position}");
        // Swinging may turn the bone but not stretch it: the tip keeps its 0.3 from the root.
        Assert.Equal(0.3f, Vector3.Distance(tip.Position, root.Position), 1e-4f);
        // Three seconds are given for the swing to die down.
        for (var i = 0; i < 90; i++)
            Loop.Step(1 / 30f);
        Near(new(0.2f, 0.7f, 0), tip.Position);

        // A jump of 50 m with a half turn is no movement to swing from. The tip must hang at rest
        // in the very next frame.
        figure.Transform.LocalPose = new Pose(new(50, 0, 0), Angles.ToRotation(new(0, 180, 0)), Vector3.One);
        Loop.Step(1 / 30f);
        Near(new(50, 0.7f, 0), tip.Position);
    }

    /// <summary>Behind a cut, somebody who has been sitting stands. Her hair would fly up.</summary>
    [Theory]
    [InlineData(0.6f, 0f)]
    [InlineData(0.1f, 0.02f)]
    public void Hair_goes_along_when_the_head_is_suddenly_elsewhere(float way, float left)
    {
        // Only the head moves here and the figure stays, so the jump has to be noticed at the
        // bones. In one frame of 1/60 s, 0.6 m must carry the tip along completely, while 0.1 m
        // must leave it more than 0.02 m behind.
        var figure = new Scenode("figure");
        var head = new Scenode("head", figure).Transform;
        var root = new Scenode("springHair_1", head.Node).Transform;
        root.LocalPosition = new(0, 1, 0);
        var tip = new Scenode("springHair_2", root.Node).Transform;
        tip.LocalPosition = new(0, -0.3f, 0);
        figure.Add<SpringBones>();
        Loop.Step(1 / 60f);
        head.LocalPosition = new(way, 0, 0);
        Loop.Step(1 / 60f);
        var behind = way - tip.Position.X;
        Assert.True(left == 0 ? behind < 1e-3f : behind > left, $"the tip is {behind} m behind");
    }

    [Fact]
    public void A_skirt_gives_way_to_the_leg()
    {
        var figure = new Scenode("figure");
        var hem = new Scenode("springSkirt_1", figure).Transform;
        hem.LocalPosition = new(0, 1, 0.1f);
        var tip = new Scenode("springSkirt_2", hem.Node).Transform;
        tip.LocalPosition = new(0, -0.5f, 0);
        var hip = new Scenode("hip", figure).Transform;
        var knee = new Scenode("knee", figure).Transform;
        hip.LocalPosition = new(0, 1, 0);
        knee.LocalPosition = new(0, 0.5f, 0);
        // The leg is a capsule of radius 0.08 from hip to knee. The skirt hangs 0.1 in front of
        // it, so at rest they do not touch and the tip stays put.
        figure.Add(new SpringBones { Colliders = { new SpringCollider { From = hip, To = knee, Radius = 0.08f } } });
        Loop.Step(1 / 30f);
        Near(new(0, 0.5f, 0.1f), tip.Position);
        for (var i = 0; i < 60; i++)
        {
            // The knee rises forward over 15 frames and then holds still for the rest, which gives
            // the skirt time to settle on the leg.
            knee.LocalPosition = Vector3.Lerp(new(0, 0.5f, 0), new(0, 0.6f, 0.4f), MathF.Min(i / 15f, 1));
            Loop.Step(1 / 30f);
        }
        Assert.True(tip.Position.Z > 0.3f, $"the leg comes through: {tip.Position}");
    }
}
