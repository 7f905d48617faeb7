using R3;

namespace Nerith.Engine.Tests;

public sealed class RoutineTests : IDisposable
{
    readonly List<string> seen = [];

    public RoutineTests() => Loop.Start();

    public void Dispose() => Loop.Stop();

    sealed class Host : Component;

    void Frame() => Loop.Step(0.1f);

    [Fact]
    public void A_routine_may_switch_its_own_object_off()
    {
        var host = new Scenode("host").Add<Host>();
        var routine = host.Run(SwitchOff());
        Frame();
        Assert.True(routine.IsDone);
        Assert.Equal(["off"], seen);

        IEnumerator<Wait> SwitchOff()
        {
            host.Node.ActiveSelf = false;
            seen.Add("off");
            yield return Wait.Frame;
            seen.Add("too late");
        }
    }

    IEnumerator<Wait> Steps(string name, params Wait[] waits)
    {
        try
        {
            foreach (var wait in waits)
            {
                seen.Add(name);
                yield return wait;
            }
            seen.Add(name + " end");
        }
        finally
        {
            seen.Add(name + " finally");
        }
    }

    [Fact]
    public void A_routine_that_waits_for_another_of_its_owner_does_not_go_on_when_the_owner_ends()
    {
        var host = new Scenode("host").Add<Host>();
        host.Run(Parent());
        host.Node.DestroyNow();
        Assert.Equal(["child", "child finally"], seen);

        IEnumerator<Wait> Parent()
        {
            yield return Wait.For(host.Run(Steps("child", Wait.Frame)));
            seen.Add("too late");
        }
    }

    [Fact]
    public void The_first_step_runs_in_the_call_and_a_parent_goes_on_in_the_frame_in_which_its_child_ends()
    {
        var child = Routine.Start(Steps("child", Wait.Frame));
        Routine.Start(Steps("parent", Wait.For(child), Wait.For(Steps("inner", Wait.Frame))));
        Assert.Equal(["child", "parent"], seen);
        Frame();
        Assert.Equal(["child end", "child finally", "parent", "inner"], seen.Skip(2));
        Frame();
        Assert.Equal(["inner end", "inner finally", "parent end", "parent finally"], seen.Skip(6));
    }

    [Fact]
    public void Seconds_follow_their_clock()
    {
        Time.Scale = 0.5f;
        Routine.Start(Steps("game", Wait.Seconds(0.2)));
        Routine.Start(Steps("unscaled", Wait.UnscaledSeconds(0.2)));
        for (var i = 0; i < 4; i++)
        {
            Frame();
            seen.Add($"{i}");
        }
        Assert.Equal(["game", "unscaled", "0", "unscaled end", "unscaled finally", "1", "2", "game end", "game finally", "3"], seen);
    }

    [Fact]
    public void A_routine_ends_with_its_component_and_cleans_up()
    {
        var host = new Scenode("host").Add<Host>();
        host.Run(Steps("a", Wait.Frame, Wait.Frame));
        host.Run(Steps("b", Wait.For(Observable.Never<Unit>())));
        host.Node.ActiveSelf = false;
        Assert.Equal(["a", "b", "b finally", "a finally"], seen);
        Frame();
        Assert.Equal(4, seen.Count);
    }

    [Fact]
    public void A_failing_subscriber_or_routine_harms_no_other()
    {
        var frames = 0;
        GameFrames.Every.Subscribe(_ => throw new InvalidOperationException());
        GameFrames.Every.Subscribe(_ => frames++);
        Routine.Start(Failing());
        Frame();
        Frame();
        Assert.Equal(2, frames);
        Assert.Equal(3, Robot.Logged.TakeErrors().Count);

        static IEnumerator<Wait> Failing()
        {
            yield return Wait.Frame;
            throw new InvalidOperationException();
        }
    }

    [Fact]
    public void Work_never_ends_inside_the_call_that_starts_it_and_ends_once()
    {
        var work = new Pending<int>();
        work.Finish(1);
        work.Fail(new IOException());
        Assert.False(work.IsDone);
        work.AsObservable().Subscribe(value => seen.Add($"{value}"), result => seen.Add($"{result.IsSuccess}"));
        Frame();
        Assert.Equal(["1", "True"], seen);
    }
}
