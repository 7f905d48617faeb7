using Nerith.Battle;
using Nerith.Networking;
using Nerith.Server;
using SceneType = Nerith.General.LevelManager.SceneType;

namespace Nerith.Game.Tests;

/// <summary>
/// Starts the game for a test on a device of its own, with a server of its own, one clock for both, and luck that is the same
/// every time.
/// </summary>
static class Session
{
    /// <summary>The server of the running session.</summary>
    public static GameServer Server { get; private set; } = null!;

    /// <summary>What time it is for the game and its server.</summary>
    public static TestClock Clock { get; private set; } = null!;

    /// <summary>An empty scene; no server, no master data.</summary>
    public static Arrival Offline(Func<TestPlayer, Task>? opening = null) => TestPlayer.Start(static () => { }, async player =>
    {
        OnNewDevice(player);
        await (opening?.Invoke(player) ?? Task.CompletedTask);
    });

    /// <summary>An empty scene and a server that the game has not spoken to yet.</summary>
    public static Arrival Connected(Func<TestPlayer, Task>? opening = null, ServerOptions? options = null) => Offline(async player =>
    {
        options ??= new ServerOptions(ContentFolder.Public);
        options = options with { Clock = options.Clock ?? Clock, Luck = options.Luck ?? new BattleRandom(seed: 1) };
        var (server, former) = (await GameServer.Start(options), Environment.Server);
        (Server, Environment.Server) = (server, server.Address);
        player.AtEnd(() =>
        {
            Environment.Server = former;
            return server.DisposeAsync();
        });
        await (opening?.Invoke(player) ?? Task.CompletedTask);
    });

    /// <summary>An empty scene, logged in with master data and catalog, as a new player who has skipped the first tutorials.</summary>
    public static Arrival LoggedIn(Func<TestPlayer, Task>? opening = null, ServerOptions? options = null) => As(null, opening, options);

    /// <summary>The same with an account that is changed on the server before the login.</summary>
    public static Arrival As(Action<Account>? seed, Func<TestPlayer, Task>? opening = null, ServerOptions? options = null) =>
        Connected(async player =>
        {
            var account = (await player.WaitFor(API.RegistCreateSmartphone("", "アオバ", isSkip: true), "the account")).Response;
            GamePlayerPrefs.Instance.SetString(GamePlayerPrefs.ePlayerPrefsType.UserCode, account.UserCode);
            if (seed is not null)
                Backstage.Change((await player.WaitFor(API.UserGet())).Response.UserData.FollowCode, seed);
            using var login = new DataLoader();
            await player.WaitFor(login.Load(), "the login");
            await player.WaitFor(static () => ResourceLoader.IsLoadCatalog, "the catalog");
            // Its scenes fetch what they need as they go.
            Download.AssetBundleDownloadManager.Instance.GetTagInfo(Download.eDownloadType.Initialized).downloaded = true;
            Road.HaveReadTheNews();
            Backstage.HaveBeenGreeted();
            await (opening?.Invoke(player) ?? Task.CompletedTask);
        }, options);

    /// <summary>Any scene with any account, without the way through the title, once its loading screen has gone.</summary>
    /// <param name="prepare">Does what the scene before would have done, and fills in the arguments.</param>
    public static Arrival In(SceneType scene, Action<Account>? seed = null, Action<Dictionary<string, object?>>? prepare = null,
        ServerOptions? options = null) => As(seed, player =>
    {
        var arguments = new Dictionary<string, object?>();
        prepare?.Invoke(arguments);
        LevelManager.Instance.ChangeTo(scene, arguments);
        return player.WaitFor(() => LevelManager.Instance.CurrentSceneType == scene && !Loading.IsShown, $"the scene {scene}");
    }, options);

    /// <summary>The home scene, of a player who has had the first tutorials.</summary>
    public static Arrival AtHome(Action<Account>? seed = null) => As(seed, static player =>
    {
        LevelManager.Instance.ChangeTo(SceneType.Main);
        return player.WaitForHome();
    });

    /// <summary>The game as it starts for a stranger, at the moment when its title can be tapped.</summary>
    public static Arrival AtTitle(Func<TestPlayer, Task>? opening = null, ServerOptions? options = null) => Connected(async player =>
    {
        await player.StartGame();
        await (opening?.Invoke(player) ?? Task.CompletedTask);
    }, options);

    /// <summary>The home scene, reached through the title by a player who has had the first tutorials and has downloaded the game.</summary>
    public static Arrival ThroughTitle(Func<TestPlayer, Task>? opening = null, ServerOptions? options = null) => Connected(async player =>
    {
        await player.BeRegular();
        await player.StartGame();
        await player.Tap("btnTapStart");
        await player.WaitForHome();
        await (opening?.Invoke(player) ?? Task.CompletedTask);
    }, options);

    /// <summary>Holds the time that the game counts by at a second, until the server's next answer.</summary>
    public static void StopClockAt(long unixSeconds)
    {
        TimeEx.SetServerTime(unixSeconds);
        TimeEx.Pause();
    }

    /// <summary>The device has room, however full the machine is that runs the tests.</summary>
    public static long RoomyDisk() => 64_000_000_000;

    static void OnNewDevice(TestPlayer player)
    {
        var folder = Directory.CreateTempSubdirectory("player").FullName;
        DataFolder.Use(folder);
        Device.Disk = RoomyDisk;
        Loop.DrawsRarely = true;
        Time.Clock = Clock = new TestClock();
        Road.HaveSeenThePrologue();
        if (Enum.TryParse<QualityLevels>(System.Environment.GetEnvironmentVariable("MIRAVALE_QUALITY"), out var quality))
            GameQualitySettings.Instance.SetQuality(quality);
        player.AtEnd(() =>
        {
            Directory.Delete(folder, recursive: true);
            return ValueTask.CompletedTask;
        });
    }
}
