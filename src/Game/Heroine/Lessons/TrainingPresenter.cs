using Nerith.Networking;
using Nerith.Training;
using Nerith.Tutorial;
using Nerith.UI.SHOP;
using static Nerith.General.TutorialDefine;
using static Nerith.Tutorial.Utility;
using Lessons = Nerith.Training.Utility;

namespace Nerith.UI;

/// <summary>
/// The lessons: who trains, how long the charge lasts, and what has come of it. The server settles everything; this
/// screen asks it again whenever a reward or the end of the charge is due.
/// </summary>
public sealed class TrainingPresenter : UIPresenter, IUpdate
{
    /// <summary>Seconds between two automatic requests.</summary>
    const float RetrySpan = 5;

    [Authored] readonly TrainingView view = null!;

    /// <summary>The characters that have earned a reward since the last request.</summary>
    readonly HashSet<int> rewarded = [];

    readonly Queue<Lessons.Response> unseen = [];
    TrainingData data = new();
    bool isUpdate, isRewardViewOpen, hasCharge;
    float retryTimer;

    /// <summary>A request is running, whose answer will include all that is due now.</summary>
    bool isAsking;

    /// <summary>The charge has run out, and the player has not been told yet.</summary>
    bool isUsedUp;

    static LocalUser User => LocalUser.Instance;

    static TutorialFlag Flags => TutorialFlag.Instance;

    static General.Dialog Dialogs => General.Dialog.Instance;

    public void Update()
    {
        retryTimer -= Time.Delta;
        if (!isUpdate || retryTimer > 0 || isRewardViewOpen)
            return;
        isUpdate = false;
        retryTimer = RetrySpan;
        Lessons.PlayVoiceAtReward(rewarded);
        rewarded.Clear();
        Ask(Lessons.APIGet(Error), showsMovies: false);
    }

    public void ClickCharge()
    {
        if (User.GetTUserItemInventoryAll().Any(static item =>
                item.Quantity > 0 && MasterData.GetMItem(item.ItemId)?.Type == (int)eItemType.LessonChargeNormal))
            MainCanvas.AddLessonSelectItemView(new(data, Charge, () => view.SetUp(data, showsMovies: true)));
        else
            Dialogs.AddHintDialog(HintType.LessonItem, static () => MissionUtility.GoToShop(ShopCategoryType.Ether))
                .Subscribe().AddTo(this);
    }

    public void OpenGuide() => TutorialDialogs(TUTORIAL_TIPS_LESSON_TOP);

    public override void ReturnUpdated() => EndTeaching();

    protected override void OnAwake()
    {
        view.OnClickFrame = ClickFrame;
        Ask(Lessons.APIGet(Error), showsMovies: true);
        // Times follow the server's clock, which goes on while the machine sleeps.
        Observable.Interval(TimeSpan.FromSeconds(1), GameClock.Unscaled).Subscribe(_ => PassSecond()).AddTo(this);
        Run(Teach());
    }

    protected override void OnEnable() => Lessons.PlayTrainingBGM();

    static void Error(ResponseHeader refusal) =>
        Dialogs.AddConfirmDialog(Word.ERROR_TITLE, "エラーが発生しました。", isOverDialog: true)
            .Subscribe(static _ => LevelManager.Instance.ResetToFirstScene());

    void Ask(Observable<Lessons.Response> call, bool showsMovies)
    {
        isAsking = true;
        call.Do(onDispose: () => isAsking = false).Subscribe(answer =>
        {
            Take(answer);
            view.SetUp(data, showsMovies);
            OfferCharge();
        }).AddTo(this);
    }

    void Take(Lessons.Response answer)
    {
        // An answer that comes while a result is shown waits for its end.
        if (isRewardViewOpen)
        {
            unseen.Enqueue(answer);
            return;
        }
        var isFirst = !view.IsSetUp;
        data = answer.Data;
        hasCharge = Lessons.ExistRemainingChargedTime(data);
        if (isFirst)
            GamePlayerPrefs.Instance.SetInt(TrainingVideoManager.prefskey, Lessons.ConsumableChargedTime(data) ? 0 : 1);
        var news = answer.News;
        List<TrainingResultAnimPresenter.Gain> gains =
        [
            .. from after in news.TUserCharacterInventoryList
               let gained = after.Fragment - (User.GetTUserCharacterInventory(after.Id)?.Fragment ?? 0)
               where gained > 0
               select new TrainingResultAnimPresenter.Gain(after.CharacterId, gained)
        ];
        if (gains.Count > 0)
            Celebrate(gains, news);
        else
            Settle(news);
        User.UpdateTUserCharacterInventory(news.TUserCharacterInventoryList);
        User.UpdateTUserScenarioInventory(news.TUserScenarioInventoryList);
        User.UpdateTUserItemInventory(news.TUserItemInventoryList);
    }

    /// <summary>
    /// Merges what must wait until the result has been seen. The result compares the heroines with their old records, and
    /// messages about cleared missions would cover its title.
    /// </summary>
    static void Settle(Api.Training.ILessonAnswer news)
    {
        User.UpdateTUserHeroineInventory(news.TUserHeroineInventoryList);
        Achievement.Instance.AddMission(news.MissionProgressInfo);
    }

    void Celebrate(IReadOnlyList<TrainingResultAnimPresenter.Gain> gains, Api.Training.ILessonAnswer news)
    {
        var rise = HeroineLevelUtility.CreateHeroineLvUpArgument(news.TUserHeroineInventoryList, news.HeroineRewardList);
        if (MainCanvas.AddLessonResultView(new(gains, news.TUserHeroineInventoryList, rise)) is not { } result)
        {
            Settle(news);
            return;
        }
        isRewardViewOpen = true;
        result.BeforeClose += () =>
        {
            isRewardViewOpen = false;
            Settle(news);
            // Heroine levels may also pay crystals and items, which this answer does not contain.
            if (rise is not null)
                User.Load(force: true).Subscribe();
        };
        result.BeforeDestroy += () =>
        {
            // The screen of the lessons may be closing together with the result.
            if (!IsAlive || view.IsClosing)
                return;
            while (unseen.Count > 0 && !isRewardViewOpen)
                Take(unseen.Dequeue());
            view.SetUp(data, showsMovies: false);
            OfferCharge();
        };
    }

    void PassSecond()
    {
        if (!view.IsSetUp)
            return;
        view.ShowTimes();
        if (isAsking)
            return;
        var played = Lessons.ValidElapsedTime(data);
        foreach (var frame in data.OccupiedFrames().Where(frame => frame.ProgressCount + played >= Lessons.RewardSpan))
        {
            rewarded.Add(frame.CharacterID);
            isUpdate = true;
        }
        if (hasCharge && !Lessons.ExistRemainingChargedTime(data))
            ChargedTimeUp();
    }

    void ChargedTimeUp()
    {
        hasCharge = false;
        isUpdate = true;
        isUsedUp = true;
        view.SetUp(data, showsMovies: true);
    }

    /// <summary>Offers to charge again once the rewards of the last charge have been shown and no window is open.</summary>
    void OfferCharge()
    {
        if (!isUsedUp || isRewardViewOpen)
            return;
        isUsedUp = false;
        if (!hasCharge && MainCanvas.Instance.GetOverlayCanvas() is null or { ViewCount: 0 })
            Dialogs.AddYesNoDialog(
                "チャージ時間不足", "チャージの残り時間が0になりました。\nレッスンを続ける為にアイテムを使用しますか？",
                "使用する", "キャンセル")
                .Where(static isYes => isYes).Subscribe(_ => ClickCharge()).AddTo(this);
    }

    void Charge(IReadOnlyCollection<TrainingItemData> items)
    {
        if (items.Count == 0)
            return;
        var charged = Math.Min(Lessons.ChargeTime(items), Lessons.MaxChargeTime);
        Lessons.PlayVoiceAtEnergyCharge(data.OccupiedFrames().Select(static frame => frame.CharacterID));
        Ask(Lessons.APICharge(items, Error).Do(_ =>
        {
            UIManager.CreateToast($"レッスン時間を{Lessons.RemainTimeFormat(charged)}チャージしました");
            Learn(TutorialFlag.CustomFlag.NonForced_LessonItemSet, eTutorialIds.LESSON_CHARGE_18);
        }), showsMovies: true);
    }

    void ClickFrame(int index)
    {
        if (!view.IsSetUp)
            return;
        if (index < data.AvarableFrame)
            MainCanvas.AddLessonSelectCharacterView(new(data, index, characterId => ChangeCharacter(index, characterId)));
        else if (index == data.AvarableFrame)
            Dialogs.AddYesNoDialog(Word.TRANSITION_FORM_TITLE, Word.TRANSITION_FORM_LESSON)
                .Where(static isYes => isYes).SelectMany(static _ => API.ShopGet(0))
                .Subscribe(call => OpenShop(call.Response.GoodsList)).AddTo(this);
        else
            Dialogs.AddConfirmDialog(Word.TRAINING_FRAME_NOT_RELEASABLY_DIALOG_TITLE,
                string.Format(Word.TRAINING_FRAME_NOT_RELEASABLY_DIALOG, data.AvarableFrame + 1, index + 1))
                .Subscribe().AddTo(this);
    }

    /// <summary>Puts another character into a frame. If the server refuses, the former one stays.</summary>
    void ChangeCharacter(int index, int characterId)
    {
        if (characterId > 0)
            Lessons.PlayVoiceAtCharacterSelect(characterId);
        Lessons.APICharacterChange(data, index, characterId, Refuse).Subscribe(answer =>
        {
            data = answer.Data;
            view.SetUp(data, showsMovies: true);
            Achievement.Instance.AddMission(answer.News.MissionProgressInfo);
            Learn(TutorialFlag.CustomFlag.NonForced_LessonCharaSet, eTutorialIds.LESSON_SET_CHARACTER_17);
        }).AddTo(this);

        void Refuse(ResponseHeader refusal)
        {
            if (refusal.ResStatus != (int)ResStatusCode.Error)
            {
                ResStatusHandler.SimpleFailed(refusal);
                return;
            }
            view.SetUp(data, showsMovies: true);
            Dialogs.AddConfirmDialog(Word.DIALOG_TILE_CONFIRM, refusal.ErrorMsg).Subscribe().AddTo(this);
        }
    }

    void OpenShop(IEnumerable<Api.Shop.Goods> goods)
    {
        Header.Instance.SetSection(Section.Shop, isCallOnValueChanged: false);
        var shop = MainCanvas.AddShopView(new(new ShopData(goods, ShopCategoryType.NormalCrystal),
            MasterData.SHOP_ID_LESSON_TICKET, TransitionType.FromNormalShop));
        shop?.AfterClose += () =>
        {
            Header.Instance.SetSection(Section.Heroine, isCallOnValueChanged: false);
            isUpdate = true;
        };
    }

    /// <summary>Records a finished step of the tutorial on the server, if the tutorial is at that step.</summary>
    void Learn(TutorialFlag.CustomFlag lesson, eTutorialIds step)
    {
        if (Flags.IsFlag(lesson))
            User.SetTutorialFlag((int)step).Subscribe(_ => EndTeaching()).AddTo(this);
    }

    /// <summary>Ends the tutorial of lessons once both of its tasks are done.</summary>
    void EndTeaching()
    {
        if (Flags.IsFlag(TutorialFlag.CustomFlag.NonForced_LessonEnd))
            User.SetTutorialFlag((int)eTutorialIds.LESSON_37).Subscribe(static _ => TutorialGuideCharaDialogs(
                TUTORIAL_GCSET_011_3,
                static () => TutorialDialogs(TUTORIAL_IPU_LESSON_000, TutorialReturnToQuestDialog))).AddTo(this);
    }

    /// <summary>Has a newcomer fill a frame, and then charge the lessons.</summary>
    IEnumerator<Wait> Teach()
    {
        if (!Flags.IsFlag(TutorialFlag.CustomFlag.NonForced_LessonCharaSet)
            && !Flags.IsFlag(TutorialFlag.CustomFlag.NonForced_LessonItemSet))
            yield break;
        yield return Wait.For(Pointing.Guard(Wait.Until(() => view is { IsSetUp: true, IsAnimation: false })));
        if (Flags.IsFlag(TutorialFlag.CustomFlag.NonForced_LessonCharaSet))
        {
            yield return Wait.For(Pointing.PointAt(view.Frames[0].Button));
            yield return Wait.Until(static () => !Flags.IsFlag(TutorialFlag.CustomFlag.NonForced_LessonCharaSet));
        }
        if (!Flags.IsFlag(TutorialFlag.CustomFlag.NonForced_LessonItemSet))
            yield break;
        var hasSpoken = false;
        TutorialGuideCharaDialogsWithWait(TUTORIAL_GCSET_011_2, () => hasSpoken = true);
        yield return Wait.Until(() => hasSpoken);
        yield return Wait.For(Pointing.PointAt(view.ChargeButton));
    }
}
