using Nerith.UI;
using static Nerith.Battle.MissionCondition;

namespace Nerith.Battle.UI;

/// <summary>Keeps the mission that decides the battle in sight: whether it holds, and how near it is.</summary>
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
        // Some missions are still to be reached; the others hold from the start, and can be lost.
        missionState.SetMode((CanBeLost((MissionCondition)mission.ConditionType), battleData.UpdateMission(mission, MasterData.Tables)) switch
        {
            (false, false) => SwitchMode.PatternA,
            (false, true) => SwitchMode.PatternB,
            (true, true) => SwitchMode.PatternC,
            (true, false) => SwitchMode.PatternD
        });
        optionText.Value = (MissionCondition)mission.ConditionType switch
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

    /// <summary>Whether the panel can show how near the mission is. A mission about the party is decided before the battle.</summary>
    static bool ChangesInBattle(MissionCondition condition) => CanBeLost(condition) || condition is TurnsAtMost
        or FinishByBadState or FinishByReflection or FinishByMagic or FinishByWeapon or OverkillAtLeast;
}
