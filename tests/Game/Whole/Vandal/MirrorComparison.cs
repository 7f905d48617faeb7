using System.Collections;
using System.Reflection;
using Google.Protobuf;
using Nerith.Api.DataUserDating;
using Nerith.Api.DataUserInventory;
using Nerith.Networking;

namespace Nerith.Game.Tests;

/// <summary>Holds what the game believes of its player against what it would learn by logging in now.</summary>
static class MirrorComparison
{
    /// <summary>
    /// They move with time, or other players change them: the next answer tells. The screens that show them ask for themselves.
    /// </summary>
    static readonly HashSet<string> moving =
    [
        "stamina", "staminaRecoveryTime", "staminaRecoveryMaxTime", "challengeTicket", "ticketsToldAt", "<StaminaCountedAt>",
        "rank", "protectSuccess", "bounty",
        // Whether its hour had passed when that was told last, and the count of a day. What counts is the hour; quests ask on a new day.
        "isOpenLimitedShop", "openLimitedShopCount", "hardQuestChallengeRights"
    ];

    /// <summary>Not part of the account, or told by answers of their own.</summary>
    static readonly HashSet<string> separate =
    [
        "held", "loading", "<Loaded>", "timezone", "trainingData", "questRewards", "<LoginBonusList>", "scenarioQueue", "offeredThisLogin", "visitedHeroineId",
        "receiveMissionCount", "receiveBeginnerMissionCount", "receiveLimitedMissionCount", "isUpdateGacha", "receivePresentCount",
        "<DeviceDataList>",
        "<HomeMemberCharacterList>", "<HomeMemberCardList>", "lessonFrames", "charmLevels", "questsFetched", "assists", "questsDay",
        "highBountyChallenge", "<YellList>", "<LimitedPvPYellList>", "<EventList>", "<SoulPoints>", "exchangePoints", "heartScopeStatus",
        "heartScopes", "gains", "offerLimitAtList", "characterQuests", "<HardQuestRightsDay>",
        "<BeforePvPRank>", "<BeforePvPTotalWins>", "<BeforePvPContinuousWins>", "<BeforeRankMedal>", "<BeforeEther>"
    ];

    /// <summary>What differs, a line for each; none where all is as the server has it.</summary>
    public static async Task<List<string>> MirrorFaults(this TestPlayer player)
    {
        var told = await Fresh(player);
        var (held, now) = (Describe(LocalUser.Instance), Describe(told));
        told.Dispose();
        return
        [
            .. from key in held.Keys.Union(now.Keys).Order(StringComparer.Ordinal)
            let mine = held.GetValueOrDefault(key)
            let theirs = now.GetValueOrDefault(key)
            where mine != theirs
            select $"{key}: the game has {mine ?? "none"}, the server {theirs ?? "none"}"
        ];
    }

    static async Task<LocalUser> Fresh(TestPlayer player)
    {
        var fresh = (LocalUser)Activator.CreateInstance(typeof(LocalUser), nonPublic: true)!;
        var inventories = (await player.WaitFor(API.UserGetInventories(), "the inventories")).Response;
        var account = (await player.WaitFor(API.UserGet(), "the account")).Response;
        // A battle empties the lists, and they are filled again when they are needed.
        var quests = LocalUser.Instance.IsSetQuest() ? (await player.WaitFor(API.QuestGet(), "the quests")).Response : null;
        fresh.UpdateInventory(inventories);
        fresh.UpdateUser(account.UserData);
        var defense = ResumeSettings.Instance.PvPDefenseDeckId.Value;
        fresh.UpdateDeckSet(account.DeckSet);
        ResumeSettings.Instance.PvPDefenseDeckId.Value = defense;
        if (quests is not null)
            fresh.UpdateQuest(quests);
        // The game asks for these where it shows them, and knows no others.
        fresh.UpdateTUserWeaponMaterialInventory(Backstage.Own(static owner => owner.All<TUserWeaponMaterialInventory>().ToList())
            .Where(static material => LocalUser.Instance.GetTUserWeaponMaterialInventoryByMaterialId(material.WeaponMaterialId) is not null));
        var spots = Backstage.Own(static owner => owner.All<DateSpot>().ToList());
        fresh.UpdateDatingData(LocalUser.Instance.GetDatingListData()
            .Select(known => spots.Find(spot => spot.Id == known.Id) ?? new DateSpot { Id = known.Id }));
        return fresh;
    }

    static Dictionary<string, string> Describe(LocalUser user)
    {
        var facts = new Dictionary<string, string>();
        foreach (var field in typeof(LocalUser).GetFields(BindingFlags.Instance | BindingFlags.NonPublic))
        {
            var name = field.Name.Replace("k__BackingField", "");
            // Formation screens edit the decks in place and send them when they are left.
            if (!moving.Contains(name) && !separate.Contains(name) && (name != "decks" || Scenes.Active.Name != "Formation"))
                Add(facts, name.Trim('<', '>'), field.GetValue(user));
        }
        return facts;
    }

    static void Add(Dictionary<string, string> facts, string name, object? value)
    {
        if (value?.GetType() is { IsGenericType: true } type && type.GetGenericTypeDefinition() == typeof(ReactiveProperty<>))
            value = type.GetProperty("Value")!.GetValue(value);
        if (value is IEnumerable list and not string and not IMessage)
            foreach (var (index, item) in list.Cast<object>().Index())
                Add(facts, $"{name}[{IdOf(item) ?? index}]", item);
        else
            facts[name] = $"{value}";
    }

    static int? IdOf(object item) =>
        item is IMessage message && (Field(message, "id") ?? Field(message, "quest_id")) is int id ? id : null;

    static object? Field(IMessage message, string name) => message.Descriptor.FindFieldByName(name)?.Accessor.GetValue(message);
}
