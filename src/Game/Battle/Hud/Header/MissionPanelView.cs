using Nerith.UI;

namespace Nerith.Battle.UI;

/// <summary>Keeps the mission that decides the battle in sight: whether it holds, and how near it is.</summary>
public sealed class MissionPanelView : Component
{
    [Authored] readonly Text missonText = null!, optionText = null!;
    [Authored] readonly UISwitch missionState = null!;

    public static bool IsWinCondition(MissionData mission) => mission.WinCondition == 1;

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
        var canBeLost = mission.ConditionType is 5 or 10 or >= 12;
        missionState.SetMode((canBeLost, battleData.UpdateMission(mission)) switch
        {
            (false, false) => SwitchMode.PatternA,
            (false, true) => SwitchMode.PatternB,
            (true, true) => SwitchMode.PatternC,
            (true, false) => SwitchMode.PatternD
        });
        optionText.Value = mission.ConditionType switch
        {
            4 => $"{battleData.CurrentTurnNum:D2}/{mission.ConditionValue:D2}",
            11 => $"{battleData.Overkill:D5}/{mission.ConditionValue:D5}",
            13 => $"{battleData.TakenTotalDamage:D5}/{mission.ConditionValue:D5}",
            14 => $"{battleData.TotalEnemyAttack:D2}/{mission.ConditionValue:D2}",
            _ => ""
        };
    }

    static MissionData? Tracked(BattleData battleData) =>
        battleData.MissionDatas?.FirstOrDefault(IsWinCondition) is { ConditionType: >= 4 and <= 15 } mission ? mission : null;
}
