using System.Globalization;

namespace Nerith.UI;

/// <summary>
/// Shows a web page within the game: news, help or credits. Daily news have a switch "not again today", which is
/// stored.
/// </summary>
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
        view.HideToday.Changed.Subscribe(_ => Keep()).AddTo(this);
        // The time makes the address unique, so that no cache answers with an old page.
        var query = data.Parameter.Length > 0 ? data.Parameter
            : TimeUtility.GetCurrentUnixTime().ToString(CultureInfo.InvariantCulture);
        view.Load($"{data.Url}?{query}");
        Header.ChangeHeaderModeStatic(HeaderMode.Hide);
    }

    protected override void Dispose() => Keep();

    void Keep()
    {
        if (awakeData is not { UseDate: true })
            return;
        Preferences.Game.Set(HideKey, view.HideToday.IsOn ? 1 : 0);
        if (awakeData.DayCount != AwakeData.NoDay)
            Preferences.Game.Set(DayKey, awakeData.DayCount);
        Preferences.Game.Save();
    }

    /// <param name="Url">The page's address without a query.</param>
    /// <param name="UseDate">Whether the switch "not again today" is read and stored.</param>
    /// <param name="CheckEnable">Whether that switch is visible.</param>
    public sealed record AwakeData(string Url, bool UseDate, bool CheckEnable)
    {
        public const int NoDay = -1;

        /// <summary>The news of a day. The switch "not again today" is off at first.</summary>
        public AwakeData(int dayCount, string url, bool checkEnable) : this(url, true, checkEnable) => (DayCount, Force) = (dayCount, true);

        public AwakeData(string url, string param) : this(url, true, false) => Parameter = param;

        public int DayCount { get; set; } = NoDay;

        public bool Force { get; set; }

        /// <summary>The query of the page's address.</summary>
        public string Parameter { get; } = "";
    }
}
