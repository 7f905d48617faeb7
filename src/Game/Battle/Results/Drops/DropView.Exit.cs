using Nerith.Api.DataUserBattlepass;
using Nerith.Api.DataUserFriend;
using Nerith.Api.User;
using Nerith.Networking;
using Nerith.Quests;
using Nerith.Tutorial;
using Nerith.UI;
using Nerith.UI.SHOP;

namespace Nerith.Battle;

// What follows the panel: rewards of the season pass, the offer to follow the helper, the limited shop, and the change of
// scene.
public sealed partial class DropView
{
    IReadOnlyList<TierReward> battlePassReward = [];
    Friend? friend;
    Action<bool>? onQuestSkipped;
    bool isOpenLimitedShop, isEndEvent;
    Routine? leaving;

    static ResumeSettings Resume => ResumeSettings.Instance;

    static LocalUser User => LocalUser.Instance;

    bool IsQuestSkip => onQuestSkipped is not null;

    /// <summary>
    /// Opens the limited shop after the change of scene. The scene gets its usual arguments only when the shop closes.
    /// Otherwise it would open a map that shows rewards and new quests, and the shop would cover it at once.
    /// </summary>
    static void ExitToLimitedShop() => QuestUtility.ExitBattle(
        isDispose: false, static () => Routine.Start(ChangeToLimitedShopView()), new() { [SendParameter.SKIP_PLAY_BGM_KEY] = null });

    /// <summary>
    /// Opens the limited shop in the scene after the battle. The screens of that scene stay until the goods have been
    /// loaded.
    /// </summary>
    static IEnumerator<Wait> ChangeToLimitedShopView()
    {
        Api.Shop.ResponseGet? shop = null;
        Header.Instance.CloseMenu();
        yield return Wait.For(API.ShopGet(eventId: 0).Failed(static _ => { }).Answered(answer => shop = answer));
        if (shop is null)
        {
            Loading.Instance.Hide(LoadingType.Tips);
            yield return Dialog.WaitForNotice(Word.ERROR_TITLE, "ショップを開けませんでした");
            ReturnFromLimitedShop();
            yield break;
        }
        MainCanvas.Instance.DeleteAllView();
        LimitedTimeShopView.Open(shop.GoodsList, TransitionType.FromAfterBattle)?.AfterClose += ReturnFromLimitedShop;
        Loading.Instance.Hide(LoadingType.Tips);
    }

    /// <summary>
    /// Starts the quest's music, which some maps expect to be playing, and opens the scene with its usual arguments.
    /// </summary>
    static void ReturnFromLimitedShop()
    {
        Loading.Instance.Show(LoadingType.Tips);
        QuestUtility.PlayBGM(QuestKind.Current.Type);
        QuestUtility.ChangeToBattleCacheDataScene();
    }

    static IEnumerator<Wait> OfferToFollow(Friend helper)
    {
        if (TutorialFlag.Instance.IsFlag(TutorialFlag.CustomFlag.NonForced_FollowAssist))
        {
            yield return Wait.For(Dialog.Instance.AddTutorialGuideCharaDialogs(Tutorial.Utility.TUTORIAL_GCSET_008_5).Take(1));
            yield return Wait.For(Dialog.Instance.AddTutorialDialogs(Tutorial.Utility.TUTORIAL_IPU_FRIEND_001).Take(1));
            yield return Wait.For(User.SetTutorialFlag((int)TutorialDefine.eTutorialIds.FRIEND_FOLLOW_11));
        }
        bool wantsProfile;
        do
        {
            wantsProfile = false;
            yield return Wait.For(Dialog.Instance.AddFriendApply(helper).Take(1)
                .Do(answer => wantsProfile = answer == FriendApplyDialogPresenter.Profile));
            if (wantsProfile)
                yield return Wait.For(ShowProfile(helper));
        }
        while (wantsProfile && helper.IsFollow == 0);
    }

    /// <summary>
    /// Shows the helper's profile, where the player can follow the helper. Of the header, only the back button is shown,
    /// so that nothing else leads away from the result.
    /// </summary>
    static IEnumerator<Wait> ShowProfile(Friend helper)
    {
        ResponseInfo? info = null;
        yield return Wait.For(API.UserInfo(helper.FollowCode).Answered(found => info = found));
        if (info is not { UserData: not null })
            yield break;
        var closed = ResultPresenter.Over(() =>
        {
            var profile = MainCanvas.AddProfileView(new(helper.FollowCode, info));
            // The panel behind it has the key.
            profile?.BackAction(profile.Close);
            return profile;
        });
        ShowBackButton(true);
        yield return closed;
        ShowBackButton(false);
        helper.IsFollow = info.IsFollow;

        static void ShowBackButton(bool isShown) => Header.Instance.ChangeHeaderMode(
            main: false, lineHelp: false, back: isShown, characterRing: false, grand: false, hamburger: false);
    }

    /// <summary>Leaves the panel, unless the player is leaving already.</summary>
    void LeaveBy(IEnumerator<Wait> exit)
    {
        if (isEndEvent || leaving is { IsDone: false })
            return;
        // A global routine, because the panel is hidden before the routine has ended.
        leaving = Routine.Start(exit);
        WhenDestroyed(leaving.Stop);
    }

    IEnumerator<Wait> Exit()
    {
        icons.ForEach(static icon => icon.ClickDisable());
        if (battlePassReward.Count > 0)
            yield return ResultPresenter.Over(() => MainCanvas.AddBattlePassReceiveAnim(battlePassReward, passView: null));
        if (friend is { IsFollow: 0, IsRequest: not 0 })
            yield return Wait.For(OfferToFollow(friend));
        if (!IsQuestSkip)
            yield return Wait.For(FadeOut());
        yield return Wait.For(GotoNextScene());
    }

    IEnumerator<Wait> GotoNextScene()
    {
        var isGotoLimitedShop = false;
        if (isOpenLimitedShop && LimitedTimeShopView.IsOpenNow)
        {
            var left = GameDefine.MAX_OPEN_LIMITED_SHOP - User.OpenLimitedShopCount.CurrentValue;
            var offer = Dialog.Instance.AddOpenLimitedShopDialog(
                "", string.Format(Word.OPEN_LIMITED_SHOP_MAIN_TEXT, left), Word.DIALOG_OK, Word.DIALOG_CANCEL);
            yield return Wait.For(offer.Take(1).Do(yes => isGotoLimitedShop = yes));
        }
        isEndEvent = true;
        if (onQuestSkipped is not null)
        {
            onQuestSkipped(isGotoLimitedShop);
            yield break;
        }
        Loading.Instance.Show(LoadingType.Tips);
        if (isGotoLimitedShop)
            ExitToLimitedShop();
        else
            QuestUtility.ExitBattle();
    }
}
