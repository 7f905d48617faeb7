using Nerith.Api.DataUserProfile;
using Nerith.Api.Ranking;
using Nerith.Networking;
using Nerith.UI;
using static Nerith.General.GamePlayerPrefs;

namespace Nerith.General;

/// <summary>The ranking that the player looks at. It is fetched by the page, and the pages are kept until she leaves it.</summary>
public static class RankingUtility
{
    const int Page = 100;

    static readonly PerLogin<Shelf> shelf = new(static () => new Shelf());

    /// <summary>The ranking in view; none before the first, and after its screen has closed.</summary>
    public static RankingArgument? CurrentShowData => shelf.Value.Shown;

    /// <summary>All that has been fetched of the ranking in view.</summary>
    public static RankingData? CurrentRankingData =>
        CurrentShowData is { } shown ? shelf.Value.Rankings.GetValueOrDefault(KeyOf(shown)) : null;

    public static RankingOneData? MyRanking => CurrentRankingData?.MyRanking;

    public static IReadOnlyList<RankingOneData> RankingList => CurrentRankingData?.RankingList ?? [];

    public static void Init(RankingArgument argument) => shelf.Value.Shown = argument;

    /// <summary>Fetches the part of the ranking that its argument names. A failure is told, and then closes the ranking.</summary>
    public static Observable<RankingData> ApiGet()
    {
        SetRange();
        return Observable.Defer(static () =>
        {
            var (argument, rankings) = (CurrentShowData ?? new(), shelf.Value.Rankings);
            // The player may look at another ranking by the time of the answer.
            var key = KeyOf(argument);
            var (top, bottom) = argument.RankingInfoType == RankingInfoType.Top100 ? (1, Page) : (0, 0);
            return API.RankignGet((int)argument.RankingType, argument.HeroineID, top, bottom).Failed(ShowError).Select(request =>
            {
                var fetched = new RankingData(request.Response);
                if (request.Response.LatestRankingId > 0)
                    shelf.Value.Latest = (request.Response.LatestRankingId, request.Response.LatestRanking);
                if (rankings.TryGetValue(key, out var known))
                    known.Merge(fetched);
                else
                    rankings[key] = new(request.Response);
                return fetched;
            });
        });
    }

    /// <summary>Chooses the ranks that the screen shows: a hundred and one around the player's own, or the first hundred.</summary>
    public static void SetRange()
    {
        var held = shelf.Value;
        switch (held.Shown?.RankingInfoType)
        {
            case RankingInfoType.Around:
                held.Top = Math.Max(1, (MyRanking?.Ranking_ ?? 0) - Page / 2);
                held.Bottom = held.Top + Page;
                break;
            case RankingInfoType.Top100:
                held.Top = 1;
                held.Bottom = Page;
                break;
        }
    }

    /// <summary>Whether a row is among the ranks that the screen shows.</summary>
    public static bool NarrowData(RankingOneData row) => shelf.Value.Top <= row.Ranking_ && row.Ranking_ <= shelf.Value.Bottom;

    /// <summary>The rewards of the ranking in view, which are fetched once. If they are refused, the master data tell them.</summary>
    public static Observable<RankingRewardData> ApiGetReward() => Observable.Defer(static () =>
    {
        var type = CurrentShowData?.RankingType ?? RankingType.Heroine;
        var known = shelf.Value.Rewards;
        return known.TryGetValue(type, out var rewards)
            ? Observable.Return(rewards)
            : API.RankignGet((int)type).Failed(static _ => { }).Select(static request => (ResponseGetRewardList?)request.Response)
                .DefaultIfEmpty().Select(response => known[type] = new(response, EventOf(type)));
    });

    /// <summary>The code by which the profile of a row's player is opened.</summary>
    public static Observable<string> ApiGetRankingUserData(RankingOneData row) => Observable.Return(row.FollowCode);

    /// <summary>Forgets the ranking in view. Its next screen fetches everything anew.</summary>
    public static void Forget()
    {
        shelf.Value.Shown = null;
        shelf.Value.Rankings = [];
    }

    /// <summary>The same, and closes its screen if that is open.</summary>
    public static void Close()
    {
        Forget();
        if (MainCanvas.Instance.GetTopContentView() is RankingView screen)
            screen.Close();
    }

    /// <summary>How far a profile's player has come with a heroine.</summary>
    public static int GetHeroineScore(HeroineRanking? ranking, int heroineId) =>
        ranking?.ScoreDataList.FirstOrDefault(data => data.HeroineId == heroineId)?
            .ScoreList.Sum(static score => score.Value) ?? 0;

    /// <summary>Shows how the last round of the ranked event has ended for the player, if she doesn't know yet.</summary>
    public static void ShowLatestResult()
    {
        var (id, order) = shelf.Value.Latest;
        if (IsNeedLatestRankingDisplay(id, order))
            LatestRankingView(id, order).Subscribe();
    }

    /// <summary>Whether the last order of a ranking has still to be shown on this device.</summary>
    public static bool IsNeedLatestRankingDisplay(int rankingId, int order) =>
        rankingId > 0 && !GamePlayerPrefs.Instance.HasKey(ePlayerPrefsType.LatestRanking, $"{rankingId}");

    /// <summary>Shows the last order of a ranking to whoever subscribes, and remembers that once it has been closed.</summary>
    public static Observable<Unit> LatestRankingView(int rankingId, int order) => Observable.Defer(() =>
        MainCanvas.AddRankingResultView(new(rankingId, order)).AsObservable().Do(_ => CloseRankingResult(rankingId, order)));

    public static void CloseRankingResult(int rankingId, int order)
    {
        var settings = GamePlayerPrefs.Instance;
        if (rankingId > 0)
            settings.SetInt(settings.GetKey(ePlayerPrefsType.LatestRanking, $"{rankingId}"), order);
    }

    static (RankingType Type, int Heroine) KeyOf(RankingArgument argument) =>
        (argument.RankingType, argument.RankingType == RankingType.Heroine ? argument.HeroineID : 0);

    /// <summary>Only the ranked event has rewards.</summary>
    static int EventOf(RankingType type) =>
        type == RankingType.PvPEvent ? QuestUtility.GetOpenEventIdFromEventType(eEventTypes.PvP) : 0;

    static void ShowError(ResponseHeader header) =>
        Dialog.Instance.AddConfirmDialog(Word.ERROR_TITLE_API, header.ErrorMsg).Subscribe(static _ => Close());

    sealed class Shelf
    {
        public RankingArgument? Shown { get; set; }
        public Dictionary<(RankingType, int), RankingData> Rankings { get; set; } = [];
        public Dictionary<RankingType, RankingRewardData> Rewards { get; } = [];

        /// <summary>The ranking that has closed last, and the player's place in it; 0 for none.</summary>
        public (int Id, int Order) Latest { get; set; }

        /// <summary>The ranks that the screen shows.</summary>
        public int Top { get; set; }

        public int Bottom { get; set; }
    }
}
