using System.Collections.Concurrent;
using Google.Protobuf;
using Nerith.Networking;
using Nerith.Server;
using static Nerith.Game.Tests.Middleman;

namespace Nerith.Game.Tests;

/// <summary>The game's requests against the real server, directly and over lines that spoil what comes back.</summary>
public sealed class ConnectionTests : IAsyncLifetime
{
    readonly string folder = Directory.CreateTempSubdirectory("server").FullName;
    GameServer server = null!;

    public async Task InitializeAsync() => server = await Start();

    public async Task DisposeAsync()
    {
        await server.DisposeAsync();
        Directory.Delete(folder, recursive: true);
    }

    Task<GameServer> Start() => GameServer.Start(new ServerOptions(folder, Path.Combine(folder, "players.db")));

    static async Task<T> Ask<T>(RequestObject<T> request) where T : IMessage<T> => (await request.FirstAsync()).Response;

    static async Task Register() => await Ask(API.RegistCreateSmartphone("", "ミラ", false));

    [Fact]
    public async Task A_player_is_found_again_after_a_restart_of_the_server()
    {
        await Online.Play(server.Address, async () =>
        {
            await Register();
            await Ask(API.UserSetTutorialFlag(3));
            var user = await Ask(API.UserGet());
            Assert.Equal(("ミラ", 8L), (user.UserData.Name, user.UserData.TutorialFlags));
            Assert.Equal([1, 2, 3, 4, 5], user.DeckSet.DeckList.Select(unit => unit.DeckNo).Distinct());
            Assert.NotEmpty((await Ask(API.UserGetInventories())).TUserCharacterInventoryList);

            await server.DisposeAsync();
            server = await Start();
            Environment.Server = server.Address;
            Assert.Equal(user, await Ask(API.UserGet()));
            Assert.Equal(user.UserData, (await Ask(API.UserInfo(user.UserData.FollowCode))).UserData);
            return true;
        });
    }

    [Fact]
    public async Task An_answer_that_gets_lost_is_sent_again_and_booked_once()
    {
        var calls = 0;
        await using var line = new Middleman(server.Address, async (answer, context) =>
        {
            if (++calls == 3)
                context.Abort();
            else
                await Forward(answer, context);
        });
        await Online.Play(line.Address, async () =>
        {
            await Register();
            var before = (await Ask(API.UserGet())).UserData;
            var after = (await Ask(API.RecoverStamina(2))).UserData;
            Assert.Equal((before.FreeCrystal - 200, before.Stamina.Stamina_ + 300), (after.FreeCrystal, after.Stamina.Stamina_));
            Assert.Equal(4, calls);
            // The same wish once more is another call.
            Assert.Equal(after.FreeCrystal - 100, (await Ask(API.RecoverStamina(1))).UserData.FreeCrystal);
            return true;
        });
    }

    [Fact]
    public async Task A_refused_wish_takes_nothing()
    {
        await Online.Play(server.Address, async () =>
        {
            await Register();
            var before = (await Ask(API.UserGet())).UserData;
            (int, ErrorCode)[] wishes =
            [
                (31, ErrorCode.ChargedStonesAreRunningShort), (0, ErrorCode.RequestParameterIsIncomplete),
                (int.MaxValue, ErrorCode.RequestParameterIsIncomplete)
            ];
            foreach (var (count, code) in wishes)
            {
                ResponseHeader refusal = default;
                await API.RecoverStamina(count).Failed(header => refusal = header).WaitAsync();
                Assert.Equal((int)code, refusal.ErrorCode);
            }
            Assert.Equal(before, (await Ask(API.UserGet())).UserData);
            return true;
        });
    }

    [Fact]
    public async Task An_account_opens_on_a_second_device_with_its_password_alone()
    {
        var (code, followCode) = await Online.Play(server.Address, async () =>
        {
            var code = (await Ask(API.RegistCreateSmartphone("", "ミラ", false))).UserCode;
            await Ask(API.SetPassoard("Himitsu123"));
            return (code, (await Ask(API.UserGet())).UserData.FollowCode);
        });
        await Online.Play(server.Address, async () =>
        {
            ResponseHeader refusal = default;
            await API.ConnectUser(code, "Himitsu12").Failed(header => refusal = header).WaitAsync();
            Assert.Equal((int)ErrorCode.UserAuthenticationError, refusal.ErrorCode);

            var request = await API.ConnectUser(code, "Himitsu123").FirstAsync();
            GamePlayerPrefs.Instance.SetString(GamePlayerPrefs.ePlayerPrefsType.UserId,
                Cipher.Open(request.Response.HuidToken, RequestKeys.ApiHeaderHuidKey, request.IV));
            Assert.Equal(followCode, (await Ask(API.UserGet())).UserData.FollowCode);
            Assert.NotEmpty((await Ask(API.GetPaxoraAccessToken(request.Response.PaxoraPassword))).PaxoraAccessToken);
            return true;
        });
    }

    [Fact]
    public async Task The_developers_log_names_every_call_and_no_password()
    {
        var (lines, sink) = (new ConcurrentQueue<string>(), Log.Sink);
        Log.Sink = (_, text) => lines.Enqueue(text);
        try
        {
            await Online.Play(server.Address, async () =>
            {
                await Register();
                await Ask(API.SetPassoard("Himitsu123"));
                return true;
            });
        }
        finally
        {
            Log.Sink = sink;
        }
        string[] calls = [.. lines.Where(static line => line.Contains("api url: "))];
        Assert.Equal(["Start", "End", "Start", "End"], calls.Select(static line => line.Split(' ')[0]));
        Assert.EndsWith("body:RequestSetAlignmentPassword", calls[2]);
        Assert.DoesNotContain(lines, static line => line.Contains("Himitsu123"));
    }

    [Fact]
    public async Task Requests_go_out_one_at_a_time_and_only_for_those_who_still_wait()
    {
        var (calls, underWay) = (new List<string>(), 0);
        await using var line = new Middleman(server.Address, async (answer, context) =>
        {
            calls.Add(context.Request.Path.Value!["/api/".Length..]);
            Assert.Equal(1, Interlocked.Increment(ref underWay));
            await Task.Delay(20);
            Interlocked.Decrement(ref underWay);
            await Forward(answer, context);
        });
        await Online.Play(line.Address, async () =>
        {
            await Register();
            calls.Clear();
            var told = new List<string>();
            var shared = API.UserGet();
            shared.Subscribe(_ => told.Add("first"));
            shared.Subscribe(_ => told.Add("second"));
            API.TitleGet().Subscribe(_ => told.Add("never")).Dispose();
            var refused = API.RecoverStamina(-1).Failed(header => told.Add($"refused {header.ErrorCode}"));
            refused.Subscribe(_ => told.Add("never"), _ => told.Add("over"));
            await Ask(API.UserGetInventories());
            shared.Subscribe(_ => told.Add("later"));

            Assert.Equal(["user/get", "user/recover_stamina", "user/get_inventories"], calls);
            Assert.Equal(["first", "second", "refused 99996", "over", "later"], told);
            return true;
        });
    }

    [Fact]
    public async Task What_the_server_has_booked_arrives_though_the_screen_has_gone()
    {
        var (booked, held) = (new TaskCompletionSource(), new TaskCompletionSource());
        await using var line = new Middleman(server.Address, async (answer, context) =>
        {
            if (context.Request.Path == "/api/user/recover_stamina")
            {
                booked.SetResult();
                await held.Task;
            }
            await Forward(answer, context);
        });
        await Online.Play(line.Address, async () =>
        {
            await Register();
            await LocalUser.Instance.Load(force: true).WaitAsync();
            var (crystals, left) = (LocalUser.Instance.FreeCrystal.CurrentValue, API.RecoverStamina(1).Subscribe());
            await booked.Task;
            left.Dispose();
            held.SetResult();
            await LocalUser.Instance.FreeCrystal.FirstAsync(now => now == crystals - 100);
            return true;
        });
    }

    /// <summary>The calls for the home and for lessons give rewards, though their names say "get".</summary>
    [Theory]
    [InlineData("myhome/get", 2)]
    [InlineData("training/get", 2)]
    [InlineData("user/info", 1)]
    public async Task The_record_is_fetched_anew_after_a_lost_answer_that_may_have_brought_something(string path, int loads)
    {
        var calls = new ConcurrentQueue<string>();
        var (booked, held) = (new TaskCompletionSource(), new TaskCompletionSource());
        await using var line = new Middleman(server.Address, async (answer, context) =>
        {
            calls.Enqueue(context.Request.Path.Value!["/api/".Length..]);
            if (calls.Last() == path)
            {
                booked.SetResult();
                await held.Task;
            }
            await Forward(answer, context);
        });
        await Online.Play(line.Address, async () =>
        {
            await Register();
            await LocalUser.Instance.Load(force: true).WaitAsync();
            var left = path switch
            {
                "myhome/get" => API.MyHomeGet().Subscribe(),
                "training/get" => API.TrainingGet().Subscribe(),
                _ => API.UserInfo("1").Subscribe()
            };
            await booked.Task;
            left.Dispose();
            held.SetResult();
            // Whatever follows the lost answer is before this in the queue, or behind it.
            await Ask(API.TitleGet());
            await Ask(API.TitleGet());
            Assert.Equal(loads, calls.Count(static call => call == "user/get_inventories"));
            return true;
        });
    }

    [Fact]
    public async Task A_forced_load_does_not_join_one_that_has_begun_before()
    {
        var fetched = 0;
        await using var line = new Middleman(server.Address, async (answer, context) =>
        {
            fetched += context.Request.Path == "/api/user/get_inventories" ? 1 : 0;
            await Forward(answer, context);
        });
        await Online.Play(line.Address, async () =>
        {
            await Register();
            var user = LocalUser.Instance;
            using var first = user.Load(force: true).Subscribe();
            using var joins = user.Load(force: false).Subscribe();
            await Task.WhenAll(user.Load(force: true).WaitAsync(), user.Load(force: true).WaitAsync());
            Assert.Equal(2, fetched);
            return true;
        });
    }

    [Fact]
    public async Task After_the_return_to_the_title_no_former_answer_arrives()
    {
        var arrived = new TaskCompletionSource();
        var held = new TaskCompletionSource();
        await using var line = new Middleman(server.Address, async (answer, context) =>
        {
            if (context.Request.Path == "/api/user/get_inventories")
            {
                arrived.TrySetResult();
                await held.Task;
            }
            await Forward(answer, context);
        });
        await Online.Play(line.Address, async () =>
        {
            await Register();
            var told = new List<string>();
            API.UserGetInventories().Subscribe(_ => told.Add("late"));
            API.UserGet().Subscribe(_ => told.Add("waiting"));
            await arrived.Task;
            API.ClearRequestQueue();
            Assert.False(API.IsRunning);

            await Ask(API.UserGet());
            held.SetResult();
            await Ask(API.UserGet());
            Assert.Empty(told);
            return true;
        });
    }

    [Fact]
    public async Task A_file_appears_only_when_it_is_whole()
    {
        var content = new byte[3_000_000];
        Random.Shared.NextBytes(content);
        await File.WriteAllBytesAsync(Path.Combine(folder, "bundle"), content);
        await using var line = new Middleman(server.Address, static async (_, context) =>
        {
            context.Response.ContentLength = 2000;
            await context.Response.Body.WriteAsync(new byte[1000]);
            context.Abort();
        });
        var target = Path.Combine(folder, "downloads", "bundle");
        await Online.Play(server.Address, async () =>
        {
            await Assert.ThrowsAsync<CanNotReachableException>(
                () => HTTPRequestUtil.Download(line.Address + "files/bundle", target, 10).WaitAsync());
            await Assert.ThrowsAsync<NotFoundException>(
                () => HTTPRequestUtil.Download(server.Address + "files/other", target, 10).WaitAsync());
            Assert.Empty(Directory.GetFiles(Path.GetDirectoryName(target)!));

            Assert.Equal(1, await HTTPRequestUtil.Download(server.Address + "files/bundle", target, 10).LastAsync());
            Assert.Equal(content, await File.ReadAllBytesAsync(target));
            return true;
        });
    }
}
