using Google.Protobuf;
using Google.Protobuf.Collections;
using Nerith.Api;
using Nerith.Api.DataResult;
using Nerith.Api.DataUserBattle;
using Nerith.Api.DataUserBattlepass;
using Nerith.Api.DataUserFriend;
using Nerith.Api.DataUserInventory;
using Reward = Nerith.Api.DataReward.Reward;

namespace Nerith.Server;

/// <summary>Hands out what a victory brings, and remembers it for the result screens.</summary>
sealed class Loot(Player player)
{
    readonly Api.User.UserData before = player.User.Clone();
    readonly List<DisplayData> shown = [];
    List<TUserCharacterInventory> fighters = [];

    /// <summary>
    /// Whether rewards of the same kind and from the same kind of box are listed as one, with their sum.
    /// </summary>
    public bool SumsUp { get; init; }

    public List<Reward> FirstRewards { get; } = [];

    public FriendResult? Helper { get; private set; }

    /// <summary>
    /// What the result screens show. The battle's own money is not listed: the screens find it in the player's record.
    /// </summary>
    BattleResult Result => new()
    {
        ResultList = new() { DisplayList = { shown } },
        TierRewardList = { player.TierRewards() },
        BattledPlayerStatus = new()
        {
            BeforeLevel = before.Level, AfterLevel = player.User.Level, GotExp = player.User.Exp - before.Exp,
            BeforeTier = before.Tier, AfterTier = player.User.Tier, BeforeTierXp = before.Xp, AfterTierXp = player.User.Xp
        }
    };

    /// <summary>An answer with all that the ends and the skips of story and dungeons have in common.</summary>
    public T Answer<T>() where T : IMessage<T>, IVictoryAnswer, new()
    {
        var answer = player.Answer<T>();
        answer.BattleResult = Result;
        answer.FirstResultList.Add(FirstRewards);
        answer.TierRewardList.Add(player.TierRewards());
        answer.HeroineRewardList.Add(player.HeroineRewards());
        answer.EventList.Add(player.Realm.EventIds);
        // The screens need the fighters first, in the order of the party, also those who have reached their level cap.
        var listed = fighters.Union(answer.TUserCharacterInventory).ToList();
        answer.TUserCharacterInventory.Clear();
        answer.TUserCharacterInventory.Add(listed);
        return answer;
    }

    public void Collect(Quest quest, OpenBattle battle, MissionResult? met)
    {
        var progress = player.Enter(quest);
        var isFirst = progress.Clears++ == 0;
        quest.SpendTry(player);
        Earn(quest.Earnings, battle.Deck ?? new());
        foreach (var drop in battle.Drops)
            Show(drop.ResultData, (eQuestRewardReason)drop.ReasonType);
        if (quest.MissionsFor(player) is { } missions)
            AddStars(missions, met ?? new(), progress.Stars);
        if (quest is { EventId: > 0, Battle: { } row })
            foreach (var reward in player.GainEventPoints(quest.EventId, Raised(row.EventPoint), Raised(row.EventCurrency)))
                Show(reward, eQuestRewardReason.QuestClear);
        foreach (var reward in isFirst ? quest.FirstRewards : [])
        {
            player.Give(reward);
            // A title is not unpacked with a fanfare: it is all that the main story's end leaves behind.
            if ((eRewardTypes)reward.RewardType != eRewardTypes.Title)
                FirstRewards.Add(reward);
        }
        Helper = player.Thank(battle.OtherPlayer);
        player.Raise(new QuestCleared(quest, isFirst, progress.Stars.Count));

        int Raised(int points) => points * (100 + battle.EventBonus) / 100;
    }

    void Earn(Earnings earnings, BattleDeck party)
    {
        fighters = [.. party.BattleCharacterList.Select(member => player.Character(member.CharacterId)!).Distinct()];
        player.Give(eRewardTypes.Money, 0, earnings.Money);
        player.GainExp(earnings.PlayerExp);
        foreach (var fighter in fighters)
            player.GainExp(fighter, earnings.CharacterExp);
        var heroineIds = fighters.Select(fighter => player.Realm.Master.Get<MCharacter>(fighter.CharacterId).HeroineId)
            .ToHashSet();
        foreach (var heroine in player.Heroines.Where(heroine => heroineIds.Contains(heroine.HeroineId)).ToList())
            player.GainExp(heroine, earnings.HeroineExp);
    }

    /// <summary>
    /// Notes the missions that the battle has met. They add up over the player's battles; each pays once, and so does
    /// having met them all.
    /// </summary>
    void AddStars(BattleMission missions, MissionResult met, SortedSet<int> stars)
    {
        var starsBefore = stars.Count;
        foreach (var (index, (mission, flag)) in missions.MissionList.Zip(met.IsMissionClearList).Index())
            if (flag == 1 && stars.Add(index))
                Show(mission.Reward, eQuestRewardReason.BattleMission1 + index);
        if (stars.Count > starsBefore && stars.Count == missions.MissionList.Count && missions.AllClearReward is { } reward)
            Show(reward, eQuestRewardReason.BattleMissionAll);
    }

    void Show(Reward reward, eQuestRewardReason reason)
    {
        var entry = SumsUp ? shown.Find(IsSame) : null;
        if (entry is null)
            shown.Add(entry = new() { ResultData = reward.Clone(), ReasonType = (int)reason });
        else
            entry.ResultData.Quantity += reward.Quantity;
        entry.ExtendsDataList.Add(player.Give(reward));

        bool IsSame(DisplayData other) => other.ReasonType == (int)reason
            && (other.ResultData.RewardType, other.ResultData.RewardId) == (reward.RewardType, reward.RewardId);
    }
}

/// <summary>
/// Announces that a player has won a quest or read its story to the end, and has received all rewards.
/// </summary>
/// <param name="Stars">How many of its missions the player has met by now.</param>
public sealed record QuestCleared(Quest Quest, bool IsFirst, int Stars) : Announcement;
