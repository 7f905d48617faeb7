namespace Nerith.UI;

/// <summary>The task, the reward and the progress of a mission, as all lists of missions show them.</summary>
public sealed class MissionFace : Component
{
    [Authored] readonly Text missionInfo = null!, progress = null!;
    [Authored] readonly ItemIcon icon = null!;
    [Authored] readonly SliderEx slider = null!;

    public void Set(MMission mission, int value)
    {
        var aim = MasterData.GetConditionValue(mission);
        value = Math.Min(value, aim);
        missionInfo.Value = MessageUtility.DescriptionReplace(mission.Description);
        icon.SetItem(mission.Reward);
        progress.Value = $"{value} / {aim}";
        slider.Value = (float)value / Math.Max(aim, 1);
    }
}
