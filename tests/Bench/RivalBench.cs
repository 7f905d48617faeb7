/*
 * Compares how long lists of rivals take among 100,000 players and among 100. Each Arena has its
 * own database in memory and a Dispatcher, which it calls directly, without a network between. Its
 * constructor settles the residents, registers the measured player, clears a quest for that player
 * and adds the other players; only List is timed.
 */
using Google.Protobuf;
using Microsoft.Extensions.Logging.Abstractions;
using Nerith.Api.Pvp;
using Nerith.Api.Regist;
using Nerith.Battle;
using Nerith.Formats;
using Nerith.General;
using Nerith.Rules;
using Nerith.Server;

namespace Nerith.Bench;

/// <summary>The rivals who are offered for a ranked match, among many players beside the same among few.</summary>
static class RivalBench
{
    const int Few = 100, Many = 100_000, Lists = 20;

    public static void Run(Report report)
    {
        using var small = new Arena(Few);
        using var large = new Arena(Many);
        // The players grow a thousandfold but the time may only double, so work that grows in step
        // with their number would miss the aim.
        report.Ratio($"{Lists} lists of rivals among {Many} players, beside the same among {Few}", large.List, small.List, 2);
    }

    /// <summary>The residents and a player, and further players with a defence of any strength.</summary>
    sealed class Arena : IDisposable
    {
        const string Device = "bench";

        readonly Dispatcher dispatcher;

        public Arena(int players)
        {
            var master = MasterRows.Load(ContentFolder.Public);
            // A fixed seed gives both arenas the same start, for the dispatcher as well as for the
            // strengths drawn below.
            var luck = new BattleRandom(1);
            var database = Database.Open(":memory:", Migrations.All, NullLogger.Instance);
            dispatcher = new Dispatcher(database, _ => master, TimeProvider.System, luck);
            dispatcher.Prepare(Residents.Settle);
            Call("regist/create_smartphone", new RequestCreateSmartphone());
            dispatcher.Prepare(realm =>
            {
                // This finds the player whom the call above has registered with the same Device,
                // so that call has to come first.
                var own = realm.ByCredential(Credential.Device, Device)!;
                var opener = StoryUnlocks.Quests[TutorialDefine.eTutorialIds.RANKMATCH_PREPARATION_32];
                own.Enter(Quest.Of(master, BattleCategory.MainQuest, opener)).Clears = 1;
                // The count starts after the residents and the player. If ResidentsNear gives 30
                // and 100 are wanted, n runs from 31 to 99 and adds 69, which makes 30 + 1 + 69 =
                // 100.
                for (var n = realm.ResidentsNear(0).Count + 1; n < players; n++)
                    realm.Defences().Set(realm.Create($"{n}", $"{n}"), luck.Range(100_000, 1_000_000));
            });
            Call("pvp/top", new RequestTop());
        }

        public void List()
        {
            for (var i = 0; i < Lists; i++)
                Call("pvp/get_list", new RequestGetList());
        }

        public void Dispose() => dispatcher.Dispose();

        /// <summary>
        /// Waits for the answer, so calls follow one another, and a call that fails throws here
        /// instead of being timed as if it had worked.
        /// </summary>
        void Call(string path, IMessage request)
        {
            var now = DateTimeOffset.UtcNow.ToUnixTimeSeconds();
            dispatcher.Call(new Visitor(dispatcher.Realm, Device, Cipher.NewIv(), now), "api/" + path, request.ToByteArray())
                .GetAwaiter().GetResult();
        }
    }
}
