using Nerith.Api.Pvp;
using Nerith.Networking;
using Nerith.Tutorial;
using Nerith.UI.SHOP;
using static Nerith.General.SoundDefine;
using static Nerith.Tutorial.Utility;

namespace Nerith.UI;

/// <summary>
/// The arena: the player's rank with the conditions of the next one, the defence deck, and the rivals.
/// </summary>
public sealed class PvPTopPresenter : UIPresenter<PvPTopPresenter.Context>
{
    /// <summary>The server's answers. If they are empty, the screen fetches the data itself.</summary>
    public sealed record Context(ResponseTop Top, ResponseGetList Rivals, PvPType Type);

    [Authored] readonly PvPTopView view = null!;

    ResponseTop responseTop = new();
    bool isInTutorial;

    protected override void OnAwake(Context data)
    {
        SoundUtility.PlayBGM(eSoundIDs.bgm_0013_ev_10, SoundUtility.FADE);
        if (data.Top.UserData is null)
            API.PvPTop(isLimited: false).Answered(Merge).Subscribe().AddTo(this);
        Merge(data.Top);
        view.RivalList.Open(data.Rivals, data.Type);
        PvPUtility.TellBonuses(data.Top, Word.PVP_YELL_GET_MESSAGE, Word.PVP_DEFENSE_MESSAGE,
            PvPUtility.GetDefenseSuccessMedal(data.Top.ProtectBonus));
        Observable.Interval(TimeSpan.FromSeconds(1), GameClock.Unscaled)
            .Where(_ => Node.ActiveInHierarchy).Subscribe(_ => UpdateTicket()).AddTo(this);
    }

    void Merge(ResponseTop top)
    {
        responseTop = top;
        PvPUtility.Merge(top);
        view.SetUI();
        UpdateTicket();
    }

    void UpdateTicket()
    {
        view.UpdateTicket();
        if (LocalUser.Instance.HighBountyChallenge.CurrentValue == 0 && responseTop.UserData is not null)
            ExplainBounty();
    }

    void ExplainBounty()
    {
        if (isInTutorial || !TutorialFlag.Instance.IsFlag(TutorialFlag.CustomFlag.NonForced_BonusChallenge))
            return;
        isInTutorial = true;
        TutorialGuideCharaDialogs(TUTORIAL_GCSET_028_0,
            static () => LocalUser.Instance.SetTutorialFlag((int)TutorialDefine.eTutorialIds.BOUNTY_CHALLENGE_35, null));
    }

    void OpenMedalShop() => API.ShopGet(0).Subscribe(request =>
    {
        var goods = new ShopData(request.Response.GoodsList, ShopCategoryType.RankMedal);
        MainCanvas.AddRankMedalShopView(new(goods))?.BeforeClose += view.SetRankMedalNumText;
    }).AddTo(this);

    void OpenRankRewards() => MainCanvas.AddPvPRankRewardsView(new PvPRankRewardsPresenter.Context(responseTop));

    void OpenHistory() => PvPUtility.OpenHistory(YellData.Received).Subscribe().AddTo(this);

    void ShowHowToPlay() => TutorialDialogs(TUTORIAL_IPU_RANK_000);

    void ShowGuide() => TutorialDialogs(TUTORIAL_TIPS_RANK_TOP);
}
