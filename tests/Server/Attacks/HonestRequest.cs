using Google.Protobuf;
using Nerith.Api.DataUserBattle;
using static Nerith.General.BattleCategory;

namespace Nerith.Server.Tests;

/// <summary>
/// One request for every operation that an honest game could send for a veteran, and the operations that have to come
/// before it.
/// </summary>
sealed record HonestRequest(string Path, Func<Player, IMessage> Make, params string[] After)
{
    public const string Password = "Himitsu123", PaymentToken = "logged in";

    const int Riese = 1, Mireille = 2, Tea = 1;

    const string Receipt = """{"orderId":"one","productId":"varcite_1500_200"}""";

    static readonly string password = Passwords.Hash(Password);

    static MasterTables Master => Testbed.Master;

    /// <summary>The requests that have fields; all others are empty.</summary>
    static readonly HonestRequest[] written =
    [
        // Accounts and friends
        new("alignment/connect_user", static player => new Api.Alignment.RequestConnectUser
        {
            UserCode = player.Realm.UserCodeOf(player), Password = Password
        }),
        new("orvex/check_login", static _ => new Api.Orvex.RequestCheckLogin { OffsetTimeSec = 1 }),
        new("regist/create_smartphone", static _ => new Api.Regist.RequestCreateSmartphone { Name = "ミラ" }),
        new("user/set_alignment_password", static _ => new Api.User.RequestSetAlignmentPassword { Password = Password }),
        new("user/set_tutorial_flag", static _ => new Api.User.RequestSetTutorialFlag { FlagNo = 37 }),
        new("user/info", static player => new Api.User.RequestInfo { FollowCode = Other(player) }),
        new("user/update", static player => new Api.User.RequestUpdate
        {
            Name = "ミラ", Nickname = "ミー", CommentId = 11, WordId1 = 3, WordId2 = 8,
            TitleId = player.User.TitleId, Birthday = "2/29",
            FavoriteCharacterId = Riese, FriendCharacterId = Mireille
        }),
        new("friend/follow", static player => new Api.Friend.RequestFollow { FollowCode = Other(player) }),
        new("friend/follow_release", static player => new Api.Friend.RequestFollowRelease
        {
            FollowCode = Other(player)
        }, "friend/follow"),
        new("friend/follower_release", static player => new Api.Friend.RequestFollowerRelease
        {
            FollowCode = player.State<Friends.Ties>().Followers[0]
        }),
        new("heroine/costume", static _ => new Api.Heroine.RequestCostume { CharacterId = Riese }),
        new("myhome/set_member", static player => new Api.Myhome.RequestSetMember
        {
            CharacterIdList = { player.Characters.Take(4).Select(static owned => owned.CharacterId) },
            CardIdList = { player.Cards.Take(3).Select(static card => card.CardId).Append(0) }
        }),
        new("profile/get_letter", static _ => new Api.Profile.RequestGetLetter { PageNo = 1 }),
        new("profile/get_letter_details", static _ => new Api.Profile.RequestGetLetterDetails { UserLetterId = Riese }),
        new("ranking/get", static _ => new Api.Ranking.RequestGet
        {
            RankingType = (int)RankingType.Heroine, HeroineId = Riese, Top = 1, Bottom = 50
        }),
        new("ranking/get_reward_list", static _ => new Api.Ranking.RequestGetRewardList { RankingType = 1 }),

        // Growth
        new("card/grow", static player => new Api.Card.RequestGrow
        {
            BaseId = player.Cards.First().CardId, UserItemInventoryIdList = { RecordOf(player, 201) }, ItemQuantityList = { 2 },
            Money = 200
        }),
        new("card/upgrade_skill", static player => new Api.Card.RequestUpgradeSkill
        {
            CardId = player.Cards.First().CardId, ItemIdList = { 130 }, ItemQuantityList = { 2 }, Money = 200
        }),
        new("character/grow", static player => new Api.Character.RequestGrow
        {
            CharacterId = Riese, ItemIdList = { RecordOf(player, 21) }, ItemQuantityList = { 2 }, Money = 200
        }),
        new("character/increase", static player => new Api.Character.RequestIncrease
        {
            CharacterId = Riese, FragmentCount = GameDefine.GetRequireFragment(player.Character(Riese)!.Rare)
        }),
        new("weapon/grow", static player => new Api.Weapon.RequestGrow
        {
            UserWeaponInventoryId = SpareWeapon(player, 101), ItemIdList = { RecordOf(player, 140) }, ItemQuantityList = { 2 },
            Money = 400
        }),
        new("weapon/create", static player => new Api.Weapon.RequestCreate
        {
            WeaponId = 103, UserWeaponInventoryId = SpareWeapon(player, 102),
            ItemIdList = { Master.Get<MWeapon>(103).Materials().Select(static material => material.Id) },
            ItemQuantityList = { Master.Get<MWeapon>(103).Materials().Select(static material => material.Quantity) }
        }),
        new("weapon/lock", static player => new Api.Weapon.RequestLock
        {
            UserWeaponInventoryId = SpareWeapon(player, 102), IsLock = 1
        }),
        new("weapon/sell", static player => new Api.Weapon.RequestSell
        {
            UserWeaponInventoryIdList = { SpareWeapon(player, 101), SpareWeapon(player, 102) }
        }),
        new("heartscope/release", static _ => new Api.Heartscope.RequestRelease
        {
            CharacterId = Riese, NodeId = 2, ItemIdList = { NodeOf(2).ConsumeId }, ItemQuantityList = { NodeOf(2).ConsumeQuantity }
        }),
        new("sphereboard/release", static _ => new Api.Sphereboard.RequestRelease { Id = NodeOf(2).Id }),
        new("deck/set", static player => new Api.Deck.RequestSet { DeckList = { player.Party(1) } }),
        new("training/set_member", static _ => new Api.Training.RequestSetMember
        {
            CharacterIdList = { Enumerable.Range(0, LessonRules.MostFrames).Select(static frame => frame == 0 ? Riese : 0) }
        }),
        new("training/charge", static _ => new Api.Training.RequestCharge
        {
            ItemIdList = { Master.Rows<MTrainingItem>().Take(2).Select(static row => row.ItemId) }, ItemQuantityList = { 1, 0 }
        }),
        new("dating/start", static _ => new Api.Dating.RequestStart { DatingId = Master.Rows<MDating>()[0].Id }),
        new("dating/cancel", static _ => new Api.Dating.RequestCancel
        {
            DatingId = Master.Rows<MDating>()[0].Id
        }, "dating/start"),
        new("dating/end", static _ => new Api.Dating.RequestEnd
        {
            DatingId = Master.Rows<MDating>()[0].Id,
            ItemIdList = { Master.Rows<MDatingItem>().Take(2).Select(static row => row.ItemId) },
            ItemQuantityList = { 1, 2 }
        }, "dating/start"),
        new("scenario/complete", static player => new Api.Scenario.RequestComplete
        {
            HeroineScenarioId = player.All<Api.DataUserInventory.TUserScenarioInventory>().First().ScenarioId
        }),

        // Quests and battles
        new("story/start", static _ => Fighting.Start(MainQuest, 102).Body),
        new("story/end", static _ => new Api.Story.RequestEnd
        {
            QuestType = (int)MainQuest, EndType = 1, MissionResult = Missions()
        }, "story/start"),
        new("story/skip", static _ => Fighting.Skip(MainQuest, 102, runs: 2).Body),
        new("dungeon/start", static _ => Fighting.Start(Dungeon, 101).Body),
        new("dungeon/end", static _ => new Api.Dungeon.RequestEnd { EndType = 1, MissionResult = Missions() }, "dungeon/start"),
        new("dungeon/skip", static _ => Fighting.Skip(Dungeon, 101, runs: 2).Body),
        new("dungeon/recovery", static _ => new Api.Dungeon.RequestRecovery { Type = 1 }, "dungeon/skip"),
        new("tower/start", static _ => Fighting.Start(Tower, 1).Body),
        new("tower/end", static _ => new Api.Tower.RequestEnd { EndType = 1 }, "tower/start"),
        new("battle/start", static _ => new Api.Battle.RequestStart { BattleId = Master.Rows<MBattle>()[0].Id, DeckNo = 1 }),
        new("debugbattle/start", static _ => new Api.Battle.RequestStart { BattleId = Master.Rows<MBattle>()[0].Id, DeckNo = 1 }),
        new("battle/end", static _ => new Api.Battle.RequestEnd { EndType = 1, MissionResult = Missions() }, "battle/start"),
        new("user/recover_stamina", static _ => new Api.User.RequestRecoverStamina { Count = 2 }),
        new("user/use_item", static player => new Api.User.RequestUseItem
        {
            UserItemInventoryIdList = { RecordOf(player, Tea) }, ItemQuantityList = { 2 }
        }),

        // Matches and raids
        new("pvp/top", static _ => new Api.Pvp.RequestTop { IsLimited = true }),
        new("pvp/get_list", static _ => new Api.Pvp.RequestGetList { IsLimited = true }, "pvp/top"),
        new("pvp/history", static _ => new Api.Pvp.RequestHistory { IsLimited = true }),
        new("pvp/set_deck", static player => new Api.Pvp.RequestSetDeck { DeckList = { player.Party(2) } }),
        new("pvp/start", static player => new Api.Pvp.RequestStart
        {
            TargetFollowCode = player.State<MatchLog>().Rivals[0], DeckNo = 1
        },
            "pvp/top", "pvp/get_list"),
        new("pvp/end", static _ => new Api.Pvp.RequestEnd { EndType = 1 }, "pvp/top", "pvp/get_list", "pvp/start"),
        new("pvp/yell_send", static player => new Api.Pvp.RequestYellSend
        {
            TargetFollowCode = player.State<MatchLog>().Cheerable, StampId = 3
        }, "pvp/top", "pvp/get_list", "pvp/start", "pvp/end"),
        new("raid/encounter", static _ => new Api.Raid.RequestEncounter { Difficulty = 1, DeckNo = 1 }),
        new("raid/end_battle", static player => new Api.Raid.RequestEndBattle
        {
            EndType = 1, Damage = player.OwnRaid()!.Hp
        }, "raid/encounter"),
        new("raid/receive_reward", static player => new Api.Raid.RequestReceiveReward { UserRaidBattleId = player.OwnRaid()!.Id },
            "raid/encounter", "raid/end_battle"),
        new("raid/get_detail", static player => new Api.Raid.RequestGetDetail
        {
            UserRaidBattleId = player.OwnRaid()!.Id
        }, "raid/encounter"),
        new("raid/request_relief", static player => new Api.Raid.RequestRequestRelief
        {
            UserRaidBattleId = player.OwnRaid()!.Id, State = (int)eRaidState.HelpRequestForAll
        }, "raid/encounter"),
        new("raid/start_battle", static player => new Api.Raid.RequestStartBattle
        {
            UserRaidBattleId = player.OwnRaid()!.Id, DeckNo = 1, RetryFlag = true, DiscovererFollowCode = player.User.FollowCode
        }, "raid/encounter"),

        // Missions, presents and trade
        new("mission/get", static _ => new Api.Mission.RequestGet { EventId = 2 }),
        new("mission/receive", static player => new Api.Mission.RequestReceive { UserMissionId = 1 }),
        new("mission/all_receive", static _ => new Api.Mission.RequestAllReceive { TabType = (int)eMissionType.Daily }),
        new("presentbox/get", static _ => new Api.Presentbox.RequestGet { Page = 1 }),
        new("presentbox/history", static _ => new Api.Presentbox.RequestHistory { Page = 1 }),
        new("presentbox/receive", static player => new Api.Presentbox.RequestReceive
        {
            Page = 1, IdList = { player.State<PresentBox>().Waiting.Select(static present => present.Id) }
        }),
        new("battlepass/buy_xp", static _ => new Api.Battlepass.RequestBuyXp { BuyQuantity = 2 }),
        new("exchange/change", static _ => new Api.Exchange.RequestChange
        {
            ExchangeId = Master.Rows<MExchange>()[0].Id, ChangeCount = 2
        }),
        new("piece/exchange", static _ => new Api.Piece.RequestExchange { CharacterId = Riese, GetFragmentNum = 2 }),
        new("gacha/draw", static player => new Api.Gacha.RequestDraw
        {
            GachaSellId = player.OfferedGachas().First(static offer => offer.Price > 0).GachaSellId
        }),
        new("soul/trade", static _ => new Api.Soul.RequestTrade { GachaId = 2, TargetNo = { 1, 2 } }) { IsRefused = true },
        new("shop/get", static _ => new Api.Shop.RequestGet { EventId = 2 }),
        new("shop/buy", static player => new Api.Shop.RequestBuy
        {
            ShopId = player.GoodsOf(eventId: 0).First(static goods => goods.ConsumeType == (int)eRewardTypes.Money).Id, BuyCount = 2
        }),
        new("debugcrystal/add_crystal", static _ => new Api.Debugcrystal.RequestAddCrystal { Quantity = 5, IsFree = 1 }),
        new("paxora/get_access_token", static player => new Api.Paxora.RequestGetAccessToken
        {
            ExPassword = $"payer {player.Id}"
        }),
        new("paxora/check_transaction", static _ => new Api.Paxora.RequestCheckTransaction { Message = "test" }),
        new("paxora/delete_payment", static _ => new Api.Paxora.RequestDeletePayment
        {
            Message = "test"
        }, "product/begin_purchase"),
        new("product/begin_purchase", static _ => new Api.Product.RequestBeginPurchase { ProductId = 4, AgeRange = 3 }),
        new("product/commit_purchase", static player => new Api.Product.RequestCommitPurchase
        {
            PaymentIdForPaxora = PaymentOf(player), PlatformReceipt = Receipt,
            AndroidSignature = StoreSignature.Of(Receipt, StoreSignature.Key!)
        }, "product/begin_purchase"),
        new("paxora/commit_transaction", static player => new Api.Paxora.RequestCommitTransaction
        {
            PaymentIdForPaxora = PaymentOf(player), PlatformReceipt = Receipt,
            AndroidSignature = StoreSignature.Of(Receipt, StoreSignature.Key!)
        }, "product/begin_purchase"),
        new("product/get_history", static _ => new Api.Product.RequestGetHistory { Type = 1, PageNo = 1 }),
        new("product/pay_purchase_orvex", static _ => new Api.Product.RequestPayPurchaseOrvex
        {
            ProductId = 4 }) { IsRefused = true
        }
    ];

    /// <summary>All requests by their paths.</summary>
    public static IReadOnlyDictionary<string, HonestRequest> All { get; } = Marked.Methods<OperationAttribute>()
        .Select(static operation => Of(operation.Mark.Path["api/".Length..], operation.Method.GetParameters()[1].ParameterType))
        .ToDictionary(static request => request.Path);

    /// <summary>Whether the server refuses even the honest request, because nobody has the points for it.</summary>
    public bool IsRefused { get; init; }

    /// <summary>
    /// Turns a new player into one who has played the whole story and has plenty of everything, but room for more.
    /// </summary>
    public static void MakeVeteran(Player player)
    {
        var user = player.User;
        player.ClearUpTo(MainQuest, Master.Story().Quests[^1].Id);
        player.MakeSkippable(MainQuest, 102);
        player.MakeSkippable(Dungeon, 101);
        user.Money = 5_000_000;
        user.FreeCrystal = 20_000;
        user.PaidCrystal = 20_000;
        user.FriendPoint = 5000;
        user.Medal = 5000;
        user.Stamina.Stamina_ = 300;
        foreach (var row in Master.Rows<MItem>())
            player.Give(eRewardTypes.Item, row.Id, 500);
        foreach (var row in Master.Rows<MCharacter>())
            player.Give(eRewardTypes.Fragment, row.Id, 400);
        foreach (var card in Master.Rows<MCard>().Take(8))
            player.Give(eRewardTypes.Card, card.Id, 1);
        foreach (var weapon in (int[])[101, 102, 102, 201])
            player.Give(eRewardTypes.Weeapon, weapon, 1);
        for (var present = 0; present < 3; present++)
            player.SendPresent(eRewardTypes.Money, 0, 1000, ePresentReasonType.LoginBonus);
        player.Realm.SetPasswordHash(player, password);
        player.Realm.AddCredential(player, Credential.Payment, $"payer {player.Id}");
        player.State<PaymentLogins>().Hashes = [Realm.Hash(PaymentToken)];
        player.ReviewMissions();
        player.ShowStrength();
    }

    static HonestRequest Of(string path, Type type)
    {
        var empty = (IMessage)Activator.CreateInstance(type)!;
        return written.FirstOrDefault(request => request.Path == path) ?? (empty.Descriptor.Fields.InFieldNumberOrder().Count == 0
            ? new(path, _ => empty)
            : throw new InvalidOperationException($"{path} needs an honest request here, from which false ones can be made."));
    }

    static string Other(Player player) =>
        player.Realm.NewestFollowCodes(9, except: player)[0];

    static int RecordOf(Player player, int itemId) => player.Items.First(item => item.ItemId == itemId).Id;

    static int SpareWeapon(Player player, int kind) => player.Weapons.Last(weapon => weapon.WeaponId == kind).Id;

    static MHeartScope NodeOf(int number) =>
        Master.Rows<MHeartScope>().First(row => row.CharacterId == Riese && row.NodeId == number);

    static MissionResult Missions() => new() { IsMissionClearList = { 1, 0, 1 } };

    static string PaymentOf(Player player) => player.State<Payments.Payment>().Id;
}
