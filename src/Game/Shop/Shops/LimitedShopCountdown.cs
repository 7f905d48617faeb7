namespace Nerith.UI.SHOP;

/// <summary>Shows how long the limited-time shop stays open, in the text component of the same node.</summary>
public sealed class LimitedShopCountdown : Component, IUpdate
{
    long? shown;

    public static string TextOf(long seconds) => TimeUtility.GetStringRemainingDaysElement(seconds) switch
    {
        (0, 0, var minutes, var rest) => $"あと {minutes:D2}:{rest:D2}",
        (0, var hours, var minutes, var rest) => $"あと {hours:D2}:{minutes:D2}:{rest:D2}",
        var (days, hours, minutes, rest) => $"あと {days}日と{hours:D2}:{minutes:D2}:{rest:D2}"
    };

    public void Update()
    {
        var left = LimitedTimeShopView.SecondsLeft;
        if (left != shown)
            Node.Get<Text>()!.Value = TextOf(left);
        shown = left;
    }
}
