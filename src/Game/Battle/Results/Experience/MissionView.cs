using Nerith.UI;

namespace Nerith.Battle;

/// <summary>The missions of a battle, each with its outcome and its reward.</summary>
public sealed class MissionView : ResultPanel
{
    [Authored] readonly AchievementNode[] listAchievementNode = [];
    [Authored] readonly UISwitch? swithcerAllClear = null;

    readonly MissionState[] missionProgress = new MissionState[3];
    Action? onClose;

    public enum MissionState { None, Achieved, NotAchieved }

    /// <param name="IsFirst">Whether the mission was cleared now for the first time.</param>
    /// <param name="IsCrear">Whether the mission was achieved in this battle.</param>
    public sealed record MissionParameter(MissionData Data, bool IsFirst, bool IsCrear);

    /// <summary>Whether the battle has missions to show.</summary>
    public bool IsMissionValid { get; set; } = true;

    public IReadOnlyList<MissionState> GetMissonProgress() => missionProgress;

    /// <param name="closed">Called when the panel is closed.</param>
    public void Initialize(IReadOnlyList<MissionParameter> listMissionParam, Action? closed = null)
    {
        onClose = closed;
        foreach (var (index, node) in listAchievementNode.Index())
        {
            if (listMissionParam.ElementAtOrDefault(index) is not { } row)
            {
                node.DisableNode();
                continue;
            }
            node.SetAchievementData(row.Data, row.IsCrear);
            missionProgress[index] = row.IsCrear ? MissionState.Achieved : MissionState.NotAchieved;
        }
        swithcerAllClear?.SetMode(missionProgress.Contains(MissionState.NotAchieved) ? SwitchMode.PatternA : SwitchMode.PatternB);
    }

    public void Open() => FadeIn();

    protected override void OnBack() => OnClickClose();

    void OnClickClose()
    {
        FadeOut();
        onClose?.Invoke();
    }
}

/// <summary>One mission of the list.</summary>
public sealed class AchievementNode : Component
{
    [Authored] readonly Text conditionsText = null!;
    [Authored] readonly UISwitch? swithcer = null;
    [Authored] readonly Scenode? iconClear = null, iconNoClear = null;
    [Authored] readonly ItemIcon? reward = null;

    public void SetAchievementData(MissionData mission, bool isClear)
    {
        conditionsText.Value = mission.Title;
        swithcer?.SetMode(isClear ? SwitchMode.PatternB : SwitchMode.PatternA);
        iconClear?.ActiveSelf = isClear;
        iconNoClear?.ActiveSelf = !isClear;
        reward?.ShowBare(mission.Type, mission.Id);
    }

    public void DisableNode() => Node.ActiveSelf = false;
}
