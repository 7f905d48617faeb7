using Nerith.Networking;
using Nerith.Robot;
using Nerith.Server;
using Player = Nerith.Robot.Player;

namespace Nerith.Game.Tests;

/// <summary>
/// Starts the game for a test on a device of its own. Every error that the game logs meanwhile fails the test when the
/// player leaves, unless the test has expected it.
/// </summary>
static class Session
{
    static readonly List<string> errors = [];

    /// <summary>The server of the running session.</summary>
    public static GameServer Server { get; private set; } = null!;

    /// <summary>An empty scene; no server, no master data.</summary>
    public static Arrival Offline(Func<Player, Task>? opening = null) => Player.Start(static () => { }, async player =>
    {
        OnNewDevice(player);
        await (opening?.Invoke(player) ?? Task.CompletedTask);
    });

    /// <summary>An empty scene and a server that the game has not spoken to yet.</summary>
    public static Arrival Connected(Func<Player, Task>? opening = null, ServerOptions? options = null) => Offline(async player =>
    {
        var (server, former) = (await GameServer.Start(options ?? new ServerOptions(ContentFolder.Public)), Environment.Server);
        (Server, Environment.Server) = (server, server.Address);
        player.AtEnd(() =>
        {
            Environment.Server = former;
            return server.DisposeAsync();
        });
        await (opening?.Invoke(player) ?? Task.CompletedTask);
    });

    /// <summary>An empty scene, logged in with master data and catalog, as a new player who has skipped the first lessons.</summary>
    public static Arrival LoggedIn(Func<Player, Task>? opening = null, ServerOptions? options = null) => Connected(async player =>
    {
        var account = await player.WaitFor(API.RegistCreateSmartphone("", "アオバ", isSkip: true), "the account");
        GamePlayerPrefs.Instance.SetString(GamePlayerPrefs.ePlayerPrefsType.UserCode, account.Response.UserCode);
        using var login = new DataLoader();
        await player.WaitFor(login.Load(), "the login");
        await player.WaitFor(static () => ResourceLoader.IsLoadCatalog, "the catalog");
        // Its scenes fetch what they need as they go.
        Download.AssetBundleDownloadManager.Instance.GetTagInfo(Download.eDownloadType.Initialized).downloaded = true;
        await (opening?.Invoke(player) ?? Task.CompletedTask);
    }, options);

    /// <summary>The game as it starts for a stranger, at the moment when its title can be tapped.</summary>
    public static Arrival AtTitle(Func<Player, Task>? opening = null, ServerOptions? options = null) => Connected(async player =>
    {
        await player.StartGame();
        await (opening?.Invoke(player) ?? Task.CompletedTask);
    }, options);

    /// <summary>The home scene, reached through the title by a player who has had her first lessons and has downloaded the game.</summary>
    public static Arrival AtHome(Func<Player, Task>? opening = null, ServerOptions? options = null) => Connected(async player =>
    {
        await player.BeRegular();
        await player.StartGame();
        await player.Tap("btnTapStart");
        await player.WaitForHome();
        await (opening?.Invoke(player) ?? Task.CompletedTask);
    }, options);

    /// <summary>The device has room, however full the machine is that runs the tests.</summary>
    public static long RoomyDisk() => 64_000_000_000;

    /// <summary>The errors logged so far; they no longer fail the test.</summary>
    public static List<string> TakeErrors()
    {
        lock (errors)
        {
            var taken = errors.ToList();
            errors.Clear();
            return taken;
        }
    }

    static void OnNewDevice(Player player)
    {
        var (folder, log) = (Directory.CreateTempSubdirectory("player").FullName, Log.Sink);
        DataFolder.Use(folder);
        Device.Disk = RoomyDisk;
        TakeErrors();
        Log.Sink = (level, text) =>
        {
            if (level != LogLevel.Error)
                log(level, text);
            else
                lock (errors)
                    errors.Add(text);
        };
        player.AtEnd(() =>
        {
            Log.Sink = log;
            Directory.Delete(folder, recursive: true);
            var unexpected = TakeErrors().Distinct().ToList();
            Assert.True(unexpected.Count == 0, "The game has logged errors:\n" + string.Join('\n', unexpected.Take(5)));
            return ValueTask.CompletedTask;
        });
    }
}
