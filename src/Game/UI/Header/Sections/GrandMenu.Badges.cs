using Nerith.Tutorial;
using static Nerith.General.TutorialDefine;
using Lessons = Nerith.Training.Utility;

namespace Nerith.UI;

// What the sections tell of themselves. Times are those of the server's clock, which goes on while the machine sleeps.
public sealed partial class GrandMenu
{
    static bool AvailableHardQuestChallengeRights => TutorialFlag.Instance.IsFlag(eTutorialIds.HARDQUEST_PREPARATION_29);

    void WatchBadges()
    {
        var user = LocalUser.Instance;
        var seconds = Observable.Interval(TimeSpan.FromSeconds(1), GameClock.Unscaled);
        Observable.Merge(seconds, user.TutorialFlags.AsUnitObservable(), user.Training.AsUnitObservable(),
            user.CloseAtLimitedShop.AsUnitObservable(), user.HardQuestChallengeRights.AsUnitObservable())
            .Subscribe(_ => ShowBadges(user)).AddTo(this);
    }

    void ShowBadges(LocalUser user)
    {
        var lessons = user.Training.CurrentValue;
        ButtonOf(Section.Heroine)!.IsSealed = SealedHeroineToggle;
        ButtonOf(Section.Heroine)!.Notice.ActiveSelf = Lessons.AvailableReward(Lessons.ValidElapsedTime(lessons), lessons);
        ButtonOf(Section.Shop)!.Notice.ActiveSelf = TimeEx.IsRunningUntil(user.CloseAtLimitedShop.CurrentValue);
        ButtonOf(Section.Quest)!.Badge.SetCount(AvailableHardQuestChallengeRights ? user.HardQuestChallengeRights.CurrentValue : 0);
    }
}
