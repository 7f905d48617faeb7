namespace Nerith.UI;

/// <summary>Opens the map of a story event, with its music.</summary>
public sealed class LimitedQuestSelectPresenter : UIPresenter<LimitedQuestSelectPresenter.Context>
{
    /// <param name="EventQuestList">The player's records of the event in <see cref="Quests.QuestKind.EventId"/>. A quest
    /// without a record is closed.</param>
    public sealed record Context(IReadOnlyList<Api.Mainquest.Quest> EventQuestList);

    [Authored] readonly LimitedQuestSelectView view = null!;

    protected override void OnAwake(Context data)
    {
        QuestUtility.PlayBGM(ResumeSettings.QuestType.EventQuest);
        view.Init(data);
        view.OnAwake();
    }
}
