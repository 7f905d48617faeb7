/*
 * Checks that animators and timelines written as XML are read into working objects, and that a
 * mistake in them is reported with its place. Each test wraps its text in Written, reads it with
 * AuthoredFile and, where reading succeeds, plays the result on a few nodes in steps of 0.1 s.
 */
using System.Text;

namespace Nerith.Engine.Tests;

/// <summary>Animators and timelines as content writes them.</summary>
public sealed class AuthoredMovementTests : IDisposable
{
    public AuthoredMovementTests() => Loop.Start();

    public void Dispose() => Loop.Stop();

    /// <summary>
    /// Serves a string as if it were a file. The name "written.xml" matters, since the error
    /// message of the last test begins with it.
    /// </summary>
    sealed class Written(string text) : AssetFile("written.xml")
    {
        public override Stream Open() => new MemoryStream(Encoding.UTF8.GetBytes(text));
        public override object? Load(Type type, string path) => null;
    }

    /// <summary>
    /// Stands in the XML as an element inside a state, and its attribute "parameter" fills the
    /// authored property. Entering the state sets that parameter to 5, which proves that the
    /// behaviour was read and called.
    /// </summary>
    sealed class Bell : StateBehaviour
    {
        [Authored] public string Parameter { get; set; } = "";
        protected internal override void OnEnter(Animator animator, StateInfo state, int layer) =>
            animator.SetFloat(Parameter, 5);
    }

    static void Frames(int count)
    {
        for (var i = 0; i < count; i++)
            Loop.Step(0.1f);
    }

    [Fact]
    public void An_animator_written_as_xml_changes_its_state_when_its_conditions_hold()
    {
        var panel = new Scenode("panel");
        var animator = panel.Add<Animator>();
        // The channels name no node, so they act on the animator's own, and this group has to be
        // there for them to move.
        panel.Add<CanvasGroup>();
        animator.Controller = AuthoredFile.Read<AnimatorController>(new Written("""
            <AnimatorController>
              <AnimatorParameter name="Open" kind="Bool"/>
              <AnimatorParameter name="Rung"/>
              <AnimatorLayer name="Base">
                <AnimatorState name="Closed">
                  <CurveChannel value="CanvasGroup.Alpha" curve="0 0"/>
                  <AnimatorTransition to="Open" when="Open, Rung &lt; 1" seconds="0"/>
                </AnimatorState>
                <AnimatorState name="Open" length="0.5">
                  <CurveChannel value="CanvasGroup.Alpha" curve="0 0, 0.5 1"/>
                  <Bell parameter="Rung"/>
                </AnimatorState>
              </AnimatorLayer>
            </AnimatorController>
            """));
        Frames(1);
        Assert.Equal(0, panel.Get<CanvasGroup>()!.Alpha);
        animator.SetBool("Open", true);
        // The first frame changes the state and the next two play 0.2 s of it. The curve rises
        // from 0 to 1 in 0.5 s, which makes 0.4.
        Frames(3);
        Assert.Equal(("Open", 5f), (animator.Current().Name, animator.GetFloat("Rung")));
        Assert.Equal(0.4f, panel.Get<CanvasGroup>()!.Alpha, 1e-4f);
    }

    [Fact]
    public void A_timeline_written_as_xml_moves_what_it_names()
    {
        var stage = new Scenode("stage");
        var lamp = new Scenode("lamp", stage);
        var director = stage.Add<Director>();
        director.Asset = AuthoredFile.Read<DirectorAsset>(new Written("""
            <DirectorAsset length="3">
              <TrackGroup name="Light">
                <ActivationTrack name="Lamp" on="lamp">
                  <ActivationClip start="0.2" duration="0.4"/>
                </ActivationTrack>
                <AnimationTrack name="Move" on="lamp">
                  <AnimationTrackClip duration="1"><CurveChannel value="Transform.LocalPosition.Y" curve="0 0, 1 10"/></AnimationTrackClip>
                </AnimationTrack>
              </TrackGroup>
            </DirectorAsset>
            """));
        // The two outputs are the tracks; the group that holds them is not counted. A track is
        // found by its path through the group.
        Assert.Equal((3.0, "Light", 2),
            (director.Duration, director.Asset!.Find("Light/Lamp")!.Parent!.Name, director.Asset.Outputs.Count));
        director.Play();
        // At 0.1 s the activation clip, which lasts from 0.2 to 0.6 s, has not begun, so the lamp
        // is off.
        Frames(1);
        Assert.False(lamp.ActiveSelf);
        Frames(2);
        // At 0.3 s the lamp is on. The movement has no start written and began at 0, so y is 3 of
        // 10; rounding removes the error of adding up float steps.
        Assert.Equal((true, 3f), (lamp.ActiveSelf, MathF.Round(lamp.Transform.LocalPosition.Y, 3)));
    }

    [Fact]
    public void What_does_not_belong_is_named_with_its_line()
    {
        // The unknown element is on the third line of the text, counted from 1, and the message
        // suggests the known name closest to it.
        var error = Assert.Throws<TemplateException>(() => AuthoredFile.Read<DirectorAsset>(new Written("""
            <DirectorAsset>
              <ActivationTrack>
                <ActivationClap/>
              </ActivationTrack>
            </DirectorAsset>
            """)));
        Assert.Equal("written.xml:3: \"ActivationClap\" has no place in ActivationTrack (did you mean ActivationClip?)",
            error.Message);
    }
}
