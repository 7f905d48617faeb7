using System.Security.Cryptography;
using System.Text;
using Nerith.Api.User;

namespace Nerith.Server;

/// <summary>What all players share: the game data, the clock, and the place where everything is kept.</summary>
public sealed class Realm
{
    readonly Database database;
    readonly TimeProvider clock;
    readonly Func<DateTime, MasterTables> master;

    // The players who take part in the current call. Calls run one at a time.
    readonly Dictionary<int, Player> present = [];

    internal Realm(Database database, Func<DateTime, MasterTables> master, TimeProvider clock, IRandom random)
    {
        (this.database, this.master, this.clock, Random) = (database, master, clock, random);
        States = new States(database, States.Nobody);
        Guesses = new GuessThrottle(() => Now);
    }

    /// <summary>The master data, with the dates of the present round of events.</summary>
    public MasterTables Master => master(Date);

    public IRandom Random { get; }

    /// <summary>Whether players may grant themselves crystals.</summary>
    public bool IsForDevelopment { get; internal set; }

    /// <summary>Unix seconds.</summary>
    public long Now => clock.GetUtcNow().ToUnixTimeSeconds();

    /// <summary>The number of the day on the game's calendar.</summary>
    public int Today => GameCalendar.DayOf(Date);

    /// <summary>
    /// Whether counts of an earlier day begin anew. They also do if their day lies far ahead, because the clock was set
    /// back since. If it lies one day ahead they don't, so that nobody gets a day twice by a small correction.
    /// </summary>
    public bool IsNewDay(int counted) => Today > counted || Today < counted - 1;

    /// <summary>
    /// Whether a time has come. One that lies more than the given seconds ahead was set before the clock was set back,
    /// and is not waited for.
    /// </summary>
    public bool IsDue(long time, int mostAhead) => Now >= time || time - Now > mostAhead + GameDefine.SECOND_OF_HOUR;

    /// <summary>The present time as records write it.</summary>
    public string NowText => GameCalendar.Text(Date);

    /// <summary>The events that are running now.</summary>
    public IEnumerable<MEvent> Events => Master.Rows<MEvent>().Where(row => IsWithin(row.StartAt, row.EndAt));

    public IEnumerable<int> EventIds => Events.Select(static row => row.Id);

    /// <summary>The running event of a kind of which only one runs at a time; null if none does.</summary>
    public MEvent? Running(eEventTypes kind) => Events.FirstOrDefault(row => row.Type == (int)kind);

    /// <summary>What belongs to no player, such as a raid that many fight.</summary>
    internal States States { get; private set; }

    internal GuessThrottle Guesses { get; }

    DateTime Date => GameCalendar.DateOf(Now);

    /// <summary>Whether the present lies in a period of the master data.</summary>
    public bool IsWithin(string start, string end) => Date.IsWithin(start, end);

    /// <summary>Whether an end in the master data has passed. An absent one never does.</summary>
    public bool HasPassed(string end) => Date.HasPassed(end);

    /// <summary>Whether something that ends at a Unix second still runs. An end of 0 is long past.</summary>
    public bool IsRunningUntil(long end) => GameCalendar.IsRunning(Now, end);

    /// <summary>A ranking by its name. It exists as soon as somebody has a score in it.</summary>
    public Scoreboard Scores(string board) => new(database, board);

    /// <summary>Another player by the code that players give each other.</summary>
    public Player? ByFollowCode(string followCode) =>
        Open(database.Value<int>($"SELECT id FROM players WHERE follow = {followCode}"));

    /// <summary>A player's record, only to be read. For long lists, loading every player would take too long.</summary>
    internal UserData ProfileOf(string followCode) => UserData.Parser.ParseFrom(database.Value<byte[]>($"""
        SELECT body FROM players JOIN records ON player = id WHERE follow = {followCode} AND kind = {UserData.Descriptor.FullName}
        """) ?? []);

    internal List<string> NewestFollowCodes(int count, Player except) => database.Rows(
        $"SELECT follow FROM players WHERE id <> {except.Id} ORDER BY id DESC LIMIT {count}", static row => row.GetString(0));

    internal Player? ByUserCode(string userCode) =>
        Open(database.Value<int>($"SELECT id FROM players WHERE code = {userCode}"));

    internal string UserCodeOf(Player player) =>
        database.Value<string>($"SELECT code FROM players WHERE id = {player.Id}")!;

    /// <summary>The player who holds a secret that the server has given out, or that a device has made up.</summary>
    internal Player? ByCredential(Credential kind, string secret) =>
        Open(database.Value<int>($"SELECT player FROM credentials WHERE hash = {Hash($"{kind}:{secret}")}"));

    internal void AddCredential(Player player, Credential kind, string secret) =>
        database.Execute($"INSERT INTO credentials (hash, player) VALUES ({Hash($"{kind}:{secret}")}, {player.Id})");

    /// <summary>A player without anything yet.</summary>
    internal Player Create(string userCode, string followCode) =>
        Open(database.Value<int>($"INSERT INTO players (code, follow) VALUES ({userCode}, {followCode}) RETURNING id"))!;

    /// <summary>The password for moving the account to another device.</summary>
    internal void SetPasswordHash(Player player, string hash) =>
        database.Execute($"UPDATE players SET password = {hash} WHERE id = {player.Id}");

    internal string? PasswordHashOf(string userCode) =>
        database.Value<string>($"SELECT password FROM players WHERE code = {userCode} AND password IS NOT NULL");

    internal static string NewSecret() => Convert.ToHexStringLower(RandomNumberGenerator.GetBytes(16));

    /// <summary>Begins a call: what an earlier one has left unfinished is forgotten.</summary>
    internal void Clear()
    {
        present.Clear();
        States = new States(database, States.Nobody);
    }

    /// <summary>Writes down what the call has changed, for all who took part.</summary>
    internal void Save()
    {
        foreach (var player in present.Values)
            player.Save();
        States.Save();
    }

    Player? Open(int id)
    {
        if (id != 0 && !present.ContainsKey(id))
            present[id] = new Player(this, database, id);
        return present.GetValueOrDefault(id);
    }

    // These secrets are long and random, so that one plain hash is enough.
    internal static string Hash(string secret) =>
        Convert.ToHexStringLower(SHA256.HashData(Encoding.UTF8.GetBytes(secret)));
}

/// <summary>What a secret gives access to. The members' names are part of the hashes that are stored.</summary>
enum Credential { Device, Payment }
