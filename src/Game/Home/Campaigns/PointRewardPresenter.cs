using Nerith.Battle;
using Nerith.UI;

namespace Nerith.Home;

/// <summary>
/// What the season's tiers bring, and during an event quest what the event's points do, of which it is told hers.
/// </summary>
public sealed class PointRewardPresenter : UIPresenter<int>
{
    const string Folder = "Assets/AssetBundle/UI/Temp/";

    [Authored] readonly PointRewardView view = null!;

    /// <summary>The templates of the tabs, each loaded once.</summary>
    readonly Dictionary<OperateType, Scenode?> bundleResources = [];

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

    protected override void Dispose()
    {
        foreach (var template in bundleResources.Values)
            ResourceLoader.Release(template);
    }

    void ChangeReward(OperateType type, string template, string label, string value)
    {
        wantedType = type;
        view.Label.Value = label;
        view.Value.Value = value;
        if (bundleResources.TryAdd(type, null))
            ResourceLoader.AssetBundleLoadAsync<Scenode>(Folder + template).Subscribe(loaded =>
            {
                bundleResources[type] = loaded;
                InstantiateContent();
            }).AddTo(this);
        InstantiateContent();
    }

    void InstantiateContent()
    {
        if (wantedType == createdType || bundleResources[wantedType] is not { } template)
            return;
        rewardInstantiate?.DestroyNow();
        rewardInstantiate = template.Instantiate(view.Content);
        rewardInstantiate.Get<RewardLadder>()?.Show(wantedType == OperateType.Tier ? TierView.TierLevel : eventPoints);
        createdType = wantedType;
    }
}

public sealed class PointRewardView : UIView
{
    [Authored] public Scenode Content { get; } = null!;
    [Authored] public Scenode EventRewardTab { get; } = null!;
    [Authored] public Text Label { get; } = null!;
    [Authored] public Text Value { get; } = null!;
}
