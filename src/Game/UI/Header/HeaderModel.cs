using Nerith.Notification;

namespace Nerith.UI;

/// <summary>
/// The numbers that the header shows. Stamina is computed from the server's last record and the real time since then,
/// so it stays right when the game is paused, the machine sleeps or the device's clock is changed.
/// </summary>
public sealed class HeaderModel : IDisposable
{
    readonly LocalUser localUser = LocalUser.Instance;
    readonly IDisposable reminder;
    bool isCounting;

    public HeaderModel()
    {
        CountStamina();
        // Only the server's records set the reminder. The count itself would cancel it just when it is due.
        reminder = localUser.StaminaRecoveryMaxTime.Where(_ => !isCounting).Subscribe(Remind);
    }

    public Observable<int> GoldCounter => localUser.Gold;

    public Observable<int> CrystalCounter =>
        localUser.PaidCrystal.CombineLatest(localUser.FreeCrystal, static (paid, free) => paid + free);

    public ReadOnlyReactiveProperty<int> StaminaCounter => localUser.Stamina;

    public ReadOnlyReactiveProperty<int> StaminaMax => localUser.StaminaMax;

    /// <summary>Seconds until the next point.</summary>
    public ReadOnlyReactiveProperty<int> LocalStaminaRecoveryTimeCounter => localUser.StaminaRecoveryTime;

    public Observable<StaminaCount> StaminaChanges => Observable
        .Merge(StaminaCounter, StaminaMax, LocalStaminaRecoveryTimeCounter, localUser.StaminaRecoveryMaxTime)
        .Select(_ => Stamina);

    StaminaCount Stamina => new(StaminaCounter.CurrentValue, StaminaMax.CurrentValue,
        LocalStaminaRecoveryTimeCounter.CurrentValue,
        localUser.StaminaRecoverySpecifiedTime.CurrentValue, localUser.StaminaRecoveryMaxTime.CurrentValue);

    /// <summary>Adds the stamina of the seconds that have passed to the player's record.</summary>
    public void CountStamina()
    {
        var seconds = (int)(Time.Real - localUser.StaminaCountedAt);
        if (seconds < 1 || LocalStaminaRecoveryTimeCounter.CurrentValue <= 0)
            return;
        var now = Stamina.After(seconds);
        isCounting = true;
        localUser.UpdateStamina(now.Stamina, now.ToNext, now.Interval, now.ToFull, localUser.StaminaCountedAt + seconds);
        isCounting = false;
    }

    public void Dispose() => reminder.Dispose();

    static void Remind(int secondsToFull)
    {
        if (GamePlayerPrefs.Instance.GetInt(GamePlayerPrefs.ePlayerPrefsType.Notification) == 1)
            LocalNotification.RemindOfFullStamina(secondsToFull);
    }
}
