/*
 * Puts the same requests to two servers, one of 100 players and one of 100,000, and hands both
 * timings to the report as a ratio. Each Crowd has a database of its own in memory. Its
 * constructor first registers a hundred players through the game's own code, then adds the
 * remaining ones in bulk by SQL, which copies what the first step left behind. Ask then plays one
 * of the hundred, known by the device credential.
 */
using Google.Protobuf;
using Microsoft.Extensions.Logging.Abstractions;
using Nerith.Formats;
using Nerith.General;
using Nerith.Server;
using Account = Nerith.Server.Account;

namespace Nerith.Bench;

/// <summary>What a player asks of all the others must cost the same however many they are.</summary>
static class CrowdBench
{
    /// <summary>
    /// Few is also the number of whole players in either crowd, so the small one consists of
    /// nothing else.
    /// </summary>
    const int Few = 100, Many = 100_000;

    public static void Run(Report report)
    {
        using Crowd few = new(Few), many = new(Many);
        (string What, string Path, IMessage Request)[] questions =
        [
            ("ranks around the player's", "api/ranking/get", new Api.Ranking.RequestGet { RankingType = (int)RankingType.PvPEvent }),
            ("the first hundred", "api/ranking/get",
                new Api.Ranking.RequestGet { RankingType = (int)RankingType.PvPEvent, Top = 1, Bottom = 100 }),
            ("rivals of like strength", "api/pvp/get_list", new Api.Pvp.RequestGetList())
        ];
        foreach (var (what, path, request) in questions)
            report.Ratio($"{what} among {Many:N0} players, beside {Few}", () => many.Ask(path, request), () => few.Ask(path, request), 2);
    }

    /// <summary>A server with so many players on it. A hundred are whole; of the others only what lists show is there.</summary>
    sealed class Crowd : IDisposable
    {
        const int Cup = 6, Calls = 10;

        readonly Dispatcher dispatcher;
        readonly string device = Guid.NewGuid().ToString();

        public Crowd(int size)
        {
            var database = Database.Open(":memory:", Migrations.All, NullLogger.Instance);
            var calendar = new EventCalendar(MasterRows.Load(ContentFolder.Public));
            dispatcher = new(database, calendar.At, TimeProvider.System, new SystemRandom(new Random(1)));
            dispatcher.Prepare(realm =>
            {
                // Scores run from 1,000,000 to 1,000,099 and defences from 5,000 to 9,950. The
                // player who asks has index 50, so 1,000,050 and 7,500, with whole players on both
                // sides.
                for (var index = 0; index < Few; index++)
                {
                    var player = Account.Register(realm, "Bench", isTaught: true).Player;
                    player.ClearAllBefore(BattleCategory.MainQuest, 215);
                    realm.EventScores(Cup).Set(player, 1_000_000 + index);
                    realm.Defences().Set(player, 5000 + 50 * index);
                    if (index == Few / 2)
                        realm.AddCredential(player, Credential.Device, device);
                }
            });
            var user = Api.User.UserData.Descriptor.FullName;
            database.InTransaction(() =>
            {
                // The recursion yields its first row even when size - Few is 0; the WHERE at the
                // end keeps that row out of the small crowd. For 100,000 players it adds 99,900.
                database.Execute($"""
                    WITH RECURSIVE crowd(n) AS (SELECT 1 UNION ALL SELECT n + 1 FROM crowd WHERE n < {size - Few})
                    INSERT INTO players (code, follow) SELECT 'code ' || n, 'follow ' || n FROM crowd WHERE {size} > {Few}
                    """);
                // Needs a registered player, whose user record it copies. The pattern 'follow %'
                // picks out the rows added just before.
                database.Execute($"""
                    INSERT INTO records SELECT id, {user}, '', (SELECT body FROM records WHERE kind = {user} LIMIT 1)
                    FROM players WHERE follow LIKE 'follow %'
                    """);
                // Event boards are found by the scores set above, so this has to come after
                // Prepare. The score fills the upper bits and the id the lower 32: id 101 gets
                // 799,819 + 20,000 = 819,819.
                foreach (var board in (string[])["defences", .. database.Rows(
                    $"SELECT DISTINCT board FROM standings WHERE board LIKE 'event %'", static row => row.GetString(0))])
                    database.Execute($"""
                        INSERT INTO standings SELECT {board}, id, ((id * 7919 % 2000000 + 20000) << 32) + id
                        FROM players WHERE follow LIKE 'follow %'
                        """);
                return size;
            });
        }

        /// <summary>
        /// Blocks until each answer is there, so a timing covers ten complete calls, with the
        /// writing of the request in each.
        /// </summary>
        public void Ask(string path, IMessage request)
        {
            for (var call = 0; call < Calls; call++)
                dispatcher.Call(new(dispatcher.Realm, device, Cipher.NewIv(), TimeProvider.System.GetUtcNow().ToUnixTimeSeconds()),
                    path, request.ToByteArray()).GetAwaiter().GetResult();
        }

        public void Dispose() => dispatcher.Dispose();
    }
}
