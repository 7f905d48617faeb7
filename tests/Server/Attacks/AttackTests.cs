using Google.Protobuf;

namespace Nerith.Server.Tests;

/// <summary>
/// What no honest game would send, to every operation. Each such request is refused with a game error and leaves no
/// trace, or is answered as it should be: then nothing is below zero, nothing came for nothing, and nobody else has
/// lost or won by it.
/// </summary>
public sealed class AttackTests(Battlefield field) : IClassFixture<Battlefield>
{
    const int TwofoldFaults = 15;

    public static TheoryData<string> Paths => [.. HonestRequest.All.Keys];

    [Theory]
    [MemberData(nameof(Paths))]
    public void No_field_of_a_request_can_be_abused(string path)
    {
        field.Prepare(path);
        var honest = Battlefield.Honest(field.Veteran, path)!;
        var luck = new Random(1);
        Assert.Equal(HonestRequest.All[path].IsRefused, field.Attack(field.Veteran, path, honest) is not null);
        field.Undo();

        var simple = field.Mutate(honest).ToList();
        var twofold = Enumerable.Range(0, simple.Count == 0 ? 0 : TwofoldFaults)
            .Select(_ => OneOf(field.Mutate(OneOf(simple))));
        foreach (var request in simple.Concat(twofold))
            if (field.Attack(field.Veteran, path, request) is null)
                field.Undo();

        IMessage OneOf(IEnumerable<IMessage> requests) => luck.GetItems(requests.ToArray(), 1)[0];
    }

    [Fact]
    public void A_call_whose_answer_got_lost_is_answered_again_and_has_no_further_effect()
    {
        foreach (var path in HonestRequest.All.Keys.Where(static path => !HonestRequest.All[path].IsRefused))
        {
            field.Prepare(path);
            var request = Battlefield.Honest(field.Veteran, path)!;
            var visitor = Battlefield.Visit(field.Veteran, request);
            var answer = field.Veteran.Send(path, request, visitor);
            field.GoOn(TimeSpan.Zero);
            Assert.True(answer.SequenceEqual(field.Veteran.Send(path, request, visitor)), path);
            Assert.Empty(field.Changes());
        }
    }

    [Fact]
    public void A_body_that_is_no_message_is_refused()
    {
        byte[][] bodies = [[0x0A], [0xFF, 0xFF, 0xFF], [0x08, .. Enumerable.Repeat((byte)0xFF, 12)]];
        var visitor = field.Veteran.Visit() with { PaymentToken = HonestRequest.PaymentToken };
        Assert.All(HonestRequest.All.Keys, path => Assert.All(bodies, body =>
            Assert.Throws<GameError>(() => Operations.Run("api/" + path, visitor, body))));
    }

    /// <summary>
    /// Each request is sent with the ids of the player's own things, where there are any, and with those of a veteran.
    /// </summary>
    [Fact]
    public void In_whatever_state_a_player_is_no_request_breaks_anything()
    {
        foreach (var path in HonestRequest.All.Keys)
        {
            field.Prepare(path);
            var foreign = Battlefield.Honest(field.Veteran, path);
            foreach (var device in (Device[])[field.Newcomer, field.Pauper, field.Miser, field.Fighter])
                foreach (var request in new[] { foreign, Battlefield.Honest(device, path) }.OfType<IMessage>())
                {
                    field.Attack(device, path, request);
                    field.Undo();
                }
        }
    }

    [Fact]
    public void Requests_in_any_order_leave_nothing_wrong()
    {
        const int Steps = 1000;
        // Its luck must not depend on the tests before it.
        using var field = new Battlefield();
        var luck = new Random(28);
        Device[] players = [field.Veteran, field.Rival, field.Newcomer, field.Miser];
        for (var step = 0; step < Steps; step++)
        {
            var player = OneOf(players);
            var path = OneOf([.. HonestRequest.All.Keys]);
            if (Battlefield.Honest(player, path) is not { } request)
                continue;
            field.GoOn(TimeSpan.FromMinutes(luck.Next(20) == 0 ? luck.Next(20_000) : luck.Next(5)));
            field.Attack(player, path, luck.Next(3) == 0 ? OneOf([request, .. field.Mutate(request)]) : request);
        }

        T OneOf<T>(T[] all) => luck.GetItems(all, 1)[0];
    }
}
