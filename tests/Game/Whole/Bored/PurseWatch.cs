using System.Collections.Concurrent;
using Nerith.Networking;

namespace Nerith.Game.Tests;

/// <summary>
/// Stands between the game and its server, and notes the calls after which the player has less than before, though the
/// game hasn't declared them with <c>Spend</c>. What leads to them could then lack the mark that keeps keys away.
/// </summary>
sealed class PurseWatch
{
    /// <summary>What was promised before, by a marked button: the presents of an outing are taken when it ends.</summary>
    static readonly string[] promised = ["api/dating/end"];

    readonly ConcurrentQueue<string> faults = [];

    public PurseWatch(TestPlayer player)
    {
        var middleman = new Middleman(Environment.Server, async (answer, context) =>
        {
            var path = context.Request.Path.Value![1..];
            if (context.Items[typeof(Purse)] is Purse purse && Purse.Now.LostSince(purse) is { Length: > 0 } lost && !API.Queue.IsSpending)
                faults.Enqueue($"{path} isn't declared with Spend, and took {string.Join(", ", lost)}");
            await Middleman.Forward(answer, context);
        }, context =>
        {
            var path = context.Request.Path.Value![1..];
            // Before the login, there is nobody to lose anything.
            if (path.StartsWith("api/", StringComparison.Ordinal) && !promised.Contains(path) && Backstage.OwnCode != "")
                context.Items[typeof(Purse)] = Purse.Now;
            return Task.FromResult(false);
        });
        Environment.Server = middleman.Address;
        player.AtEnd(middleman.DisposeAsync);
    }

    public IReadOnlyCollection<string> Faults => faults;
}
