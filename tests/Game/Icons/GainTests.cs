using Nerith.Api.DataUserBattlepass;
using Nerith.Api.DataUserInventory;
using Nerith.Api.DataUserMission;
using Nerith.Api.Mission;
using static Nerith.UI.ToggleGroupListView;

namespace Nerith.Game.Tests.Icons;

[Collection("Game")]
public sealed class GainTests
{
    static TierReward Tier(eRewardTypes type, int id, int quantity) =>
        new() { RewardList = { new Reward { RewardType = (int)type, RewardId = id, Quantity = quantity } } };

    static IEnumerable<(eRewardTypes, int, int)> Gains(ResponseAllReceive answer, params MissionData[] shown) =>
        ReceiveCalc(new MissionResponseFormat(CalcTier(answer)), shown, answer.MissionList).AwakeElements
            .Select(gain => (gain.reward_type, gain.reward_id, gain.reward_quantity));

    [Fact]
    public async Task What_the_season_pass_gave_is_not_counted_as_the_missions()
    {
        await using var player = await Session.Offline();
        LocalUser.Instance.UpdateGold(1000);
        LocalUser.Instance.UpdateTUserItemInventory(new TUserItemInventory { Id = 1, ItemId = 1, Quantity = 10 });
        LocalUser.Instance.AddTUserCardInventory(new TUserCardInventory { Id = 1, CardId = 1001, Rare = 1 });
        LocalUser.Instance.AddTUserCharacterInventory(new TUserCharacterInventory { Id = 1, CharacterId = 1, Fragment = 5 });
        var answer = new ResponseAllReceive
        {
            UserData = new() { Money = 1150 },
            TUserItemInventoryList =
                { new TUserItemInventory { ItemId = 1, Quantity = 19 }, new TUserItemInventory { ItemId = 2, Quantity = 5 } },
            TUserCardInventoryList =
                { new TUserCardInventory { CardId = 1001, Rare = 1 }, new TUserCardInventory { CardId = 169, Rare = 4 } },
            TUserCharacterInventoryList =
                { new TUserCharacterInventory { CharacterId = 1, Fragment = 15 }, new TUserCharacterInventory { CharacterId = 41 } },
            TierRewardList = { Tier(eRewardTypes.Item, 1, 3), Tier(eRewardTypes.Item, 1, 4),
                Tier(eRewardTypes.Item, 2, 5), Tier(eRewardTypes.Money, 0, 100) }
        };
        var untouched = answer.Clone();
        Assert.Equal(
            [(eRewardTypes.Card, 169, 1), (eRewardTypes.Fragment, 1, 10), (eRewardTypes.Character, 41, 1),
                (eRewardTypes.Item, 1, 2), (eRewardTypes.Money, 0, 50)],
            Gains(answer));
        Assert.Equal(untouched, answer);
    }

    [Fact]
    public async Task Crystals_are_read_from_the_missions_that_were_taken()
    {
        await using var player = await Session.LoggedIn();
        var row = MasterData.GetMMissionAll().First(mission => mission is { RewardType: (int)eRewardTypes.Crystal, NextMissionId: > 0 });
        int Crystals(int wasTaken, int nowId, int isTaken) => Gains(
            new ResponseAllReceive { MissionList = { new MissionData { MissionId = nowId, IsReceipt = isTaken } } },
            new MissionData { MissionId = row.Id, IsClear = 1, IsReceipt = wasTaken }).Sum(gain => gain.Item3);
        Assert.Equal([row.RewardQuantity, row.RewardQuantity, 0, 0],
            [Crystals(0, row.Id, 1), Crystals(0, row.NextMissionId, 0), Crystals(1, row.Id, 1), Crystals(0, row.Id, 0)]);
    }
}
