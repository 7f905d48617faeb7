/*
 * Plays short scenario scripts and checks what the rows do to the characters on stage: where they
 * stand, how they walk, turn, look, speak, and what they wear. Apart from the tours, a test opens
 * with OnStage for a stage and a camera, then sends rows through Play, which returns once the
 * script has ended. Tests that must watch a movement call Story.Begin themselves with a long WAIT
 * behind the row, and then sample the heroine frame by frame. The static properties read the live
 * state of character 1 at each use, so they are valid only after a STAY row has brought her in.
 */
using System.Numerics;
using Nerith.ADV;

namespace Nerith.Game.Tests;

public sealed class CastTests
{
    const string Riese = "chara001", Karin = "chara003";

    static CharacterModel Cast => Story.Host.CharacterModel;

    static CharaModelInfo Her => Cast.Find(Riese)!;

    static string? Pose => Her.SimpleAnimatorController!.BodyClip?.Name;

    static Vector3 Place => Cast.GetPosition(Riese);

    /// <summary>
    /// Brings the angle into -180 to 180, so that a body turned by 270 degrees reads as -90 and
    /// expected values can be written with a sign.
    /// </summary>
    static float Facing => MathF.IEEERemainder(Cast.GetRotation(Riese).Y, 360);

    [Theory]
    [InlineData(90101, "presence", 4)]
    [InlineData(90102, "motion", 4)]
    [InlineData(90103, "look", 7)]
    public async Task A_tour_plays_to_its_end(int scenario, string family, int captions)
    {
        await using var player = await Story.Play(scenario);
        Assert.Equal(captions, (await player.ReadToEnd($"scenario/cast/{family}")).Count);
    }

    /// <summary>
    /// The last two cases differ only in their final column: with 240 she must walk the 3.2 metres,
    /// with 130 she must run them. Walk and run have to end alike, exactly on the target, facing 0,
    /// idle and with the animator back at speed 1.
    /// </summary>
    [Theory]
    [InlineData("walk", "CHARA_WALK_DETAIL name=1 position=-1.6,0,0 | 0,0,0 | 0.8 | 20,20 |", "walk")]
    [InlineData(null, "CHARA_WALK name=1 position=-1.6,0,0 eye=0,0,0 | | | | 240", "walk")]
    [InlineData("run", "CHARA_WALK name=1 position=-1.6,0,0 eye=0,0,0 | | | | 130", "run")]
    public async Task She_arrives_and_rests_and_her_feet_do_not_slide_on_the_way(string? name, string row, string gait)
    {
        await using var player = await OnStage();
        await Play(player, "STAY name=1 position=1.6,0,0 | | | |");
        Story.Begin(row + "\nWAIT | 300");
        // Filming starts with her first step, since the pose is still the resting one before it
        // and the gait could not be checked.
        await player.WaitFor(() => Her.WalkMove.GroundSpeed > 0, "her first step");
        Assert.Equal(gait, Pose);
        // The number of frames has to outlast the way, because the next assertions expect her to
        // have arrived and to be at rest.
        var slide = await Film(player, name, frames: gait == "run" ? 72 : 120);
        Assert.InRange(slide, 0, 0.25f);
        Assert.Equal((new Vector3(-1.6f, 0, 0), 0, "idle", 1), (Place, Facing, Pose, Her.Animator!.Speed));
    }

    /// <summary>
    /// With 0 the new place comes before the walk has got anywhere, with 40 in the middle of it. In
    /// both cases MOVE_CHARA_A must win: 90 frames later she still stands where it put her and
    /// idles, so nothing of the walk is left to carry her on towards -3.
    /// </summary>
    [Theory]
    [InlineData(0)]
    [InlineData(40)]
    public async Task Who_is_placed_elsewhere_walks_no_further(int frames)
    {
        await using var player = await OnStage();
        await Play(player, $"STAY name=1 | | | |\nCHARA_WALK_DETAIL name=1 position=-3,0,0 | 0,0,0 | 0.8 | 20,20 |\nWAIT | {frames}\n"
            + "MOVE_CHARA_A | 1 | 0 | 1,0,1 | 0,90,0\nWAIT | 90");
        Assert.Equal((new Vector3(1, 0, 1), 90, "idle"), (Place, MathF.Round(Facing), Pose));
    }

    /// <summary>
    /// The second row gives a place instead of an angle: from the origin, -3,0,0 lies at -90
    /// degrees. The wait for a facing other than 0 relies on STAY leaving her at exactly 0.
    /// </summary>
    [Theory]
    [InlineData("turn", "TURN_ABOUT name=1 | 50 | 150 | true", 150)]
    [InlineData(null, "LOOK_AT name=1 position=-3,0,0 | POS | | 40 |", -90)]
    public async Task She_turns_in_steps(string? name, string row, float degrees)
    {
        await using var player = await OnStage();
        await Play(player, "STAY name=1 | | | |");
        Story.Begin(row + "\nWAIT | 300");
        await player.WaitFor(() => Facing != 0, "the turn");
        Assert.InRange(await Film(player, name, frames: 48), 0, 0.08f);
        Assert.Equal(degrees, Facing, 0.1f);
    }

    /// <summary>
    /// Only head and eyes may answer LOOK_AT here: the body keeps its angle to a tenth of a degree,
    /// even at -95, while the face comes within 16 degrees of the lens. Heights are flattened
    /// first, so a camera above or below her does not count as an error.
    /// </summary>
    [Theory]
    [InlineData(0)]
    [InlineData(50)]
    [InlineData(-95)]
    public async Task She_looks_into_the_camera_without_turning_her_feet(float body)
    {
        await using var player = await OnStage();
        await Play(player, $"STAY name=1 | | | |\nMOVE_CHARA_A | 1 | 0 | 0,0,0 | 0,{body},0\nLOOK_AT name=1 | CAMERA | | 0\nWAIT | 40");
        Assert.Equal(body, Facing, 0.1f);
        var (face, lens) = (Her.Face!, Camera.Main!.Transform.Position);
        var ahead = Vector3.Normalize((face.Forward with { Y = 0 }));
        var wanted = Vector3.Normalize((lens - face.Position) with { Y = 0 });
        Assert.InRange(float.RadiansToDegrees(MathF.Acos(Vector3.Dot(ahead, wanted))), 0, 16);
    }

    /// <summary>
    /// Each case bounds the angle between her face and the lens. At a body angle of 100 a speaker
    /// must have come round to 60 to 74 degrees, while a listener stays near 100, and a speaker at
    /// 165 is left alone. The partner stands on the side she faces, hence the sign of the x
    /// position.
    /// </summary>
    [Theory]
    [InlineData(100, true, 60, 74)]     // an eye is seen
    [InlineData(-100, true, 60, 74)]
    [InlineData(100, false, 93, 107)]   // who listens doesn't mind the camera
    [InlineData(165, true, 155, 175)]   // who has turned away stays so
    public async Task Who_speaks_in_profile_turns_to_the_camera_behind_the_cut(float body, bool speaks, float least, float most)
    {
        await using var player = await OnStage();
        await Play(player, $"STAY name=1 | relaxed | | |\nSTAY name=3 position={(body > 0 ? 1 : -1)},0,-0.2 | | | |\n"
            + $"MOVE_CHARA_A | 1 | 0 | 0,0,0 | 0,{body},0\nWAIT | 60");
        var lens = Camera.Main!.Transform.Position;
        Story.Begin($"MOVE_CAMERA_A fov=30 | | 0 | 0,1.2,3 | 2,180,0\nTALK name={(speaks ? 1 : 3)} | | | | ああああああああああああああああああああ");
        // A changed camera position marks the cut. From that frame on the angle must already lie
        // in its final range and may change by no more than 2 degrees a frame, so a turn that is
        // still visible after the cut fails.
        await player.WaitFor(() => Camera.Main!.Transform.Position != lens, "the cut");
        var before = Off();
        for (var frame = 0; frame < 30; frame++)
        {
            await player.Frames(1);
            Assert.InRange(Off(), least, most);
            Assert.InRange(Off() - before, -2, 2);
            before = Off();
        }

        // Takes the lens into the space of her face, where straight ahead is 0 degrees. The
        // absolute value lets the cases for 100 and -100 share their bounds.
        static float Off()
        {
            var lens = Her.Face!.ToLocal(Camera.Main!.Transform.Position);
            return MathF.Abs(float.RadiansToDegrees(MathF.Atan2(lens.X, lens.Z)));
        }
    }

    /// <summary>
    /// Both get the same OUT row. Shortly afterwards the wolf must still be visible and the heroine
    /// must not; five seconds later the wolf is gone as well.
    /// </summary>
    [Fact]
    public async Task A_beast_dissolves_where_anybody_else_is_gone_at_once()
    {
        await using var player = await OnStage();
        await Play(player, "LOAD_NPC name=wolf position=0,0,0 | idle | | | MOBs/em001/em001\nSTAY name=1 position=1,0,0 | | | |");
        await Play(player, "OUT name=wolf\nOUT name=1\nWAIT | 10");
        Assert.Equal((true, false), (Cast.IsVisible("wolf"), Cast.IsVisible(Riese)));
        await player.Wait(5);
        Assert.False(Cast.IsVisible("wolf"));
    }

    /// <summary>
    /// The way is only 0.3 metres, so a stride could easily overshoot it. Sorting the sampled
    /// places must change nothing, which allows her to stand still but not to step back. The last
    /// column, fold, is the pose she has to end in instead of idle.
    /// </summary>
    [Fact]
    public async Task A_short_walk_never_goes_back()
    {
        await using var player = await OnStage();
        await Play(player, "STAY name=1 | | | |");
        Story.Begin("CHARA_WALK_DETAIL name=1 position=0,0,0.3 | 0,0,0 | 1 | 30,30 | fold\nWAIT | 300");
        var places = new List<float>();
        for (var frame = 0; frame < 40; frame++)
        {
            await player.Frames(1);
            places.Add(Place.Z);
        }
        Assert.Equal(places.Order(), places);
        Assert.Equal((0.3f, "fold"), (places[^1], Pose));
    }

    /// <summary>
    /// The three turns add up to -25 - 12 - 12 = -49 degrees, and the partner at 1.2,0,1 stands at
    /// a yaw of about 50, so bone angles run against the yaw measured here. After four frames the
    /// eyes must lead the head by 5 to 15 degrees; a second later the head itself has arrived at 42
    /// to 56.
    /// </summary>
    [Fact]
    public async Task Her_eyes_find_whom_she_turns_to_before_her_head_has_moved()
    {
        await using var player = await OnStage();
        await Play(player, "STAY name=1 | relaxed | | |\nSTAY name=3 position=1.2,0,1 | | | |");
        var (eye, head) = (Her.Model.FindBelow("F_L_EYE")!.Transform, Her.Face!);
        Story.Begin("SET_BONES name=1 | 0,-25,0 | -12,0,0 | -12,0,0 | 40\nWAIT | 300");
        await player.WaitFor(() => Her.Head.IsTurning, "the turn");
        await player.Frames(4);
        Assert.InRange(Yaw(head.Forward), -10, 12);
        Assert.InRange(Yaw(eye.Forward) - Yaw(head.Forward), 5, 15);
        await player.Wait(1);
        Assert.InRange(Yaw(head.Forward), 42, 56);
        // The eyes must have picked the partner although the row names nobody: the point they look
        // at lies within 0.4 metres of her face.
        Assert.True(Vector3.Distance(Cast.Find(Karin)!.Face!.Position, Her.Figure!.Face.LooksAt!.Position) < 0.4f);

        // Undoes the rotation of her body first, so that the result is relative to where she
        // stands facing: 0 is ahead and positive values lie towards her +X.
        static float Yaw(Vector3 offset)
        {
            var own = Vector3.Transform(offset, Quaternion.Inverse(Her.Position.Transform.Rotation));
            return float.RadiansToDegrees(MathF.Atan2(own.X, own.Z));
        }
    }

    /// <summary>
    /// The shares add up to the bearing of the partner with its sign reversed. At -1.732,0,1 the
    /// bearing is -60, and head and neck take 30 each while the spine stays at 0. At 1,0,0 it is
    /// 90, and -22.5 - 22.5 - 45 makes -90. The head turns about Y, neck and spine about X.
    /// </summary>
    [Theory]
    [InlineData("-1.732,0,1", 30, 0)]
    [InlineData("1,0,0", -22.5f, -45)]
    public async Task A_look_is_shared_among_head_neck_and_spine(string place, float head, float spine)
    {
        await using var player = await OnStage();
        await Play(player, $"STAY name=3 position={place} | | | |\nSTAY name=1 | | | |\nSTAY name=1 eye=3 | nod | | |");
        Assert.Equal(head, Her.Head.Angles.Y, 0.1f);
        Assert.Equal(head, Her.Neck.Angles.X, 0.1f);
        Assert.Equal(spine, Her.Spine.Angles.X, 0.1f);
        Assert.Equal("nod", Pose);
    }

    /// <summary>
    /// Each row names its pose in another way: a Japanese word, a name, the number 1562.
    /// SET_BASE_ANIM changes what she returns to, so after CHARA_MOTION_STOP she must be back in
    /// sit and not in idle; the WAIT of 130 leaves time for that.
    /// </summary>
    [Fact]
    public async Task Poses_go_by_name_word_or_id_and_gestures_return_to_her_rest()
    {
        await using var player = await OnStage();
        await Play(player, "STAY name=1 | 怒 | Anger | |");
        Assert.Equal(("fume", "angry"), (Pose, Her.Figure!.Face.Eyes));
        await Play(player, "SET_BASE_ANIM name=1 | sit\nCHARA_MOTION name=1 | sitNod | | MouseO | 30");
        Assert.Equal(("sitNod", null, Vowel.O), (Pose, Her.Figure.Face.Eyes, Her.Figure.Face.Says));
        await Play(player, "CHARA_MOTION_A name=1 | weep | | | 30\nCHARA_MOTION_STOP name=1\nWAIT | 130");
        Assert.Equal("sit", Pose);
        await Play(player, "CHARA_MOTION name=1 | 1562 | | |");
        Assert.Equal("turnLeft", Pose);
    }

    /// <summary>
    /// Closed eyes switch blinking off only until the next expression. SET_BLINK with false is
    /// different: it outlasts a new expression as well as OUT and STAY, and the angry eyes survive
    /// her leaving too.
    /// </summary>
    [Fact]
    public async Task Closed_eyes_hold_blinks_back_only_while_they_last()
    {
        await using var player = await OnStage();
        await Play(player, "STAY name=1 | | CloseEyeDown | |");
        var controller = Her.SimpleAnimatorController!;
        Assert.False(controller.IsBlink);
        await Play(player, "CHARA_MOTION name=1 | | Smile | |");
        Assert.True(controller.IsBlink);
        await Play(player, "SET_BLINK name=1 | false\nCHARA_MOTION name=1 | | Anger | |\nOUT name=1\nSTAY name=1 | | | |");
        Assert.Equal((false, "angry"), (controller.IsBlink, Her.Figure!.Face.Eyes));
    }

    /// <summary>
    /// Weapon 103 must leave no trace of 101, and a change of costume takes the weapon away. The
    /// order of the last rows matters: MEMOUT after OUT leaves her attached, whereas MEMOUT after a
    /// new STAY detaches her and clears her costume.
    /// </summary>
    [Fact]
    public async Task A_new_weapon_replaces_the_old_one_and_everything_is_released_with_the_heroine()
    {
        await using var player = await OnStage();
        await Play(player, "STAY name=1 | | | |\nEQUIP | WEP | 1 | 101\nEQUIP | WEP | 1 | 103");
        Assert.Equal("WEP_SW03_R", Assert.Single(Her.Model.AllBelow<Nerith.Figures.Wielded>()).Node.Name.Replace("(Clone)", ""));
        await Play(player, "EQUIP | COS | 1 | 49");
        Assert.Empty(Her.Weapons);
        Assert.True(Cast.IsSameCostume(Riese, "49"));
        Assert.False(Cast.IsSameCostume(Riese, "1"));
        await Play(player, "OUT name=1\nMEMOUT name=1");
        Assert.True(Cast.IsAttached(Riese));
        await Play(player, "STAY name=1 | | | |\nMEMOUT name=1");
        Assert.False(Cast.IsAttached(Riese) || Cast.IsSameCostume(Riese, ""));
    }

    [Fact]
    public async Task Her_hair_keeps_out_of_a_ball_for_as_long_as_that_exists()
    {
        await using var player = await OnStage();
        await Play(player, "STAY name=1 | relaxed | | |\nSTAY name=3 | | | |\nWAIT | 60");
        // The list holds transforms, so later distances follow the moving hair, while the centre
        // below is a fixed point in the world.
        var tips = Her.Model.FindBelow("SK_Head")!.Tree().Where(SpringBones.IsSpring).Select(bone => bone.Transform).ToList();
        // Puts the ball 0.1 metres behind the lowest spring bone. With a radius of 0.16 that bone
        // starts inside it and has to be pushed out, to at least 0.14. Once character 3, the
        // target of the row, is released, the hair must fall back to within 0.135.
        var centre = tips.MinBy(tip => tip.Position.Y)!.Position - Her.Position.Transform.Forward * 0.1f;
        var position = Her.Position.Transform.ToLocal(centre);
        await Play(player,
            $"ADD_TESSEL_COLLIDER_SPHERE name=1 position={position.X},{position.Y},{position.Z} target=3 | CHARA | | | 0.16\nWAIT | 30");
        Assert.InRange(tips.Min(tip => Vector3.Distance(tip.Position, centre)), 0.14f, 0.3f);
        await Play(player, "MEMOUT name=3\nWAIT | 90");
        Assert.InRange(tips.Min(tip => Vector3.Distance(tip.Position, centre)), 0, 0.135f);
    }

    /// <summary>
    /// The line consists of あ alone, so a speaker's mouth shows Vowel.A. The expected list follows
    /// the order of the STAY rows: 1 has the line, 3 joins through ADD_TALKER, and 2 between them
    /// stays closed. When the line is over, the mouth returns to the smile.
    /// </summary>
    [Fact]
    public async Task Only_those_who_speak_a_line_move_their_lips()
    {
        await using var player = await OnStage();
        await Play(player, "STAY name=1 | | | |\nSTAY name=2 position=1,0,0 | | | |\nSTAY name=3 position=-1,0,0 | | | |");
        Story.Begin("ADD_TALKER | 3\nTALK name=1 | nod | Smile | | あああああああああああああああ");
        await player.WaitFor(() => Reader.Line is not null, "the line");
        await player.Frames(6);
        Assert.Equal([Vowel.A, Vowel.Closed, Vowel.A], Cast.ModelInfo.Values.Select(one => one.Figure!.Face.Says));
        await player.ReadOn();
        await player.Frames(3);
        Assert.Equal((Vowel.Closed, "smile"), (Her.Figure!.Face.Says, Her.Figure.Face.Mouth));
    }

    /// <summary>
    /// Character 2 never comes on stage, not even through the first row, yet the script must reach
    /// its end and log nothing about her. The one error belongs to the stranger. A glance at
    /// somebody absent must not cost the heroine her bow either.
    /// </summary>
    [Fact]
    public async Task Rows_about_an_absent_character_do_not_hold_the_script()
    {
        await using var player = await OnStage();
        await Play(player, """
            STAY name=2 position=Default | | | |
            CHARA_WALK name=2 position=1,0,0 | | | | 60
            CHARA_MOTION name=2 | bow | | | 30
            SET_BASE_ANIM name=2 | sit
            TURN_ABOUT name=2 | 30 | 90 | true
            MOVE_CHARA | 2 | 600 | 1,0,0 |
            CHARA_TIME_SCALE name=2 | 2 | 600 |
            EQUIP | WEP | 2 | 101
            LOOK_AT name=2 | CHARA | 1 | 30 |
            STAY name=1 | | | |
            STAY name=1 eye=2 | bow | | |
            STAY name=stranger | | | |
            """);
        Assert.Contains("not a heroine", Assert.Single(Logged.TakeErrors()));
        Assert.Equal([Riese], Cast.ModelInfo.Keys);
        Assert.Equal("bow", Pose);
    }

    static Arrival OnStage() => Story.Play("""
        STAGE name=2 | main | 0,0,0 | Noon |
        MOVE_CAMERA_A fov=30 | | 0 | 0,1,4.4 | 2,180,0
        """);

    /// <summary>
    /// Waits before and after: first for whatever still runs, such as the rows of OnStage, then for
    /// the new rows. The WAIT of 4 gives the last row a few frames to take effect before a test
    /// looks at it.
    /// </summary>
    static async Task Play(TestPlayer player, string rows)
    {
        await player.WaitForEnd();
        Story.Begin(rows + "\nWAIT | 4");
        await player.WaitForEnd();
    }

    /// <summary>
    /// Returns how many metres the heroine's toes have slid on the floor within some frames. With a name, twelve pictures
    /// are saved.
    /// </summary>
    static async Task<float> Film(TestPlayer player, string? name, int frames)
    {
        const int Moments = 12;
        const float Floor = 0.017f;
        using var strip = new PictureGrid(Moments, columns: 6, width: 300, height: 450);
        var toes = Array.ConvertAll(["SK_L_Toes", "SK_R_Toes"], bone => Her.Model.FindBelow(bone)!.Transform);
        var slide = 0f;
        for (var frame = 0; frame < frames; frame++)
        {
            var before = Places();
            // Picks the rounds for pictures: 120 frames give every tenth, 72 every sixth, 48 every
            // fourth. With a name, the number of frames should be a multiple of 12 and not 0; 50
            // would give 13 pictures, and fewer than 12 would divide by zero.
            if (name is not null && frame % (frames / Moments) == 0)
            {
                using var picture = await player.Look();
                var middle = Camera.Main!.WorldToViewport(Her.Position.Transform.Position).X * picture.Width;
                // Cuts out an upright strip with her in the middle, two thirds as wide as it is
                // high like the cells of the grid. A picture 720 high yields 480 in width,
                // starting 240 left of her.
                strip.Add(picture, $"{frame}", SkiaSharp.SKRect.Create(middle - picture.Height / 3f, 0,
                    picture.Height / 1.5f, picture.Height));
            }
            else
                await player.Frames(1);
            // Counts a foot only if it is below the floor limit both before and after the frame,
            // so that a lifted foot may travel freely. The paths of both feet go into one sum,
            // without their height.
            slide += before.Zip(Places()).Where(way => MathF.Max(way.First.Y, way.Second.Y) < Floor)
                .Sum(way => ((way.First - way.Second) with { Y = 0 }).Length());
        }
        if (name is not null)
            strip.Save($"scenario/cast/{name}");
        return slide;

        Vector3[] Places() => Array.ConvertAll(toes, toe => Her.Top.Transform.ToLocal(toe.Position));
    }
}
