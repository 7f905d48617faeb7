using System.Text.Json;
using Google.Protobuf;
using Google.Protobuf.Reflection;
using Nerith.Api.DataUserInventory;
using Nerith.Api.User;

namespace Nerith.Server;

/// <summary>
/// One player during one call. Operations read and change what they like; all of it is stored together when the call
/// ends well, and none of it when it fails.
/// </summary>
public sealed class Player
{
    readonly Database database;
    readonly Dictionary<Type, IRecords> records = [];
    readonly Dictionary<Type, (object State, string Before)> states = [];
    readonly byte[] userBefore;

    internal Player(Realm realm, Database database, int id)
    {
        (Realm, this.database, Id) = (realm, database, id);
        User = UserData.Parser.ParseFrom(ReadSingle(UserData.Descriptor.FullName) ?? []);
        this.RecoverStamina();
        // The passing of time is no change by itself; it is written down with the next one.
        userBefore = User.ToByteArray();
        foreach (var (type, (state, _)) in states.ToList())
            states[type] = (state, JsonSerializer.Serialize(state, type));
    }

    public int Id { get; }

    public Realm Realm { get; }

    /// <summary>The player's own record, as every answer with a "user_data" carries it.</summary>
    public UserData User { get; }

    public Records<TUserItemInventory> Items => All<TUserItemInventory>();
    public Records<TUserCharacterInventory> Characters => All<TUserCharacterInventory>();
    public Records<TUserCardInventory> Cards => All<TUserCardInventory>();
    public Records<TUserWeaponInventory> Weapons => All<TUserWeaponInventory>();
    public Records<TUserHeroineInventory> Heroines => All<TUserHeroineInventory>();
    public Records<Api.DataUserDeck.Deck> Decks => All<Api.DataUserDeck.Deck>();

    /// <summary>The player's records of any kind that the protocol knows.</summary>
    public Records<T> All<T>() where T : class, IMessage<T>, new()
    {
        if (!records.TryGetValue(typeof(T), out var loaded))
            records[typeof(T)] = loaded = new Records<T>(
                database.Rows($"SELECT body FROM records WHERE player = {Id} AND kind = {Records<T>.Name}",
                    static row => row.GetFieldValue<byte[]>(0)),
                () => database.Value<int>($"UPDATE players SET keys = keys + 1 WHERE id = {Id} RETURNING keys"));
        return (Records<T>)loaded;
    }

    /// <summary>
    /// What only the server knows of the player, such as a running battle. New when there is none yet. It is kept under the
    /// name of its class, which must therefore stay.
    /// </summary>
    public T State<T>() where T : class, new()
    {
        if (!states.TryGetValue(typeof(T), out var entry))
        {
            var stored = ReadSingle(typeof(T).Name);
            var state = stored is null ? new T() : JsonSerializer.Deserialize<T>(stored)!;
            states[typeof(T)] = entry = (state, JsonSerializer.Serialize(state));
        }
        return (T)entry.State;
    }

    /// <summary>
    /// An answer that tells what the call has changed: the player's record, and in each of its lists the records that are
    /// new or different. Make it last, then add what else belongs into it.
    /// </summary>
    public T Answer<T>() where T : IMessage<T>, new()
    {
        var answer = new T();
        foreach (var field in answer.Descriptor.Fields.InFieldNumberOrder()
            .Where(static field => field.FieldType == FieldType.Message && !field.IsMap))
        {
            var type = field.MessageType.ClrType;
            if (type == typeof(UserData))
                field.Accessor.SetValue(answer, User);
            else if (!records.TryGetValue(type, out var touched))
                continue;
            else if (field.IsRepeated)
                foreach (var (_, record, _) in touched.Changed)
                    ((System.Collections.IList)field.Accessor.GetValue(answer)).Add(record);
            else if (touched.Changed.LastOrDefault().Record is { } record)
                field.Accessor.SetValue(answer, record);
        }
        return answer;
    }

    /// <summary>Writes down what has changed.</summary>
    internal void Save()
    {
        var isChanged = !User.ToByteArray().AsSpan().SequenceEqual(userBefore)
            || states.Any(static entry => JsonSerializer.Serialize(entry.Value.State, entry.Key) != entry.Value.Before)
            || records.Values.Any(static kept => kept.Changed.Any() || kept.Removed.Any());
        if (!isChanged)
            return;

        Write(UserData.Descriptor.FullName, 0, User.ToByteArray());
        foreach (var (type, (state, _)) in states)
            Write(type.Name, 0, JsonSerializer.SerializeToUtf8Bytes(state, type));
        foreach (var kept in records.Values)
        {
            foreach (var (key, _, body) in kept.Changed)
                Write(kept.Kind, key, body);
            foreach (var key in kept.Removed)
                database.Execute($"DELETE FROM records WHERE player = {Id} AND kind = {kept.Kind} AND key = {key}");
        }
    }

    byte[]? ReadSingle(string kind) =>
        database.Value<byte[]>($"SELECT body FROM records WHERE player = {Id} AND kind = {kind} AND key = 0");

    void Write(string kind, int key, byte[] body) =>
        database.Execute($"INSERT OR REPLACE INTO records (player, kind, key, body) VALUES ({Id}, {kind}, {key}, {body})");
}
