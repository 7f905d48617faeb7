using Nerith.Training;

namespace Nerith.UI;

// What the sections tell of themselves. Times are those of the server's clock, which goes on while the machine sleeps.
public sealed partial class GrandMenu
{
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
        ButtonOf(Section.Heroine)!.IsSealed = HeaderLocks.SealedHeroineToggle;
        ButtonOf(Section.Heroine)!.Notice.ActiveSelf = Utility.AvailableReward(Utility.ValidElapsedTime(lessons), lessons);
        ButtonOf(Section.Shop)!.Notice.ActiveSelf = TimeEx.NowUnixTime < user.CloseAtLimitedShop.CurrentValue;
        ButtonOf(Section.Quest)!.Badge.SetCount(HeaderLocks.AvailableHardQuestChallengeRights ? user.HardQuestChallengeRights.CurrentValue : 0);
    }
}
