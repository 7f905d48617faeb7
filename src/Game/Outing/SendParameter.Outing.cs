using Received = System.Collections.Generic.IReadOnlyDictionary<string, object?>;

namespace Nerith.UI;

// Arguments of the heroine's scene that choose a tab of the outing screen.
public static partial class SendParameter
{
    public const string DATA_KEY_DATE_TAB = "date_tab";

    public static void AddDatingTab(this Arguments? data, DateTabMean tab) => data?[DATA_KEY_DATE_TAB] = tab;

    public static DateTabMean GetDatingTab(this Received? data) => (DateTabMean)Number(data, DATA_KEY_DATE_TAB);
}
