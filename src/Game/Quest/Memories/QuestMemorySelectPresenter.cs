/*
 * Lists the scenes of one past event as nodes that can be tapped to start them. The presenter
 * passes the event id and the records on to the view, which clones a node for each match.
 */
using Nerith.Quests;

namespace Nerith.UI;

/// <summary>The scenes of one past event. All of them look open; none is new or cleared.</summary>
public sealed class QuestMemorySelectPresenter : UIPresenter<QuestMemorySelectPresenter.Context>
{
    public sealed record Context(IReadOnlyList<Api.Mainquest.Quest> EventQuestList);

    [Authored] readonly QuestMemorySelectView view = null!;

    /// <summary>
    /// The id comes from QuestKind, not the context, so QuestKind.EventId must be set before this
    /// screen opens, as QuestMemoryView does.
    /// </summary>
    protected override void OnAwake(Context data) => view.Show(QuestKind.EventId, data.EventQuestList);
}

/// <summary>The list of a past event's scenes.</summary>
public sealed class QuestMemorySelectView : UIView
{
    [Authored] readonly ScenarioObject defaultQuestMemoryObject = null!;
    [Authored] readonly ItemIcon banner = null!;

    public void Show(int eventId, IEnumerable<Api.Mainquest.Quest> records)
    {
        banner.SetItem(eventId);
        foreach (var record in records)
        {
            if (MasterData.GetMEventStoryQuest(record.QuestId) is not { } row || row.EventId != eventId)
                continue;
            var node = defaultQuestMemoryObject.Another();
            node.Node.Name = $"{row.Id}";
            // A fresh record carries only the id, so LookOf finds neither cleared nor new and
            // returns Open.
            node.Set(row, new() { QuestId = row.Id }, isNewQuest: false);
            node.Click.Subscribe(static tapped => QuestUtility.ScenarioButtonAction(tapped.QuestID, tapped.Quest));
        }
    }
}
