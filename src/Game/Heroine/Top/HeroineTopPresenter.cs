using Nerith.Date;
using Nerith.DressRoom;
using Nerith.Training;
using static Nerith.General.TutorialDefine;
using Contents = Nerith.UI.HeroineProfileUtility.ContentsType;
using Lessons = Nerith.Training.Utility;

namespace Nerith.UI;

/// <summary>The screen over a heroine's stage: the ways to all that the player can do with her.</summary>
public sealed class HeroineTopPresenter : UIPresenter<HeroineTopPresenter.AwakeData>
{
    [Authored] readonly HeroineTopView view = null!;

    readonly SerialDisposable badgeTimer = new(), backKey = new();
    AwakeData data = null!;
    ActiveHandle? scenarioBadges;

    /// <summary>The heroine to visit as soon as this screen is in front again; 0 for none.</summary>
    int awaitedHeroineId;

    /// <summary>Whether a lesson has earned a reward, and whether the charge has run out.</summary>
    static (bool IsRewarded, bool IsEmpty) TrainingBadges(TrainingData lessons) =>
        (Lessons.AvailableReward(Lessons.ValidElapsedTime(lessons), lessons), Lessons.RemainingChargedTime(lessons) == 0);

    /// <summary>Shows a heroine's name, level and badges, and closes the header's ring of heroines.</summary>
    public void SetHeroine(int heroineId)
    {
        data.HeroineId = heroineId;
        view.SetHeroineName(heroineId);
        view.SetHeroineLV(LocalUser.Instance.GetTUserHeroineInventoryByHeroineId(heroineId)?.Level ?? 1);
        view.SetScenarioBadge(HeroineUtility.StoryNews(heroineId));
        view.SetOutingMark(ADV.Unfinished.IsOutingWith(heroineId));
        Header.Instance.CloseCharacterRingEvent(static () => { });
    }

    public override void ReturnUpdate(bool isOverlay)
    {
        base.ReturnUpdate(isOverlay);
        view.ReturnUpdate();
    }

    public override void ReturnUpdated()
    {
        if (awaitedHeroineId > 0 && awaitedHeroineId != data.HeroineId)
        {
            VisitHeroine(awaitedHeroineId);
            return;
        }
        awaitedHeroineId = 0;
        Frame();
        if (data.IsSkipPlayBGM)
        {
            data.IsSkipPlayBGM = false;
            return;
        }
        CommunicateManager.PlayMusic();
    }

    /// <summary>Frames the heroine who has just been exchanged for another.</summary>
    public override void OnChangeData()
    {
        view.StopBaloon();
        Frame();
    }

    protected override void OnAwake(AwakeData data)
    {
        this.data = data;
        view.OnAwake();
        Header.Instance.UpdateRingHeroineLevel();
        Header.Instance.SetCharacterRingChange(ChangeHeroine);
        data.CommunicateManager?.Words.Subscribe(view.SetText).AddTo(this);
        SetHeroine(data.HeroineId);
        BadgeSet();
        Frame();
        if (data.HeroineCommunicateState == HeroineCommunicateState.Lesson)
            view.WhenOpen(() => OpenLessons().WhenOpen(CommunicateUIManager.HideLoading));
        else if (data.HeroineCommunicateState == HeroineCommunicateState.Date)
            view.WhenOpen(() => OpenOutings().EndLoading().AddTo(this));
    }

    protected override void OnEnable()
    {
        backKey.Disposable = BackButtonManager.RegisterBackAction(BackMain);
        if (data is not null)
            BadgeSet();
    }

    protected override void OnDisable()
    {
        backKey.Disposable = null;
        BadgeUnset();
    }

    protected override void Dispose()
    {
        BadgeUnset();
        if (Header.IsInstance)
            Header.Instance.RemoveCharacterRingChange(ChangeHeroine);
    }

    /// <summary>
    /// Follows a choice in the header's ring. The scene of a visit exchanges the heroine in place. Over the home the other
    /// heroine's scene opens instead; if a notebook or the outings cover this screen, it opens when they close.
    /// </summary>
    void ChangeHeroine(int heroineId)
    {
        if (data.CommunicateManager is not null)
            SetHeroine(heroineId);
        else if (MainCanvas.Instance.CurrentView == view)
            VisitHeroine(heroineId);
        else
            awaitedHeroineId = heroineId;
    }

    /// <summary>Changes to a heroine's scene.</summary>
    internal static void VisitHeroine(int heroineId)
    {
        Dictionary<string, object?> arguments = [];
        arguments.AddCommunicateHeroineID(heroineId);
        Header.Instance.SetSection(Section.Heroine, isCallOnValueChanged: true, arguments);
    }

    void Frame()
    {
        if (data.CommunicateManager is { } visit)
            visit.HeroineCamera();
        else if (Home.HomeManager.IsInstance)
            Home.HomeManager.Instance.ZoomCharacterCamera();
    }

    static void BackMain() => Header.Instance.SetSection(Section.Home, isCallOnValueChanged: true);

    void BadgeSet()
    {
        badgeTimer.Disposable = Observable.Interval(TimeSpan.FromSeconds(1), GameClock.Unscaled).Subscribe(_ => ShowLessons());
        ShowLessons();
        view.SetDatingTicket(DateDataUtility.DateTicketHavingNum());
        scenarioBadges?.Dispose();
        scenarioBadges = Header.Instance.ShowCharacterRingScenarioBadge();
    }

    void BadgeUnset()
    {
        badgeTimer.Disposable = null;
        if (Header.IsInstance)
            scenarioBadges = Header.Instance.HideCharacterRingScenarioBadge(scenarioBadges);
    }

    void ShowLessons()
    {
        var lessons = LocalUser.Instance.GetTrainingData();
        var (isRewarded, isEmpty) = TrainingBadges(lessons);
        view.SetTrainingBadge(isRewarded, isEmpty);
        view.SetRemainedTime(Lessons.RemainingChargedTime(lessons));
    }

    void ToDressRoom() => new DressRoomSceneArgument { HeroineID = data.HeroineId }.Enter();

    void ToPhotoStudio() => Photo.PhotoStudioSceneManager.Enter(data.HeroineId);

    void ToProfile() => OpenProfile(Contents.Profile);

    void ToScenario() => OpenProfile(Contents.HeroineScenario);

    void ToDating()
    {
        if (eTutorialIds.COMMUNICATION_13.IsDoneElseTell())
            OpenOutings().Subscribe().AddTo(this);
    }

    void ToLesson()
    {
        if (eTutorialIds.LESSON_PREPARATION_14.IsDoneElseTell())
            OpenLessons();
    }

    void ToIvrel()
    {
        if (!eTutorialIds.IVREL_15.IsDoneElseTell())
            return;
        var boards = MainCanvas.AddHeartScopeSelectView(new(data.HeroineId));
        data.CommunicateManager?.RestBehind(boards);
        boards?.BeforeClose += Refresh;
    }

    void OpenProfile(Contents tab) => HeroineProfilePresenter
        .Open(new(data.HeroineId, data.CommunicateManager) { OpenContentsType = tab }).Subscribe().AddTo(this);

    Observable<UIView> OpenOutings() => DatePresenter.Open(new(data.HeroineId, Datas: null, data.CommunicateManager))
        .Do(outings => outings.BeforeClose += Refresh);

    UIView? OpenLessons()
    {
        var lessons = MainCanvas.AddTrainingView();
        lessons?.BeforeClose += Refresh;
        return lessons;
    }

    /// <summary>Shows the heroine and her level anew, because other screens may have raised it.</summary>
    void Refresh()
    {
        SetHeroine(data.HeroineId);
        Header.Instance.UpdateRingHeroineLevel();
    }

    void OpenGuide() => Tutorial.Utility.TutorialDialogs(Tutorial.Utility.TUTORIAL_TIPS_AC_TOP);

    /// <param name="CommunicateManager">Null over the home, which has its own stage.</param>
    public sealed record AwakeData(CommunicateManager? CommunicateManager, int HeroineId)
    {
        /// <summary>The heroine whose screen it is. A choice in the header's ring changes it.</summary>
        public int HeroineId { get; set; } = HeroineId;

        public HeroineCommunicateState HeroineCommunicateState { get; init; }

        /// <summary>Keeps the music that plays when this screen comes to the front for the first time.</summary>
        public bool IsSkipPlayBGM { get; set; }
    }
}
