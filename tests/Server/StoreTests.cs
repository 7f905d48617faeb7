/*
 * Checks how the server keeps its data: the order of calls at closing, the keys of records, the
 * file on the disk with its migrations and copies, shared states, score boards and repeated calls.
 * Tests of the file work in a folder of their own, where one server must be closed before the next
 * can open PlayersFile. They start a Testbed directly or, for copies and recognition, a
 * GameServer. The other tests use a Testbed without a path and change data through devices.
 */
using Google.Protobuf;
using Microsoft.Data.Sqlite;
using Nerith.Api.DataUserFriend;
using Nerith.Api.DataUserInventory;

namespace Nerith.Server.Tests;

public sealed class StoreTests : IDisposable
{
    /// <summary>
    /// Both classes bear the same name on purpose; the test of misuses hands them to NamesOf, which
    /// must object.
    /// </summary>
    [State("twin")]
    sealed class Progress;

    [State("twin")]
    sealed class OtherProgress;

    readonly string folder = Directory.CreateTempSubdirectory("store").FullName;

    string PlayersFile => Path.Combine(folder, "players.db");

    /// <summary>
    /// Deletes the side files too, such as copies and files set aside. Servers and connections have
    /// to be closed by then, or Windows refuses to delete their files.
    /// </summary>
    public void Dispose() => Directory.Delete(folder, recursive: true);

    [Fact]
    public async Task The_running_call_ends_before_the_server_does_and_waiting_ones_are_cancelled()
    {
        // Not in a using block, since the disposal is itself what is tested.
        var server = new Testbed();
        var hasBegun = new ManualResetEventSlim();
        var mayEnd = new ManualResetEventSlim();
        var running = Task.Run(() => server.Dispatcher.Run(() =>
        {
            hasBegun.Set();
            mayEnd.Wait();
            // Runs after Dispose was called, so it also shows that the database stays open until
            // the running call is done.
            return server.Database.Value<int>($"SELECT 7");
        }));
        // Makes sure that the first call occupies the dispatcher, so that the next one really has
        // to wait.
        hasBegun.Wait();
        var waiting = server.Dispatcher.Run(static () => 0);
        // Dispose blocks until the running call ends, so on this thread the test would never reach
        // mayEnd.Set.
        var closing = Task.Run(server.Dispose);
        // Awaiting the cancellation first proves that the closing has begun; only then does it
        // mean something that it is not completed.
        await Assert.ThrowsAnyAsync<OperationCanceledException>(() => waiting);
        Assert.False(closing.IsCompleted);
        mayEnd.Set();
        Assert.Equal(7, await running);
        await closing;
        await Assert.ThrowsAnyAsync<OperationCanceledException>(() => server.Dispatcher.Run(static () => 0));
    }

    [Fact]
    public void A_key_may_be_made_of_texts_and_numbers()
    {
        // Listed in reverse of the expected order: a 10, b 9, b 10. Compared as text, "10" would
        // come before "9", so the level has to be compared as a number.
        Friend[] friends =
            [new() { FollowCode = "b", Level = 10 }, new() { FollowCode = "b", Level = 9 }, new() { FollowCode = "a", Level = 10 }];
        var kind = new RecordKindAttribute<Friend>(nameof(Friend.FollowCode), nameof(Friend.Level));
        var records = new Records<Friend>(kind, friends.Select(static friend => friend.ToByteArray()), static () => 0);
        Assert.Equal(friends.AsEnumerable().Reverse(), records);
        Assert.Equal(friends[1], records["b", 9]);
        Assert.Null(records.Find("a", 9));
        // A key with a part missing is a mistake of the caller and throws, unlike a full key that
        // matches nothing, which gives null.
        Assert.Throws<ArgumentException>(() => records.Find("a"));
    }

    [Fact]
    public void Only_one_server_has_a_file_and_only_its_owner_can_read_it()
    {
        using (new Testbed(PlayersFile))
        {
            Assert.Contains("in use", Assert.Throws<IOException>(() => new Testbed(PlayersFile)).Message);
            // Unix file modes do not exist on Windows. All files in the folder are checked,
            // because SQLite may put others beside the database while it is open.
            if (!OperatingSystem.IsWindows())
                foreach (var file in Directory.GetFiles(folder))
                    Assert.Equal(UnixFileMode.UserRead | UnixFileMode.UserWrite, File.GetUnixFileMode(file));
        }
        // Once the first server is closed, the file can be opened again.
        new Testbed(PlayersFile).Dispose();
    }

    /// <summary>
    /// The numbers are SQLite's result codes: 13 for a full disk, 11 for a corrupt file and 14 for
    /// one that cannot be opened.
    /// </summary>
    [Theory]
    [InlineData(13, "disk is full")]
    [InlineData(11, "damaged")]
    [InlineData(14, "can be read and written")]
    public void An_error_of_the_store_says_what_to_do(int code, string advice) =>
        Assert.Contains(advice, Database.Explain(PlayersFile, new SqliteException("", code)).Message);

    [Fact]
    public void What_could_not_be_found_again_is_not_stored()
    {
        using var server = new Testbed();
        var device = server.NewPlayer();
        // Each misuse has to throw at once, with a message that names the cause: a type without a
        // record kind, one without a state name, a changed part of a key, and a name used twice.
        Assert.Contains("RecordKind<Friend>", Fault(() => device.Change(static player => player.All<Friend>())));
        Assert.Contains("[State(", Fault(() => device.Change(static player => player.State<object>())));
        Assert.Contains("key", Fault(() => device.Change(static player => player.Decks[1, 0].Idx = 7)));
        Assert.Contains("twin", Fault(static () => StateAttribute.NamesOf([typeof(Progress), typeof(OtherProgress)])));

        static string Fault(Action misuse) => Assert.Throws<InvalidOperationException>(misuse).Message;
    }

    [Fact]
    public void A_player_and_an_open_battle_survive_an_update_and_one_that_fails()
    {
        // Declared out here because they are carried from the first server to the one after the
        // update.
        string id;
        Api.Story.ResponseStart battle;
        using (var server = new Testbed(PlayersFile))
        {
            var device = server.NewPlayer(static player => player.Give(eRewardTypes.Title, 2, 1));
            device.Change(static player => player.ClearAllBefore(BattleCategory.Dungeon, 101));
            id = device.Id;
            battle = device.Begin(BattleCategory.Dungeon, 101);
        }
        Action<Database> addTable = static database => database.RunScript("CREATE TABLE guilds (id INTEGER)");
        // Deletes all records before it fails, so the battle and the titles can only be found
        // below if the whole script was undone.
        Action<Database> broken = static database => database.RunScript("DELETE FROM records; SELECT nothing FROM nowhere");
        Assert.Throws<SqliteException>(() => new Testbed(PlayersFile, [.. Migrations.All, addTable, broken]));

        using (var server = new Testbed(PlayersFile, [.. Migrations.All, addTable]))
        {
            var device = new Device(server, id);
            // The same device id leads to the same account, and a retry must return the battle
            // that was begun before the update.
            Assert.Equal(battle, device.Begin(BattleCategory.Dungeon, 101, retry: 1));
            Assert.Equal(2, device.Read(static player => player.All<TUserTitleInventory>().Count));
        }
        // The file has now been through one migration more than Migrations.All contains, so a
        // server that knows only those must refuse it.
        Assert.Contains("newer version", Assert.Throws<InvalidDataException>(() => new Testbed(PlayersFile)).Message);
    }

    [Fact]
    public void A_damaged_file_is_left_alone_and_named()
    {
        // This is no database at all, and there is no copy. The server must stop with an error
        // that names the path and leave each byte as it was.
        File.WriteAllText(PlayersFile, new string('?', 5000));
        Assert.Contains(PlayersFile, Assert.Throws<InvalidDataException>(() => new Testbed(PlayersFile)).Message);
        Assert.Equal(new string('?', 5000), File.ReadAllText(PlayersFile));
    }

    [Theory]
    [InlineData("cut")]
    [InlineData("overwritten")]
    [InlineData("empty")]
    [InlineData("gone")]
    public async Task A_damaged_file_is_restored_from_its_copy_and_kept_aside(string damage)
    {
        var options = new ServerOptions(ContentFolder.Public, PlayersFile, KeepsCopy: true);
        // The first run stores a name and closes, which leaves a sound file and its copy for the
        // damage that follows.
        await using (var server = await GameServer.Start(options))
        {
            Assert.Null(server.RestoredFrom);
            server.With(null, static player => player.User.Name = "アオバ");
        }
        var sound = File.ReadAllBytes(PlayersFile);
        // "overwritten" keeps the first 4096 bytes, so the file still begins like a database and
        // the damage lies behind. "empty" and "gone" share the last case, but for "gone" the array
        // is never written.
        var damaged = damage switch
        {
            "cut" => sound[..(sound.Length / 2)],
            "overwritten" => [.. sound[..4096], .. new byte[sound.Length - 4096]],
            _ => Array.Empty<byte>()
        };
        if (damage == "gone")
            File.Delete(PlayersFile);
        else
            File.WriteAllBytes(PlayersFile, damaged);

        await using (var server = await GameServer.Start(options))
        {
            // RestoredFrom tells the age of the copy, which is the time of its last writing, give
            // or take a minute.
            Assert.Equal(File.GetLastWriteTime(PlayersFile + ".copy"), server.RestoredFrom!.Value, TimeSpan.FromMinutes(1));
            Assert.Equal("アオバ", server.With(FollowCode(), static player => player.User.Name));
        }
        // The broken file is kept unchanged under a new name; one that was gone leaves nothing to
        // keep.
        if (damage != "gone")
            Assert.Equal(damaged, File.ReadAllBytes(PlayersFile + ".damaged1"));
        // The restored file is sound again, so another start must not restore anything.
        await using (var server = await GameServer.Start(options))
            Assert.Null(server.RestoredFrom);

        // Reads the player's code straight from the copy, so the test can name the account without
        // asking the server. Without pooling the connection lets go of the file when disposed, and
        // read-only mode leaves the copy as it is.
        string FollowCode()
        {
            using var copy = new SqliteConnection($"Data Source={PlayersFile}.copy;Pooling=false;Mode=ReadOnly");
            copy.Open();
            using var query = new SqliteCommand("SELECT follow FROM players", copy);
            return (string)query.ExecuteScalar()!;
        }
    }

    [Fact]
    public async Task A_device_that_has_lost_its_id_or_its_user_code_is_recognised_by_the_other()
    {
        await using var server = await GameServer.Start(new ServerOptions(ContentFolder.Public));
        var code = server.With(null, static player => player.Realm.UserCodeOf(player));
        // Has to come before the id is bound: neither an empty code nor an unknown one may lead to
        // an account.
        Assert.Null(server.Recognise("", "a new id"));
        Assert.Null(server.Recognise("1234-5678-1234-5678", "a new id"));
        // The right code ties the new id to the account, so the next line finds it by the id
        // alone. From then on the id outweighs any code that is sent with it.
        Assert.Equal(code, server.Recognise(code, "a new id"));
        Assert.Equal(code, server.Recognise("", "a new id"));
        // A device that the server knows keeps its own account.
        var other = server.With(null, static player => player.Realm.UserCodeOf(player));
        Assert.Equal(code, server.Recognise(other, "a new id"));
    }

    [Fact]
    public void A_file_without_a_version_is_set_aside_whole()
    {
        // The name .old1 is taken, so the old database must go to .old2 instead of replacing what
        // is there.
        File.WriteAllText(PlayersFile + ".old1", "an earlier one");
        // Without migrations the file gets no version, and its players table has a different shape
        // from the one the server uses.
        using (var old = new Testbed(PlayersFile, migrations: []))
            old.Database.RunScript("CREATE TABLE players (code TEXT); INSERT INTO players VALUES ('1234')");
        // Id 1 shows that the server began with a new file and did not build on the old table.
        using (var server = new Testbed(PlayersFile))
            Assert.Equal(1, server.NewPlayer().Read(static player => player.Id));

        using var aside = new SqliteConnection($"Data Source={PlayersFile}.old2;Pooling=false");
        aside.Open();
        using var query = new SqliteCommand("SELECT code FROM players", aside);
        Assert.Equal("1234", query.ExecuteScalar());
    }

    [Fact]
    public void The_realms_states_are_shared_kept_by_key_and_undone_with_a_call()
    {
        using var server = new Testbed();
        var first = server.NewPlayer();
        var second = server.NewPlayer();
        first.Change(static player =>
        {
            // A state is stored once it has been changed. The third one is only read, so its key
            // must not appear below.
            player.Realm.States.Get<Friends.Presence>("a").DeckScore = 1;
            player.Realm.States.Get<Friends.Presence>("b").DeckScore = 2;
            player.Realm.States.Get<Friends.Presence>("only read");
            Assert.Equal(["a", "b"], player.Realm.States.Keys<Friends.Presence>());
        });
        // Taking more money than the player has fails at the end, so the removal of "a" and the
        // change of "b" must be undone with it.
        Assert.Throws<GameError>(() => second.Change(static player =>
        {
            player.Realm.States.Remove<Friends.Presence>("a");
            player.Realm.States.Get<Friends.Presence>("b").DeckScore = 3;
            player.Take(eRewardTypes.Money, 0, int.MaxValue);
        }));
        second.Change(static player =>
        {
            var states = player.Realm.States;
            // The second player sees the values 1 and 2 that the first one set, then removes "a"
            // for both.
            Assert.Equal([1, 2],
                states.Keys<Friends.Presence>().Select(key => states.Get<Friends.Presence>(key).DeckScore));
            states.Remove<Friends.Presence>("a");
        });
        Assert.Equal(["b"], first.Read(static player => player.Realm.States.Keys<Friends.Presence>()));
    }

    [Fact]
    public void A_board_from_before_places_were_counted_keeps_its_order()
    {
        // The file knows only the first migration. With 50 points each, b scored at 3 and a at 9,
        // so b comes first when the later migrations count the places; the row of "other" must not
        // mix in.
        using (var old = new Testbed(PlayersFile, [Migrations.All[0]]))
            old.Database.RunScript("""
                INSERT INTO players (code, follow) VALUES ('1', 'a'), ('2', 'b'), ('3', 'c');
                INSERT INTO scores (board, player, score, at) VALUES ('cup', 1, 50, 9), ('cup', 2, 50, 3), ('cup', 3, 70, 5), ('other', 1, 90, 1)
                """);
        using var server = new Testbed(PlayersFile);
        Assert.Equal([new(1, "c", 70), new(2, "b", 50), new(3, "a", 50)],
            server.NewPlayer().Read(static player => player.Realm.Scores("cup").Top(9)));
    }

    [Fact]
    public void Of_equal_scores_the_earlier_stands_first()
    {
        using var server = new Testbed();
        var devices = Enumerable.Range(0, 4).Select(_ => server.NewPlayer()).ToList();
        // Device 2 sets 50 first and sets it again last. Repeating a score must not renew its
        // time, or device 0, who reached 50 in between, would move ahead.
        foreach (var (who, score) in (IEnumerable<(int, long)>)[(2, 50), (0, 10), (1, 5), (0, 50), (2, 50)])
        {
            server.Now += TimeSpan.FromSeconds(1);
            devices[who].Change(player => player.Realm.Scores("cup").Set(player, score));
        }
        // A score on another board gives no place on "cup", so Of returns null for this device.
        devices[3].Change(static player => player.Realm.Scores("another").Set(player, 99));
        Standing[] board =
            [new(1, devices[2].User.FollowCode, 50), new(2, devices[0].User.FollowCode, 50), new(3, devices[1].User.FollowCode, 5)];
        Assert.Equal(board, devices[3].Read(static player => player.Realm.Scores("cup").Top(9)));
        Assert.Equal(board[1..2], devices[3].Read(static player => player.Realm.Scores("cup").Top(1, skipped: 1)));
        Assert.Equal([board[1], board[2], board[0], null],
            devices.Select(static device => device.Read(player => player.Realm.Scores("cup").Of(player))));
    }

    [Fact]
    public void A_board_keeps_its_order_however_scores_change()
    {
        using var server = new Testbed();
        var devices = Enumerable.Range(0, 40).Select(_ => server.NewPlayer()).ToList();
        // The fixed seed makes each run take the same course, so a failure can be repeated.
        var luck = new Random(3);
        // A plain model of the board, kept in the order in which the scores were reached.
        var scores = new List<(int Who, int Score)>();
        for (var change = 0; change < 300; change++)
        {
            var who = luck.Next(devices.Count);
            // Gives only twelve values, 0 to 2 above each of 0, 100000, 200000 and 300000, so the
            // 40 players often tie, and scores move by small and large steps.
            var score = luck.Next(4) * 100_000 + luck.Next(3);
            devices[who].Change(player => player.Realm.Scores("cup").Set(player, score));
            // Setting the same score again keeps the place in the list; a different one moves the
            // player to its end, behind all who already have that score.
            if (!scores.Contains((who, score)))
            {
                scores.RemoveAll(entry => entry.Who == who);
                scores.Add((who, score));
            }
        }
        // OrderByDescending is stable, so equal scores stay in the order in which they were
        // reached.
        var expected = scores.OrderByDescending(static entry => entry.Score)
            .Select((entry, index) => new Standing(index + 1, devices[entry.Who].User.FollowCode, entry.Score)).ToList();
        Assert.Equal(expected, devices[0].Read(static player => player.Realm.Scores("cup").Top(99)));
        // Skipping 7 and taking 5 gives the ranks 8 to 12; skipping all 40 gives an empty list and
        // no error.
        Assert.Equal(expected[7..12], devices[0].Read(static player => player.Realm.Scores("cup").Top(5, skipped: 7)));
        Assert.Empty(devices[0].Read(static player => player.Realm.Scores("cup").Top(5, skipped: 40)));
        Assert.All(scores, entry => Assert.Contains(
            devices[entry.Who].Read(static player => player.Realm.Scores("cup").Of(player)!.Value), expected));
    }

    [Fact]
    public void Old_calls_are_forgotten_and_still_never_take_effect_again()
    {
        using var server = new Testbed();
        var device = server.NewPlayer();
        var buy = new Api.User.RequestRecoverStamina { Count = 1 };
        var first = device.Visit();
        Assert.Null(device.Refusal("user/recover_stamina", buy, first));
        // Sent by a clock that is far ahead. It is accepted like any other, and must not make the
        // later calls with a normal time look too old.
        Assert.Null(device.Refusal("user/recover_stamina", buy, device.Visit() with { SentAt = first.SentAt * 2 }));

        server.Now += TimeSpan.FromSeconds(Idempotency.KnownSeconds + 1);
        Assert.Null(device.Refusal("user/recover_stamina", buy));
        // Three purchases were made, but only two calls are still on record.
        Assert.Equal(2, server.Database.Value<int>($"SELECT count(*) FROM calls"));
        // The first call is no longer on record, so a repetition could not be told from a new call
        // and is refused as too old. One sent just a single unit later passes, so the border lies
        // right behind it.
        Assert.Contains("古すぎ", device.Refusal("user/recover_stamina", buy, first)?.Message);
        // A clock that is behind, or was once ahead, is no obstacle.
        Assert.Null(device.Refusal("user/recover_stamina", buy, device.Visit() with { SentAt = first.SentAt + 1 }));
    }
}
