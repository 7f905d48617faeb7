using Nerith.Battle;
using Nerith.UI;
using static Nerith.General.LevelManager;
using static Nerith.General.QuestUtility;
using static Nerith.General.ResumeSettings;
using static Nerith.UI.SendParameter;

namespace Nerith.Quests;

/// <summary>The scenes of an event that is over, which can only be read.</summary>
sealed class Memory : NoQuest
{
    public override QuestType Type => QuestType.Memory;

    protected override string[] MapArguments => [DATA_KEY_MEMORY];

    /// <summary>The past events and their scenes, as the server has sent them; null before it is asked.</summary>
    public Api.Quest.ResponseMemory? Scenes
    {
        get => Resume.ResponseMemory.Value;
        set => Resume.ResponseMemory.Value = value;
    }

    /// <summary>Has the server asked again, because a story has been read that may belong to the past events.</summary>
    public void Forget() => Scenes = null;

    public override void Arrive(QuestArrival arrival) => arrival.Portal.ClickMemory()
        .Subscribe(static view => QuestArrival.WhenOpen<QuestMemoryView>(view, static events =>
        {
            if (!events.ExternalButtonAction(EventId, QuestArrival.HideLoading))
                QuestArrival.HideLoading();
        })).AddTo(arrival.Scene);

    public override Observable<QuestStartResult> Start(Api.Mainquest.Quest? record, Observable<Unit>? request) =>
        Start(QuestId, SceneType.Quest, request: request);

    public Observable<QuestStartResult> Start(
        int questId, SceneType scene, Arguments? arguments = null, Observable<Unit>? request = null)
    {
        if (MasterData.GetMEventStoryQuest(questId) is not { } quest || !ValidScenario(quest.ScenarioId))
            return Error;
        Current = this;
        QuestId = questId;
        return GotoScenario(EventStory.StartData(quest, scene, arguments ?? ReturnTo(scene)),
            Offer(LoadingScenarioType.Event, MasterData.GetMScenario(quest.ScenarioId)), null, request);
    }
}
