namespace Nerith.Notification;

/// <summary>Messages that the desktop shows later. One id stands for one message.</summary>
public static class LocalNotification
{
    /// <summary>Stands for any id that is not in use.</summary>
    public const int NoId = -1;

    const int StaminaId = 0;

    /// <summary>Plans a message in place of the one with this id, and tells the id. Less than a second ahead, nothing changes.</summary>
    public static int ReserveNotification(string title, string text, int seconds, int id = NoId)
    {
        if (seconds < 1)
            return id;
        if (id == NoId)
            id = Enumerable.Range(StaminaId + 1, int.MaxValue - 1).First(static free => Reminders.StateOf(free) == ReminderState.Unknown);
        Reminders.Plan(id, title, text, seconds);
        return id;
    }

    public static void CancelNotification(int id) => Reminders.Cancel(id);

    /// <summary>Plans the message that stamina is full again; 0 seconds take it back.</summary>
    public static void RemindOfFullStamina(int seconds)
    {
        if (seconds == 0)
            CancelNotification(StaminaId);
        else
            ReserveNotification(Environment.ApplicationTitle, "SPが全回復しました", seconds, StaminaId);
    }
}
