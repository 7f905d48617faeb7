using Nerith.Api.DataUserBattlepass;
using Nerith.Api.DataUserInventory;
using Nerith.Api.Mission;
using Nerith.Server;
using Nerith.UI;
using static Nerith.General.eRewardTypes;

namespace Nerith.Game.Tests.Rewards;

public sealed class GainTests
{
    const string Today = "2026-06-10 12:00:00";

    static TierReward Tier(eRewardTypes type, int id, int quantity) =>
        new() { RewardList = { new Reward { RewardType = (int)type, RewardId = id, Quantity = quantity } } };

    static IEnumerable<(eRewardTypes, int, int)> GainsOf(ResponseAllReceive answer) =>
        new Handover(answer).Gains.AwakeElements.Select(gain => (gain.reward_type, gain.reward_id, gain.reward_quantity));

    [Fact]
    public async Task What_the_season_pass_gave_is_not_counted_as_the_missions()
    {
        await using var player = await Session.Offline();
        LocalUser.Instance.UpdateGold(1000);
        LocalUser.Instance.UpdateCrystal(paid: 5, free: 10);
        LocalUser.Instance.UpdateTUserItemInventory(new TUserItemInventory { Id = 1, ItemId = 1, Quantity = 10 });
        var answer = new ResponseAllReceive
        {
            UserData = new() { Money = 1150, PaidCrystal = 5, FreeCrystal = 60, Medal = 30 },
            TUserItemInventoryList =
                { new TUserItemInventory { ItemId = 2, Quantity = 5 },
                    new TUserItemInventory { ItemId = 1, Quantity = 19 } },
            TierRewardList = { Tier(Item, 2, 5), Tier(Item, 1, 3), Tier(Item, 1, 4), Tier(Money, 1, 100),
                Tier(Crystal, 0, 20) }
        };
        var untouched = answer.Clone();
        Assert.Equal([(Item, 1, 2), (Money, 0, 50), (RankMedal, 0, 30), (Crystal, 0, 30)], GainsOf(answer));
        Assert.Equal(untouched, answer);
    }

    [Fact]
    public async Task Whatever_kind_of_reward_missions_give_is_among_the_gains()
    {
        await using var player = await Session.LoggedIn();
        var kinds = MasterData.GetMMissionAll().DistinctBy(static row => row.RewardType)
            .ToDictionary(static row => (eRewardTypes)row.RewardType, static row => row.RewardId);
        Assert.All(kinds, static reward =>
        {
            var answer = Backstage.Own(own =>
            {
                own.Give(reward.Key, reward.Value, quantity: 1);
                return own.Answer<ResponseAllReceive>();
            });
            Assert.Contains(reward.Key, GainsOf(answer).Select(static gain => gain.Item1));
        });
    }

    [Fact]
    public async Task Only_what_is_new_and_rare_is_introduced_and_pieces_are_not_the_character()
    {
        await using var player = await Session.LoggedIn();
        var user = LocalUser.Instance;
        user.UpdateTUserCardInventory(new TUserCardInventory { Id = 900, CardId = 170 });
        user.UpdateTUserCharacterInventory(new TUserCharacterInventory { Id = 901, CharacterId = 50, Fragment = 5 });
        TUserCardInventory[] cards =
            [new() { CardId = 170, LimitBreakTimes = 2 }, new() { CardId = 169 }, new() { CardId = 1020 }];
        TUserCharacterInventory[] characters =
        [
            new() { CharacterId = 50, Fragment = 5, GetAt = Today }, new() { CharacterId = 51, Fragment = 10 },
            new() { CharacterId = 48, GetAt = Today }
        ];
        Assert.Equal([(Card, 170, 2), (Card, 169, 1), (Card, 1020, 1), (Character, 50, 1), (Fragment, 51, 10),
            (Character, 48, 1)],
            GainsOf(new() { TUserCardInventoryList = { cards }, TUserCharacterInventoryList = { characters } }));

        List<GetAnimationArgument> introduced = [];
        GetAnimationArgumentFormat.Calc(cards, characters, introduced);
        Assert.Equal([new(Card, 169), new(Character, 50)], introduced);
        var presents = new PresentboxAnimationArgument(
            new() { TUserCardInventoryList = { cards }, TUserCharacterInventoryList = { characters } });
        Assert.Equal([170, 1020, 51, 48], presents.PresentItemList.Select(static item => item.ID));
    }
}
