/*
 * Holds what the home shows: badge counts, tutorial flags, the time zone, the chosen members,
 * login bonuses and quest rewards. Values that change singly sit in private reactive properties,
 * which are exposed under a read-only type and written through the update methods. UpdateHomeBadge
 * overwrites most of the badges with given numbers, and CountClearedMission counts upwards from
 * whatever is there until the next overwrite. Quest rewards pile up until they are cleared.
 */
using Nerith.Api.DataHomeMember;
using Nerith.Api.DataReward;
using Nerith.Api.Myhome;

namespace Nerith.General;

// The heroines and cards of the home, and the badges and rewards that it shows.
public sealed partial class LocalUser
{
    readonly ReactiveProperty<long> tutorialFlags = new();
    readonly ReactiveProperty<int> receiveMissionCount = new();
    readonly ReactiveProperty<int> receiveBeginnerMissionCount = new();
    readonly ReactiveProperty<int> receiveLimitedMissionCount = new();
    readonly ReactiveProperty<bool> isUpdateGacha = new();
    readonly ReactiveProperty<int> receivePresentCount = new();
    readonly ReactiveProperty<GameDefine.eTimezoneTypes> timezone = new(GameDefine.eTimezoneTypes.NONE);
    /// <summary>
    /// Grows with each SetQuestRewards call and is emptied only by ClearQuestRewardList.
    /// </summary>
    readonly List<Reward> questRewards = [];

    /// <summary>Flag n is bit n.</summary>
    public ReadOnlyReactiveProperty<long> TutorialFlags => tutorialFlags;
    public ReadOnlyReactiveProperty<int> ReceiveMissionCount => receiveMissionCount;
    public ReadOnlyReactiveProperty<int> ReceiveBeginnerMissionCount => receiveBeginnerMissionCount;
    public ReadOnlyReactiveProperty<int> ReceiveLimitedMissionCount => receiveLimitedMissionCount;
    public ReadOnlyReactiveProperty<bool> IsUpdateGacha => isUpdateGacha;
    public ReadOnlyReactiveProperty<int> ReceivePresentCount => receivePresentCount;
    public ReadOnlyReactiveProperty<GameDefine.eTimezoneTypes> Timezone => timezone;
    public List<LoginBonus> LoginBonusList { get; } = [];
    /// <summary>
    /// Has no setter, so the collection object stays the same and its content is exchanged;
    /// observers need not subscribe again.
    /// </summary>
    public ReactiveCollection<int> HomeMemberCharacterList { get; } = [];
    public ReactiveCollection<int> HomeMemberCardList { get; } = [];

    /// <summary>
    /// Replaces the whole mask. With flags 0 and 2 set, which is 5, passing 8 leaves flag 3 alone;
    /// to add a flag, combine it with the present value first, as Learn does.
    /// </summary>
    public void UpdateTutorialFlags(long flags) => tutorialFlags.Value = flags;
    public void UpdateTimezone(GameDefine.eTimezoneTypes zone) => timezone.Value = zone;

    /// <summary>
    /// Four ints in a row are easy to mix up: the beginner missions come first. The limited
    /// missions are not among them and keep their count.
    /// </summary>
    public void UpdateHomeBadge(int beginnerMissions, int missions, int gachaNews, int presents)
    {
        receiveBeginnerMissionCount.Value = beginnerMissions;
        receiveMissionCount.Value = missions;
        // Only whether there is news is kept: 0 gives false, 2 gives true.
        isUpdateGacha.Value = gachaNews > 0;
        receivePresentCount.Value = presents;
    }

    public void UpdateMissionBadge(int count) => receiveMissionCount.Value = count;
    public void UpdateBeginnerMissionBadge(int count) => receiveBeginnerMissionCount.Value = count;

    public void UpdateLimitedMissionBadge(int count) => receiveLimitedMissionCount.Value = count;
    public void UpdatePresentBadge(int count) => receivePresentCount.Value = count;

    /// <summary>Adds a mission that the player has just cleared to the badge of the home's tile that leads to it.</summary>
    public void CountClearedMission(MMission mission)
    {
        // The order of the tests decides. A beginner mission counts as such even if it names an
        // event, and only then does EventId 0 mean an ordinary mission. An event that the master
        // data does not know gives null, which differs from the raid type, so its mission counts
        // as limited.
        if (mission.Set == eMissionType.Beginer)
            receiveBeginnerMissionCount.Value++;
        else if (mission.EventId == 0)
            receiveMissionCount.Value++;
        // The home has no way to the raid's missions.
        else if (MasterData.GetMEvent(mission.EventId)?.Type != (int)eEventTypes.Tarsk)
            receiveLimitedMissionCount.Value++;
    }

    public void UpdateHomeMember(HomeMember? members)
    {
        // Null leaves the present members alone. Otherwise both lists receive four values in the
        // order of their numbers, whatever the values are.
        if (members is not null)
            UpdateHomeMember([members.CharacterId1, members.CharacterId2, members.CharacterId3, members.CharacterId4],
                [members.CardId1, members.CardId2, members.CardId3, members.CardId4]);
    }

    public void UpdateHomeMember(IEnumerable<int> characters, IEnumerable<int> cards)
    {
        Refill(HomeMemberCharacterList, characters);
        Refill(HomeMemberCardList, cards);
    }

    /// <summary>Stores the day's login bonuses in reverse order. Null clears them.</summary>
    public void RegistryLoginBonus(IEnumerable<LoginBonus>? bonuses)
    {
        LoginBonusList.Clear();
        // Reverse runs only when AddRange reads it, after the Clear, so passing LoginBonusList
        // itself would leave it empty. Bonuses A, B, C are stored as C, B, A.
        LoginBonusList.AddRange(bonuses?.Reverse() ?? []);
    }

    /// <summary>
    /// Appends in spite of its name: 2 rewards and then 3 make 5. Call ClearQuestRewardList before
    /// a new set.
    /// </summary>
    public void SetQuestRewards(IEnumerable<Reward> rewards) => questRewards.AddRange(rewards);
    /// <summary>
    /// This is the live list, so a caller who keeps it sees it emptied by ClearQuestRewardList.
    /// </summary>
    public IReadOnlyList<Reward> GetQuestReward() => questRewards;
    public void ClearQuestRewardList() => questRewards.Clear();
}
