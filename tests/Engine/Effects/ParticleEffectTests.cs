using System.Numerics;
using static Nerith.Engine.Tests.TestEffects;

namespace Nerith.Engine.Tests;

public sealed class ParticleEffectTests : IDisposable
{
    static readonly Basis eye = new(Vector3.UnitX, Vector3.UnitY, -Vector3.UnitZ);

    public ParticleEffectTests() => Loop.Start();

    public void Dispose() => Loop.Stop();

    static void Pass(float seconds)
    {
        Loop.IsDrawing = false;
        for (var i = 0; i < MathF.Round(seconds * 8); i++)
            Loop.Step(0.125f);
    }

    static EffectCorner[] Corners(ParticleEffect effect)
    {
        effect.Build(EffectMesh.Shared, eye);
        return effect.IsSeen ? EffectMesh.Shared.Corners.ToArray() : [];
    }

    static int Sprites(ParticleEffect effect) => Corners(effect).Length / 4;

    [Theory]
    [InlineData("2", 0.7f, 2)]
    [InlineData("0 4 2", 0.75f, 3)]
    [InlineData("0 1@.2 1@.6 0", 0.1f, 0.5f)]
    [InlineData("0 1@.2 1@.6 0", 0.9f, 0.25f)]
    [InlineData("0 1@.5", 0.9f, 1)]             // stays at its last value
    [InlineData("0 8 cubicIn", 0.5f, 1)]
    public void A_ramp_runs_through_its_values(string ramp, float share, float value) =>
        Assert.Equal(value, LifeRamp.Parse(ramp).At(share), 4);

    [Theory]
    [InlineData("""size="0 1@.8 2 3" """, "must come later")]
    [InlineData("""life="1..x" """, "0.5..2")]
    [InlineData("""part="32" """, "between 0 and 31")]
    [InlineData("""rate="3" hold=".5" """, "pile up")]
    public void A_wrong_layer_is_told_with_its_line(string attributes, string told)
    {
        var error = Assert.Throws<TemplateException>(() => Play($"\n<Sprites picture=\"plain\" {attributes}/>"));
        Assert.Contains("test.vfxb:2", error.Message);
        Assert.Contains(told, error.Message);
    }

    [Fact]
    public void A_frame_looks_the_same_whether_it_is_played_to_or_jumped_to()
    {
        var played = Play(Mixture);
        var sought = Play(Mixture);
        var other = Play(Mixture);
        other.Seed = 1;
        Pass(2);
        sought.Frame = 200;
        Assert.NotEqual(Corners(played), Corners(sought));
        sought.Frame = 60;
        Assert.Equal(Corners(played), Corners(sought));
        Assert.NotEqual(Corners(played), Corners(other));
    }

    [Fact]
    public void An_effect_ends_once_with_its_last_particle_and_waits_while_paused()
    {
        var effect = Play("""<Sprites picture="plain" start=".5" count="3" over=".5" life="1"/>""");
        var ends = 0;
        effect.Ended += () => ends++;
        Assert.Equal(60, effect.Length);
        effect.Speed = 4;
        ParticleEffect.TimeScale = 0.5f;
        Pass(0.375f);
        Assert.Equal(2, Sprites(effect));
        effect.IsPaused = true;
        Pass(5);
        effect.IsPaused = false;
        Pass(0.5f);
        Assert.Equal((1, 0), (Sprites(effect), ends));
        Pass(1);
        Assert.Equal((false, 1), (effect.IsPlaying, ends));
    }

    [Theory]
    [InlineData(true, 0, 0)]
    [InlineData(false, 2, 1)]
    public void An_endless_effect_is_stopped_at_once_or_lets_its_particles_live(bool hide, int left, int told)
    {
        var effect = Play("""<Sprites picture="plain" rate="4" life="1"/>""");
        var ends = 0;
        effect.Ended += () => ends++;
        Pass(100);
        Assert.Equal(4, Sprites(effect));
        effect.Stop(hide);
        Pass(0.5f);
        Assert.Equal(left, Sprites(effect));
        Pass(1);
        Assert.Equal((false, told), (effect.IsPlaying, ends));
    }

    [Fact]
    public void Triggers_start_and_stop_layers_of_an_effect_and_switches_hide_them()
    {
        var effect = Play("""
            <Sprites picture="plain" life="1" hold=".5" until="2"/>
            <Sprites picture="plain" on="1" part="31" count="10" life="1"/>
            """);
        Pass(10);
        Assert.Equal(1, Sprites(effect));
        effect.Kick(1);
        Assert.Equal(11, Sprites(effect));
        effect.Show(31, false);
        Assert.Equal(1, Sprites(effect));
        Pass(2);
        effect.Kick(2);
        Pass(0.375f);
        Assert.Equal(1, Sprites(effect));
        Pass(0.125f);
        Assert.False(effect.IsPlaying);
    }

    [Fact]
    public void A_timeline_shows_its_own_moment_and_takes_the_effect_away_after_the_clip()
    {
        var director = new Scenode("stage").Add<Director>();
        var effect = Play(Mixture, director.Node);
        director.Asset = new DirectorAsset { Length = 9 };
        director.Asset.Add(new EffectTrack())
            .Add(new EffectClip { Effect = new("effect"), Start = 1, Duration = 2, Speed = 2 });
        director.Play();
        Pass(1.5f);
        director.Pause();
        Pass(1);
        Assert.Equal((director.Time - 1) * 60, effect.Frame, 3);
        director.Time = 1.25;
        director.Evaluate();
        Assert.Equal(15, effect.Frame, 3);
        director.Resume();
        Pass(3);
        Assert.False(effect.IsPlaying);
    }
}
