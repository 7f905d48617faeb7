using Nerith.Battle;
using Nerith.Networking;
using Nerith.Tutorial;
using static Nerith.General.TutorialDefine;

namespace Nerith.UI;

/// <summary>The scene in which quests are chosen; a newcomer's lessons begin here.</summary>
public sealed class QuestSceneManager : SceneManagerBase
{
    const int FirstStoryQuest = 101, FirstBattleQuest = 102;

    public override void OnDataLoaded(IReadOnlyDictionary<string, object?> data)
    {
        QuestUtility.EndAutoQuest();
        ResumeSettings.Instance.FriendAssist.Value = new();
        NotifyOnSceneInitialized();
    }

    public override void ChangeToComplete() => Run(Lead());

    static IEnumerator<Wait> Lead()
    {
        var (lessons, resume) = (TutorialFlag.Instance, ResumeSettings.Instance);
        if (lessons.IsFlag(TutorialFlag.CustomFlag.Forced_FirstQuest))
        {
            NotBuilt.Yet($"the scenario of quest {FirstStoryQuest}, which ends at once");
            yield return Wait.For(API.MainquestStart(FirstStoryQuest, eQuestType.MainQuest));
            yield return Wait.For(API.MainquestEnd((int)BattleEndType.Win, eQuestType.MainQuest));
            yield return Wait.For(LocalUser.Instance.SetTutorialFlag((int)eTutorialIds.FIRST_SCENARIO_CLEAR_1));
        }
        if (lessons.IsFlag(TutorialFlag.CustomFlag.Forced_FirstBattle))
        {
            resume.questType.Value = ResumeSettings.QuestType.MainQuest;
            resume.WorldMapEpisodeID.Value = FirstBattleQuest;
            yield return Wait.For(QuestUtility.CoStartQuest());
            yield break;
        }

        NotBuilt.Yet("the quest scene; the lessons after the first battle count as learnt, and the way leads home");
        for (var step = eTutorialIds.GACHA_DRAW_3; step <= eTutorialIds.TUTORIAL_9; step++)
            if (lessons.IsNotFlag(step))
                yield return Wait.For(LocalUser.Instance.SetTutorialFlag((int)step));
        LevelManager.Instance.ChangeTo(LevelManager.SceneType.Main);
    }
}
