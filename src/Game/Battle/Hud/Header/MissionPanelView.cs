using Nerith.UI;
using static Nerith.Battle.MissionCondition;

namespace Nerith.Battle.UI;

/// <summary>Shows the mission that decides the battle: whether it is met now, and the progress towards it.</summary>
public sealed class MissionPanelView : Component
{
    [Authored] readonly Text missonText = null!, optionText = null!;
    [Authored] readonly UISwitch missionState = null!;

    public void Initialize(BattleData battleData)
    {
        Node.ActiveSelf = Tracked(battleData) is not null;
        UpdateValue(battleData);
    }

    public void UpdateValue(BattleData battleData)
    {
        if (Tracked(battleData) is not { } mission)
            return;
        missonText.Value = mission.Title;
        var condition = (MissionCondition)mission.ConditionType;
        var isMet = battleData.UpdateMission(mission, MasterData.Tables);
        // Some missions have to be achieved; others are met from the start and can be failed.
        missionState.SetMode((CanBeLost(condition), isMet) switch
        {
            (false, false) => SwitchMode.PatternA,
            (false, true) => SwitchMode.PatternB,
            (true, true) => SwitchMode.PatternC,
            (true, false) => SwitchMode.PatternD
        });
        optionText.Value = condition switch
        {
            TurnsAtMost => $"{battleData.currentTurnNum:D2}/{mission.ConditionValue:D2}",
            OverkillAtLeast => $"{battleData.overkill:D5}/{mission.ConditionValue:D5}",
            DamageTakenAtMost => $"{battleData.takenTotalDamage:D5}/{mission.ConditionValue:D5}",
            EnemyActionsAtMost => $"{battleData.totalEnemyAttack:D2}/{mission.ConditionValue:D2}",
            _ => ""
        };
    }

    static MissionData? Tracked(BattleData battleData)
    {
        var aim = battleData.missionDatas.FirstOrDefault(static mission => mission.IsWinCondition);
        return aim is not null && ChangesInBattle((MissionCondition)aim.ConditionType) ? aim : null;
    }

    static bool CanBeLost(MissionCondition condition) => condition is HeroineSurvives or SurvivorsAtLeast or NoRecovery
        or DamageTakenAtMost or EnemyActionsAtMost or NoBadState;

    /// <summary>Whether the condition can change during the battle. A condition about the party's members can't.</summary>
    static bool ChangesInBattle(MissionCondition condition) => CanBeLost(condition) || condition is TurnsAtMost
        or FinishByBadState or FinishByReflection or FinishByMagic or FinishByWeapon or OverkillAtLeast;
}
