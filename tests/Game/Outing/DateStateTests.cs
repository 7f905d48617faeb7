using Nerith.Date;

namespace Nerith.Game.Tests.Outings;

/// <summary>How a state of an outing is entered and left, one step in a frame.</summary>
public sealed class DateStateTests
{
    [Fact]
    public async Task A_state_waits_until_it_is_entered_before_it_is_left()
    {
        await using var player = await Session.Offline();
        var state = new Scenode("state").Add<Probe>();
        state.Enter();
        Assert.Equal("- ready enter", state.Steps(3));
        state.Exit();
        Assert.Equal("enter - leave left -", state.Steps(5));
        Assert.False(state.Node.ActiveSelf);
    }

    [Fact]
    public async Task A_state_can_follow_itself()
    {
        await using var player = await Session.Offline();
        var state = new Scenode("state").Add<Probe>();
        state.IsRepeated = true;
        state.Enter();
        Assert.Equal("- ready enter enter active active", state.Steps(6));
        state.Exit();
        Assert.Equal("- leave left - ready enter active", state.Steps(7));
        Assert.True(state.Node.ActiveSelf);
    }

    sealed class Probe : DateState
    {
        string step = "";
        bool hasWaited;

        public bool IsRepeated { get; set; }

        /// <summary>Names of the hooks that are called in each of the next frames.</summary>
        public string Steps(int frames) => string.Join(' ', Enumerable.Range(0, frames).Select(_ =>
        {
            step = "-";
            Update();
            return step;
        }));

        protected override Result OnReadyEnter() => Tell("ready");

        protected override Result OnEnter()
        {
            Tell("enter");
            (var isDone, hasWaited) = (hasWaited, true);
            return isDone ? Result.Next : Result.Continue;
        }

        protected override void OnActive() => Tell("active");

        protected override Result OnReadyExit() => Tell("leave");

        protected override Result OnExit()
        {
            if (IsRepeated)
                Enter();
            return Tell("left");
        }

        Result Tell(string name)
        {
            step = name;
            return Result.Next;
        }
    }
}
