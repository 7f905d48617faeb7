using Nerith.Api.DataRaid;
using Nerith.Api.Raid;
using Nerith.Networking;

namespace Nerith.Battle;

// In a raid, other players fight the same boss in battles of their own.
public sealed partial class BattleManager
{
    /// <summary>Reports the damage of this turn, and subtracts the damage that other players have dealt meanwhile.</summary>
    IEnumerator<Wait> UpdateRaid()
    {
        if (Context.BattleType != BattleType.Raid)
            yield break;
        ResponseEndBattle? answer = null;
        yield return Wait.For(ReportRaid(BattleEndType.Continue, Data.raidDamage).Answered(response => answer = response));
        var raid = answer?.RaidDataList.FirstOrDefault(IsThisRaid);
        isBrokenOff = answer is null || raid?.State == (int)eRaidState.TimeUp;
        if (answer is null)
            yield break;
        if (isBrokenOff)
        {
            yield return Wait.For(LeaveExpiredRaid());
            yield break;
        }

        Data.raidDamage = 0;
        var boss = Context.Status.Enemies.Statuses[0];
        var left = raid?.State == (int)eRaidState.Defeated ? 0 : boss.Params.MaxHP.Value - (raid?.TotalDamage ?? 0);
        if (boss.IsAlive() && left < boss.HP)
        {
            var dealt = boss.HP - left;
            yield return Wait.For(Play(new ParallelViewCommand(
                boss.SubtractHP(dealt, boss).command, new ShowNumberText(boss, dealt, NumberEffect.Normal))));
            ShowBossBar();
        }
        Data.CreateCharaData();
        StoredBattle.Save(Data);
    }

    /// <summary>
    /// Whether an entry of the server's list is the raid that is being fought. A raid that the player has just found has no
    /// id yet.
    /// </summary>
    bool IsThisRaid(RaidData raid) => Context.BattleId == 0
        ? raid.FollowCode == LocalUser.Instance.FollowCode.CurrentValue
        : raid.UserRaidBattleId == Context.BattleId;

    IEnumerator<Wait> LeaveExpiredRaid()
    {
        WindowClose();
        yield return Dialog.WaitForNotice("終了", "Tarskトップ画面に戻ります。");
        ReportRaid(BattleEndType.Lose, damage: 0).Subscribe(static _ => QuestUtility.ExitBattle()).AddTo(this);
    }

    /// <summary>After a defeat the others go on; who has given up has lost.</summary>
    internal void LeaveRaid()
    {
        var end = loop.IsRetire ? BattleEndType.Lose : BattleEndType.Win;
        ReportRaid(end, Data.raidDamage).Subscribe(static _ => QuestUtility.LoseBattle()).AddTo(this);
    }

    RequestObject<ResponseEndBattle> ReportRaid(BattleEndType end, int damage) =>
        API.RaidEnd((int)end, damage, Data.deckNo, Data.discovererFollowCode, Data.seed);
}
