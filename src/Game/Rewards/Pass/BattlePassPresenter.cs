/*
 * Shows the season pass from the server's reward track and the local user's rank and XP, and leads
 * on to the purchase and the missions. The view keeps the track from Init on, and Create redraws
 * the current page from it. Coming back to the screen redraws everything that depends on the user,
 * because a purchase unlocks the gold rewards. After a purchase made from here, UnlockReward opens
 * the screen with the rewards gained.
 */
using Nerith.Api.Battlepass;
using Nerith.Tutorial;

namespace Nerith.UI;

/// <summary>The season pass: its hundred tiers, ten to a page, and the player's progress.</summary>
public sealed class BattlePassPresenter : UIPresenter<ResponseReward>
{
    [Authored] readonly BattlePassView view = null!;

    public override void ReturnUpdate(bool isOverlay)
    {
        base.ReturnUpdate(isOverlay);
        view.ReturnUpdate();
    }

    protected override void OnAwake(ResponseReward data)
    {
        view.Init(data);
        // The view is filled by now, so returning early leaves out just the tutorial. The flag is
        // saved as soon as the tutorial has been started.
        if (TutorialFlag.Instance.IsFlag(TutorialFlag.Local_Flag.BATTLE_PASS))
            return;
        showTutorial();
        TutorialFlag.Instance.SaveFlag(TutorialFlag.Local_Flag.BATTLE_PASS);
    }

    void showTutorial() => Tutorial.Utility.TutorialDialogs(Tutorial.Utility.TUTORIAL_IPU_BATTLEPASS_000);

    void BuyPass() => MainCanvas.AddBattlePassPurchaseView(new(view));

    void OpenMissions() =>
        MissionData.Fetch(eMissionType.Daily).Subscribe(static missions => MainCanvas.AddMissionView(missions)).AddTo(this);
}

public sealed class BattlePassView : UIView, IGoldPassOffer
{
    const int XpOfTier = 1000;

    [Authored] readonly Text season = null!, tier = null!, nowXp = null!, needXp = null!, limitAt = null!;
    [Authored] readonly SliderEx slider = null!;
    [Authored] readonly ButtonEx buy_pass = null!;
    [Authored] readonly Scenode goldPass = null!;
    [Authored] readonly PageInfo pageInfo = null!;
    [Authored] readonly List<BattlePassModel> passModels = [];

    ResponseReward response = null!;

    static LocalUser User => LocalUser.Instance;

    public void Init(ResponseReward track)
    {
        response = track;
        season.Value = SeasonUtility.Title;
        pageInfo.PageLimit = GameDefine.BATTLEPASS_PAGE_MAX;
        // Opens the page with the next tier. With ten cells, rank 9 gives 9 / 10 + 1 = 1, and rank
        // 10 gives 2, where tier 11 stands.
        pageInfo.SetPage(User.TierRank.CurrentValue / passModels.Count + 1, isRelative: false);
        pageInfo.SetUpdatePageAction(Create);
        // Makes the first drawing, as the page was set before Create was registered.
        ReturnUpdate();
    }

    public override void ReturnUpdate()
    {
        var (rank, xp) = (User.TierRank.CurrentValue, User.TierXp.CurrentValue);
        // The list counts from 0 and tiers from 1, so index rank is the tier after the present
        // one. It is null once the last tier is reached.
        var next = response.RewardList.ElementAtOrDefault(rank);
        tier.Value = $"{rank}";
        // NeedXp is the total at which the next tier begins. With 3,400 XP and 4,000 needed,
        // (3,400 - 4,000 + 1,000) / 1,000 fills 0.4 of the bar, and the text below shows 400.
        slider.Value = next is null ? 1 : (float)(xp - next.NeedXp + XpOfTier) / XpOfTier;
        nowXp.Value = next is null ? "-" : $"{xp % XpOfTier}";
        needXp.Value = next is null ? "-" : $"{XpOfTier}";
        buy_pass.Interactable = !User.IsBattlePass();
        goldPass.ActiveSelf = User.IsBattlePass();
        limitAt.Value = SeasonUtility.TimeUntil(response.SeasonFinishAt);
        Create();
    }

    public IEnumerator<Wait> UnlockReward(ResponseBuyPass purchase)
    {
        yield return Wait.Frame;
        // A player who had reached no tier gained nothing, so no screen is opened.
        if (purchase.TierRewardList.Count > 0)
            MainCanvas.AddBattlePassAcquiredAnim(new(purchase));
    }

    void Create()
    {
        foreach (var (index, model) in passModels.Index())
        {
            // With ten cells, the first one on page 3 is tier 21, read from index 20. Cells past
            // the end of the track are hidden and skip the lookup.
            var level = (pageInfo.PageNum - 1) * passModels.Count + index + 1;
            model.Node.ActiveSelf = level <= response.RewardList.Count;
            if (model.Node.ActiveSelf)
                model.Set(level, response.RewardList[level - 1]);
        }
    }
}
