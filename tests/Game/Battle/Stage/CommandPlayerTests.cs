/*
 * Checks the order and the frames in which a tree of view commands is played. Step makes a Probe
 * and registers a view for it that adds a name to seen and then waits some frames, so seen shows
 * which commands have begun. Start must be awaited first, as it creates the stage that Step and
 * the tests use.
 */
using Nerith.Battle;

namespace Nerith.Game.Tests.Battle;

public sealed class CommandPlayerTests
{
    /// <summary>
    /// xUnit creates a new instance for each test, so the list starts empty.
    /// </summary>
    readonly List<string> seen = [];
    Scripted stage = null!;

    /// <summary>
    /// Looks only into the assembly of IViewCommand, so the Probe of these tests is not asked for a
    /// view.
    /// </summary>
    [Fact]
    public void Every_command_of_the_rules_has_a_view() => Assert.All(
        typeof(IViewCommand).Assembly.GetTypes().Where(static type => !type.IsAbstract && type.IsAssignableTo(typeof(IViewCommand))),
        static type => Assert.True(ViewCommandPlayer.CanShow(type)));

    [Fact]
    public async Task A_tree_takes_only_the_frames_that_its_commands_wait()
    {
        await using var player = await Start();
        Assert.True(stage.Play(new SerialViewCommand(ViewCommand.Null, new ParallelViewCommand(), Step("at once"))).IsDone);

        // a begins at once. After one frame b and c begin together, after two c is over and d
        // follows, and after three b is over too, so e ends the walk.
        var walk = stage.Play(new SerialViewCommand(
            Step("a", frames: 1), new ParallelViewCommand(Step("b", frames: 2), new SerialViewCommand(Step("c", frames: 1),
                Step("d"))), Step("e")));
        await player.Frames(2);
        Assert.Equal(["at once", "a", "b", "c", "d"], seen);
        await player.Frames();
        Assert.True(walk.IsDone);
        Assert.Equal("e", seen[^1]);
    }

    [Fact]
    public async Task A_command_that_fails_is_logged_and_the_battle_goes_on()
    {
        await using var player = await Start();
        var walk = stage.Play(new SerialViewCommand(new Probe(), Step("after")));
        Assert.True(walk.IsDone);
        Assert.Equal(["after"], seen);
        Assert.Contains("Nothing shows a Probe", Assert.Single(Logged.TakeErrors()).ToString());
    }

    [Fact]
    public async Task A_walk_that_is_stopped_stops_all_its_branches()
    {
        await using var player = await Start();
        stage.Play(new ParallelViewCommand(new SerialViewCommand(Step("first", frames: 2), Step("never")))).Stop();
        await player.Frames(5);
        Assert.Equal(["first"], seen);
    }

    [Fact]
    public async Task Each_raise_plays_its_group_and_an_id_that_never_came_follows_at_the_end()
    {
        await using var player = await Start();
        // Raising 1 again plays its group again, and 9 has no group and plays nothing. Only 3 was
        // never raised, so End plays it; the walk then still waits for the two frames of the
        // second one.
        var (show, walk) = stage.Begin([(1, Step("one", frames: 2)), (2, Step("two")), (3, Step("three"))]);
        foreach (var id in new[] { 1, 2, 9, 1 })
            show.Raise(id);
        Assert.Equal(["one", "two", "one"], seen);
        show.End();
        Assert.Equal("three", seen[^1]);
        Assert.False(walk.IsDone);
        await player.Frames(2);
        Assert.True(walk.IsDone);
    }

    [Fact]
    public async Task Timed_commands_start_by_the_game_s_clock_and_only_once()
    {
        await using var player = await Start();
        var timeline = new TimelineViewCommand();
        timeline.Add(0.6f, Step("late"));
        timeline.Add(0, Step("first added"));
        timeline.Add(0, Step("last added"));
        // With frames of a thirtieth of a second, 8 frames at double speed are 0.53 s and 11 are
        // 0.73 s, so the command at 0.6 falls between. At normal speed it would not have come yet.
        Time.Scale = 2;
        stage.Play(timeline);
        await player.Frames(8);
        Assert.Equal(["last added", "first added"], seen);
        await player.Frames(3);
        Assert.Equal("late", seen[^1]);
        Assert.True(stage.Play(timeline).IsDone);
        Assert.Equal(3, seen.Count);
    }

    Arrival Start() => Session.Offline(_ =>
    {
        // The parts of the context can be null because the views of the probes only note a name
        // and count frames.
        stage = new(new BattleContext
        {
            BattleCamera = null!, Hud = null!, Effects = null!, RuleTransition = null!, FriendTeamLocator = null!, EnemyTeamLocator = null!
        });
        return Task.CompletedTask;
    });

    Probe Step(string name, int frames = 0)
    {
        var probe = new Probe();
        stage.Player.Use(probe, new ProbeView(() => seen.Add(name), frames));
        return probe;
    }

    sealed class Probe : IViewCommand;

    /// <summary>
    /// As an iterator it calls begun only when the walk first advances it, and with 0 frames it
    /// ends in that same step.
    /// </summary>
    sealed class ProbeView(Action begun, int frames) : CommandView<Probe>
    {
        public override IEnumerator<Wait> Play(ViewCommandPlayState state, IEventContext? eventContext)
        {
            begun();
            for (var frame = 0; frame < frames; frame++)
                yield return Wait.Frame;
        }
    }
}
