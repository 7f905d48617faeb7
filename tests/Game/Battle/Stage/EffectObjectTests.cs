/*
 * Checks how long an effect lives and how a follower moves. Effects come from a playground that
 * hands out handles, and an effect runs until its handles are released; the handle, not the
 * object, decides who may stop it. The follower is ticked by hand, without a session's frames.
 */
using System.Numerics;
using Nerith.Battle;

namespace Nerith.Game.Tests.Battle;

public sealed class EffectObjectTests
{
    readonly VFXPlayground playground = new();

    [Theory]
    [InlineData(0)]    // while it still initializes
    [InlineData(3)]
    public async Task An_endless_effect_ends_when_its_last_holder_lets_go(int frames)
    {
        await using var player = await Session.Offline();
        var template = new Scenode("Template");
        // Both calls return one handle that has two holders, so the first Release leaves it
        // playing and only the second, further down, may end it.
        var handle = playground.PlayShared(null!, template, Make);
        Assert.Same(handle, playground.PlayShared(null!, template, Make));
        await player.Frames(frames);
        handle.Release();
        await player.Wait(1);
        Assert.True(handle.IsPlaying);

        var other = playground.PlayIsolated(null!, template, Make);
        await player.Frames(frames);
        other.Release();
        handle.Release();
        await player.Frames(2);
        Assert.Empty(playground.Handles);
        Assert.Null(Scenes.FindFirst<VFXObject>());
    }

    [Fact]
    public async Task A_stopped_effect_can_play_again_and_ignores_its_old_handle()
    {
        await using var player = await Session.Offline();
        var first = playground.PlayIsolated(null!, new Scenode("Template"), Make);
        await player.Frames(2);
        // The factory returns the first effect's object, so two handles now refer to one object.
        // Releasing the older must not stop what the newer plays.
        var second = playground.PlayIsolated(null!, new Scenode("Template"), _ => first.Object);
        first.Release();
        await player.Frames(3);
        Assert.Equal((false, true), (first.IsPlaying, second.IsPlaying));
        Assert.Equal([second], playground.Handles);
    }

    [Theory]
    [InlineData(false, 2)]
    [InlineData(true, 1)]
    public async Task A_follower_goes_with_its_target_unless_it_is_placed_once(bool once, float x)
    {
        await using var player = await Session.Offline();
        var (self, target) = (new Scenode("Effect").Transform, new Scenode("Target").Transform);
        var follower = new TrackTarget { Once = once, Rotation = true };
        follower.Init(self, target);
        // The turn of 90 about Y carries forward from Z to X; the roll of 40 must be dropped, so
        // up stays UnitY.
        target.LocalAngles = new(0, 90, 40);
        foreach (var index in new[] { 1, 2 })
        {
            target.Position = new(index, 0, 0);
            follower.OnTick(null!);
        }
        Assert.Equal(x, self.Position.X);
        Assert.True(Vector3.Distance(Vector3.UnitY, self.Up) < 1e-4 && Vector3.Distance(Vector3.UnitX, self.Forward) < 1e-4);
    }

    static VFXObject Make(Scenode template) => template.Clone().Add<VFXObject>();
}
