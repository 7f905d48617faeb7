using Nerith.Api.DataRaid;

namespace Nerith.UI;

/// <summary>A boss of the raid event: one that the player can look for, or one that has been found.</summary>
/// <param name="Battle">Its master row; null if the game's master data are older than the server's.</param>
/// <param name="Raid">The running raid; null for a boss that is still to be found.</param>
public sealed record TarskTarget(MRaidBattle? Battle, RaidData? Raid = null)
{
    const int MostRewards = 5;

    public TarskTarget(RaidData raid) : this(MasterData.GetMRaidBattle(raid.RaidBattleId), raid) { }

    public MRaidBattleEnemy? Boss =>
        MasterData.GetMRaidBattleEnemy(Battle?.RaidBattleEnemyIdsArray.FirstOrDefault() ?? 0);

    public string Difficulty => QuestUtility.GetTarskDifficultyString(Battle?.Difficulty ?? 0);

    /// <summary>
    /// The stamina that a battle costs. For a boss that is still to be found, it is that of the search, which starts a
    /// battle.
    /// </summary>
    public int Stamina => Battle?.StaminaFor(hasTakenPart: Raid is not { IsParticipated: false }) ?? 0;

    public bool IsOver => Raid?.State == (int)eRaidState.Defeated;

    public bool HasReward => Raid is not null && QuestUtility.IsEnableReceiveTarskGrellReward(Raid);

    public bool IsOwn => Raid is not null && LocalUser.Instance.IsMe(Raid.FollowCode);

    public bool CanCallForHelp =>
        IsOwn && (eRaidState)Raid!.State is eRaidState.NotHelpRequest or eRaidState.HelpRequestForFriends;

    /// <summary>The share of its HP that the boss has left.</summary>
    public float LeftHp => Boss is { Hp: > 0 } boss ? (float)(boss.Hp - (Raid?.TotalDamage ?? 0)) / boss.Hp : 1;

    /// <summary>
    /// Whether the boss is defeated or its time is up. A list that was fetched before may still show it.
    /// </summary>
    public bool HasEnded => IsOver || Raid is not null && SecondsLeft == 0;

    public long SecondsLeft => TimeEx.SecondsUntil((Raid?.DiscoveryTime ?? 0) + RaidRules.Seconds);

    /// <summary>Shows the boss's full picture, without a background.</summary>
    public void ShowBoss(DownloadedArt art) => art.Show($"Assets/AssetBundle/UI/RaidBoss/{Boss?.BattleEnemyId}.png");

    /// <summary>The rewards that the boss can bring, each only once.</summary>
    public IEnumerable<(eRewardTypes Type, int Id)> Rewards => RewardRows.OfType<MRaidBattleReward>()
        .SelectMany(static row => row.Slots()).Select(static slot => ((eRewardTypes)slot.RewardType, slot.RewardId))
        .Where(static thing => thing.Item1 != eRewardTypes.None).Distinct().Take(MostRewards);

    IEnumerable<MRaidBattleReward?> RewardRows => Battle is null ? [] :
    [
        MasterData.GetMRaidBattleReward(Battle.RaidBattleRewardId),
        MasterData.GetMRaidBattleReward(Battle.RareRaidBattleRewardId),
        MasterData.GetMRaidBattleReward(Battle.DiscovererRaidBattleRewardId),
        MasterData.GetMRaidBattleReward(Battle.SmashRaidBattleRewardId),
        MasterData.GetMRaidBattleReward(Battle.MvpRaidBattleRewardId)
    ];
}
