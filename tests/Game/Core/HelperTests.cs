namespace Nerith.Game.Tests;

/// <summary>Small helpers that many features share, and some that none uses.</summary>
public sealed class HelperTests
{
    [Theory]
    [InlineData(0, 100)]
    [InlineData(100, 0)]
    public async Task A_number_counts_from_each_value_to_the_next(int from, int to)
    {
        await using var player = await Session.Offline();
        var (number, shown) = (new ReactiveProperty<int>(from), new List<int>());
        number.Lerp(1).Subscribe(shown.Add);
        number.Value = to;
        await player.Wait(0.5);
        Assert.InRange(shown[^1], 40, 60);
        await player.Wait(1);
        Assert.Equal((from, to), (shown[0], shown[^1]));
    }

    [Fact]
    public void A_shared_thing_is_loaded_once_and_anew_after_it_has_left()
    {
        var things = new AutoReleaseLoadingDictionary<int, string>();
        var got = new List<ReferenceResource<string>.Referenced?>();
        Assert.Equal((true, false), (things.AddLoadingKey(1, got.Add), things.AddLoadingKey(1, got.Add)));
        things.Add(1, "first");
        Assert.False(things.AddLoadingKey(1, got.Add));
        Assert.Equal(["first", "first", "first"], got.Select(share => share!.Resource));

        got.ForEach(share => share!.Dispose());
        Assert.True(things.AddLoadingKey(1, got.Add));
        things.Add(1, "second");
        things.Remove(1);
        Assert.True(things.AddLoadingKey(1, got.Add));
    }

    [Fact]
    public async Task A_stand_in_for_a_request_answers_after_two_seconds()
    {
        await using var player = await Session.Offline();
        var (request, answers) = (new Networking.StubRequestObject<int>(), 0);
        using var waiting = request.Subscribe(_ => answers++);
        await player.Wait(1.8);
        Assert.Equal(0, answers);
        await player.Wait(0.4);
        Assert.Equal(1, answers);
    }

    [Fact]
    public async Task Requests_and_shuffles_leave_the_games_own_chance_alone()
    {
        await using var player = await Session.LoggedIn();
        var before = Chance.Game.State;
        await player.WaitFor(Networking.API.UserGet());
        OvraEx.Expand.Shuffle([1, 2, 3]);
        Assert.Equal(before, Chance.Game.State);
    }
}
