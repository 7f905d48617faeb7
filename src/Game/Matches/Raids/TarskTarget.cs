using Nerith.Api.DataRaid;

namespace Nerith.UI;

/// <summary>A boss that can be looked for, or one that has been found.</summary>
/// <param name="Battle">None when the game's data are older than the server's.</param>
/// <param name="Raid">None for one that is still to be found.</param>
public sealed record TarskTarget(MRaidBattle? Battle, RaidData? Raid = null)
{
    const int MostRewards = 5;

    public TarskTarget(RaidData raid) : this(MasterData.GetMRaidBattle(raid.RaidBattleId), raid) { }

    public MRaidBattleEnemy? Boss => MasterData.GetMRaidBattleEnemy(Battle?.RaidBattleEnemyIdsArray.FirstOrDefault() ?? 0);

    public string Difficulty => QuestUtility.GetTarskDifficultyString(Battle?.Difficulty ?? 0);

    /// <summary>Finding a boss already begins the first battle.</summary>
    public int Stamina => Battle?.StaminaFor(hasTakenPart: Raid is not { IsParticipated: false }) ?? 0;

    public bool IsOver => Raid?.State == (int)eRaidState.Defeated;

    public bool HasReward => Raid is not null && QuestUtility.IsEnableReceiveTarskGrellReward(Raid);

    public bool IsOwn => Raid is not null && LocalUser.Instance.IsMe(Raid.FollowCode);

    public bool CanCallForHelp => IsOwn && (eRaidState)Raid!.State is eRaidState.NotHelpRequest or eRaidState.HelpRequestForFriends;

    /// <summary>The share of its HP that the boss has left.</summary>
    public float LeftHp => Boss is { Hp: > 0 } boss ? (float)(boss.Hp - (Raid?.TotalDamage ?? 0)) / boss.Hp : 1;

    /// <summary>Nobody can fight it any more, though the list may still show it.</summary>
    public bool HasEnded => IsOver || Raid is not null && SecondsLeft == 0;

    public long SecondsLeft => TimeEx.SecondsUntil((Raid?.DiscoveryTime ?? 0) + RaidRules.Seconds);

    /// <summary>Shows the whole beast, without a ground.</summary>
    public void ShowBoss(DownloadedArt art) => art.Show($"Assets/AssetBundle/UI/RaidBoss/{Boss?.BattleEnemyId}.png");

    /// <summary>What it may bring, each kind of thing once.</summary>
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
