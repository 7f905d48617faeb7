/*
 * Connects the ranking screen to RankingUtility, which holds the shared state: the argument given
 * here becomes CurrentShowData, and each choice changes that object and fetches again. OnAwake
 * stores the argument, sets the view's callbacks and fetches; the first answer fills the view,
 * later ones go through UpdateView, and Dispose deletes the fetched rows.
 */
namespace Nerith.UI;

/// <summary>A ranking: the player's own row, and the rows around it or at the top.</summary>
public sealed class RankingPresenter : UIPresenter<RankingArgument>
{
    [Authored] readonly RankingView view = null!;

    RankingArgument Shown => RankingUtility.CurrentShowData ?? new();

    protected override void OnAwake(RankingArgument argument)
    {
        // Must come before ApiGet, which reads the type, heroine and range from the stored
        // argument.
        RankingUtility.Init(argument);
        // The callbacks are set before the view's OnAwake runs, since that invokes OnClickTab and
        // so starts a second fetch.
        view.OnClickTab = ClickRankingTab;
        view.OnClickHeroine = ChangeHeroine;
        view.OnClickColumn = ClickUserInfo;
        view.OnClickRange = ClickRange;
        RankingUtility.ApiGet().Subscribe(_ => FirstResponse()).AddTo(this);
    }

    protected override void Dispose() => RankingUtility.Forget();

    void FirstResponse()
    {
        view.OnAwake();
        // ApiGet has by now stored the last ended ranking, if the answer named one.
        view.WhenOpen(RankingUtility.ShowLatestResult);
    }

    void ClickRankingTab(RankingTab tab) => Change(shown => shown.RankingType = tab.Type);

    void ChangeHeroine(MHeroine heroine) => Change(shown => shown.HeroineID = heroine.Id);

    void ClickRange(RankingInfoType range)
    {
        Shown.RankingInfoType = range;
        Fetch();
    }

    /// <summary>Shows another ranking, beginning with the rows around the player.</summary>
    void Change(Action<RankingArgument> change)
    {
        change(Shown);
        ClickRange(RankingInfoType.Around);
    }

    void Fetch() => RankingUtility.ApiGet().Subscribe(_ => view.UpdateView()).AddTo(this);

    void ShowRewardList() => RankingUtility.ApiGetReward()
        .Subscribe(static rewards => MainCanvas.AddRankingRewardView(new(rewards))).AddTo(this);

    void ClickUserInfo(RankingOneData row) =>
        RankingUtility.ApiGetRankingUserData(row).SelectMany(FriendProfilePresenter.Visit).Subscribe().AddTo(this);
}
