using static Nerith.Rules.AutoFormation;

namespace Nerith.UI;

/// <summary>The settings of an automatic formation. Each group of toggles is in the order of its enumeration.</summary>
public sealed class AutoFormationView : UIView
{
    [Authored] readonly List<Toggle> paramToggles = [], elementToggles = [], targetToggles = [], bonusToggles = [];
    [Authored] readonly Scenode bonusField = null!;

    /// <summary>The id of the running event for each bonus toggle, or 0 if no such event runs.</summary>
    readonly int[] eventIdArray = new int[(int)Event.Max];

    public override void OnAwake()
    {
        foreach (var id in LocalUser.Instance.EventList)
            switch ((eEventTypes?)MasterData.GetMEvent(id)?.Type)
            {
                case eEventTypes.Tarsk:
                    eventIdArray[(int)Event.Tarsk] = id;
                    break;
                case eEventTypes.MarathonA or eEventTypes.MarathonB:
                    eventIdArray[(int)Event.Marathon] = id;
                    break;
            }
        foreach (var (toggle, id) in bonusToggles.Zip(eventIdArray))
            toggle.Node.ActiveSelf = id > 0;
        bonusField.ActiveSelf = eventIdArray.Any(static id => id > 0);
    }

    public int GetEventId() =>
        eventIdArray.Where((id, index) => id > 0 && bonusToggles[index].IsOn).FirstOrDefault(None);

    public Param GetTopPriorityParam() => (Param)Math.Max(paramToggles.FindIndex(static toggle => toggle.IsOn), 0);

    public int GetTopPriorityElement() => elementToggles.FindIndex(static toggle => toggle.IsOn);

    public bool IsTarget(TargetType type) => targetToggles[(int)type].IsOn;

    public AutoFormation.Options GetOptions() => new(GetTopPriorityParam(), GetTopPriorityElement(), GetEventId(),
        IsTarget(TargetType.Card), IsTarget(TargetType.Weapon), IsTarget(TargetType.SubCharacter));
}
