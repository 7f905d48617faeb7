using Nerith.Api.DataUserFriend;
using Nerith.Networking;
using Nerith.Quests;
using Nerith.Tutorial;

namespace Nerith.UI;

/// <summary>
/// The last screen before a battle, with the deck and the assist. The quest can be started, repeated or skipped.
/// </summary>
public sealed partial class QuestEnemyPresenter : UIPresenter<QuestEnemyPresenter.Context>
{
    [Authored] readonly QuestEnemyView view = null!;

    Context context = null!;

    static LocalUser User => LocalUser.Instance;

    static bool TakesAssist => QuestKind.Current.TakesAssist;

    /// <summary>The friend who assists, or null.</summary>
    static Friend? Assist => TakesAssist ? ChosenParty.Assist : null;

    bool IsHardQuest => QuestKind.Current.IsHard(context.QuestId);

    /// <summary>How many tries are left; below 0 for a quest without a limit.</summary>
    int RemainTries =>
        IsHardQuest ? Math.Max(User.HardQuestChallengeRights.CurrentValue, 0) : context.RemainChallengeNum;

    bool HasTry => RemainTries != 0;

    /// <summary>The first of the followed players, else of the followers, else of the recommended players.</summary>
    public static Friend? GetRecommendFriend(FriendData data) =>
        data.FollowList.Concat(data.FollowerList).Concat(data.RecommendList).FirstOrDefault();

    public override void ReturnUpdate(bool isOverlay) => SetPartyInfo();

    protected override void OnAwake(Context data)
    {
        context = data;
        view.SetQuestInfo(data);
        view.ShowAssist(TakesAssist);
        SetPartyInfo();
        SetButton();
        User.Stamina.AsUnitObservable().Merge(User.QuestsFetched).Subscribe(_ => ShowCosts()).AddTo(this);
        data.Actions.UpdateQuestInfoPower += SetPartyInfo;
        view.AfterOpen += OpenComplateRestore;
        Run(Begin());
    }

    protected override void Dispose() => context?.Actions.UpdateQuestInfoPower -= SetPartyInfo;

    IEnumerator<Wait> Begin()
    {
        if (TakesAssist && Assist is null)
            yield return Wait.For(API.QuestAssist().Answered(QuestAssistResponse));
        if (FriendAssistSelectPresenter.IsTutorialDue)
            yield return Wait.For(ShowTutorial());
    }

    void QuestAssistResponse(Api.Quest.ResponseAssist response)
    {
        if (response.FriendData is not { } candidates)
            return;
        User.UpdateAssistsData(candidates);
        ChosenParty.Assist = GetRecommendFriend(candidates);
        SetPartyInfo();
    }

    void SetPartyInfo()
    {
        view.SetPartyInfo(ChosenParty.DeckNo);
        view.SetFriendCharaterIcon(Assist);
        ShowCosts();
    }

    /// <summary>
    /// Shows what a start takes, and greys out the buttons that cannot start one. They can be tapped, and then tell why.
    /// </summary>
    void ShowCosts()
    {
        view.SetCosts(RemainTries);
        Light(view.BattleButton, HasTry);
        Light(view.AutoBattleButton, HasTry && IsRepeatable);
        Light(view.SkipButton, HasTry && IsRepeatable);

        static void Light(ButtonEx button, bool isUsable)
        {
            if (isUsable)
                button.SetOriginalColor();
            else
                button.SetDisabledColor();
        }
    }

    void SetButton()
    {
        foreach (var member in view.CharacterIcons)
            member.Button.Clicked.Subscribe(_ => Trip.TransitionFormation(context.EventId)).AddTo(this);
        view.FriendCharacterIcon.Button.Clicked.Subscribe(_ => ClickFriendCharacter()).AddTo(this);
        view.FriendCharacterIcon.SetHoldAction(LongClickFriendCharacter);
        view.FirstTimeClearBonusIcon.Clicked
            .Subscribe(_ => QuestFirstRewardPresenter.Open(context.RewardId, context.IsClear)).AddTo(this);
        view.AutoBattleButton.Node.ActiveSelf = view.SkipButton.Node.ActiveSelf = QuestKind.Current.IsRepeatable;
    }

    /// <param name="step">-1 for the previous deck, 1 for the next.</param>
    void ChangeDeck(int step)
    {
        ChosenParty.DeckNo = (ChosenParty.DeckNo - 1 + step + User.deckNum) % User.deckNum + 1;
        SetPartyInfo();
    }

    void ClickBonus() => MainCanvas.AddBonusCardView(new(context.EventId, IsShowFormed: true));

    void ClickFriendCharacter()
    {
        if (MainCanvas.AddFriendAssistSelectView(new(User.GetAssistsData(), Assist)) is FriendAssistSelectView list)
            list.BeforeClose += () => ChosenParty.Assist = list.SelectedFriendAssist;
    }

    static void LongClickFriendCharacter()
    {
        if (Assist is { } friend)
            MainCanvas.AddFriendAssistDetailView(new(friend, IsShowRemoveButton: true));
    }

    void ClickBattle()
    {
        if (LeavesEndedEvent() || !EnableBattleStart())
            return;
        if (TakesAssist && Assist is null)
            Ask(Word.QUEST_NO_FRIEND_ASSIST_DIALOG_TITLE, Word.QUEST_NO_FRIEND_ASSIST_DIALOG, BattleStart);
        else
            BattleStart();
    }

    /// <summary>Checks tries and stamina. If something is missing, opens the dialog for it and returns false.</summary>
    bool EnableBattleStart()
    {
        if (!HasTry)
            OfferTries();
        else if (User.Stamina.CurrentValue < context.NeedStamina)
            OpenStaminaRecoverDialog();
        else
            return true;
        return false;
    }

    /// <summary>Offers the recovery of a dungeon's tries. Those of hard quests only come back with the next day.</summary>
    void OfferTries()
    {
        if (IsHardQuest)
            Dialog.ShowNotice(Word.QUEST_HARD_CHALLENGE_LIMIT_DIALOG_TITLE, Word.QUEST_HARD_CHALLENGE_LIMIT_DIALOG)
                .AddTo(this);
        else
            OpenRecoverDungeonDialog();
    }

    /// <summary>
    /// If the event has ended meanwhile, goes back to its map, which says so, and returns true. Without this check the
    /// server would refuse the start, and the player would be sent back to the home screen.
    /// </summary>
    bool LeavesEndedEvent()
    {
        if (!QuestKind.Current.HasEnded(context.EventId))
            return false;
        QuestUtility.EndAutoQuest();
        MainCanvas.Instance.DeleteAllOverlayView();
        return true;
    }

    void BattleStart()
    {
        if (LeavesEndedEvent())
            return;
        if (context.OnStartQuest is { } start)
            start();
        else
            QuestUtility.CoStartQuest(context.Quest).Subscribe().AddTo(this);
    }

    void Ask(string title, string text, Action agreed) =>
        Dialog.Instance.AddYesNoDialog(title, text)
            .Where(static isYes => isYes).Subscribe(_ => agreed()).AddTo(this);

    /// <summary>The guide has the player choose an assist, and then start.</summary>
    IEnumerator<Wait> ShowTutorial()
    {
        yield return Wait.For(Pointing.GuardOpening(view));
        yield return Wait.For(Dialog.Instance.AddTutorialGuideCharaDialogsWithWait(Utility.TUTORIAL_GCSET_008_0));
        yield return Wait.For(Pointing.PointAtOverlay(view.FriendCharacterIcon.Button));
        yield return Wait.Until(() => MainCanvas.Instance.CurrentView == view);
        yield return Wait.For(HighlightBattleButton());
    }

    IEnumerator<Wait> HighlightBattleButton()
    {
        yield return Wait.For(Dialog.Instance.AddTutorialGuideCharaDialogsWithWait(Utility.TUTORIAL_GCSET_008_1));
        yield return Wait.For(Pointing.PointAtOverlay(view.BattleButton));
    }
}
