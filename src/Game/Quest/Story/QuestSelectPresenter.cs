namespace Nerith.UI;

/// <summary>Opens the map of a chapter.</summary>
public sealed class QuestSelectPresenter : UIPresenter<QuestSelectPresenter.Context>
{
    public sealed record Context(int SelectedChapterId, IReadOnlyList<Api.Mainquest.Quest> NormalQuestList,
        IReadOnlyList<Api.Mainquest.Quest> HardQuestList)
    {
        /// <summary>The id of the chapter to show; 0 for the latest one that is open.</summary>
        public int SelectedChapterId { get; set; } = SelectedChapterId;
    }

    [Authored] readonly QuestSelectView view = null!;

    protected override void OnAwake(Context data)
    {
        view.Init(data);
        view.OnAwake();
    }
}
