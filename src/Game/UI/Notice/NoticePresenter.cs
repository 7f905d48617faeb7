using System.Globalization;

namespace Nerith.UI;

/// <summary>A web page within the game: news, help, credits. The daily news remember whether the player has had enough for today.</summary>
public sealed class NoticePresenter : UIPresenter<NoticePresenter.AwakeData>
{
    public const string HideKey = "NOTICE_HIDE", DayKey = "NOTICE_DAYCOUNT";

    [Authored] readonly NoticeView view = null!;

    AwakeData? awakeData;

    protected override void OnAwake(AwakeData data)
    {
        awakeData = data;
        if (data.UseDate && (data.Force || !Preferences.Game.Has(HideKey)))
            Preferences.Game.Set(HideKey, 0);
        view.HideToday.Node.Parent!.ActiveSelf = data is { UseDate: true, CheckEnable: true };
        view.HideToday.SetQuietly(data.UseDate && Preferences.Game.GetInt(HideKey) == 1);
        // The time keeps caches from answering with yesterday's page.
        var query = data.Parameter.Length > 0 ? data.Parameter : TimeUtility.GetCurrentUnixTime().ToString(CultureInfo.InvariantCulture);
        view.Load($"{data.Url}?{query}");
        Header.ChangeHeaderModeStatic(HeaderMode.Hide);
    }

    protected override void Dispose()
    {
        if (awakeData is not { UseDate: true })
            return;
        Preferences.Game.Set(HideKey, view.HideToday.IsOn ? 1 : 0);
        if (awakeData.DayCount != AwakeData.NoDay)
            Preferences.Game.Set(DayKey, awakeData.DayCount);
        Preferences.Game.Save();
    }

    /// <param name="Url">The page's address without a query.</param>
    /// <param name="UseDate">Whether the choice "not again today" is read and kept at all.</param>
    /// <param name="CheckEnable">Whether that choice is offered.</param>
    public sealed record AwakeData(string Url, bool UseDate, bool CheckEnable)
    {
        public const int NoDay = -1;

        /// <summary>The news of a day, which begin with the choice off.</summary>
        public AwakeData(int dayCount, string url, bool checkEnable) : this(url, true, checkEnable) => (DayCount, Force) = (dayCount, true);

        public AwakeData(string url, string param) : this(url, true, false) => Parameter = param;

        public int DayCount { get; set; } = NoDay;

        public bool Force { get; set; }

        /// <summary>The query.</summary>
        public string Parameter { get; } = "";
    }
}
