using Google.Protobuf;
using Nerith.Api.DataUserInventory;
using Nerith.General;
using Nerith.Makers.MasterData;
using Nerith.Server;

namespace Nerith.Game.Tests;

public sealed class RewardTests
{
    [Fact]
    public async Task The_server_can_hand_out_every_reward_of_the_master_data()
    {
        await using var player = await Session.LoggedIn();
        // A reward is its kind and the field after it.
        var rewards = (
            from table in MasterPacker.Read().Tables
            from kind in table.Field.MessageType.Fields.InFieldNumberOrder()
            where kind.Name.StartsWith("reward_type") || kind.Name.StartsWith("item_type") || kind.Name == "type" && table.Field.Name
                is "m_battle_wave_reward" or "m_battle_mission_reward" or "m_match_rank_reward" or "m_gacha_lot"
            from IMessage row in table.Rows
            select (Kind: (eRewardTypes)(int)kind.Accessor.GetValue(row),
                Id: (int)row.Descriptor.Fields[kind.FieldNumber + 1].Accessor.GetValue(row))
        ).ToHashSet();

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
}
