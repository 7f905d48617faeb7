/*
 * Checks how one real camera is led by virtual cameras, timelines, shakes and paths. The
 * constructor starts the loop and builds a camera with a brain and two virtual cameras, of which
 * only the wide one is active; Dispose stops the loop again. Tests change that scene, step the
 * loop by hand in frames of 0.1 seconds and read the camera through View, which rounds position
 * and field of view so that they can be compared exactly. Expected values therefore follow from
 * the number of frames stepped.
 */
using System.Numerics;

namespace Nerith.Engine.Tests;

public sealed class CameraRigTests : IDisposable
{
    readonly Camera camera;
    readonly VirtualCamera wide, near;

    public CameraRigTests()
    {
        Loop.Start();
        var main = new Scenode("Camera");
        camera = main.Add<Camera>();
        // A straight curve over 0.4 seconds makes a blend four frames long, with a quarter of the
        // way covered in each.
        main.Add<CameraBrain>().Blends.Add(new CameraBlend { Seconds = 0.4f, Curve = Curve.Straight });
        wide = Place("wide", 0, 60);
        near = Place("near", 10, 20);
        // Switched off before the first frame, so that wide alone decides the first picture.
        near.Node.ActiveSelf = false;
    }

    public void Dispose() => Loop.Stop();

    static VirtualCamera Place(string name, float x, float fieldOfView)
    {
        var node = new Scenode(name);
        node.Transform.Position = new(x, 0, 0);
        return (VirtualCamera)node.Add(new VirtualCamera { FieldOfView = fieldOfView });
    }

    /// <summary>
    /// Time passes only here. A change made to the scene reaches the camera with the next step.
    /// </summary>
    static void Frames(int count = 1)
    {
        for (var i = 0; i < count; i++)
            Loop.Step(0.1f);
    }

    (float X, float FieldOfView) View => (MathF.Round(camera.Transform.Position.X, 3), MathF.Round(camera.FieldOfView, 3));

    [Fact]
    public void The_camera_cuts_to_the_first_and_blends_to_the_next_that_is_switched_on()
    {
        Frames();
        Assert.Equal((0, 60), View);
        near.Node.ActiveSelf = true;
        // Two of the four blend frames are half the way: x from 0 to 10 gives 5, field of view
        // from 60 to 20 gives 40.
        Frames(2);
        Assert.Equal((5, 40), View);
        // Cut short, it goes back from where it is.
        near.Node.ActiveSelf = false;
        // The new blend starts at (5, 40) and again takes four frames, so two of them lead to
        // (2.5, 50), halfway to wide.
        Frames(2);
        Assert.Equal((2.5f, 50), View);
        Frames(2);
        Assert.Equal((0, 60), View);
        // Switching near on was enough while priorities were equal. Now wide ranks higher, and
        // five frames, longer than a blend, show that near does not take over.
        wide.Priority = 20;
        near.Node.ActiveSelf = true;
        Frames(5);
        Assert.Equal((0, 60), View);
    }

    /// <summary>
    /// Records the camera's x at the moment AfterCameras is called, so a call made before the brain
    /// has moved the camera would store the old position.
    /// </summary>
    sealed class Follower : Component, IAfterCameras
    {
        public float Seen { get; private set; }

        public void AfterCameras() => Seen = Node.Get<Camera>()!.Transform.Position.X;
    }

    [Fact]
    public void What_follows_the_picture_sees_a_cut_in_its_own_frame()
    {
        var follower = camera.Node.Add<Follower>();
        // The blend from the constructor has to go first, or the switch could take 0.4 seconds
        // instead of being a cut.
        camera.Node.Get<CameraBrain>()!.Blends.Clear();
        camera.Node.Get<CameraBrain>()!.Blends.Add(new CameraBlend { Seconds = 0 });
        Frames();
        near.Node.ActiveSelf = true;
        Frames();
        Assert.Equal((10, 10f), (View.X, follower.Seen));
    }

    [Fact]
    public void A_virtual_camera_follows_with_damping_but_is_in_its_place_in_the_first_frame()
    {
        var hero = new Scenode("hero").Transform;
        // Turned by 90 degrees, the hero faces along x. The offset of -3 on z is taken in the
        // hero's own axes and so lies behind it, at x = 5 - 3 = 2.
        hero.LocalPose = new Pose(new(5, 0, 0), Angles.ToRotation(new(0, 90, 0)), Vector3.One);
        wide.Follow = hero;
        wide.Offset = new(0, 0, -3);
        wide.FollowDamping = 1;
        wide.LookAt = hero;
        Frames();
        Assert.Equal(2, View.X);
        Assert.Equal(1, camera.Transform.Forward.X, 1e-4f);
        // The target moves from 2 to 3. With damping, one frame covers only part of that, and
        // twenty more bring it within a hundredth.
        hero.Position = new(6, 0, 0);
        Frames();
        Assert.InRange(View.X, 2.1f, 2.9f);
        Frames(20);
        Assert.Equal(3, View.X, 1e-2f);
    }

    [Fact]
    public void A_timeline_has_the_say_and_gives_the_camera_back()
    {
        // With both virtual cameras off, the timeline alone moves the camera. The -1 is a place
        // neither of them has, so its return can be recognised.
        wide.Node.ActiveSelf = false;
        near.Node.ActiveSelf = false;
        camera.Transform.Position = new(-1, 0, 0);
        var director = new Scenode("stage").Add<Director>();
        director.Asset = new DirectorAsset();
        var track = director.Asset.Add(new CameraTrack { Bound = camera });
        track.Add(new CameraClip { Duration = 1, Camera = new("wide") });
        track.Add(new CameraClip { Start = 0.5, Duration = 1, Camera = new("near") });
        // One reference is given as a node and the other as a component; the clips have to find
        // the virtual camera from both.
        director.SetReference("wide", wide.Node);
        director.SetReference("near", near);
        director.Play();
        Frames();
        Assert.Equal((0, 60), View);
        // At 0.7 seconds the clips overlap, from 0.5 to 1. The range is wide because the form of
        // the blend is not what is tested.
        Frames(6);
        Assert.InRange(View.X, 1, 9);
        Frames(4);
        Assert.Equal((10, 20), View);
        // At 1.7 seconds the last clip, which ends at 1.5, is over.
        Frames(6);
        Assert.Equal((-1, 60), View);
    }

    [Fact]
    public void A_timeline_that_is_stopped_in_the_frame_of_its_first_picture_is_never_seen()
    {
        var director = new Scenode("stage").Add<Director>();
        director.Asset = new DirectorAsset();
        director.Asset.Add(new CameraTrack { Bound = camera }).Add(new CameraClip { Duration = 1, Camera = new("near") });
        director.SetReference("near", near);
        Frames();
        var before = View;

        // No frame may be stepped between these two calls: the point is that near's picture is
        // taken back before the camera is next updated.
        director.Evaluate();
        director.Stop();
        Frames();

        Assert.Equal(before, View);
    }

    [Fact]
    public void A_shake_dies_away_and_leaves_the_camera_where_it_was()
    {
        wide.Node.ActiveSelf = false;
        var source = new Scenode("blow").Add<ImpulseSource>();
        source.Generate();
        Frames(2);
        Assert.NotEqual(Vector3.Zero, camera.Transform.Position);
        Frames(8);
        // Compared exactly, without tolerance: a shake that added to the position each frame and
        // left a small remainder would fail here.
        Assert.Equal(Vector3.Zero, camera.Transform.Position);
        Assert.Equal(Quaternion.Identity, camera.Transform.Rotation);
    }

    [Fact]
    public void A_path_runs_smoothly_through_its_points()
    {
        var path = new Scenode("path").Add<CameraPath>();
        foreach (var x in (float[])[0, 4, 8])
            new Scenode("point", path.Node).Transform.LocalPosition = new(x, 0, 0);
        // Shares run from 0 to 1 over the whole path, so the middle of three evenly spaced points
        // lies at 0.5.
        Assert.Equal([0, 4, 8], ((float[])[0, 0.5f, 1]).Select(share => path.At(share).X));
        Assert.InRange(path.At(0.25f).X, 1.5f, 2.5f);
        wide.Path = path;
        wide.PathShare = 0.5f;
        Frames();
        Assert.Equal(4, View.X);
    }
}
