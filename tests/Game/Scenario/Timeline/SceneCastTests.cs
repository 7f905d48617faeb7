/*
 * Plays one timeline scene from a short script and checks what its figures, weapons, effects and
 * lips do while it runs. Each test starts with Story.Play(Rows), reads or taps to the moment it
 * needs, and then looks at the live scene through the Scene and Riese properties. Both look their
 * object up anew at every use, so they work only while a scene is open, and a test that exchanges
 * a figure keeps the old one in a variable first.
 */
using Nerith.Scenario;

namespace Nerith.Game.Tests;

/// <summary>The figures of a timeline scene, and taps while it plays.</summary>
public class SceneCastTests
{
    const string Rows = """
        SCENE | AssetBundle/Scenario/Scenes/tourHandOver | TRUE
        END | SCENE
        """;

    static Presenter Scene => Reader.Timeline!;

    static Scenode Riese => Scene.ScenarioObjects.Node.Find("PC_01_PC_101")!;

    [Fact]
    public async Task A_costume_takes_over_weapon_tracks_and_camera_and_a_missing_one_changes_nothing()
    {
        await using var player = await Story.Play(Rows);
        await player.ReadTo("どちらの道");
        // The old figure and the camera are kept from before the exchange, so that the checks
        // below can tell what has moved over to the new one.
        var (old, lens) = (Riese, Scene.ScenarioObjects.Node.Below<VirtualCamera>()!);
        var sword = old.Below<Figures.Wielded>(inactive: true)!.Node;
        Assert.False(sword.ActiveInHierarchy);

        // A costume that cannot be loaded still calls back, with null, and logs one error. The
        // same old figure is then used for the exchange that succeeds.
        Assert.Null(await Dress("PC_199"));
        Assert.Contains("Load error", Assert.Single(Logged.TakeErrors()));
        var model = (await Dress("PC_102"))!;
        old.ActiveSelf = false;
        model.ActiveSelf = true;
        model.Get<ScenarioPcProperties>()!.ShowWeapon(true);
        await player.Frames(2);
        await player.Picture("scenario/timeline/costume");

        // This is the very sword found under the old figure, so its bones must have been bound
        // anew to the skeleton of the new model.
        Assert.All(sword.Below<MeshRenderer>()!.Bones, bone => Assert.True(bone.IsBelow(model)));
        Assert.Same(model.Below<Animator>(), Scene.Director.Asset!.Find("リーゼ/Animation Track")!.Bound);
        Assert.Same(model.FindBelow("Face")!.Transform, lens.LookAt);

        async Task<Scenode?> Dress(string costume)
        {
            var taken = new List<Scenode?>();
            Scene.ModelAgent.PcInstanceSubstitution(old, costume, taken.Add);
            // The wait is for the callback and not for a figure, since a failed load hands over
            // null. Single then fails if the callback has come twice.
            await player.WaitFor(() => taken.Count > 0, "the costume");
            return Assert.Single(taken);
        }
    }

    [Fact]
    public async Task An_effect_clip_takes_the_effect_of_its_name_and_a_late_weapon_holds_the_scene()
    {
        await using var player = await Story.Play(Rows);
        var clip = new EffectClip { Name = "sparks", Start = 13.5, Duration = 0.1 };
        // The effect and its track are slipped in while the scene is loaded but not yet
        // initialized, so that the clip can find the effect by its name when the scene is set up.
        Scenes.Loaded += (_, _) =>
        {
            if (Reader.Timeline is not { IsInitialized: false } scene)
                return;
            new Scenode(clip.Name, scene.ScenarioObjects.Node) { ActiveSelf = false }.Add<ParticleEffect>();
            scene.Director.Asset!.Add(new EffectTrack()).Add(clip);
        };
        await player.ReadOn();
        Assert.Equal(clip.Name, clip.Effect.In(Scene.Director)?.Node.Name);

        var (agent, figure) = (Scene.ModelAgent, Riese.Get<ScenarioPcProperties>()!);
        agent.Run(agent.LoadWeaponPostProcess(new Scenode("rod"), figure, default, default));
        // Four seconds pass, yet the timeline must still stand between 1 and 1.5, because it does
        // not run on while the agent is loading.
        await player.Wait(4);
        Assert.InRange(Scene.Director.Time, 1, 1.5);
        await player.WaitFor(() => !agent.isLoading, "the weapon");
        Assert.Contains(figure.RightHand.Node.Children, static held => held.Name.StartsWith("rod") && !held.ActiveSelf);
    }

    [Fact]
    public async Task Lips_follow_a_line_and_a_chat_and_a_first_tap_only_completes_the_line()
    {
        await using var player = await Story.Play(Rows);
        await player.WaitForLine();
        var (animator, face) = (Riese.Below<Animator>()!, Riese.Below<FigureFace>()!);
        var controller = Scene.InstantiateFacialController("リーゼ").Get<FacialController>()!;
        controller.Initialize(Scene, "リーゼ");

        controller.SetChat("あいう", repeat: false, animator);
        // Said lists only changes, so three kana give five shapes: the closed mouth before the
        // first frame, one for each vowel, and the closed mouth after them.
        Assert.Equal([Vowel.Closed, Vowel.A, Vowel.I, Vowel.U, Vowel.Closed], await Said(30));
        controller.ResetChat();

        await player.TapPicture();
        await player.WaitFor(static () => Scene.TextEscapementer.IsWorking, "her line");
        Assert.True((await Said(18)).Count > 2);
        await player.WaitFor(static () => Scene.IsPause, "the pause");
        // The timeline reaches its pause before the line is fully written. The tap therefore
        // completes the text and leaves the state at Pause; only a further tap could go on.
        Assert.True(Scene.TextEscapementer.IsWorking);
        await player.TapPicture();
        Assert.Equal((Presenter.State.Pause, false), (Scene.CurrentState, Scene.TextEscapementer.IsWorking));
        Assert.Equal(Vowel.Closed, (await Said(3))[^1]);

        async Task<List<Vowel>> Said(int frames)
        {
            var shapes = new List<Vowel> { face.Says };
            for (var i = 0; i < frames; i++)
            {
                await player.Frames();
                if (shapes[^1] != face.Says)
                    shapes.Add(face.Says);
            }
            return shapes;
        }
    }

    [Fact]
    public async Task Tapping_all_the_time_loses_no_line_and_takes_no_other_branch()
    {
        await using var player = await Story.Play(Rows);
        await player.WaitFor(static () => Reader.Timeline is { HasBegun: true }, "the scene");
        // The log is taken before the loop, because Reader.Timeline is null once the scene has
        // ended.
        var log = Scene.LogManager;
        for (var taps = 0; Reader.Timeline is not null; taps++)
        {
            // The limit makes a scene that never ends fail here instead of tapping forever.
            Assert.InRange(taps, 0, 500);
            await (player.CanTap("choice0") ? player.Tap("choice0") : player.TapPicture());
        }
        Assert.Equal(["石が", "アオ", "丘を", "丘で", "うな"], log.Datas.Select(static entry => entry.text[..2]));
    }
}
