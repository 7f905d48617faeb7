using System.Globalization;

namespace Nerith.UI;

/// <summary>Shows a formatted number, and can count up or down to it.</summary>
public sealed class NumberTextEx : Component
{
    const float CountSeconds = 1;

    [Authored] readonly TextEx textEx = null!;

    Tween? tween;

    /// <summary>The last number that was set. The next count starts from it.</summary>
    int value;

    public void ChangeText(string format, int toValue, bool animate)
    {
        Dispose();
        if (animate)
            RenderBar(format, toValue);
        else
            Show(format, toValue);
        value = toValue;
    }

    /// <summary>Stops counting at the present number.</summary>
    public void Dispose()
    {
        tween?.Kill();
        tween = null;
    }

    void RenderBar(string format, int toValue) =>
        tween = Tween.Count(value, toValue, CountSeconds, number => Show(format, number)).For(this);

    void Show(string format, int number) => textEx.Value = string.Format(CultureInfo.InvariantCulture, format, number);
}
