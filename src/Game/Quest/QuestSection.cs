using Nerith.Tutorial;
using static Nerith.General.LevelManager;
using static Nerith.General.TutorialDefine;

namespace Nerith.UI;

/// <summary>
/// The menu's entry to the quests. Its badge shows the tries at hard quests that are left, its ribbon that a story goes on
/// there.
/// </summary>
public sealed class QuestSection : SectionEntrance<QuestPortalView>
{
    const int MapMusic = 1013;

    static bool AvailableHardQuestChallengeRights => TutorialFlag.Instance.IsFlag(eTutorialIds.HARDQUEST_PREPARATION_29);

    public override Section Section => Section.Quest;

    public override bool LeadsFurther(Arguments? wish) => wish is not null;

    public override void ShowNews(SectionButton button)
    {
        button.Badge.SetCount(
            AvailableHardQuestChallengeRights ? LocalUser.Instance.HardQuestChallengeRights.CurrentValue : 0);
        button.Resume.ActiveSelf = Menu.NowSection != Section && ADV.Unfinished.IsInQuests;
    }

    public override bool Enter(Arguments? wish)
    {
        if (wish is not null || MainCanvas.Instance.GetBottomContentView() is not QuestPortalView { Context: { } lists })
            return ChangeScene(SceneType.Quest, wish);
        if (Auralis.SoundManager.Instance.AudioPlayer.Sounds.Any(static sound => sound.IsPlaying() && sound.SoundData.Id == MapMusic))
            QuestUtility.PlayQuestPortalBGM();
        return Replace(() => MainCanvas.AddQuestPortalView(lists));
    }
}
