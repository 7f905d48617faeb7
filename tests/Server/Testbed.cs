using Microsoft.Extensions.Logging.Abstractions;

namespace Nerith.Server.Tests;

/// <summary>
/// A server without a network, with the game's master data, a clock that is set by hand and luck that is the same every
/// time. Each test has its own.
/// </summary>
sealed class Testbed : TimeProvider, IDisposable
{
    /// <param name="luck">Another number gives other luck.</param>
    public Testbed(string file = ":memory:", IReadOnlyList<Action<Database>>? migrations = null, bool movesEvents = false,
        MasterTables? master = null, int luck = 1)
    {
        master ??= Master;
        Database = Database.Open(file, migrations ?? Migrations.All, NullLogger.Instance);
        Dispatcher = new Dispatcher(Database, movesEvents ? new EventCalendar(master).At : _ => master, this,
            new SystemRandom(new Random(luck)));
    }

    public static MasterTables Master { get; } = MasterRows.Load(ContentFolder.Public);

    public Database Database { get; }

    public Dispatcher Dispatcher { get; }

    /// <summary>At first, noon on the game's calendar.</summary>
    public DateTimeOffset Now { get; set; } = new(2026, 6, 10, 3, 0, 0, TimeSpan.Zero);

    public override DateTimeOffset GetUtcNow() => Now;

    /// <summary>A device that has registered a new player.</summary>
    public Device NewPlayer(Action<Player>? change = null)
    {
        var device = new Device(this);
        device.Call<Api.Regist.ResponseCreateSmartphone>("regist/create_smartphone",
            new Api.Regist.RequestCreateSmartphone());
        device.Change(change ?? (static _ => { }));
        return device;
    }

    public void Dispose() => Dispatcher.Dispose();
}
