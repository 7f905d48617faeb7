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
    readonly States states;
    readonly List<Announcement> announcements = [];
    readonly byte[] userBefore;

    internal Player(Realm realm, Database database, int id)
    {
        (Realm, this.database, Id) = (realm, database, id);
        states = new States(database, id);
        User = UserData.Parser.ParseFrom(Read(UserData.Descriptor.FullName).SingleOrDefault() ?? []);
        this.RecoverStamina();
        this.RecoverMatchTickets();
        this.RecoverHardTries();
        this.TurnSeason();
        this.RenewLimitedShop();
        this.RenewSpending();
        // The passing of time alone is no reason to write the player's records. It is written with the next change.
        userBefore = User.ToByteArray();
        states.Settle();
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

    /// <summary>The player's characters, cards and weapons, in the form that the rules of parties take.</summary>
    public OwnedUnits Units =>
        new(Realm.Master, Characters.Where(static character => character.GetAt != ""), Cards, Weapons);

    /// <summary>The player's records of a kind that is declared with a <see cref="RecordKindAttribute"/>.</summary>
    public Records<T> All<T>() where T : class, IMessage<T>, new()
    {
        if (!records.TryGetValue(typeof(T), out var loaded))
        {
            var kind = RecordKindAttribute.Of<T>();
            records[typeof(T)] = loaded = new Records<T>(kind, Read(kind.Name), NextNumber);
        }
        return (Records<T>)loaded;
    }

    /// <summary>What only the server knows of the player; see <see cref="States"/>.</summary>
    public T State<T>() where T : class, new() => states.Get<T>("");

    /// <summary>Tells all listeners what has happened to the player.</summary>
    public void Raise(Announcement news)
    {
        announcements.Add(news);
        Listeners.Tell(this, news);
    }

    /// <summary>What has been raised during this call, for its answer.</summary>
    public IEnumerable<T> Announced<T>() where T : Announcement => announcements.OfType<T>();

    /// <summary>
    /// An answer that tells what the call has changed: the player's record, and in each of its lists the records that
    /// are new or different. Make it last, then add what else belongs into it.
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

    /// <summary>The records of a kind that are new or different since the call began.</summary>
    internal IEnumerable<T> Changed<T>() where T : class, IMessage<T>, new() =>
        records.TryGetValue(typeof(T), out var loaded) ? loaded.Changed.Select(static change => (T)change.Record) : [];

    /// <summary>Writes down what has changed.</summary>
    internal void Save()
    {
        this.RankForHeroines();
        var isChanged = !User.ToByteArray().AsSpan().SequenceEqual(userBefore)
            || states.HasChanged
            || records.Values.Any(static kept => kept.Changed.Any() || kept.Removed.Any());
        if (!isChanged)
            return;

        Write(UserData.Descriptor.FullName, "", User.ToByteArray());
        states.Save();
        foreach (var kept in records.Values)
        {
            foreach (var (key, _, body) in kept.Changed)
                Write(kept.Kind, key, body);
            foreach (var key in kept.Removed)
                database.Execute($"DELETE FROM records WHERE player = {Id} AND kind = {kept.Kind} AND key = {key}");
        }
    }

    List<byte[]> Read(string kind) =>
        database.Rows($"SELECT body FROM records WHERE player = {Id} AND kind = {kind}",
            static row => row.GetFieldValue<byte[]>(0));

    int NextNumber() => database.Value<int>($"UPDATE players SET keys = keys + 1 WHERE id = {Id} RETURNING keys");

    void Write(string kind, string key, byte[] body) =>
        database.Execute(
            $"INSERT OR REPLACE INTO records (player, kind, key, body) VALUES ({Id}, {kind}, {key}, {body})");
}
