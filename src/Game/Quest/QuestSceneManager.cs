using static Nerith.General.TutorialDefine;

namespace Nerith.UI;

/// <summary>The scene in which quests are chosen; a newcomer's lessons begin here.</summary>
public sealed class QuestSceneManager : SceneManagerBase
{
    public override void OnDataLoaded(IReadOnlyDictionary<string, object?> data) => NotifyOnSceneInitialized();

    public override void ChangeToComplete()
    {
        NotBuilt.Yet("the quest scene; the first lessons count as learnt");
        Observable.Concat(Enumerable.Range((int)eTutorialIds.FIRST_SCENARIO_CLEAR_1, (int)eTutorialIds.TUTORIAL_9)
            .Where(static step => !Tutorial.TutorialFlag.Instance.IsFlag((eTutorialIds)step))
            .Select(static step => LocalUser.Instance.SetTutorialFlag(step)))
            .Subscribe(static _ => { }, static _ => LevelManager.Instance.ChangeTo(LevelManager.SceneType.Main)).AddTo(this);
    }
}
