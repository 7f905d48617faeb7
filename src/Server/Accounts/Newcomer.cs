using System.Text.Json;
using Google.Protobuf;
using Nerith.Api.DataUserDeck;
using Nerith.Api.User;

namespace Nerith.Server;

/// <summary>
/// What every new player begins with, as content/Server/newcomer.json lists it in the protocol's own records.
/// </summary>
static class Newcomer
{
    static readonly JsonElement start =
        JsonDocument.Parse(File.ReadAllBytes(ContentFolder.At("Server/newcomer.json"))).RootElement;

    /// <param name="isTaught">Whether the player knows the game already and skips the first tutorials.</param>
    public static void Equip(Player player, string name, bool isTaught)
    {
        var account = Read(ResponseGet.Parser, "account");
        var things = Read(ResponseGetInventories.Parser, "inventories");
        player.User.MergeFrom(account.UserData);
        player.User.Name = string.IsNullOrWhiteSpace(name) ? GameDefine.DefaultUserName : name;
        if (isTaught)
            player.User.TutorialFlags = start.GetProperty("taughtTutorialFlags").GetInt64();
        else
            MoveCaptainBack(account.DeckSet.DeckList);
        foreach (var (index, row) in account.DeckSet.DeckList.Index())
            player.Decks.Add(new(row) { Id = index + 1 });
        Add(player, things.TUserCardInventoryList);
        Add(player, things.TUserItemInventoryList);
        Add(player, things.TUserWeaponInventoryList);
        Add(player, things.TUserHeroineInventoryList);
        Add(player, things.TUserCharacterInventoryList);
        Add(player, things.TUserGachaTicketInventoryList);
        Add(player, things.TUserScenarioInventoryList);
        Add(player, things.TUserTitleInventoryList);
    }

    /// <summary>
    /// Has the captain and another heroine of the first party change places. The tutorial in forming a party replaces whoever stands
    /// first, and that must not be the captain, who has just saved the player in the prologue.
    /// </summary>
    static void MoveCaptainBack(IList<Deck> rows)
    {
        const int first = 0, other = 2;
        var captain = rows[first].CharacterId;
        rows[first].CharacterId = rows[other].CharacterId;
        rows[other].CharacterId = captain;
    }

    static T Read<T>(MessageParser<T> parser, string name) where T : IMessage<T> =>
        parser.ParseJson(start.GetProperty(name).GetRawText());

    static void Add<T>(Player player, IEnumerable<T> records) where T : class, IMessage<T>, new()
    {
        foreach (var record in records)
            player.All<T>().Add(record);
    }
}
