using Nerith.Api.DataUserDating;
using Nerith.Game.Tests.Quests;
using Nerith.Game.Tests.Units;
using Nerith.Server;
using static Nerith.Master.MasterData0.Types;
using static Nerith.Master.MasterData1.Types;
using static Nerith.Master.MasterData2.Types;

namespace Nerith.Game.Tests;

/// <summary>Who the vandal is.</summary>
static partial class Havoc
{
    public static readonly (string Name, Action<Account>? Seed)[] Accounts = [("new", null), ("middle", Middle), ("rich", Rich)];

    /// <summary>The player has finished the first chapters, and has something of most things.</summary>
    static void Middle(Account account)
    {
        Travel.Before(301)(account);
        (account.User.Level, account.User.Exp) = (25, account.Realm.Master.Curve(eExpType.Player).Stage(25)!.Exp);
        foreach (var character in account.Characters)
            account.GainExp(character, 100_000);
        Stock(account, 30);
    }

    /// <summary>Everything is open, and the player has all there is.</summary>
    static void Rich(Account account)
    {
        Collector.OwnsEverything(account);
        foreach (var category in Enum.GetValues<BattleCategory>())
            foreach (var quest in Server.Quest.All(account.Realm.Master, category))
            {
                account.Enter(quest).Clears = 1;
                account.Enter(quest).Stars.UnionWith([0, 1, 2]);
            }
        account.User.TutorialFlags = -1;
        (account.User.Level, account.User.Exp) = (90, account.Realm.Master.Curve(eExpType.Player).Stage(90)!.Exp);
        foreach (var heroine in account.Heroines)
            account.GainExp(heroine, account.Realm.Master.Curve(eExpType.Heroine).Stage(20)!.Exp);
        foreach (var outing in account.Realm.Master.Rows<MDating>())
            if (account.All<DateSpot>().All(spot => spot.Id != outing.Id))
                account.All<DateSpot>().Add(new() { Id = outing.Id, SpotExp = 500 });
        Stock(account, 5000);
    }

    /// <summary>All parts of the game are open, and there are materials for each.</summary>
    static void Equipped(Account account)
    {
        Travel.Before(301)(account);
        account.User.TutorialFlags = -1;
        Stock(account, 500);
    }

    static Action<Account> With(Action<Account> more) => account =>
    {
        Equipped(account);
        more(account);
    };

    /// <summary>The player has more weapons than anyone carries.</summary>
    static void Armed(Account account)
    {
        Equipped(account);
        account.Give(eRewardTypes.Weeapon, 102, 2);
        account.Give(eRewardTypes.Weeapon, 201, 30);
    }

    /// <summary>A little is missing to the third level of Riese's market and to the last of Mireille's.</summary>
    static void Traveller(Account account)
    {
        Equipped(account);
        foreach (var (spot, level) in new[] { (11, OutingRules.LevelForNextSpot), (21, OutingRules.TopSpotLevel) })
        {
            var exp = account.Realm.Master.Curve(eExpType.Dating).Stage(level)!.Exp - 10;
            if (account.All<DateSpot>().FirstOrDefault(place => place.Id == spot) is { } known)
                known.SpotExp = exp;
            else
                account.All<DateSpot>().Add(new() { Id = spot, SpotExp = exp });
        }
    }

    /// <summary>The player knows everyone, and the heroines have told everything.</summary>
    static void Confidante(Account account)
    {
        Armed(account);
        foreach (var character in account.Realm.Master.Rows<MCharacter>())
            account.Give(eRewardTypes.Character, character.Id, 1);
        foreach (var card in account.Realm.Master.Rows<MCard>())
            account.Give(eRewardTypes.Card, card.Id, 1);
        foreach (var story in account.Realm.Master.Rows<MHeroineScenario>())
            account.Give(eRewardTypes.Scenario, story.Id, 1);
        foreach (var line in account.Realm.Master.File2.MRewardVoice)
            account.Give(eRewardTypes.Voice, line.Id, 1);
    }

    /// <summary>Riese's board lacks nothing but her voice.</summary>
    static void Confessor(Account account)
    {
        Equipped(account);
        var riese = account.Character(1)!;
        foreach (var node in account.Realm.Master.Rows<MHeartScope>()
            .Where(node => node.CharacterId == riese.CharacterId && node.RewardType != (int)eRewardTypes.Voice))
            GrowthBoard.Release(riese, node);
    }

    /// <summary>The party wins early battles in a turn, and may skip them.</summary>
    static void Leader(Account account)
    {
        Equipped(account);
        account.MakeSkippable(BattleCategory.MainQuest, StoryQuest);
        account.CountForPedlar(LimitedShop.StaminaPerVisit - 1);
        foreach (var character in account.Characters)
            account.GainExp(character, 1_000_000);
    }

    /// <summary>All that the player has done waits to be rewarded.</summary>
    static void Busy(Account account)
    {
        Equipped(account);
        account.User.PaidCrystal = GameDefine.SPECIAL_BATTLE_PASS_PRICE;
        account.GainTierXp(13_400);
        foreach (var task in Enum.GetValues<eMissionCategory>())
            account.CountDeed(task, 50);
        account.SendPresent(eRewardTypes.Character, 50, 1, ePresentReasonType.Other);
        account.SendPresent(eRewardTypes.Card, 169, 1, ePresentReasonType.Other);
        foreach (var item in account.Items.Take(3))
            account.SendPresent(eRewardTypes.Item, item.ItemId, 1, ePresentReasonType.Other);
    }

    static void Stock(Account account, int share)
    {
        foreach (var item in account.Realm.Master.Rows<MItem>())
            account.Give(eRewardTypes.Item, item.Id, share);
        foreach (var material in account.Realm.Master.Rows<MWeaponMaterial>())
            account.Give(eRewardTypes.WeaponMaterial, material.Id, share);
        foreach (var ticket in account.Realm.Master.Rows<MGachaTicket>())
            account.Give(eRewardTypes.GachaTicket, ticket.Id, Math.Min(share, 50));
        foreach (var character in account.Characters)
            account.Give(eRewardTypes.Fragment, character.CharacterId, share / 10);
        account.Give(eRewardTypes.Money, 0, share * 10_000);
        account.Give(eRewardTypes.Crystal, GameDefine.FREE_CRYSTAL_ID, share * 100);
        account.Give(eRewardTypes.FriendPoint, 0, share * 100);
        account.Give(eRewardTypes.RankMedal, 0, share * 10);
        account.User.Stamina.Stamina_ = 900;
    }
}
