using Nerith.Api.DataResult;
using Nerith.Api.DataUserBattle;
using Nerith.Api.DataUserBattlepass;
using Nerith.Api.DataUserFriend;
using Nerith.Api.DataUserInventory;
using Reward = Nerith.Api.DataReward.Reward;

namespace Nerith.Server;

/// <summary>A quest is won, or its story read to the end. All that it brings is hers already.</summary>
/// <param name="Stars">How many of its missions she has met by now.</param>
public sealed record QuestCleared(Quest Quest, bool IsFirst, int Stars) : Announcement;

/// <summary>Hands out what a victory brings, and remembers it for the result screens.</summary>
sealed class Spoils(Player player)
{
    readonly Api.User.UserData before = player.User.Clone();
    readonly List<DisplayData> shown = [];

    public List<Reward> FirstRewards { get; } = [];

    /// <summary>The screens want a record of each who has fought, also where she had nothing left to learn.</summary>
    public List<TUserCharacterInventory> Fighters { get; } = [];

    public FriendResult? Helper { get; private set; }

    public IEnumerable<TierReward> TierRewards => player.Announced<TierReached>().Select(static news => news.Rewards);

    public IEnumerable<Reward> HeroineRewards => player.Announced<HeroineLevelReached>().SelectMany(static news => news.Rewards);

    /// <summary>The battle's own money is not listed: the screens find it in her purse.</summary>
    public BattleResult Result => new()
    {
        ResultList = new() { DisplayList = { shown } },
        TierRewardList = { TierRewards },
        BattledPlayerStatus = new()
        {
            BeforeLevel = before.Level, AfterLevel = player.User.Level, GotExp = player.User.Exp - before.Exp,
            BeforeTier = before.Tier, AfterTier = player.User.Tier, BeforeTierXp = before.Xp, AfterTierXp = player.User.Xp
        }
    };

    public void Collect(Quest quest, OpenBattle battle, MissionResult? met)
    {
        var progress = player.Enter(quest);
        var isFirst = progress.Clears++ == 0;
        quest.SpendTry(player);
        Earn(quest.Earnings, battle.Deck ?? new());
        foreach (var drop in battle.Drops)
            Show(drop.ResultData, (eQuestRewardReason)drop.ReasonType);
        if (quest.MissionsFor(player) is { } missions)
            LightStars(missions, met ?? new(), progress.Stars);
        if (quest is { EventId: > 0, Battle: { } row })
            foreach (var reward in player.GainEventPoints(quest.EventId, Raised(row.EventPoint), Raised(row.EventCurrency)))
                Show(reward, eQuestRewardReason.QuestClear);
        foreach (var reward in isFirst ? quest.FirstRewards : [])
        {
            player.Give(reward);
            FirstRewards.Add(reward);
        }
        Helper = player.Thank(battle.OtherPlayer);
        player.Raise(new QuestCleared(quest, isFirst, progress.Stars.Count));

        int Raised(int points) => points * (100 + battle.EventBonus) / 100;
    }

    void Earn(Earnings earnings, BattleDeck party)
    {
        Fighters.AddRange(party.BattleCharacterList.Select(member => player.Character(member.CharacterId)!).Distinct());
        player.Give(eRewardTypes.Money, 0, earnings.Money);
        player.GainExp(earnings.PlayerExp);
        foreach (var fighter in Fighters)
            player.GainExp(fighter, earnings.CharacterExp);
        var heroineIds = Fighters.Select(fighter => player.Realm.Master.Get<MCharacter>(fighter.CharacterId).HeroineId).ToHashSet();
        foreach (var heroine in player.Heroines.Where(heroine => heroineIds.Contains(heroine.HeroineId)).ToList())
            player.GainExp(heroine, earnings.HeroineExp);
    }

    /// <summary>Stars add up over her battles. Each pays once, and so does having them all.</summary>
    void LightStars(BattleMission missions, MissionResult met, SortedSet<int> stars)
    {
        var starsBefore = stars.Count;
        foreach (var (index, (mission, flag)) in missions.MissionList.Zip(met.IsMissionClearList).Index())
            if (flag == 1 && stars.Add(index))
                Show(mission.Reward, eQuestRewardReason.BattleMission1 + index);
        if (stars.Count > starsBefore && stars.Count == missions.MissionList.Count && missions.AllClearReward is { } reward)
            Show(reward, eQuestRewardReason.BattleMissionAll);
    }

    void Show(Reward reward, eQuestRewardReason reason) =>
        shown.Add(new() { ResultData = reward, ReasonType = (int)reason, ExtendsDataList = { player.Give(reward) } });
}
