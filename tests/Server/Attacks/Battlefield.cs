using Google.Protobuf;
using Nerith.Api.DataUserBattle;
using Nerith.Api.DataUserInventory;

namespace Nerith.Server.Tests;

/// <summary>
/// A server with players of all kinds. It looks after every request whether all is as it should be, and can go back to
/// how it was before.
/// </summary>
public sealed class Battlefield : IDisposable
{
    /// <summary>What a single request may add to all that is kept.</summary>
    const int MostBytes = 20_000;

    /// <summary>Operations that hand out what a player has earned before, or what is free.</summary>
    static readonly HashSet<string> rewarding =
    [
        "mission/receive", "mission/all_receive", "presentbox/receive", "raid/receive_reward", "myhome/get", "pvp/top", "pvp/end",
        "pvp/yell_send", "story/end", "dungeon/end", "tower/end", "training/get", "training/charge", "product/commit_purchase",
        "paxora/commit_transaction", "gacha/draw", "debugcrystal/add_crystal"
    ];

    /// <summary>Operations that change what other players have.</summary>
    static readonly HashSet<string> social =
    [
        "friend/follow", "friend/follow_release", "friend/follower_release", "pvp/end", "pvp/retire", "pvp/yell_send"
    ];

    readonly Testbed server = new(movesEvents: true);
    readonly Dictionary<Device, Dictionary<string, long>> wealth = [];

    // Ids of what only the rival has, and the follow codes of the veteran and the rival.
    readonly int[] ids;
    readonly string[] codes;

    public Battlefield()
        : this(hasResidents: false)
    {
    }

    internal Battlefield(bool hasResidents)
    {
        server.Dispatcher.Realm.IsForDevelopment = true;
        if (hasResidents)
            server.Dispatcher.Prepare(Residents.Settle);
        Veteran = NewVeteran();
        Rival = NewVeteran();
        Newcomer = server.NewPlayer();
        Pauper = NewVeteran();
        Miser = NewVeteran();
        Fighter = NewVeteran();
        Rival.Change(static player =>
        {
            player.GiveWeapon(102);
            player.Give(eRewardTypes.Character, Testbed.Master.Rows<MCharacter>()[^1].Id, 1);
            player.Give(eRewardTypes.Card, Testbed.Master.Rows<MCard>()[^1].Id, 1);
        });
        Rival.Call<Api.Friend.ResponseFollow>("friend/follow",
            new Api.Friend.RequestFollow { FollowCode = Veteran.User.FollowCode });
        ids = Rival.Read(static player => new[]
        {
            player.Weapons.Last().Id, player.Items.Last().Id, player.Characters.Last().CharacterId, player.Cards.Last().CardId
        });
        codes = [Veteran.User.FollowCode, Rival.User.FollowCode];
        Newcomer.Change(static player => player.State<PaymentLogins>().Hashes = [Realm.Hash(HonestRequest.PaymentToken)]);
        Pauper.Change(static player =>
        {
            player.Take(eRewardTypes.Money, 0, player.User.Money);
            player.Take(eRewardTypes.Crystal, Inventory.AnyCrystal, player.User.FreeCrystal + player.User.PaidCrystal);
            player.SpendStamina(player.User.Stamina.Stamina_);
            foreach (var item in player.Items)
                item.Quantity = 0;
        });
        Miser.Change(static player =>
        {
            foreach (var kind in (eRewardTypes[])[eRewardTypes.Money, eRewardTypes.FriendPoint, eRewardTypes.RankMedal])
                player.Give(kind, 0, player.RoomFor(kind, 0));
            foreach (var id in (int[])[GameDefine.FREE_CRYSTAL_ID, GameDefine.PAY_CRYSTAL_ID])
                player.Give(eRewardTypes.Crystal, id, player.RoomFor(eRewardTypes.Crystal, id));
            foreach (var item in player.Items)
                item.Quantity = GameDefine.ITEM_LIMIT_CAPACITY;
            foreach (var character in player.Characters)
                character.Fragment = GameDefine.ITEM_LIMIT_CAPACITY;
        });
        Call(Fighter, "dungeon/start", Honest(Fighter, "dungeon/start")!);
        // Like all else, the notes of what has changed are undone with a call that fails.
        server.Database.RunScript("""
            CREATE TEMP TABLE changes (owner, name);
            CREATE TEMP TRIGGER records_written AFTER INSERT ON records BEGIN INSERT INTO changes VALUES (NEW.player, NEW.kind); END;
            CREATE TEMP TRIGGER records_removed AFTER DELETE ON records BEGIN INSERT INTO changes VALUES (OLD.player, OLD.kind); END;
            CREATE TEMP TRIGGER states_written AFTER INSERT ON states BEGIN INSERT INTO changes VALUES (NEW.owner, NEW.name); END;
            CREATE TEMP TRIGGER states_removed AFTER DELETE ON states BEGIN INSERT INTO changes VALUES (OLD.owner, OLD.name); END;
            CREATE TEMP TABLE first_records AS SELECT * FROM records;
            CREATE TEMP TABLE first_states AS SELECT * FROM states;
            CREATE TEMP TABLE kept_records AS SELECT * FROM records;
            CREATE TEMP TABLE kept_states AS SELECT * FROM states;
            """);
    }

    /// <summary>A player who has unlocked everything.</summary>
    internal Device Veteran { get; }

    /// <summary>Another veteran, who follows the first.</summary>
    internal Device Rival { get; }

    internal Device Newcomer { get; }

    /// <summary>A veteran who has spent everything.</summary>
    internal Device Pauper { get; }

    /// <summary>A veteran with as much of everything as anybody can hold.</summary>
    internal Device Miser { get; }

    /// <summary>A veteran in the midst of a battle.</summary>
    internal Device Fighter { get; }

    internal DateTimeOffset Now { get => server.Now; set => server.Now = value; }

    public void Dispose() => server.Dispose();

    /// <summary>An honest request from a player; null if the player has nothing of which the request speaks.</summary>
    internal static IMessage? Honest(Device device, string path)
    {
        try
        {
            return device.Read(HonestRequest.All[path].Make);
        }
        catch (Exception lack) when (lack is InvalidOperationException or NullReferenceException or ArgumentOutOfRangeException)
        {
            return null;
        }
    }

    /// <summary>
    /// All variants of a request that a changed game could send. They also name what only the rival has.
    /// </summary>
    internal IEnumerable<IMessage> Mutate(IMessage request) => Mutations.Of(request, ids, codes);

    /// <summary>Brings everybody back to the beginning, and the veteran to where an operation can be called.</summary>
    internal void Prepare(string path) => Prepare(HonestRequest.All[path].After);

    /// <summary>Brings everybody back to the beginning, and lets the veteran take some steps from there.</summary>
    internal void Prepare(IEnumerable<string> steps)
    {
        server.Database.RunScript("""
            DELETE FROM records; INSERT INTO records SELECT * FROM first_records;
            DELETE FROM states; INSERT INTO states SELECT * FROM first_states
            """);
        foreach (var step in steps)
            Call(Veteran, step, Honest(Veteran, step)!);
        server.Database.RunScript("""
            DELETE FROM kept_records; INSERT INTO kept_records SELECT * FROM records;
            DELETE FROM kept_states; INSERT INTO kept_states SELECT * FROM states
            """);
        // Wrong passwords are remembered for so long.
        GoOn(GuessThrottle.Window);
    }

    /// <summary>Lets time pass, and forgets how all was before.</summary>
    internal void GoOn(TimeSpan pause)
    {
        server.Now += pause;
        server.Database.RunScript("DELETE FROM changes");
        wealth.Clear();
    }

    /// <summary>Brings everybody back to where <see cref="Prepare(IEnumerable{string})"/> has left them.</summary>
    internal void Undo() => server.Database.RunScript("""
        DELETE FROM records WHERE player IN (SELECT owner FROM changes);
        INSERT INTO records SELECT * FROM kept_records WHERE player IN (SELECT owner FROM changes);
        DELETE FROM states WHERE owner IN (SELECT owner FROM changes);
        INSERT INTO states SELECT * FROM kept_states WHERE owner IN (SELECT owner FROM changes);
        DELETE FROM changes
        """);

    /// <summary>Sends a request, and finds fault with what has come of it. Returns the refusal, or null.</summary>
    internal GameError? Attack(Device attacker, string path, IMessage request)
    {
        if (!wealth.TryGetValue(attacker, out var before))
            wealth[attacker] = before = attacker.Read(WealthOf);
        var bytes = Bytes();
        try
        {
            Call(attacker, path, request);
        }
        catch (GameError refusal)
        {
            Assert.True(Changes().Count == 0,
                $"{path} was refused and still changed {string.Join(", ", Changes())}\n{Short(request)}");
            return refusal;
        }
        catch (Exception failure)
        {
            Assert.Fail($"{path} has failed.\n{Short(request)}\n{failure}");
        }
        var growth = Bytes() - bytes;
        var fault = FaultOf(path, attacker.Read(static player => player.Id), before, attacker.Read(WealthOf))
            ?? (growth > MostBytes ? $"keeps {growth} bytes more" : null);
        Assert.True(fault is null, $"{path} {fault}\n{Short(request)}");
        return null;
    }

    static string Short(IMessage request) =>
        request.ToString() is { Length: > 600 } text ? text[..600] + "…" : $"{request}";

    /// <summary>Signs what needs a signature, as a changed game could.</summary>
    internal static Visitor Visit(Device device, IMessage request)
    {
        var result = Field("damage") ?? Field("end_type") ?? 0;
        var missions = Field("mission_result") as MissionResult;
        return device.Read(player =>
        {
            var signed = player.OpenBattle is not { } battle ? "" : BattleSignature.Text(
                battle.OtherPlayer == "" ? Battles.Nobody : battle.OtherPlayer, battle.DeckPower, (int)result, missions, battle.Seed);
            return device.Visit(signed) with { PaymentToken = HonestRequest.PaymentToken };
        });

        object? Field(string name) => request.Descriptor.FindFieldByName(name)?.Accessor.GetValue(request);
    }

    /// <summary>A player's belongings by their names. None may ever be below zero.</summary>
    internal static Dictionary<string, long> WealthOf(Player player)
    {
        var user = player.User;
        var numbers = new Dictionary<string, long>
        {
            ["money"] = user.Money, ["free crystals"] = user.FreeCrystal, ["paid crystals"] = user.PaidCrystal, ["friend points"] = user.FriendPoint,
            ["medals"] = user.Medal, ["stamina"] = user.Stamina.Stamina_, ["matches"] = user.PvpChallengeTicket.Num,
            ["hard quests"] = user.HardQuestRights, ["pass"] = user.Xp, ["exp"] = user.Exp
        };
        foreach (var item in player.Items)
            numbers[$"item {item.ItemId}"] = item.Quantity;
        foreach (var ticket in player.All<TUserGachaTicketInventory>())
            numbers[$"ticket {ticket.GachaTicketId}"] = ticket.Quantity;
        foreach (var character in player.Characters)
        {
            numbers[$"pieces of {character.CharacterId}"] = character.Fragment;
            numbers[$"character {character.CharacterId}"] = character.GetAt == ""
                ? 0
                : character.Exp + character.Rare + character.SkillLevel;
        }
        foreach (var card in player.Cards)
            numbers[$"card {card.CardId}"] = 1 + card.Exp + card.SkillExp + card.LimitBreakTimes;
        foreach (var weapons in player.Weapons.GroupBy(static weapon => weapon.WeaponId))
            numbers[$"weapons {weapons.Key}"] = weapons.Sum(static weapon => 1 + weapon.Exp);
        foreach (var purse in user.EventStatusList)
            numbers[$"medals of {purse.EventId}"] = purse.EventCurrency;
        return numbers;
    }

    Device NewVeteran() => server.NewPlayer(HonestRequest.MakeVeteran);

    internal static void Call(Device device, string path, IMessage request) =>
        device.Send(path, request, Visit(device, request));

    string? FaultOf(string path, int attacker, Dictionary<string, long> before, Dictionary<string, long> after)
    {
        var gains = after.Where(entry => entry.Value > before.GetValueOrDefault(entry.Key)).ToList();
        var hasPaid = before.Any(entry => entry.Value > after.GetValueOrDefault(entry.Key));
        var others = social.Contains(path) ? [] : Changes(attacker);
        if (others.Count > 0)
            return $"changed what belongs to others: {string.Join(", ", others)}";
        if (after.FirstOrDefault(static entry => entry.Value < 0) is { Key: { } poor })
            return $"left {poor} below zero";
        return !hasPaid && gains.Count > 0 && !rewarding.Contains(path)
            ? $"brought for nothing: {string.Join(", ", gains)}"
            : null;
    }

    /// <summary>
    /// What has been written, by its owner and its kind. If a player is named, without what belongs to the player or
    /// the realm.
    /// </summary>
    internal List<string> Changes(int player = 0) => server.Database.Rows(
        $"SELECT DISTINCT owner || ' ' || name FROM changes WHERE {player} = 0 OR owner NOT IN (0, {player})", static row => row.GetString(0));

    long Bytes() => server.Database.Value<long>(
        $"SELECT (SELECT sum(length(body)) FROM records) + (SELECT sum(length(body)) FROM states)");
}
