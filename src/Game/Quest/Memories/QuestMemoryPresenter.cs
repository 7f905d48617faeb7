using Nerith.Quests;

namespace Nerith.UI;

/// <summary>The events that are over, whose scenes can be read again.</summary>
public sealed class QuestMemoryPresenter : UIPresenter<QuestMemoryPresenter.Context>
{
    public sealed record Context(IReadOnlyList<int> EventIdList);

    [Authored] readonly QuestMemoryView view = null!;

    protected override void OnAwake(Context data) => view.Show(data.EventIdList);
}

/// <summary>The list of past events.</summary>
public sealed class QuestMemoryView : UIView
{
    [Authored] readonly QuestMemoryObject defaultQuestMemoryObject = null!;
    [Authored] readonly Scenode empty = null!;

    IReadOnlyList<int> eventIdList = [];

    public void Show(IReadOnlyList<int> eventIds)
    {
        eventIdList = eventIds;
        empty.ActiveSelf = eventIds.Count == 0;
        foreach (var row in eventIds.Select(MasterData.GetMEvent).OfType<MEvent>())
            defaultQuestMemoryObject.Another().Set(row, () => InternalButtonAction(row.Id, null));
    }

    /// <summary>Opens an event like a tap on it.</summary>
    /// <returns>False if the event is not in the list.</returns>
    public bool ExternalButtonAction(int eventId, Action? opened)
    {
        if (eventIdList.Contains(eventId))
            InternalButtonAction(eventId, opened);
        return eventIdList.Contains(eventId);
    }

    static void InternalButtonAction(int eventId, Action? opened)
    {
        QuestKind.Current = QuestKind.Memory;
        QuestKind.EventId = eventId;
        var records = QuestKind.Memory.Scenes?.QuestList
            .Where(record => MasterData.GetMEventStoryQuest(record.QuestId)?.EventId == eventId);
        MainCanvas.AddQuestMemorySelectView(new([.. records ?? []])).WhenOpen(opened);
    }
}

/// <summary>A past event in the list of memories.</summary>
public sealed class QuestMemoryObject : Component
{
    [Authored] readonly ItemIcon icon = null!;
    [Authored] readonly Text titleText = null!;
    [Authored] readonly Button button = null!;

    public void Set(MEvent row, Action tapped)
    {
        Node.Name = $"event{row.Id}";
        icon.SetItem(row.Id);
        titleText.Value = row.Name;
        button.Clicked.Subscribe(_ => tapped()).AddTo(this);
    }
}
