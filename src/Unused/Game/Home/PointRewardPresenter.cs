using Nerith.Battle;
using Nerith.UI;

namespace Nerith.Home;

/// <summary>
/// Lists what the season's tiers bring, and during an event quest also what the event's points bring. It is opened with the
/// player's event points.
/// </summary>
public sealed class PointRewardPresenter : UIPresenter<int>
{
    const string Folder = "Assets/AssetBundle/UI/Temp/";

    [Authored] readonly PointRewardView view = null!;

    /// <summary>The templates of the tabs.</summary>
    readonly AssetScope templates = new();

    int eventPoints;
    Scenode? rewardInstantiate;
    OperateType wantedType = OperateType.Invalid, createdType = OperateType.Invalid;

    public enum OperateType { Tier, Event, Invalid }

    public void SelectTierReward() => ChangeReward(OperateType.Tier, "TierReward", "Tier:", $"LV{TierView.TierLevel}");

    public void SelectEventReward() => ChangeReward(OperateType.Event, "EventReward", "Event:", $"{eventPoints}pt");

    protected override void OnAwake(int points)
    {
        eventPoints = points;
        view.EventRewardTab.ActiveSelf = ResumeSettings.Instance.questType.Value == ResumeSettings.QuestType.EventQuest;
        SelectTierReward();
    }

    void SelectTab(bool isEvent)
    {
        if (isEvent)
            SelectEventReward();
        else
            SelectTierReward();
    }

    protected override void Dispose() => templates.Dispose();

    void ChangeReward(OperateType type, string template, string label, string value)
    {
        wantedType = type;
        view.Label.Value = label;
        view.Value.Value = value;
        templates.Load<Scenode>(Folder + template).Subscribe(loaded => InstantiateContent(type, loaded)).AddTo(this);
    }

    void InstantiateContent(OperateType type, Scenode template)
    {
        if (type != wantedType || type == createdType)
            return;
        rewardInstantiate?.DestroyNow();
        rewardInstantiate = template.Instantiate(view.Content);
        rewardInstantiate.Get<RewardLadder>()?.Show(type == OperateType.Tier ? TierView.TierLevel : eventPoints);
        createdType = type;
    }
}

public sealed class PointRewardView : UIView
{
    [Authored] public Scenode Content { get; } = null!;
    [Authored] public Scenode EventRewardTab { get; } = null!;
    [Authored] public Text Label { get; } = null!;
    [Authored] public Text Value { get; } = null!;
}
