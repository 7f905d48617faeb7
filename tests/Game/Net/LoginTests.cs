/*
 * Loads the player's data, master data and assets through a Middleman that loses or alters chosen
 * answers, and checks what the game shows, keeps and asks for again. LayLine drops the answers to
 * the path named in cut, and a test sets cut to null to bring the connection back. Spoil rewrites
 * the body of one answer instead. Both point Environment.Server at the Middleman, so they must run
 * after the session is made and before the load under test.
 */
using System.Collections.Concurrent;
using static Nerith.General.GamePlayerPrefs;

namespace Nerith.Game.Tests;

public sealed class LoginTests
{
    /// <summary>
    /// Filled from the web server's threads while the test runs, hence the concurrent queue. It
    /// holds the paths whose answers were handed on.
    /// </summary>
    readonly ConcurrentQueue<string> answered = [];
    /// <summary>
    /// The end of the path whose answers are lost, or null to let all through. It is read anew for
    /// each answer, so a change takes effect at once.
    /// </summary>
    string? cut;

    [Theory]
    [InlineData("regist/create_smartphone")]
    [InlineData("paxora/create_user")]
    [InlineData("paxora/get_access_token")]
    [InlineData("env/get_url")]
    [InlineData("masterdata1")]
    [InlineData("user/get_inventories")]
    [InlineData("user/get")]
    public async Task A_login_that_loses_the_server_goes_on_from_there(string step)
    {
        await using var player = await Session.Connected();
        LayLine(player);
        cut = step;
        using var login = new DataLoader();
        // Not awaited yet, because the login cannot finish until the dialog below is answered.
        var done = player.WaitFor(login.Load(), "the login");
        await player.Read("通信状態が不安定です");
        Assert.False(LocalUser.Instance.Loaded);

        // Must come before the tap, or the repeated call would be lost as well.
        cut = null;
        await player.Tap("btnOk");
        await done;
        Assert.NotEmpty(LocalUser.Instance.GetTUserCharacterInventoryAll());
        Assert.NotEmpty(Instance.GetString(ePlayerPrefsType.UserCode));
        // No call may be answered twice, so the login resumes at the lost step and does not start
        // over. Lost answers are not in the queue, so the step that was cut counts once.
        Assert.Equal(answered.Where(IsCall).Distinct(), answered.Where(IsCall));

        static bool IsCall(string path) => path.StartsWith("/api/", StringComparison.Ordinal);
    }

    [Theory]
    [InlineData("regist/create_smartphone", ePlayerPrefsType.UserCode)]
    [InlineData("paxora/create_user", ePlayerPrefsType.PaxoraCode)]
    [InlineData("user/get", ePlayerPrefsType.UserName)]
    public async Task An_empty_answer_ends_the_login_and_is_not_stored(string step, ePlayerPrefsType key)
    {
        await using var player = await Session.Connected();
        // An empty body is still a valid Protobuf message with default values, so parsing alone
        // would not notice it.
        Spoil(player, step, static _ => []);
        using var login = new DataLoader();
        login.Load().Subscribe();
        await player.Read("Code:3000");
        Assert.False(Instance.HasKey(key));
        Assert.False(LocalUser.Instance.Loaded);
        Assert.Single(Robot.Logged.TakeErrors());
    }

    [Fact]
    public async Task Master_data_with_one_wrong_bit_is_not_believed()
    {
        await using var player = await Session.Connected();
        var before = MasterData.GetMItemAll();
        // Flips the lowest bit of the middle byte: in a file of 5 bytes, index 2 would go from 8
        // to 9. The length stays the same, so only a check of the content can notice.
        Spoil(player, "masterdata2", static file => [.. file.Select((value, i) => (byte)(i == file.Length / 2 ? value ^ 1 : value))]);
        MasterData.Instance.Load().Subscribe();
        await player.Read("Code:1000");
        Assert.False(MasterData.Instance.Loaded);
        // The very same table object must still be in use, not merely an equal one.
        Assert.Same(before, MasterData.GetMItemAll());
        Assert.Single(Robot.Logged.TakeErrors());
    }

    [Fact]
    public async Task A_load_can_be_followed_by_another_from_its_own_callback()
    {
        await using var player = await Session.LoggedIn();
        var load = LocalUser.Instance.Load(force: true);
        // Subscribes to the load again while it is delivering its value. The count arrives only on
        // completion, so 1 means that the inner load delivered once and both came to an end.
        Assert.Equal(1, await player.WaitFor(load.SelectMany(_ => load).CountAsync().ToObservable()));
    }

    [Fact]
    public async Task Loads_that_lose_the_server_share_one_dialog_and_arrive_after_it()
    {
        await using var player = await Session.Connected();
        LayLine(player);
        // Master data and catalog are loaded before the line is cut, so that only the three
        // bundles fail.
        await player.WaitFor(MasterData.Instance.Load());
        await player.WaitFor(() => ResourceLoader.IsLoadCatalog, "the catalog");
        cut = ".zip";
        var banks = ResourceLoader.CatalogLocater!.Locations.Select(entry => entry.Key).Where(key => key.EndsWith(".bytes")).Take(3)
            .ToList();
        var loads = Task.WhenAll(banks.Select(bank => player.WaitFor(ResourceLoader.AssetBundleLoadAsync<byte[]>(bank), bank)));
        await player.Read("通信環境が不安定");
        // Counting dialogs earlier could miss one that a slower load would still open.
        await player.WaitFor(() => !PendingWork.Any, "all loads to fail");
        Assert.Equal(1, Dialog.Instance.DialogCount);

        cut = null;
        await player.Tap("btnOk");
        // One tap must revive all three loads, each with bytes of its own.
        Assert.Equal(3, (await loads).Count(bank => bank!.Length > 0));
    }

    [Fact]
    public async Task An_address_that_leads_nowhere_ends_without_a_value()
    {
        await using var player = await Session.LoggedIn();
        Assert.False(ResourceLoader.IsExistAddress<Texture>("Assets/AssetBundle/UI/Nothing.png"));
        var load = ResourceLoader.AssetBundleLoadAsync<Texture>("Assets/AssetBundle/UI/Nothing.png");
        // The load completes with no value; it neither hangs nor throws at its subscriber.
        Assert.Equal(0, await player.WaitFor(load.CountAsync().ToObservable()));
        await player.Read("タイトルに戻ります");
        Assert.Contains("Nothing.png", Assert.Single(Robot.Logged.TakeErrors()));
    }

    static void Spoil(Robot.TestPlayer player, string path, Func<byte[], byte[]> change)
    {
        // A null body makes Forward pass on the server's own, so other paths stay untouched.
        var line = new Middleman(Session.Server.Address, async (answer, context) => await Middleman.Forward(answer, context,
            context.Request.Path.Value!.EndsWith(path, StringComparison.Ordinal)
                ? change(await answer.Content.ReadAsByteArrayAsync())
                : null));
        player.AtEnd(line.DisposeAsync);
        Environment.Server = line.Address;
    }

    /// <summary>The server does what it is asked; the answers to the path that is cut never come back.</summary>
    void LayLine(Robot.TestPlayer player)
    {
        var line = new Middleman(Session.Server.Address, async (answer, context) =>
        {
            // Copies the field once, so the test can clear it meanwhile. "user/get" does not match
            // "user/get_inventories", since the end of the path is compared.
            if (cut is { } path && context.Request.Path.Value!.EndsWith(path, StringComparison.Ordinal))
                context.Abort();
            else
            {
                answered.Enqueue(context.Request.Path);
                await Middleman.Forward(answer, context);
            }
        });
        player.AtEnd(line.DisposeAsync);
        (Environment.Server, player.Patience) = (line.Address, 300);
    }
}
