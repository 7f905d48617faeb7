using System.Security.Cryptography;
using System.Text;

namespace Nerith.Server;

/// <summary>What all players share: the game data, the clock, and the place where everything is kept.</summary>
public sealed class Realm
{
    readonly Database database;
    readonly TimeProvider clock;
    // Who takes part in the current call. Calls come one at a time.
    readonly Dictionary<int, Player> present = [];

    internal Realm(Database database, MasterTables master, TimeProvider clock) =>
        (this.database, Master, this.clock) = (database, master, clock);

    public MasterTables Master { get; }

    /// <summary>Unix seconds.</summary>
    public long Now => clock.GetUtcNow().ToUnixTimeSeconds();

    /// <summary>The day of the game, counted from 1970. It begins at five in the morning, nine hours ahead of UTC.</summary>
    public int Today => (int)((Now + (9 - 5) * 3600) / 86400);

    /// <summary>The time as records write it.</summary>
    public string NowText =>
        DateTimeOffset.FromUnixTimeSeconds(Now).ToOffset(TimeSpan.FromHours(9))
            .ToString("yyyy-MM-dd HH:mm:ss", System.Globalization.CultureInfo.InvariantCulture);

    /// <summary>Whether the present lies between two times of the master data, which sort as texts. An empty end is open.</summary>
    public bool IsWithin(string start, string end) =>
        string.CompareOrdinal(start, NowText) <= 0 && (end == "" || string.CompareOrdinal(NowText, end) <= 0);

    /// <summary>Another player by the code that players give each other.</summary>
    public Player? ByFollowCode(string followCode) => Open(database.Value<int>($"SELECT id FROM players WHERE follow = {followCode}"));

    internal List<string> NewestFollowCodes(int count) =>
        database.Rows($"SELECT follow FROM players ORDER BY id DESC LIMIT {count}", static row => row.GetString(0));

    internal Player? ByUserCode(string userCode) => Open(database.Value<int>($"SELECT id FROM players WHERE code = {userCode}"));

    internal string UserCodeOf(Player player) => database.Value<string>($"SELECT code FROM players WHERE id = {player.Id}")!;

    /// <summary>The player who holds a secret that the server has given out, or that a device has made up.</summary>
    internal Player? ByCredential(Credential kind, string secret) =>
        Open(database.Value<int>($"SELECT player FROM credentials WHERE hash = {Hash($"{kind}:{secret}")}"));

    internal void AddCredential(Player player, Credential kind, string secret) =>
        database.Execute($"INSERT INTO credentials (hash, player) VALUES ({Hash($"{kind}:{secret}")}, {player.Id})");

    /// <summary>A player without anything yet.</summary>
    internal Player Create(string userCode, string followCode) =>
        Open(database.Value<int>($"INSERT INTO players (code, follow) VALUES ({userCode}, {followCode}) RETURNING id"))!;

    /// <summary>The password for moving the account to another device.</summary>
    internal void SetPassword(Player player, string password) =>
        database.Execute($"UPDATE players SET password = {Passwords.Hash(password)} WHERE id = {player.Id}");

    internal bool HasPassword(Player player, string password) =>
        database.Value<string>($"SELECT password FROM players WHERE id = {player.Id} AND password IS NOT NULL") is { } kept
        && Passwords.Fits(password, kept);

    internal static string NewSecret() => Convert.ToHexStringLower(RandomNumberGenerator.GetBytes(16));

    /// <summary>Begins a call: what an earlier one has left unfinished is forgotten.</summary>
    internal void Clear() => present.Clear();

    /// <summary>Writes down what the call has changed, for all who took part.</summary>
    internal void Save()
    {
        foreach (var player in present.Values)
            player.Save();
    }

    Player? Open(int id)
    {
        if (id != 0 && !present.ContainsKey(id))
            present[id] = new Player(this, database, id);
        return present.GetValueOrDefault(id);
    }

    // These secrets are long and random, so that one plain hash is enough.
    internal static string Hash(string secret) => Convert.ToHexStringLower(SHA256.HashData(Encoding.UTF8.GetBytes(secret)));
}

/// <summary>What a secret is good for. Their names go into what is stored.</summary>
enum Credential { Device, Payment }
