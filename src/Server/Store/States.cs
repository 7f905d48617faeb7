using System.Reflection;
using System.Text.Json;
using System.Text.Json.Serialization;
using Google.Protobuf;

namespace Nerith.Server;

/// <summary>
/// The states of one owner: what only the server knows of a player or of the realm, such as a running battle. A state
/// is a class with a <see cref="StateAttribute"/>, kept as the JSON of its properties. Changing it is enough: it is
/// written down when the call ends well.
/// </summary>
sealed class States(Database database, int owner)
{
    /// <summary>The owner id under which states of the whole server are kept, which belong to no player.</summary>
    public const int Nobody = 0;

    static readonly JsonSerializerOptions json = new() { Converters = { new MessageConverter() } };

    readonly Dictionary<(string Name, string Key), Entry> loaded = [];

    public bool HasChanged => loaded.Values.Any(static entry => entry.Text != entry.Settled);

    /// <summary>
    /// The state under a key. If there is none yet, it is a new one, which is kept once it is changed.
    /// </summary>
    public T Get<T>(string key) where T : class, new()
    {
        var name = StateAttribute.NameOf(typeof(T));
        if (!loaded.TryGetValue((name, key), out var entry))
        {
            var stored = database.Value<string>(
                $"SELECT body FROM states WHERE owner = {owner} AND name = {name} AND key = {key}");
            loaded[(name, key)] = entry = new Entry(
                stored is null ? new T() : JsonSerializer.Deserialize<T>(stored, json)!);
        }
        return (T)entry.State;
    }

    /// <summary>Puts a state under a key, in place of one that may be there.</summary>
    public T Add<T>(string key, T state) where T : class, new()
    {
        loaded[(StateAttribute.NameOf(typeof(T)), key)] = new Entry(state, isStored: false);
        return state;
    }

    /// <summary>The keys under which states of a kind are kept, or will be when the call ends.</summary>
    public IReadOnlyList<string> Keys<T>()
    {
        var name = StateAttribute.NameOf(typeof(T));
        var stored = database.Rows($"SELECT key FROM states WHERE owner = {owner} AND name = {name}",
            static row => row.GetString(0));
        var unsaved = loaded.Where(entry => entry.Key.Name == name && entry.Value.IsUnsaved);
        return [.. stored.Union(unsaved.Select(static entry => entry.Key.Key))];
    }

    public void Remove<T>(string key)
    {
        var name = StateAttribute.NameOf(typeof(T));
        loaded.Remove((name, key));
        database.Execute($"DELETE FROM states WHERE owner = {owner} AND name = {name} AND key = {key}");
    }

    /// <summary>Lets changes that were made so far not count as such. They are written with the next one.</summary>
    public void Settle()
    {
        foreach (var entry in loaded.Values)
            entry.Settled = entry.Text;
    }

    public void Save()
    {
        foreach (var ((name, key), entry) in loaded.Where(static entry => entry.Value.IsUnsaved))
            database.Execute(
                $"INSERT OR REPLACE INTO states (owner, name, key, body) VALUES ({owner}, {name}, {key}, {entry.Text})");
    }

    sealed class Entry
    {
        readonly string stored;

        public Entry(object state, bool isStored = true)
        {
            State = state;
            Settled = stored = isStored ? Text : "";
        }

        public object State { get; }
        public string Settled { get; set; }
        public string Text => JsonSerializer.Serialize(State, State.GetType(), json);
        public bool IsUnsaved => Text != stored;
    }

    /// <summary>
    /// A message of the protocol inside a state is kept as its bytes, which survive the renaming of its fields.
    /// </summary>
    sealed class MessageConverter : JsonConverter<IMessage>
    {
        public override bool CanConvert(Type type) => type.IsAssignableTo(typeof(IMessage));

        public override IMessage Read(ref Utf8JsonReader reader, Type type, JsonSerializerOptions options)
        {
            var message = (IMessage)Activator.CreateInstance(type)!;
            message.MergeFrom(reader.GetBytesFromBase64());
            return message;
        }

        public override void Write(Utf8JsonWriter writer, IMessage message, JsonSerializerOptions options) =>
            writer.WriteBase64StringValue(message.ToByteArray());
    }
}

/// <summary>The name under which a state is kept. Changing it, unlike the class's, needs a migration.</summary>
[AttributeUsage(AttributeTargets.Class)]
sealed class StateAttribute(string name) : Attribute
{
    static readonly Dictionary<Type, string> names = NamesOf(typeof(StateAttribute).Assembly.GetTypes());

    string Name => name;

    public static string NameOf(Type type) => names.GetValueOrDefault(type)
        ?? throw new InvalidOperationException($"{type.Name} cannot be kept without a name. Give it [State(\"…\")].");

    internal static Dictionary<Type, string> NamesOf(IEnumerable<Type> types)
    {
        var named = types.Where(static type => type.IsDefined(typeof(StateAttribute)))
            .ToDictionary(static type => type, static type => type.GetCustomAttribute<StateAttribute>()!.Name);
        var twins = named.GroupBy(static state => state.Value).FirstOrDefault(static states => states.Count() > 1);
        if (twins is null)
            return named;
        var clashing = string.Join(" and ", twins.Select(static state => state.Key));
        throw new InvalidOperationException($"{clashing} are both kept as \"{twins.Key}\". Rename the new one.");
    }
}
