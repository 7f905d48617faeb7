namespace Nerith.UI;

public sealed class LimitedQuestSelectPresenter : UIPresenter<LimitedQuestSelectPresenter.Context>
{
    /// <param name="EventQuestList">Her records of the event that the resume record names. A quest without one is not open.</param>
    public sealed record Context(IReadOnlyList<Api.Mainquest.Quest> EventQuestList);

    [Authored] readonly LimitedQuestSelectView view = null!;

    protected override void OnAwake(Context data)
    {
        QuestUtility.PlayBGM(ResumeSettings.QuestType.EventQuest);
        view.Init(data);
        view.OnAwake();
    }
}
