using System.Text.Encodings.Web;
using System.Text.Json;

namespace Nerith.Engine;

/// <summary>
/// Small values by name that outlive the program. Changes are visible at once; <see cref="Save"/> writes them, all or
/// none. A value of another type than the one asked for counts as missing.
/// </summary>
public sealed class Preferences
{
    internal const string SecretFile = "secrets";

    static readonly JsonSerializerOptions format =
        new() { WriteIndented = true, Encoder = JavaScriptEncoder.UnsafeRelaxedJsonEscaping };
    static Preferences? game, secret;

    readonly SortedDictionary<string, object> values;
    readonly string path;
    readonly KeptFile store;
    readonly Vault? vault;
    FileDamage damage;
    string? folder;
    bool isChanged;

    internal Preferences(string path, Vault? vault = null)
    {
        this.path = path;
        this.vault = vault;
        store = new KeptFile(path);
        values = store.Read(file => Decode(vault is null ? file : vault.Open(file)), out damage) ?? new(StringComparer.Ordinal);
    }

    /// <summary>Settings and markers, as readable text.</summary>
    public static Preferences Game => Of(ref game, "preferences.json", isSecret: false);

    /// <summary>The values that prove who the player is. They are encrypted with a key that lies beside them.</summary>
    public static Preferences Secret => Of(ref secret, SecretFile, isSecret: true);

    /// <summary>How often a value has changed, for whoever keeps what was worked out from many of them.</summary>
    public int Changes { get; private set; }

    public int GetInt(string key, int missing = 0) => values.GetValueOrDefault(key) is int value ? value : missing;

    public string GetString(string key, string missing = "") =>
        values.GetValueOrDefault(key) is string value ? value : missing;

    public bool Has(string key) => values.ContainsKey(key);

    public void Set(string key, int value) => Put(key, value);

    public void Set(string key, string value) => Put(key, value);

    public void Delete(string key) => Note(values.Remove(key));

    /// <summary>The names that begin so.</summary>
    public IEnumerable<string> KeysWith(string beginning) =>
        values.Keys.Where(key => key.StartsWith(beginning, StringComparison.Ordinal));

    public void DeleteAll() => DeleteAll(except: []);

    public void DeleteAll(IReadOnlyCollection<string> except)
    {
        foreach (var key in values.Keys.Except(except).ToList())
            Delete(key);
    }

    /// <summary>What was wrong with the file when it was opened. Only the first caller is told.</summary>
    public FileDamage TakeDamage()
    {
        var found = damage;
        damage = FileDamage.None;
        return found;
    }

    /// <summary>Writes the changes. If that fails, the old file stays, and the next call tries again.</summary>
    /// <returns>Whether all of it is on the disk.</returns>
    public bool Save()
    {
        if (!isChanged)
            return true;
        try
        {
            var file = JsonSerializer.SerializeToUtf8Bytes(values, format);
            store.Write(vault is null ? file : vault.Seal(file));
            isChanged = false;
        }
        catch (Exception error) when (error is IOException or UnauthorizedAccessException)
        {
            Log.Error($"{path} could not be written: {error.Message}");
        }
        return !isChanged;
    }

    static Preferences Of(ref Preferences? known, string name, bool isSecret)
    {
        // Settings are read in every frame, so the path is not built each time.
        if (known?.folder != DataFolder.Path)
            known = new Preferences(DataFolder.At(name), isSecret ? new Vault(DataFolder.Keys) : null)
            {
                folder = DataFolder.Path
            };
        return known;
    }

    void Put(string key, object value)
    {
        Note(!value.Equals(values.GetValueOrDefault(key)));
        values[key] = value;
    }

    void Note(bool hasChanged)
    {
        isChanged |= hasChanged;
        Changes += hasChanged ? 1 : 0;
    }

    static SortedDictionary<string, object> Decode(byte[] file)
    {
        var read = JsonSerializer.Deserialize<Dictionary<string, JsonElement>>(file)
            ?? throw new JsonException("It holds no values.");
        var values = new SortedDictionary<string, object>(StringComparer.Ordinal);
        foreach (var (key, value) in read)
            values[key] = value.ValueKind == JsonValueKind.String ? value.GetString()! : value.GetInt32();
        return values;
    }
}
