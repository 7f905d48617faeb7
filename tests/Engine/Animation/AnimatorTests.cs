/*
 * Tests the animator on a small figure, root/arm/hand, where nearly every clip holds the hand's x
 * at a fixed number. That x therefore tells which clip plays and how far a blend has come. The
 * helpers build clips, states and transitions that find each other by name, Frames moves time on
 * in tenths of a second, and the two nested listeners write what they are told into a shared list.
 * The loop runs from the constructor to Dispose.
 */
using System.Numerics;

namespace Nerith.Engine.Tests;

public sealed class AnimatorTests : IDisposable
{
    /// <summary>
    /// Static because Told and Hearer have no reference to the test that runs. The constructor
    /// empties it, or a test would also see the entries of the one before.
    /// </summary>
    static readonly List<string> seen = [];
    readonly Animator animator;
    readonly Scenode hand;

    /// <summary>
    /// xUnit makes a new instance for each test, so each starts with a fresh loop and figure. The
    /// animator sits on the root, and clips name their nodes by the path below it, "arm/hand".
    /// Hearer must be on that same root to receive the calls of clip events.
    /// </summary>
    public AnimatorTests()
    {
        seen.Clear();
        Loop.Start();
        var root = new Scenode("figure");
        hand = new Scenode("hand", new Scenode("arm", root));
        animator = root.Add<Animator>();
        root.Add<Hearer>();
    }

    public void Dispose() => Loop.Stop();

    sealed class Hearer : Component
    {
        void OnHit(int strength) => seen.Add($"hit {strength}");
    }

    /// <summary>
    /// Records when a state begins and ends, which shows the order of the two around a transition.
    /// </summary>
    sealed class Told : StateBehaviour
    {
        [Authored] public string Name = "";
        protected internal override void OnEnter(Animator animator, StateInfo state, int layer) =>
            seen.Add($"{Name} enter");
        protected internal override void OnExit(Animator animator, StateInfo state, int layer) => seen.Add($"{Name} exit");
    }

    static void Frames(int count = 1)
    {
        for (var i = 0; i < count; i++)
            Loop.Step(0.1f);
    }

    /// <summary>A clip of one second that holds the hand's x at a value.</summary>
    static AnimationClip Clip(string name, float x, bool loops = false, string value = "Transform.LocalPosition.X") => new()
    {
        Name = name,
        Length = 1,
        Loops = loops,
        Channels = { new CurveChannel { Node = "arm/hand", Value = value, Curve = Curve.Line(new(0, x), new(1, x)) } }
    };

    /// <summary>
    /// The state's name serves as the name of its clip too, so a state without a clip of that name
    /// in the controller is an empty one.
    /// </summary>
    static AnimatorState State(string name, params AnimatorTransition[] ways) =>
        new() { Name = name, Clip = name, Transitions = [.. ways], Behaviours = { new Told { Name = name } } };

    /// <summary>
    /// Conditions are separated by commas. An empty text gives none, so such a transition depends
    /// on its exit time alone, as the way from "Hit" back to "Idle" does.
    /// </summary>
    static AnimatorTransition Way(string to, string when, float seconds = 0, float? exit = null) =>
        new()
        {
            To = to,
            Seconds = seconds,
            ExitTime = exit,
            When = [.. when.Split(',', StringSplitOptions.RemoveEmptyEntries).Select(text => AnimatorCondition.Parse(text))]
        };

    /// <summary>
    /// Puts all states into one layer, "Body", and files the clips under their names, where the
    /// states look them up. The first state given is the one that plays at the start.
    /// </summary>
    static AnimatorController Controller(AnimationClip[] clips, params AnimatorState[] states)
    {
        var controller = new AnimatorController
        {
            Parameters =
            {
                new AnimatorParameter { Name = "Down", Kind = ParameterKind.Bool },
                new AnimatorParameter { Name = "Hit", Kind = ParameterKind.Trigger },
                new AnimatorParameter { Name = "Speed" }
            },
            Layers = { new AnimatorLayer { Name = "Body", States = [.. states] } }
        };
        foreach (var clip in clips)
            controller[clip.Name] = clip;
        return controller;
    }

    float X => hand.Transform.LocalPosition.X;

    /// <summary>
    /// Walks from Idle to Hit and back, then fades to Down. A trigger that was not spent would lead
    /// from Idle to Hit a second time.
    /// </summary>
    [Fact]
    public void Parameters_lead_through_states_and_triggers_are_spent()
    {
        animator.Controller = Controller([Clip("Idle", 1, loops: true), Clip("Down", 2), Clip("Hit", 3)],
            State("Idle", Way("Down", "Down", 0.2f), Way("Hit", "Hit")),
            State("Down", Way("Idle", "!Down")),
            State("Hit", Way("Idle", "", exit: 1)));
        Frames();
        Assert.Equal(1, X);
        animator.SetTrigger("Hit");
        Frames();
        Assert.Equal(("Hit", 3f), (animator.Current().Name, X));
        // Hit lasts one second and leaves at exit time 1, so eleven frames of 0.1 s are enough to
        // be back in Idle.
        Frames(11);
        Assert.Equal("Idle", animator.Current().Name);
        animator.SetBool("Down", true);
        // The first frame only begins the fade of 0.2 s and the second brings it to 0.1 s. Halfway
        // between 1 and 2 the hand is at 1.5, and Idle still counts as the current state.
        Frames(2);
        Assert.Equal(("Idle", "Down", 1.5f), (animator.Current().Name, animator.Next()?.Name, X));
        Frames();
        Assert.Equal(("Down", null, 2f), (animator.Current().Name, animator.Next()?.Name, X));
        // A change without a fade ends the old state before the new one begins. With a fade the
        // new one enters first, and the old one exits when the fade is over: "Down enter", then
        // "Idle exit".
        Assert.Equal(["Idle enter", "Idle exit", "Hit enter", "Hit exit", "Idle enter", "Down enter", "Idle exit"], seen);
    }

    [Fact]
    public void Normalised_time_runs_past_1_and_a_state_without_clip_lasts_a_second()
    {
        animator.Controller = Controller([Clip("Idle", 1)], State("Idle"), State("Empty"));
        // 25 frames of 0.1 s in a clip of one second give 2.5, though the clip does not loop.
        Frames(25);
        Assert.Equal(2.5f, animator.Current().NormalizedTime, 1e-3f);
        animator.Play("Empty");
        // Play takes effect at once: the new state can be asked for before another frame has run.
        Assert.Equal(("Empty", 0f, 1f),
            (animator.Current().Name, animator.Current().NormalizedTime, animator.Current().Length));
        Frames(15);
        Assert.Equal(1.5f, animator.Current().NormalizedTime, 1e-3f);
    }

    [Fact]
    public void What_no_clip_moves_any_more_goes_back_once_and_is_free()
    {
        // This value, set before a controller is there, is the one the hand has to return to.
        hand.Transform.LocalPosition = new Vector3(7, 0, 0);
        animator.Controller = Controller([Clip("Wave", 1)], State("Wave"), State("Empty"));
        animator.Update(0);
        Assert.Equal(1, X);
        animator.Play("Empty");
        Frames();
        Assert.Equal(7, X);
        // The return to 7 may happen only once. If it were repeated in each frame, code could no
        // longer move the hand and this 8 would be lost.
        hand.Transform.LocalPosition = new Vector3(8, 0, 0);
        Frames();
        Assert.Equal(8, X);
    }

    [Fact]
    public void An_override_swaps_a_clip_for_one_figure_without_disturbing_what_plays()
    {
        var shared = Controller([Clip("Idle", 1, loops: true), Clip("Wave", 2)], State("Idle"), State("Wave"));
        animator.Controller = shared;
        Frames(4);
        var own = shared.Override([Clip("Idle", 5, loops: true)]);
        // The override comes after 0.4 s of Idle. One more frame shows the new clip's 5 at time
        // 0.5, so the state went on instead of starting again.
        animator.Controller = own;
        Frames();
        Assert.Equal(5, X);
        Assert.Equal(0.5f, animator.Current().NormalizedTime, 1e-3f);

        // The state that is being left keeps its clip; the one that begins has the new one.
        animator.CrossFade("Wave", 0.4f);
        own["Idle"] = Clip("Idle", 100);
        own["Wave"] = Clip("Wave", 6);
        // 0.2 s of a 0.4 s fade is halfway, and halfway from 5 to 6 is 5.5. Had the fading state
        // taken the new Idle clip, the result would be 53.
        Frames(2);
        Assert.Equal(5.5f, X, 1e-3f);
        // Changes to the override must not reach the controller it was made from, which other
        // figures may use.
        Assert.Equal(1, shared["Idle"]!.Channels[0].At(0).X);
    }

    [Fact]
    public void A_transition_that_is_cut_short_goes_on_from_where_it_is()
    {
        animator.Controller = Controller([Clip("A", 0), Clip("B", 10), Clip("C", 20)], State("A"), State("B"), State("C"));
        animator.CrossFade("B", 1);
        Frames(5);
        Assert.Equal(5, X, 1e-3f);
        // The hand is halfway from 0 to 10 here. The new fade has to start from that 5; starting
        // from either clip alone would make it jump to 0 or 10.
        animator.CrossFade("C", 1);
        animator.Update(0);
        Assert.Equal(5, X, 1e-3f);
        Frames(10);
        Assert.Equal(("C", 20f), (animator.Current().Name, X));
    }

    [Theory]
    [InlineData(0.5f, 1f)]     // over what lies below: halfway from 2 to 0
    [InlineData(1f, 0f)]
    public void Layers_cover_what_lies_below_by_their_weight(float weight, float x)
    {
        var controller = Controller([Clip("Idle", 2), Clip("Wave", 0)], State("Idle"));
        controller.Layers.Add(new AnimatorLayer { Name = "Arm", Weight = weight, Mask = ["arm"], States = { State("Wave") } });
        // Plays the same clip as the Arm layer, but the hand is not below "leg", so this layer
        // must not change the result.
        controller.Layers.Add(new AnimatorLayer { Name = "Leg", Mask = ["leg"], States = { State("Wave") } });
        animator.Controller = controller;
        animator.Update(0);
        Assert.Equal(x, X);
    }

    [Theory]
    [InlineData(0f, 10f)]
    [InlineData(1.5f, 25f)]
    [InlineData(9f, 30f)]
    public void A_blend_mixes_its_neighbours(float speed, float x)
    {
        // No clip named "Move" is in the controller, so the value can only come from the blend's
        // points. Speed 1.5 lies midway between Walk and Run and gives 25; 9 is past the last
        // point and stays at 30.
        var state = State("Move");
        state.Blend = new StateBlend
        {
            X = "Speed",
            Points = { new BlendPoint { Clip = "Stand", X = 0 }, new BlendPoint { Clip = "Walk", X = 1 },
                new BlendPoint { Clip = "Run", X = 2 } }
        };
        animator.Controller = Controller([Clip("Stand", 10), Clip("Walk", 20), Clip("Run", 30)], state);
        animator.SetFloat("Speed", speed);
        animator.Update(0);
        Assert.Equal(x, X, 1e-3f);
    }

    [Fact]
    public void Clips_call_methods_once_in_every_pass()
    {
        var clip = Clip("Idle", 0, loops: true);
        clip.Events.Add(new ClipEvent { Time = 0, Call = "OnHit", Argument = "3" });
        clip.Events.Add(new ClipEvent { Time = 0.95f, Call = "OnHit", Argument = "4" });
        // Made without the State helper, whose Told would add its own entries to the list.
        animator.Controller = Controller([clip], new AnimatorState { Name = "Idle", Clip = "Idle" });
        // 1.2 s cover one pass and the start of the next: the event at 0 is called, then the one
        // at 0.95, then the one at 0 again. The text "3" reaches OnHit as an int.
        Frames(12);
        Assert.Equal(["hit 3", "hit 4", "hit 3"], seen);
    }

    [Fact]
    public void Rotations_and_switches_can_be_animated_too()
    {
        // The constant 0 of this clip means false for a switch, so the hand is turned off.
        var clip = Clip("Idle", 0, value: "Node.ActiveSelf");
        clip.Channels.Add(new KeyedChannel([0, 1],
            [Quaternion.Identity.AsVector4(), Angles.ToRotation(new(0, 90, 0)).AsVector4()],
            KeyStyle.Linear, true)
        {
            Node = "arm",
            Value = "Transform.LocalRotation"
        });
        animator.Controller = Controller([clip], State("Idle"));
        Frames(5);
        Assert.False(hand.ActiveSelf);
        // Half of the one-second turn from 0 to 90 degrees has passed. The rotation is on the arm,
        // the hand's parent.
        Assert.Equal(45, hand.Parent!.Transform.LocalAngles.Y, 1e-2f);
    }

    [Fact]
    public void Clips_of_a_model_move_its_bones_and_shapes()
    {
        var model = Model.Load(Doll.File, "doll");
        var doll = model.Template.Instantiate();
        doll.Get<Animator>()!.Play("bow", normalizedTime: 1.5f);
        // An update of zero seconds applies the pose at the given time without moving on.
        doll.Get<Animator>()!.Update(0);
        // The file turns counter-clockwise around its z axis, which points the other way here.
        Assert.Equal(315, doll.FindBelow("chest")!.Transform.LocalAngles.Z, 1e-2f);
        Assert.Equal(0.5f, doll.Below<MeshRenderer>()!.Morphs[0], 1e-3f);
    }
}
