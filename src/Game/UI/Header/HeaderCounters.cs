namespace Nerith.UI;

/// <summary>
/// The header's counters for stamina, gold and crystals, and the details that appear while one of them is pressed.
/// </summary>
public sealed class HeaderCounters : Component
{
    const float GaugeSeconds = 0.4f, LeapSeconds = 0.35f, LeapScale = 1.35f;

    [Authored] readonly Text staminaText = null!, staminaMaxText = null!, staminaRecoveryTimeText = null!;
    [Authored] readonly Text staminaFullText = null!, staminaIntervalText = null!;
    [Authored] readonly Text moneyText = null!, stoneText = null!, freeStoneText = null!, paidStoneText = null!;
    [Authored] readonly Slider staminaSlider = null!;
    [Authored] readonly Quadnode staminaSign = null!, moneySign = null!, stoneSign = null!;

    Tween? gauge;
    float? share;

    [Authored] public Button AddStaminaButton { get; } = null!;

    [Authored] public Button AddCrystalButton { get; } = null!;

    public void SetMoney(int money) => Show(moneyText, $"{money:N0}", moneySign);

    public void SetCrystal(int crystal)
    {
        Show(stoneText, $"{crystal:N0}", stoneSign);
        freeStoneText.Value = $"{LocalUser.Instance.FreeCrystal.CurrentValue:N0}";
        paidStoneText.Value = $"{LocalUser.Instance.PaidCrystal.CurrentValue:N0}";
    }

    public void SetStamina(StaminaCount count)
    {
        var toNext = count.IsStaminaFull ? 0 : Math.Max(count.ToNext, 0);
        var toFull = count.IsStaminaFull ? 0 : Math.Max(count.ToFull, 0);
        Show(staminaText, $"{count.Stamina}", staminaSign);
        staminaMaxText.Value = $"{count.Max}";
        staminaRecoveryTimeText.Value = Minutes(toNext);
        staminaIntervalText.Value = Minutes(count.Interval);
        staminaFullText.Value = $"{toFull / 3600}:{toFull / 60 % 60:D2}:{toFull % 60:D2}";
        Fill(Math.Min(count.Stamina / Math.Max(count.Max, 1f), 1));
    }

    static string Minutes(int seconds) => $"{seconds / 60}:{seconds % 60:D2}";

    /// <summary>Shows a number. If it has changed, its icon leaps.</summary>
    static void Show(Text text, string value, Quadnode sign)
    {
        if (text.Value != value && text.Value.Length > 0)
            Tween.Value(LeapScale, 1, LeapSeconds, scale => sign.LocalScale = new(scale)).Unscaled().For(sign);
        text.Value = value;
    }

    void Fill(float to)
    {
        if (to == share)
            return;
        gauge?.Kill();
        if (share is null)
            staminaSlider.Value = to;
        else
            gauge = Tween.Value(staminaSlider.Value, to, GaugeSeconds, value => staminaSlider.Value = value).Unscaled()
                .For(this);
        share = to;
    }
}
