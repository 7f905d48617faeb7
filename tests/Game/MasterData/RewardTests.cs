using Google.Protobuf;
using Nerith.Api.DataUserInventory;
using Nerith.Makers.MasterData;
using Nerith.Server;
using Nerith.UI;

namespace Nerith.Game.Tests;

public sealed class RewardTests
{
    /// <summary>All kinds of rewards that the master data give, each with all of its ids.</summary>
    static HashSet<(eRewardTypes Kind, int Id)> Rewards() =>
    [
        // A reward is its kind and the field after it.
        .. from table in MasterPacker.Read().Tables
           from kind in table.Field.MessageType.Fields.InFieldNumberOrder()
           where kind.Name.StartsWith("reward_type") || kind.Name.StartsWith("item_type") || kind.Name == "type" && table.Field.Name
               is "m_battle_wave_reward" or "m_battle_mission_reward" or "m_match_rank_reward" or "m_gacha_lot"
           from IMessage row in table.Rows
           select ((eRewardTypes)(int)kind.Accessor.GetValue(row), (int)row.Descriptor.Fields[kind.FieldNumber + 1].Accessor.GetValue(row))
    ];

    [Fact]
    public async Task The_server_can_hand_out_every_reward_of_the_master_data()
    {
        await using var player = await Session.LoggedIn();
        var rewards = Rewards();

        Backstage.Own(own => rewards.Concat(rewards).Select(reward => own.Give(reward.Kind, reward.Id, 1, characterId: 1)).ToList());

        var (episodes, voices, boost, skill) = Backstage.Own(static own => (own.All<TUserScenarioInventory>().Count,
            own.All<TUserVoiceInventory>().Count, own.User.AccelerationLimitAt - own.User.AccelerationBuyAt,
            own.Character(1)!.SkillLevel));
        // A card that has episodes brings its first along, and its second when it comes again and breaks its limit.
        var stories = from reward in rewards
                      where reward.Kind == eRewardTypes.Card
                      let card = MasterData.GetMCard(reward.Id)!
                      from story in new[] { card.HeroineStoryId1, card.HeroineStoryId2 }
                      where story.ToInt(0) > 0
                      select story;
        Assert.Equal(rewards.Count(static reward => reward.Kind == eRewardTypes.Scenario) + stories.Count(), episodes);
        Assert.Equal(rewards.Count(static reward => reward.Kind == eRewardTypes.Voice), voices);
        Assert.Equal((2, 3), (Math.Round(boost / 86400.0), skill));
    }

    [Fact]
    public async Task Every_reward_of_the_master_data_has_a_name_and_a_picture()
    {
        await using var player = await Session.LoggedIn();
        Assert.Empty(
            from reward in Rewards()
            // The board draws what it raises in its own way.
            where reward.Kind is not (eRewardTypes.None or eRewardTypes.MainSkillLevel)
            let name = MasterData.GetRewardName(reward.Kind, reward.Id)
            let icon = ItemIcon.ConvertItemIconType(reward.Kind)
            where string.IsNullOrEmpty(name) || icon == ItemIconType.None
            select (reward, name, icon));
    }
}
