using Nerith.Api.DataUserProfile;
using Nerith.Api.Ranking;
using Nerith.Networking;
using Nerith.UI;
using static Nerith.General.GamePlayerPrefs;

namespace Nerith.General;

/// <summary>
/// Fetches the ranking that the ranking screen shows. Fetched rows are kept until that screen closes.
/// </summary>
public static class RankingUtility
{
    const int Page = 100;

    static readonly PerLogin<Shelf> shelf = new(static () => new Shelf());

    /// <summary>The ranking that the screen shows; null while the screen is closed.</summary>
    public static RankingArgument? CurrentShowData => shelf.Value.Shown;

    /// <summary>The fetched rows of the shown ranking.</summary>
    public static RankingData? CurrentRankingData =>
        CurrentShowData is { } shown ? shelf.Value.Rankings.GetValueOrDefault(KeyOf(shown)) : null;

    public static RankingOneData? MyRanking => CurrentRankingData?.MyRanking;

    public static IReadOnlyList<RankingOneData> RankingList => CurrentRankingData?.RankingList ?? [];

    public static void Init(RankingArgument argument) => shelf.Value.Shown = argument;

    /// <summary>
    /// Fetches the chosen part of the shown ranking. After an error, the player is told, and the screen closes.
    /// </summary>
    public static Observable<RankingData> ApiGet()
    {
        SetRange();
        return Observable.Defer(static () =>
        {
            var argument = CurrentShowData ?? new();
            var rankings = shelf.Value.Rankings;
            // The player may have chosen another ranking before the answer comes.
            var key = KeyOf(argument);
            var (top, bottom) = argument.RankingInfoType == RankingInfoType.Top100 ? (1, Page) : (0, 0);
            return API.RankignGet((int)argument.RankingType, argument.HeroineID, top, bottom).Failed(ShowError)
                .Select(request =>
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

    /// <summary>Sets the ranks that the screen shows: 101 around the player's own, or the first 100.</summary>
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
    public static bool NarrowData(RankingOneData row) =>
        shelf.Value.Top <= row.Ranking_ && row.Ranking_ <= shelf.Value.Bottom;

    /// <summary>
    /// The rewards of the shown ranking. They are fetched only once. If that fails, those in the master data are used.
    /// </summary>
    public static Observable<RankingRewardData> ApiGetReward() => Observable.Defer(static () =>
    {
        var type = CurrentShowData?.RankingType ?? RankingType.Heroine;
        var known = shelf.Value.Rewards;
        return known.TryGetValue(type, out var rewards)
            ? Observable.Return(rewards)
            : API.RankignGet((int)type).Failed(static _ => { })
                .Select(static request => (ResponseGetRewardList?)request.Response)
                .DefaultIfEmpty().Select(response => known[type] = new(response, EventOf(type)));
    });

    /// <summary>The follow code of a row's player, with which the profile can be opened.</summary>
    public static Observable<string> ApiGetRankingUserData(RankingOneData row) => Observable.Return(row.FollowCode);

    /// <summary>Deletes all fetched rows. The next ranking screen fetches them again.</summary>
    public static void Forget()
    {
        shelf.Value.Shown = null;
        shelf.Value.Rankings = [];
    }

    /// <summary>Deletes all fetched rows, and closes the ranking screen if it is open.</summary>
    public static void Close()
    {
        Forget();
        if (MainCanvas.Instance.GetTopContentView() is RankingView screen)
            screen.Close();
    }

    /// <summary>A player's total score with a heroine.</summary>
    public static int GetHeroineScore(HeroineRanking? ranking, int heroineId) =>
        ranking?.ScoreDataList.FirstOrDefault(data => data.HeroineId == heroineId)?
            .ScoreList.Sum(static score => score.Value) ?? 0;

    /// <summary>
    /// Shows the player's final place in the last round of the ranked event, unless it was shown before.
    /// </summary>
    public static void ShowLatestResult()
    {
        var (id, order) = shelf.Value.Latest;
        if (IsNeedLatestRankingDisplay(id, order))
            LatestRankingView(id, order).Subscribe();
    }

    /// <summary>Whether the player's final place in a ranking has not been shown on this device yet.</summary>
    public static bool IsNeedLatestRankingDisplay(int rankingId, int order) =>
        rankingId > 0 && !GamePlayerPrefs.Instance.HasKey(ePlayerPrefsType.LatestRanking, $"{rankingId}");

    /// <summary>
    /// Shows the player's final place in a ranking when somebody subscribes. Once it is closed, it counts as shown.
    /// </summary>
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

    /// <summary>The event whose rewards a ranking has. Only that of the ranked event has any; others give 0.</summary>
    static int EventOf(RankingType type) =>
        type == RankingType.PvPEvent ? QuestUtility.GetOpenEventIdFromEventType(eEventTypes.PvP) : 0;

    static void ShowError(ResponseHeader header) =>
        Dialog.Instance.AddConfirmDialog(Word.ERROR_TITLE_API, header.ErrorMsg).Subscribe(static _ => Close());

    sealed class Shelf
    {
        public RankingArgument? Shown { get; set; }
        public Dictionary<(RankingType, int), RankingData> Rankings { get; set; } = [];
        public Dictionary<RankingType, RankingRewardData> Rewards { get; } = [];

        /// <summary>
        /// The id of the last ranking that has ended, and the player's place in it; 0 if there is none.
        /// </summary>
        public (int Id, int Order) Latest { get; set; }

        /// <summary>The first rank that the screen shows.</summary>
        public int Top { get; set; }

        /// <summary>The last rank that the screen shows.</summary>
        public int Bottom { get; set; }
    }
}
