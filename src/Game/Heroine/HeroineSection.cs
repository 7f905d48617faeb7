using Nerith.Tutorial;
using static Nerith.General.LevelManager;
using static Nerith.General.TutorialDefine;
using Lessons = Nerith.Training.Utility;

namespace Nerith.UI;

/// <summary>
/// The header's section of the heroines. It is locked until the tutorial reaches it, and marked when a lesson has earned a
/// reward.
/// </summary>
public sealed class HeroineSection : SectionEntrance<HeroineTopView>
{
    /// <summary>The heroine with whom the tutorial of outings is played.</summary>
    const int TutorialHeroine = 1;

    static bool SealedHeroineToggle => TutorialFlag.Instance.IsNotFlag(eTutorialIds.COMMUNICATION_13);

    /// <summary>The heroine of the outing to which the mark on the button leads back.</summary>
    int? MarkedHeroine => Node.Get<SectionButton>()!.Resume.ActiveSelf ? ADV.Unfinished.OutingHeroineId : null;

    public override Section Section => Section.Heroine;

    public override bool IsRefused()
    {
        if (SealedHeroineToggle)
            UIManager.CreateToast(MessageUtility.GetMessage(eTutorialIds.COMMUNICATION_13));
        return SealedHeroineToggle;
    }

    public override void ShowNews(SectionButton button)
    {
        var lessons = LocalUser.Instance.Training.CurrentValue;
        button.IsSealed = SealedHeroineToggle;
        button.Notice.ActiveSelf = Lessons.AvailableReward(Lessons.ValidElapsedTime(lessons), lessons);
        button.Resume.ActiveSelf = !SealedHeroineToggle && Menu.NowSection != Section && ADV.Unfinished.IsWithHeroines;
    }

    public override bool Enter(Arguments? wish)
    {
        var arguments = new Arguments(wish?.Where(static entry => SendParameter.CommunicateKeys.Contains(entry.Key)) ?? []);
        arguments.AddCommunicateHeroineID(TutorialFlag.Instance.IsFlag(TutorialFlag.CustomFlag.NonForced_DateEnd)
            ? ADV.Unfinished.OutingHeroineId ?? TutorialHeroine
            : arguments.GetCommunicateHeroineID(MarkedHeroine ?? CommunicateManager.HeroineId));
        return ChangeScene(SceneType.Communicate, arguments);
    }
}
